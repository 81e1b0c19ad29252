/*
 * Supplies the parts that the mobile toolbar and the desktop popover have in common: the split of
 * reactions into a first row and the rest, the round buttons, the hint and the unfolding
 * animation. The callers hold the expanded state and pass it to pickerCells; nothing is remembered
 * here.
 */
import type { KeyboardEvent, MouseEvent } from 'react';
import styled, { css } from 'styled-components';
import { useTexts } from '@/core/adapters';
import { styleMixins } from '@/design/shared/styleMixins';
import { type ChatReactionType, moreReactionTypes, quickReactionTypes } from '../data/reactions';
import { themeColor } from '../theme';
import { ReactionButton, type ReactionButtonProps, ReactionEmoji } from './ReactionButton';

/**
 * The cast promises at least one further reaction; the expanded row relies on it to fill the place
 * of the "more" button.
 */
const [firstOfMore, ...otherReactions] = moreReactionTypes as [ChatReactionType, ...ChatReactionType[]];

/** What the picker offers at once, and what it offers below when it is expanded. */
export const pickerCells = (isExpanded: boolean): { row: ChatReactionType[]; rest: ChatReactionType[] } =>
  isExpanded
    ? { row: [...quickReactionTypes, firstOfMore], rest: otherReactions }
    : { row: quickReactionTypes, rest: [] };

/**
 * The props include the ids and the own reaction, which ReactionButton needs to toggle and to show
 * itself pressed.
 */
export const PickerButton = (props: ReactionButtonProps) => (
  <PickerButtonStyled {...props}>
    <ReactionEmoji reaction={props.reaction} size={24} />
  </PickerButtonStyled>
);

interface MoreReactionsButtonProps {
  onClick: (event: MouseEvent<HTMLButtonElement>) => void;
  onKeyDown?: (event: KeyboardEvent) => void;
}

export const MoreReactionsButton = (props: MoreReactionsButtonProps) => (
  <MoreButton aria-label={useTexts().get('reactions.more')} {...props}>
    <svg viewBox="0 0 24 24" width="24" height="24" aria-hidden="true">
      <path d="M12 5v14M5 12h14" stroke="#74747b" strokeWidth="2" strokeLinecap="round" />
    </svg>
  </MoreButton>
);

export const MoreEmojisHint = () => <Hint>{useTexts().get('reactions.more-emojis')}</Hint>;

/** How the further reactions appear. */
export const unfolding = css`
  animation: chat-reactions-in 0.2s ease-out;

  @keyframes chat-reactions-in {
    from {
      opacity: 0;
      transform: translateY(-10px);
    }
  }

  @media (prefers-reduced-motion: reduce) {
    animation: none;
  }
`;

/**
 * With its margins a cell takes 44px, so seven take 308px: exactly what the popover's 318px leave
 * after 8px of padding and 2px of border. Larger cells would not fit seven to a line there.
 */
const cell = css`
  width: 40px;
  height: 40px;
  margin: 2px;
  border-radius: 50%;
  transition: transform 0.1s;

  &:focus-visible {
    background: #f3f3f4;
  }

  /* After a touch it would stay. */
  @media (hover: hover) {
    &:hover {
      background: #f3f3f4;
    }
  }

  &:active {
    background: #e2e2e4;
    transform: scale(0.9);
  }

  @media (prefers-reduced-motion: reduce) {
    transition: none;
  }
`;

/**
 * Follows the cell's rules with equal specificity, so the chosen reaction keeps this background
 * under hover, focus and press.
 */
const PickerButtonStyled = styled(ReactionButton)`
  ${cell}

  &[aria-pressed='true'] {
    background: ${themeColor('backgroundTertiary')};
  }
`;

const MoreButton = styled.button.attrs({ type: 'button' })`
  ${styleMixins.bareButton}
  display: flex;
  flex: none;
  align-items: center;
  justify-content: center;
  ${cell}
`;

const Hint = styled.p`
  width: 100%;
  max-width: 320px;
  margin: 8px 0 4px;
  padding-inline-start: 10px;
  color: ${themeColor('textPlaceholder')};
  font-size: 12px;
  line-height: 1.5;
`;
