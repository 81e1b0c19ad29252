/*
 * Shows who reacted to a message, in a bottom menu on mobile and in a modal on the desktop, both
 * around the same tabs. The selected tab mounts a list that fetches the ids of its reactors, and a
 * row then fetches its own profile when it scrolls into view. Choosing a person closes the
 * overview before the profile opens. The parent keeps the component mounted and opens or closes it
 * through initialSelection.
 */
import { useQuery } from '@tanstack/react-query';
import { useId, useState } from 'react';
import { useInView } from 'react-intersection-observer';
import styled, { css } from 'styled-components';
import { type PublicProfile, publicProfileQuery } from '@/api/query/profiles';
import { useTexts } from '@/core/adapters';
import { App } from '@/core/app';
import { moveAlong } from '@/core/ui/arrowKeys';
import { UserAvatar } from '@/design/shared/avatars';
import { FlavorButton } from '@/design/shared/controls/FlavorButton';
import { SharedModal } from '@/design/shared/controls/SharedModal';
import { styleMixins } from '@/design/shared/styleMixins';
import { useChatApi } from '../data/ChatApi';
import type { ChatReactionType } from '../data/reactions';
import type { ReactionCount } from '../data/types';
import { getFullName } from '../format/people';
import { ChatAvatar } from '../parts/ChatAvatar';
import { CloseButton, MobileMenu } from '../parts/MobileMenu';
import { themeColor } from '../theme';
import { ReactionEmoji, reactionLabel } from './ReactionButton';
import { useReactors } from './useReactors';

interface ReactorsOverviewProps {
  conversationId: string;
  messageId: string;
  /** Sorted. */
  reactionCounts: ReactionCount[];
  /** Whose reactors show first; nothing while the overview is closed. */
  initialSelection?: ChatReactionType;
  /**
   * Called by the close buttons and the surrounding menu or modal, and also before a profile
   * opens.
   */
  onClose: () => void;
}

/** Everybody who reacted to a message, one tab for each reaction. */
export function ReactorsOverview({ initialSelection, onClose, ...message }: ReactorsOverviewProps) {
  const texts = useTexts();
  const title = texts.get('reactors-overview');
  // Built once for both shells, so mobile and desktop differ in their frame alone.
  const tabs = <ReactorsTabs {...message} initialSelection={initialSelection} onLeave={onClose} />;
  if (App.isMobile) {
    return (
      <MobileMenu visible={initialSelection !== undefined} title={title} onClose={onClose} interactive>
        <ReactorsContainerMobile>{tabs}</ReactorsContainerMobile>
        <CloseButton onClick={onClose}>{texts.get('close')}</CloseButton>
      </MobileMenu>
    );
  }
  // The modal is a React child of the message, so its clicks would bubble there through the
  // component tree, wherever its DOM lies.
  return (
    <SharedModal
      isShown={initialSelection !== undefined}
      onClose={onClose}
      aria-label={title}
      onClick={(event) => event.stopPropagation()}
      content={() => (
        <DesktopModalContainer>
          <ReactorsModalBody>{tabs}</ReactorsModalBody>
          <ReactorsModalFooter>
            <FlavorButton flavor="neutral" flavorLight text={texts.get('close')} onClick={onClose} />
          </ReactorsModalFooter>
        </DesktopModalContainer>
      )}
    />
  );
}

interface ReactorsTabsProps extends Omit<ReactorsOverviewProps, 'onClose'> {
  onLeave: () => void;
}

function ReactorsTabs({ initialSelection, reactionCounts, onLeave, ...message }: ReactorsTabsProps) {
  // The prop is read on mount alone. Afterwards the clicks decide, and a new initialSelection
  // counts only when the tabs mount again.
  const [chosen, setChosen] = useState(initialSelection);
  // Shared by all tabs, since there is one panel whose content changes.
  const panelId = useId();
  // The last one may take their reaction back while others look at it.
  const selected = reactionCounts.find(({ type }) => type === chosen) ?? reactionCounts[0];
  // Happens only when no counts are left. If two types are listed and the chosen second one
  // vanishes, the first is selected; chosen keeps its value, so the second is selected again
  // should it return.
  if (!selected) return null;
  // Only the selected tab has tabIndex 0, so the Tab key stops once at the list and the arrow keys
  // do the rest. The key on ChatReactorsList mounts a fresh list for another reaction, so no row
  // state is carried over. Touch moves on the tabs stay here, as they scroll sideways.
  return (
    <>
      <ScrollContainer onTouchMove={(event) => event.stopPropagation()}>
        <TabList role="tablist" onKeyDown={(event) => moveAlong(event, '[role="tab"]')}>
          {reactionCounts.map(({ type, count }) => (
            <Tab
              key={type}
              id={tabId(type)}
              role="tab"
              aria-selected={type === selected.type}
              aria-controls={panelId}
              tabIndex={type === selected.type ? 0 : -1}
              onClick={() => setChosen(type)}
            >
              <ReactionEmoji reaction={type} size={16} />
              {count}
            </Tab>
          ))}
        </TabList>
      </ScrollContainer>
      <TabPanel id={panelId} role="tabpanel" aria-labelledby={tabId(selected.type)}>
        <ChatReactorsList key={selected.type} {...message} reaction={selected.type} onLeave={onLeave} />
      </TabPanel>
    </>
  );
}

