/*
 * Shows an invitation to write a post, either as a field in the text or as a round floating
 * button. The properties are first reduced to one place, a news page or a channel. For readers
 * that place decides both whether they may write and what a press opens, and the answer is also
 * reported to the caller through setIsHidden. The editor skips these questions and draws the field
 * without a press handler, even when the type is the floating button.
 */
import { type ReactNode, type SyntheticEvent, useEffect, useState } from 'react';
import styled from 'styled-components';
import { AuthMgr } from '@/auth/session/AuthMgr';
import { useTexts } from '@/core/adapters';
import { decodeHTML } from '@/core/util/html';
import { AppProviders } from '@/design/shared/AppProviders';
import { UserRecordAvatar } from '@/design/shared/avatars';
import { IconGlyph } from '@/design/shared/icons/IconGlyph';
import { colors } from '@/design/shared/theme';
import { cx } from '@/design/system';
import { useCreatePost } from '@/editor/entrances/createPost';
import { type PostPlace, useMayCreatePost } from '@/editor/entrances/createPostButtons';
import '@/frame/corner.css';

interface CreatePostEntryProps {
  /** A field in the text, or a button that floats over the page. */
  type: 'field' | 'fab';
  text?: string;
  channelId?: string;
  /** Goes before the channel. */
  newsPageId?: string;
  isEditor?: boolean;
  /** What scrolls beneath the floating button; the window by itself. */
  scrollEl?: Element | null;
  /** Hears whether this person may write there. */
  setIsHidden?: (isHidden: boolean) => void;
}

type Entry = Pick<CreatePostEntryProps, 'type' | 'text' | 'scrollEl'>;

/** Invites readers of a page to write a post. */
export function CreatePostEntry({
  isEditor,
  newsPageId,
  channelId,
  setIsHidden,
  ...entry
}: CreatePostEntryProps) {
  // With news page "n" and channel "c" the place is news page "n". With neither, the id is an
  // empty string, so readers get nothing and setIsHidden is not called.
  const place: PostPlace = newsPageId
    ? { type: 'newspage', id: newsPageId }
    : { type: 'channel', id: channelId ?? '' };
  return (
    <AppProviders>
      {isEditor && <EntryField {...entry} />}
      {!isEditor && place.id && (
        <ActiveEntry key={place.type} place={place} setIsHidden={setIsHidden} {...entry} />
      )}
    </AppProviders>
  );
}

interface ActiveEntryProps extends Entry, Pick<CreatePostEntryProps, 'setIsHidden'> {
  place: PostPlace;
}

/**
 * Stays mounted even while it draws nothing, because its hooks keep watching the right to write
 * and can bring the entry back.
 */
function ActiveEntry({ place, setIsHidden, ...entry }: ActiveEntryProps) {
  const createPost = useCreatePost(place);
  const isHidden = !useMayCreatePost(place);
  // Must stand before the early return: hooks have to run in the same order on each render, and
  // the caller needs to hear true as well as false. A caller that passes a new function on each
  // render is told the same value again, so the callback should bear repetition.
  useEffect(() => setIsHidden?.(isHidden), [isHidden, setIsHidden]);
  if (isHidden) return null;
  return entry.type === 'fab' ? (
    <FloatingButton {...entry} onClick={createPost} />
  ) : (
    <EntryField {...entry} onClick={createPost} />
  );
}

type Pressable = { onClick?: (event: SyntheticEvent) => void };

/** In the editor nothing happens on a press. */
function EntryField({ text, onClick }: Entry & Pressable) {
  const label = useEntryText(text);
  const user = AuthMgr.getUser();
  const content: ReactNode = (
    <>
      {user ? (
        <UserRecordAvatar user={user} size={40} />
      ) : (
        <DefaultPicture className="ui-commons____default-profile">
          <IconGlyph name="person" />
        </DefaultPicture>
      )}
      <EntryText className="ui-commons____text">{label}</EntryText>
      <IconGlyph name="edit2" />
    </>
  );
  const className = 'ui-commons__create-post-widget field';
  // The handler decides the element. Without one the field is a div, which takes no keyboard focus
  // and misses the pointer and hover styles, since those apply to a button only.
  return onClick ? (
    <Field type="button" aria-label={label} className={className} onClick={onClick}>
      {content}
    </Field>
  ) : (
    <Field as="div" className={className}>
      {content}
    </Field>
  );
}

