/*
 * Holds what the pickers, the counts and the lists of reactors share: the label of a reaction, its
 * emoji and the button that toggles it. The button looks like nothing in particular; callers
 * extend it with their own styles and put the emoji inside.
 */
import type { ButtonHTMLAttributes, HTMLAttributes, MouseEvent, Ref } from 'react';
import styled from 'styled-components';
import { useTexts } from '@/core/adapters';
import { styleMixins } from '@/design/shared/styleMixins';
import { type ChatReactionType, reactionEmoji } from '../data/reactions';
import type { OwnReaction } from '../data/types';
import type { ChatTexts } from '../format/people';
import { themeColor } from '../theme';
import { useReactionToggle } from './useReactionToggle';

export const reactionLabel = (type: ChatReactionType, texts: ChatTexts): string =>
  texts.get(`reactions.${type.toLowerCase()}`);

interface ReactionEmojiProps extends HTMLAttributes<HTMLSpanElement> {
  reaction: ChatReactionType;
  size: number;
}

/**
 * Attributes come last, so a caller's style replaces the font size and line height instead of
 * merging with them.
 */
export const ReactionEmoji = ({ reaction, size, ...attributes }: ReactionEmojiProps) => (
  <span
    role="img"
    aria-label={reactionLabel(reaction, useTexts())}
    style={{ fontSize: size, lineHeight: 1 }}
    {...attributes}
  >
    {/* The platform may know more reactions than this client. */}
    {reactionEmoji[reaction] ?? ''}
  </span>
);

export interface ReactionButtonProps extends ButtonHTMLAttributes<HTMLButtonElement> {
  conversationId: string;
  messageId: string;
  reaction: ChatReactionType;
  ownReaction?: OwnReaction | null;
  ref?: Ref<HTMLButtonElement>;
}

/** Chooses a reaction to a message, or takes it back. */
export function ReactionButton({
  conversationId,
  messageId,
  reaction,
  ownReaction,
  onClick,
  ...attributes
}: ReactionButtonProps) {
  // The hook is bound to one message; the reaction is passed at the click.
  const toggle = useReactionToggle(conversationId, messageId);
  return (
    <ReactionButtonStyled
      aria-pressed={ownReaction?.type === reaction}
      onClick={(event: MouseEvent<HTMLButtonElement>) => {
        // The caller goes first, so a picker can close before the toggle starts. The toggle's
        // promise is not awaited.
        onClick?.(event);
        void toggle(reaction);
      }}
      {...attributes}
    />
  );
}

/**
 * The transparent border reserves its pixel, so a variant that colours it does not change the
 * button's size.
 */
const ReactionButtonStyled = styled.button.attrs({ type: 'button' })`
  ${styleMixins.bareButton}
  display: flex;
  flex: none;
  align-items: center;
  justify-content: center;
  border: 1px solid transparent;
  color: ${themeColor('textSecondary')};
`;