/**
 * The tab's id and the panel's aria-labelledby must both come from here, or the panel loses its
 * name.
 */
const tabId = (type: ChatReactionType): string => `rtl__tab--${type}`;

interface ChatReactorsListProps {
  conversationId: string;
  messageId: string;
  reaction: ChatReactionType;
  onLeave: () => void;
}

function ChatReactorsList({ conversationId, messageId, reaction, onLeave }: ChatReactorsListProps) {
  const texts = useTexts();
  // While the ids load, three placeholder rows stand in; their number says nothing about how many
  // will come.
  const { reactorIds, isLoading } = useReactors(conversationId, messageId, reaction);
  return (
    <>
      <ReactorsTitle>{reactionLabel(reaction, texts)}</ReactorsTitle>
      <ul>
        {isLoading
          ? [1, 2, 3].map((row) => (
              <ReactorItem key={row}>
                <ReactorSkeleton />
              </ReactorItem>
            ))
          : reactorIds.map((id) => <ReactorRow key={id} userId={id} onLeave={onLeave} />)}
      </ul>
    </>
  );
}

/** Asks who it is once it comes into view: hundreds may have reacted. */
function ReactorRow({ userId, onLeave }: { userId: string; onLeave: () => void }) {
  const texts = useTexts();
  const chatApi = useChatApi();
  // With triggerOnce the row stays in view for good once seen, so scrolling away does not disable
  // its query. Without IntersectionObserver support, fallbackInView makes the row load at once.
  const { ref, inView } = useInView({ triggerOnce: true, fallbackInView: true });
  // Until the row is seen nothing is fetched, though a profile already in the cache shows right
  // away.
  const { data: profile, isError } = useQuery({ ...publicProfileQuery(userId), enabled: inView });
  // Leaves first, so the overview is told to close before the profile is asked for.
  const openProfile = () => {
    onLeave();
    chatApi.onOpenProfile(userId);
  };
  // The ref sits on the placeholder alone: once there is a profile or an error, visibility no
  // longer matters. A failed request falls through to a real row instead of shimmering forever.
  if (!profile && !isError) {
    return (
      <ReactorItem ref={ref}>
        <ReactorSkeleton />
      </ReactorItem>
    );
  }
  // After an error all four are undefined: the row shows the text for unnamed users and can still
  // be pressed, because only the id is needed to open a profile. A deleted user gets the plain
  // avatar and a disabled button.
  const { firstName, lastName, avatarUrl, isDeleted } = profile ?? ({} as PublicProfile);
  return (
    <ReactorItem>
      <ReactorButton disabled={isDeleted} onClick={openProfile}>
        {isDeleted ? (
          <ChatAvatar size={32} />
        ) : (
          <UserAvatar {...{ firstName, lastName }} id={userId} avatarURL={avatarUrl ?? undefined} size={32} />
        )}
        <span>{getFullName({ firstName, lastName }, texts.get('user.unnamed'))}</span>
      </ReactorButton>
    </ReactorItem>
  );
}

/**
 * The i stands for the round avatar, the b for the name.
 */
const ReactorSkeleton = () => (
  <SkeletonRow aria-hidden="true">
    <i />
    <b />
  </SkeletonRow>
);

/**
 * A fixed height keeps the menu from jumping between short and long lists, and gives TabPanel a
 * limit to scroll within.
 */
const ReactorsContainerMobile = styled.div`
  display: flex;
  flex-direction: column;
  box-sizing: border-box;
  width: 100%;
  height: 66vh;
  padding: 0 12px;
`;

/**
 * On small windows the maximums win: 400px of height leaves 320px instead of 460px.
 */
