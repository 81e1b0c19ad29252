/*
 * Provides the building blocks of chat lists: avatar with text, the row styles around it, and the
 * marks for chosen or already added people. ChatListItem joins an avatar to ItemText, and
 * UserListItem feeds it from a user. The row components share one css block and differ in element,
 * feedback and cursor. None of them holds state; whether something is ticked comes in from
 * outside.
 */
import type { HTMLAttributes, ReactNode } from 'react';
import styled, { css } from 'styled-components';
import { useTexts } from '@/core/adapters';
import { App } from '@/core/app';
import { styleMixins } from '@/design/shared/styleMixins';
import type { ChatUser } from '../data/types';
import { getDisplayName, getWorkplace } from '../format/people';
import { themeColor } from '../theme';
import { type AvatarSource, ChatAvatar } from './ChatAvatar';

/**
 * The HTML title attribute is left out because it takes only a string, while the title here may be
 * any node.
 */
interface ItemTextProps extends Omit<HTMLAttributes<HTMLDivElement>, 'title'> {
  /**
   * A plain string gets dir="auto", so a Hebrew name reads correctly in an English list. An
   * element has to bring its own direction.
   */
  title: ReactNode;
  secondaryTitle?: ReactNode;
}

/** The one or two lines beside an avatar. */
export const ItemText = ({ title, secondaryTitle, ...attributes }: ItemTextProps) => (
  <VStack data-testid="v-stack" {...attributes}>
    <ItemTitle dir={typeof title === 'string' ? 'auto' : undefined}>{title}</ItemTitle>
    {secondaryTitle && <SecondaryTitle>{secondaryTitle}</SecondaryTitle>}
  </VStack>
);

interface ChatListItemProps extends Pick<ItemTextProps, 'title' | 'secondaryTitle'> {
  avatar?: AvatarSource;
  avatarSize?: number;
  /**
   * Sits on a plain div without a role or tab stop; keyboard use has to come from the row around
   * it.
   */
  onClick?: () => void;
}

/** An avatar beside one or two lines. */
export const ChatListItem = ({ avatar, avatarSize, onClick, ...text }: ChatListItemProps) => (
  <HStack onClick={onClick}>
    <ChatAvatar avatar={avatar} size={avatarSize} aria-hidden="true" />
    <ItemText {...text} />
  </HStack>
);

/** A colleague with the place and the position they work at. */
export function UserListItem({ user }: { user: ChatUser }) {
  const texts = useTexts();
  // If there is no workplace to show, ItemText leaves out the second line and the name stands
  // centred beside the avatar.
  return (
    <ChatListItem title={getDisplayName(user, texts)} avatar={user} secondaryTitle={getWorkplace(user)} />
  );
}

/** Says of a recipient that they take part already. */
export const AlreadyAddedLabel = () => <Grey>{useTexts().get('conversation.group.add.added')}</Grey>;

/** Shows whether the row around it is ticked; the row is the checkbox for everybody else. */
export function RecipientCheckbox({ id, isChecked }: { id: string; isChecked: boolean }) {
  // The input only mirrors isChecked: it is read-only, out of the tab order and deaf to the
  // pointer, so a click lands on the row, which must change the value.
  return (
    <CheckboxContainer data-testid="recipient-checkbox-container">
      <input type="checkbox" value={id} checked={isChecked} readOnly tabIndex={-1} aria-hidden="true" />
      <span />
    </CheckboxContainer>
  );
}

/**
 * The zero minimum width is needed here and on the text column inside: if either refused to
 * shrink, long names would widen the row instead of ending in an ellipsis.
 */
const HStack = styled.div`
  display: flex;
  flex: 1;
  align-items: center;
  min-width: 0;
`;

const VStack = styled.div`
  display: flex;
  flex: 1;
  flex-direction: column;
  justify-content: center;
  min-width: 0;
  margin-inline-start: 8px;
`;

/**
 * Takes its side from a variable, not from 'start': with dir="auto" the start follows each name's
 * own script, and names in one list would stand on different sides.
 */
const ItemTitle = styled.div`
  font-weight: 600;
  font-size: 14px;
  line-height: 1.4;
  text-align: var(--app-side);
  ${styleMixins.ellipsis}
`;

const SecondaryTitle = styled.div`
  color: ${themeColor('textSecondary')};
  font-size: 12px;
  line-height: 19px;
  ${styleMixins.ellipsis}
`;

/**
 * Stays above the rows that use it: their templates read it as soon as the module loads, unlike
 * components that are named only inside functions. The height of 64px includes the padding and
 * does not shrink in a full list.
 */
const row = css`
  display: flex;
  flex: none;
  gap: 8px;
  align-items: center;
  box-sizing: border-box;
  width: 100%;
  height: 64px;
  padding: 0 16px;
  text-align: start;
  cursor: pointer;
`;

/** A row that does something. */
export const ButtonItem = styled.button.attrs({ type: 'button' })`
  ${styleMixins.bareButton}
  ${row}
  color: ${themeColor('text')};

  &:focus-visible {
    outline-offset: -2px;
  }

  ${() => (App.isMobile ? '&:active' : '&:hover')} {
    background: ${({ theme }) => (App.isMobile ? theme.colors.backgroundSecondary : theme.colors.backgroundField)};
  }
`;

/** A row that can be ticked. */
export const SelectableItem = styled.div`
  ${row}

  &:focus-visible {
    outline-offset: -2px;
  }

  ${() => (App.isMobile ? '&:active' : '&:hover')} {
    background: ${themeColor('backgroundSecondary')};
  }
`;

/**
 * A div, not a button, so it offers no action of its own. Its cursor must follow the shared block
 * to override the pointer there.
 */
export const DisabledButtonItem = styled.div`
  ${row}
  opacity: 0.5;
  cursor: default;
`;

/**
 * Keeps its full width, so in a tight row the name gives way and not this label.
 */
const Grey = styled.span`
  flex: none;
  color: ${themeColor('textPlaceholder')};
  font-size: 12px;
`;

/**
 * The input is transparent but still rendered, because its checked state styles the circle through
 * the sibling selector. The span must therefore come directly after the input.
 */
const CheckboxContainer = styled.span`
  position: relative;
  flex: none;
  width: 16px;
  height: 16px;

  input {
    position: absolute;
    opacity: 0;
    pointer-events: none;
  }

  span {
    display: flex;
    align-items: center;
    justify-content: center;
    box-sizing: border-box;
    width: 16px;
    height: 16px;
    border: 2px solid ${themeColor('textPlaceholder')};
    border-radius: 50%;
  }

  :checked + span {
    border-color: ${themeColor('clientPrimaryA11y')};
    background: ${themeColor('clientPrimaryA11y')};
  }

  :checked + span::after {
    color: ${themeColor('backgroundPrimary')};
    font-size: 10px;
    font-family: corvantel-icons, sans-serif;
    line-height: 1;
    content: 'o';
  }
`;
