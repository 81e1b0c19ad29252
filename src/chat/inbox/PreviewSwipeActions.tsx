/*
 * Puts a strip of options beside an inbox row that a swipe uncovers: one for the full sheet, then
 * archive and mute. The component holds which state of the conversation the options were opened
 * for and passes the resulting open flag to SwipeableRow, which reports swipes back through
 * onChange. Archive and mute take their glyph, short text and action from the conversation's
 * entries, so nothing about them is decided here. A tap runs its action and then closes the row.
 */
import { type ReactNode, useState } from 'react';
import styled from 'styled-components';
import { useTexts } from '@/core/adapters';
import { type GlyphName, IconGlyph } from '@/design/shared/icons/IconGlyph';
import { useConversationEntries } from '../conversation/conversationEntries';
import type { Conversation } from '../data/types';
import { themeColor } from '../theme';
import { SwipeableRow } from './SwipeableRow';

interface PreviewSwipeActionsProps {
  conversation: Conversation;
  /** Opens the sheet with all options. */
  onMore: () => void;
  children: ReactNode;
}

/** What a finger finds beside a conversation. Screen readers get to the same from the open conversation. */
export function PreviewSwipeActions({ conversation, onMore, children }: PreviewSwipeActionsProps) {
  const texts = useTexts();
  const entries = useConversationEntries(conversation);
  // Something new in the conversation closes its options.
  const [openSince, setOpenSince] = useState<Conversation['lastChangeAt']>();
  // Comparing with the value kept at opening closes the row without an effect: opened at 5, it is
  // shut in the very render where lastChangeAt becomes 6. Closing by hand sets undefined, which no
  // longer equals the number.
  const isOpen = openSince === conversation.lastChangeAt;
  const close = () => setOpenSince(undefined);
  const tiles = [
    { id: 'archive', color: 'textSecondary' },
    { id: 'mute', color: 'textPrimary' },
  ] as const;
  return (
    <SwipeableRow
      isMenuOpen={isOpen}
      onChange={(isNowOpen) => setOpenSince(isNowOpen ? conversation.lastChangeAt : undefined)}
      options={
        <>
          <SwipeOption
            glyph="more"
            text={texts.get('conversation.more')}
            color="textTertiary"
            onClick={() => {
              onMore();
              close();
            }}
          />
          {tiles.map(({ id, color }) => {
            // An entry that the conversation does not offer is not found, and its tile is left out
            // instead of showing without effect.
            const entry = entries.find((candidate) => candidate.id === id);
            const run = () => {
              entry?.run();
              close();
            };
            return (
              entry && (
                <SwipeOption
                  key={id}
                  glyph={entry.glyph}
                  text={entry.shortText}
                  color={color}
                  onClick={run}
                />
              )
            );
          })}
        </>
      }
    >
      {children}
    </SwipeableRow>
  );
}

interface SwipeOptionProps {
  glyph: GlyphName;
  text: string;
  /** Of the ground. */
  color: 'textPrimary' | 'textSecondary' | 'textTertiary';
  onClick: () => void;
}

/**
 * Hidden from assistive technology and a plain div, so it takes no keyboard focus either.
 */
const SwipeOption = ({ glyph, text, color, onClick }: SwipeOptionProps) => (
  <ContainerStyled aria-hidden="true" onClick={onClick} $color={color}>
    <IconGlyph name={glyph} />
    <TextStyled>{text}</TextStyled>
  </ContainerStyled>
);

const ContainerStyled = styled.div<{ $color: SwipeOptionProps['color'] }>`
  display: flex;
  flex-direction: column;
  align-items: center;
  justify-content: center;
  box-sizing: border-box;
  width: 64px;
  padding: 0 2px;
  background: ${({ theme, $color }) => themeColor($color)({ theme })};
  color: white;
  font-size: 18px;
`;

const TextStyled = styled.span`
  max-width: 100%;
  margin-top: 3px;
  font-size: 11px;
  line-height: 14px;
  text-align: center;
  overflow-wrap: anywhere;
  hyphens: auto;
`;