/** Gets out of the way while the page moves. */
function FloatingButton({ text, scrollEl, onClick }: Entry & Pressable) {
  const label = useEntryText(text);
  // Scroll events of an element do not bubble, so the listener has to sit on the very element that
  // scrolls. The window serves when none is given.
  const isScrolling = useIsScrolling(scrollEl ?? window);
  return (
    <RoundButton
      type="button"
      aria-label={label}
      className={cx('ui-commons__create-post-widget fab', isScrolling && 'scrolled')}
      onClick={onClick}
    >
      <IconGlyph name="edit2" />
    </RoundButton>
  );
}

/**
 * Milliseconds without a scroll event after which the page counts as still.
 */
const SCROLL_PAUSE = 250;

/**
 * Turns true at the first scroll event and false once the events have paused. Each event restarts
 * the timer: with events at 0, 100 and 200 ms, the value falls back at about 450 ms.
 */
function useIsScrolling(target: EventTarget): boolean {
  const [isScrolling, setIsScrolling] = useState(false);
  useEffect(() => {
    let timer: ReturnType<typeof setTimeout>;
    const onScroll = () => {
      setIsScrolling(true);
      clearTimeout(timer);
      timer = setTimeout(() => setIsScrolling(false), SCROLL_PAUSE);
    };
    target.addEventListener('scroll', onScroll, { passive: true });
    // Without clearing the timer, a late callback could still set the state after the target has
    // changed.
    return () => {
      clearTimeout(timer);
      target.removeEventListener('scroll', onScroll);
    };
  }, [target]);
  return isScrolling;
}

/**
 * The block's own text wins, and an empty one counts as missing. The default text receives the
 * name with its punctuation, "Ada! " for Ada, or an empty string when no name is known, so that no
 * stray mark is left.
 */
function useEntryText(text?: string): string {
  const texts = useTexts();
  const user = AuthMgr.getUser();
  const firstName = decodeHTML(user?.profile?.firstName ?? user?.firstName);
  return text || texts.get('widgets.create-post.default-text', firstName ? `${firstName}! ` : '');
}

const Field = styled.button`
  display: flex;
  gap: 12px;
  align-items: center;
  box-sizing: border-box;
  width: 100%;
  padding: 12px 16px;
  border: 1px solid ${colors.borderSolid};
  border-radius: 12px;
  background: ${colors.backgroundBase};
  color: ${colors.textTertiary};
  font-size: 15px;
  text-align: start;

  &:is(button) {
    cursor: pointer;
  }

  &:is(button):hover {
    background: ${colors.backgroundLevel1};
  }

  > .we-icon {
    font-size: 18px;
  }
`;

/**
 * The text takes the free width and pushes the pencil to the end. Without the zero minimum, a long
 * word could keep it from shrinking.
 */
const EntryText = styled.span`
  flex: 1;
  min-width: 0;
`;

const DefaultPicture = styled.span`
  flex: none;
  width: 40px;
  height: 40px;
  border-radius: 50%;
  background: ${colors.backgroundLevel2};
  font-size: 20px;
  line-height: 40px;
  text-align: center;
`;

/**
 * While scrolled, the button is hidden by visibility as well as opacity, because a merely
 * transparent button could still be pressed and focused.
 */
const RoundButton = styled.button`
  position: fixed;
  inset-block-end: calc(var(--corner) + var(--assistant-height, 0px));
  inset-inline-end: calc(16px + env(safe-area-inset-right, 0px));
  z-index: 1000;
  width: 56px;
  height: 56px;
  padding: 0;
  border: 0;
  border-radius: 50%;
  background: ${({ theme }) => theme.bgColor || colors.blue};
  box-shadow: 0 4px 12px rgb(0 0 0 / 24%);
  color: ${({ theme }) => theme.textColor || colors.textLight};
  font-size: 24px;
  line-height: 1;
  cursor: pointer;
  scale: var(--corner-scale, 1);
  transition: all 250ms;

  /* Its shadow ends at the bar. */
  .with-toolbar & {
    clip-path: inset(-48px -48px calc(-8px - var(--assistant-height, 0px)));
  }

  &.scrolled {
    opacity: 0;
    scale: 0.8;
    visibility: hidden;
  }
`;
