/*
 * Holds what the menus about a participant share: the shape of an entry, the sheet that lists
 * entries below a profile, and the button with its id for browsers. The sheet keeps the order it
 * is given and sets the remove entry apart by icon and colour.
 */
import { Fragment, type ReactNode } from 'react';
import styled, { useTheme } from 'styled-components';
import { useTexts } from '@/core/adapters';
import { styleMixins } from '@/design/shared/styleMixins';
import { MenuCancelButton, MobileMenu, MobileMenuItem, Separator } from '../parts/MobileMenu';
import { themeColor } from '../theme';
import type { ParticipantAction } from './participantActions';

export interface ParticipantEntry {
  /**
   * Also the React key in the menus, so a list may hold each id only once.
   */
  id: ParticipantAction;
  text: string;
  /**
   * Returns nothing to wait for: whoever builds the entry has to handle failures of asynchronous
   * work inside it.
   */
  run: () => void;
}

interface ParticipantOptionsSheetProps {
  isOpen: boolean;
  /**
   * The sheet holds no open state itself, so the parent has to turn isOpen to false here.
   */
  onClose: () => void;
  /** Whom it is about. */
  profile: ReactNode;
  entries: ParticipantEntry[];
}

/** What one can do about a participant, on phones. */
export function ParticipantOptionsSheet({ isOpen, onClose, profile, entries }: ParticipantOptionsSheetProps) {
  const texts = useTexts();
  const { colors } = useTheme();
  return (
    <MobileMenu visible={isOpen} title={texts.get('conversation.participant.options-menu')} onClose={onClose}>
      {profile}
      {entries.map(({ id, text, run }) => (
        <Fragment key={id}>
          <Separator />
          <MobileMenuItem
            icon={id === 'remove' ? 'cancel' : 'positionWithinCompany'}
            text={text}
            color={id === 'remove' ? colors.redDark : undefined}
            onClick={run}
          />
        </Fragment>
      ))}
      <MenuCancelButton />
    </MobileMenu>
  );
}

/** At the end of a row in browsers; gets the focus back from the question that its menu has asked. */
export const optionsButtonId = ({ id }: { id: string }): string => `toggle-menu-button-${id}`;

export const ToggleMenuButtonStyled = styled.button.attrs({ type: 'button' })`
  ${styleMixins.bareButton}
  width: 40px;
  height: 40px;
  color: ${themeColor('textPrimary')};
  font-size: 15px;
  line-height: 1;
`;
