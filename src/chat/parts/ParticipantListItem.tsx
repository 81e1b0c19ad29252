/*
 * Lays out one row of a list: an avatar with its text, and an optional control at the end. The
 * action belongs to the inner box alone, and the control is its sibling, so pressing the control
 * does not also run the row's onClick. Styles for hover and corners differ between phones and the
 * desktop.
 */
import type { ReactNode } from 'react';
import styled from 'styled-components';
import { App } from '@/core/app';
import { actionProperties } from '@/design/shared/keyboard';
import { rtlFlipped } from '../direction';
import { themeColor } from '../theme';
import type { AvatarSource } from './ChatAvatar';
import { ChatListItem } from './listItems';

interface ParticipantListItemProps {
  avatar: AvatarSource;
  title: ReactNode;
  ariaLabel: string;
  onClick: () => void;
  secondaryTitle?: ReactNode;
  /**
   * Goes on the box with the action, not on the outer row, so looking it up finds the element that
   * can be activated.
   */
  id?: string;
  /** At the end of the row: its options, or where it leads. */
  rightButton?: ReactNode;
  isCurrentUser?: boolean;
}

/** A row of the group's settings. */
export function ParticipantListItem(props: ParticipantListItemProps) {
  const { avatar, title, ariaLabel, onClick, secondaryTitle, id, rightButton, isCurrentUser } = props;
  return (
    <ListItemContainer
      role="listitem"
      data-testid={isCurrentUser ? 'current-user-participant' : 'participant-list-item'}
    >
      <InfoContainer id={id} aria-label={ariaLabel} {...actionProperties(onClick)}>
        <ChatListItem {...{ avatar, title, secondaryTitle }} avatarSize={40} />
      </InfoContainer>
      {rightButton && (
        <RightButtonContainer data-testid="right-button-container">{rightButton}</RightButtonContainer>
      )}
    </ListItemContainer>
  );
}

/**
 * A lone row matches the first, last and only child rules at once. They weigh the same, so the
 * last one wins and rounds all four corners by 4px; it has to stay at the end.
 */
const ListItemContainer = styled.div`
  display: flex;
  align-items: center;
  height: 56px;
  background: ${themeColor('backgroundPrimary')};
  color: ${themeColor('textPrimary')};

  &:hover {
    background: ${({ theme }) => (App.isMobile ? undefined : theme.colors.backgroundField)};
  }

  &:active {
    background: ${themeColor('backgroundSecondary')};
  }

  &:first-child {
    border-radius: ${() => (App.isMobile ? 0 : '4px 4px 0 0')};
  }

  &:last-child {
    border-radius: ${() => (App.isMobile ? 0 : '0 0 4px 4px')};
  }

  &:only-child {
    border-radius: ${() => (App.isMobile ? 0 : 4)}px;
  }
`;

/**
 * Without the zero minimum width, a long name would push the control out of the row instead of
 * being cut.
 */
const InfoContainer = styled.div`
  display: flex;
  flex: 1;
  align-items: center;
  min-width: 0;
  height: 100%;
  padding-inline: 16px;
  cursor: pointer;

  &:focus-visible {
    outline-offset: -2px;
  }
`;

const RightButtonContainer = styled.div`
  display: flex;
  flex: none;
  align-items: center;
  justify-content: center;
  min-width: 44px;
  ${rtlFlipped}
`;