const DesktopModalContainer = styled.div`
  display: flex;
  flex-direction: column;
  width: 500px;
  max-width: calc(100vw - 48px);
  height: 460px;
  max-height: calc(100vh - 80px);
  border-radius: 5px;
  background: ${themeColor('backgroundPrimary')};
`;

/**
 * Without min-height: 0 a flex item will not shrink below its content, and a long list would push
 * the footer out.
 */
const ReactorsModalBody = styled.div`
  display: flex;
  flex: 1;
  flex-direction: column;
  min-height: 0;
  padding: 24px 50px 0;

  @media (max-width: 480px) {
    padding-inline: 24px;
  }
`;

const ReactorsModalFooter = styled.div`
  display: flex;
  flex: none;
  justify-content: center;
  padding: 24px 50px 32px;
`;

const ScrollContainer = styled.div`
  flex: none;
  width: 100%;
  overflow-x: auto;
  border-bottom: 1px solid ${themeColor('backgroundTertiary')};
`;

/**
 * As wide as its tabs, so that ScrollContainer overflows and scrolls when they do not fit.
 */
const TabList = styled.div`
  display: flex;
  gap: 12px;
  width: max-content;
`;

/**
 * The negative outline offset draws the focus ring inside, where the scrolling container cannot
 * clip it.
 */
const Tab = styled.button.attrs({ type: 'button' })`
  ${styleMixins.bareButton}
  position: relative;
  display: flex;
  flex: none;
  gap: 4px;
  align-items: center;
  justify-content: center;
  min-width: 48px;
  height: 48px;
  padding: 0 8px;
  color: ${themeColor('textPrimary')};
  font-weight: 500;
  font-size: 14px;

  &:focus-visible {
    outline-offset: -3px;
  }

  &[aria-selected='true']::after {
    position: absolute;
    inset: auto 0 0;
    height: 2px;
    background: ${themeColor('clientPrimaryA11y')};
    content: '';
  }
`;

/**
 * The one part that scrolls vertically; the tabs above stay in place.
 */
const TabPanel = styled.div`
  flex: 1;
  width: 100%;
  min-height: 0;
  overflow-y: auto;

  ul {
    margin: 0;
    padding: 0;
    list-style: none;
  }
`;

const ReactorsTitle = styled.h2`
  margin: 16px 0 4px;
  color: ${themeColor('textSecondary')};
  font-weight: 400;
  font-size: 12px;
  line-height: 1.5;
  text-align: start;
`;

const ReactorItem = styled.li`
  & + & {
    border-top: 1px solid ${themeColor('backgroundTertiary')};
  }
`;

/**
 * Shared by the button and the placeholder: at the same 56px, the list does not shift when a
 * profile arrives.
 */
const row = css`
  display: flex;
  gap: 12px;
  align-items: center;
  width: 100%;
  height: 56px;
`;

/**
 * The name is the last child; min-width: 0 lets it shrink so that a long one can be cut off.
 */
const ReactorButton = styled.button.attrs({ type: 'button' })`
  ${styleMixins.bareButton}
  ${row}
  color: ${themeColor('textPrimary')};
  font-weight: 600;
  font-size: 16px;
  text-align: start;

  &:disabled {
    color: ${themeColor('textSecondary')};
    cursor: default;
  }

  &:focus-visible {
    outline-offset: -3px;
  }

  > :last-child {
    min-width: 0;
    ${styleMixins.ellipsis}
  }
`;

/** Shows only when the reply takes its time. */
const SkeletonRow = styled.div`
  ${row}
  opacity: 0;
  animation: chat-skeleton-in 300ms 350ms forwards;

  i,
  b {
    height: 16px;
    background: linear-gradient(
        100deg,
        ${themeColor('backgroundTertiary')} 40%,
        ${themeColor('backgroundSecondary')} 50%,
        ${themeColor('backgroundTertiary')} 60%
      )
      0 / 300% 100%;
    animation: chat-skeleton-shine 2s infinite alternate;
  }

  i {
    width: 32px;
    height: 32px;
    border-radius: 50%;
  }

  b {
    width: 66%;
    border-radius: 4px;
  }

  @keyframes chat-skeleton-in {
    to {
      opacity: 1;
    }
  }

  @keyframes chat-skeleton-shine {
    from {
      background-position: 100% 0;
    }
  }

  @media (prefers-reduced-motion: reduce) {
    i,
    b {
      animation: none;
    }
  }
`;
