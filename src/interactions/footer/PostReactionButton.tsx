/*
 * Lets the reader react to a post or take the reaction back. The current reaction comes from a
 * query, and each change goes out through the one function of useReact, where null removes it. A
 * flag decides between a plain like button, which switches at each press, and a form with a picker
 * that is loaded on demand. The form itself holds no reaction, just whether its picker is open.
 */
import { useEffect, useRef, useState } from 'react';
import styled from 'styled-components';
import { FlagMgr } from '@/core/flags';
import { i18n } from '@/core/i18n';
import { IconGlyph } from '@/design/shared/icons/IconGlyph';
import { ThumbsUpIcon } from '@/design/system';
import { onPress } from '../onPress';
import { reactionSigns, reactionTextColors } from '../reactionIcons';
import { REACTION_TITLES, type ReactionParentType, ReactionType, useCurrentUserReaction } from '../reactions';
import { SocialButton } from './SocialButton';
import { useReact } from './useReact';

/**
 * The second function calls onSelectReaction without a type, which choose below takes as closing
 * the picker with nothing chosen.
 */
const ReactionPicker = onPress(
  async () => (await import('./ReactionPicker')).ReactionPicker,
  ({ onSelectReaction }) => onSelectReaction(),
);

interface PostReactionButtonProps {
  parentId: string;
  parentType: ReactionParentType;
  showLabel?: boolean;
  isInView: boolean;
  /** The post may be reacted to. */
  enabled: boolean;
}

/** The reader's own reaction; where reactions are not switched on, a like. */
export function PostReactionButton(props: PostReactionButtonProps) {
  const { parentId, parentType, showLabel, isInView, enabled } = props;
  // Hooks have to run in the same order at each render, so this stands before the early return and
  // gets told through its last argument that there is nothing to ask.
  const { data: reaction } = useCurrentUserReaction(parentId, parentType, isInView && enabled);
  const react = useReact(parentId, parentType);
  if (!enabled) return null;
  const own = reaction?.type;
  if (FlagMgr.has('REACTIONS')) return <ReactionForm {...{ own, react, showLabel }} />;
  return (
    <SocialButton
      className="action-like"
      icon={<IconGlyph name={own ? 'happinessFilled' : 'happiness'} />}
      label={i18n.get('post.like.action')}
      showLabel={showLabel}
      aria-pressed={Boolean(own)}
      onClick={() => react(own ? null : ReactionType.LIKE)}
    />
  );
}

interface ReactionFormProps {
  own?: ReactionType;
  react: (type: ReactionType | null) => void;
  showLabel?: boolean;
}

function ReactionForm({ own, react, showLabel }: ReactionFormProps) {
  const wrapper = useRef<HTMLDivElement>(null);
  const button = useRef<HTMLButtonElement>(null);
  const [isOpen, setIsOpen] = useState(false);
  // Listens only while the picker is open, and in the capture phase, so that an element which
  // stops the event further down cannot keep the picker open.
  useEffect(() => {
    if (!isOpen) return;
    const closeOutside = ({ target }: Event) => {
      // The button counts as inside: closed at mousedown, the picker would be opened again by the
      // click that follows. The picker is also found by its class, so it may be rendered outside
      // the wrapper.
      const isInside =
        wrapper.current?.contains(target as Node) || (target as Element).closest('.reaction-picker');
      if (!isInside) setIsOpen(false);
    };
    document.addEventListener('mousedown', closeOutside, true);
    document.addEventListener('touchstart', closeOutside, true);
    return () => {
      document.removeEventListener('mousedown', closeOutside, true);
      document.removeEventListener('touchstart', closeOutside, true);
    };
  }, [isOpen]);

  const choose = (type?: ReactionType) => {
    setIsOpen(false);
    // The focus goes back to the button, also when nothing was chosen, or it would be lost with
    // the picker.
    button.current?.focus();
    if (type) react(type);
  };
  const Sign = own && reactionSigns[own];
  return (
    <StyledOutsideClickWrapper ref={wrapper}>
      <SocialButton
        ref={button}
        className="action-like action-reaction"
        icon={Sign ? <Sign /> : <ThumbsUpIcon data-testid="thumbs-up-icon" />}
        label={i18n.get(REACTION_TITLES[own ?? ReactionType.LIKE])}
        showLabel={showLabel}
        aria-haspopup="menu"
        aria-expanded={isOpen}
        aria-pressed={Boolean(own)}
        style={own && { color: reactionTextColors[own] }}
        onClick={() => {
          // With a LIKE of one's own, the first press removes it and the picker stays closed; the
          // next press, when own is empty, opens it.
          if (own) react(null);
          else setIsOpen(!isOpen);
        }}
      />
      {isOpen && button.current && <ReactionPicker anchor={button.current} onSelectReaction={choose} />}
    </StyledOutsideClickWrapper>
  );
}

/** The bar lays out the button itself. */
const StyledOutsideClickWrapper = styled.div.withConfig({ displayName: 'StyledOutsideClickWrapper' })`
  display: contents;
`;
