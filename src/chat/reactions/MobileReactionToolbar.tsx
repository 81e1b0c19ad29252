/*
 * Draws the reaction picker in a message's sheet: one toolbar at first, two once it is expanded.
 * The expanded state lives here and is reported upwards, while pickerCells decides which reactions
 * stand in which toolbar. A PickerButton toggles the reaction by itself, so onReactionSelected
 * merely tells the parent that a choice was made.
 */
import { type MouseEvent, useEffect, useState } from 'react';
import styled from 'styled-components';
import { useTexts } from '@/core/adapters';
import { FlagMgr } from '@/core/flags';
import type { OwnReaction } from '../data/types';
import { MoreEmojisHint, MoreReactionsButton, PickerButton, pickerCells, unfolding } from './pickerCells';

interface MobileReactionToolbarProps {
  messageId: string;
  conversationId: string;
  /**
   * Travels with the two ids through the rest props to the picker buttons, which use it to show
   * the pressed one.
   */
  ownReaction?: OwnReaction | null;
  onExpandedChange: (isExpanded: boolean) => void;
  onReactionSelected: () => void;
}

/** At the top of a message's sheet. It begins collapsed each time the sheet opens. */
export function MobileReactionToolbar({
  onExpandedChange,
  onReactionSelected,
  ...message
}: MobileReactionToolbarProps) {
  const texts = useTexts();
  const [isExpanded, setIsExpanded] = useState(false);
  // Runs after mount as well, so the parent first hears false. A callback with a new identity
  // makes it report the same value again. It stands above the flag check because hooks must run on
  // every render.
  useEffect(() => onExpandedChange(isExpanded), [isExpanded, onExpandedChange]);
  if (!FlagMgr.has('chat_reactions')) return null;
  const expand = (event: MouseEvent<HTMLButtonElement>) => {
    // The sheet takes any press for a choice.
    event.stopPropagation();
    event.currentTarget.blur();
    setIsExpanded(true);
  };
  // Expanding swaps the "more" button for one further reaction, so the first toolbar keeps its
  // number of cells and nothing in it moves.
  const { row, rest } = pickerCells(isExpanded);
  const label = texts.get('reactions');
  return (
    <>
      <ReactionsToolbar role="toolbar" aria-label={label}>
        {row.map((reaction) => (
          <PickerButton key={reaction} {...message} reaction={reaction} onClick={onReactionSelected} />
        ))}
        {!isExpanded && <MoreReactionsButton onClick={expand} />}
      </ReactionsToolbar>
      {isExpanded && (
        <>
          <MoreEmojisHint />
          <ExtendedReactionsToolbar role="toolbar" aria-label={texts.get('reactions.more-emojis')}>
            {rest.map((reaction) => (
              <PickerButton key={reaction} {...message} reaction={reaction} onClick={onReactionSelected} />
            ))}
          </ExtendedReactionsToolbar>
        </>
      )}
    </>
  );
}

/** Rows of seven, however wide the phone is: both toolbars stand in the same columns. */
const ReactionsToolbar = styled.div`
  display: grid;
  flex: none;
  grid-template-columns: repeat(7, 1fr);
  justify-items: center;
  width: 100%;
  max-width: 358px;
  margin: 8px 0;
`;

const ExtendedReactionsToolbar = styled(ReactionsToolbar)`
  margin: 0 0 16px;
  ${unfolding}
`;
