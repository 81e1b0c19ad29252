import { type RefObject, useState } from 'react';
import styled from 'styled-components';
import { useTexts } from '@/core/adapters';
import { IconFontButton } from '@/design/shared/controls/IconFontButton';
import type { ChatMessage } from '../data/types';
import { rtlFlipped } from '../direction';
import { ReactionsPopover } from '../reactions/ReactionsPopover';
import { themeColor } from '../theme';
import type { MessageAction, MessageActionId } from './messageActions';

interface MessageActionButtonsProps {
  message: ChatMessage;
  actions: MessageAction[];
  balloon: RefObject<HTMLElement | null>;
  onAction: (id: MessageActionId) => void;
}

const ON_DESKTOP: MessageActionId[] = ['react', 'delete', 'edit', 'reply'];

/** What has a button, in the order of the buttons. */
export const withButtons = (actions: MessageAction[]): MessageAction[] =>
  ON_DESKTOP.flatMap((name) => actions.find(({ id }) => id === name) ?? []);

/** Beside a message on the desktop. They show while the pointer or the keyboard focus is on the message. */
export function MessageActionButtons({ message, actions, balloon, onAction }: MessageActionButtonsProps) {
  const texts = useTexts();
  /** The button that has opened the picker. */
  const [pickerButton, setPickerButton] = useState<HTMLElement>();
  const { id, conversationID, ownReaction } = message;
  return (
    <>
      {actions.map((action) => (
        <MessageActionButton
          key={action.id}
          char={action.glyph}
          label={texts.get(action.text)}
          data-action={action.id}
          aria-expanded={action.id === 'react' ? Boolean(pickerButton) : undefined}
          onClick={({ currentTarget }) => {
            if (action.id === 'react') setPickerButton(pickerButton ? undefined : currentTarget);
            else onAction(action.id);
          }}
          $isVisible={Boolean(pickerButton)}
        />
      ))}
      {pickerButton && (
        <ReactionsPopover
          messageId={id}
          conversationId={conversationID}
          ownReaction={ownReaction}
          button={pickerButton}
          anchor={balloon.current}
          onClose={() => setPickerButton(undefined)}
        />
      )}
    </>
  );
}

/** Keeps its place while it cannot be seen. */
export const MessageActionButton = styled(IconFontButton)<{ $isVisible: boolean }>`
  flex: none;
  width: 24px;
  height: 32px;
  border-radius: 4px;
  color: ${themeColor('textSecondary')};
  font-size: 16px;
  opacity: 0;

  [data-testid='message']:is(:hover, :focus-within) & {
    opacity: 1;
  }

  /* The focus that a click has left there does not count. */
  .using-mouse [data-testid='message']:not(:hover) & {
    opacity: 0;
  }

  &&&& {
    ${({ $isVisible }) => $isVisible && 'opacity: 1;'}
  }

  [data-testid='message'] &:hover {
    color: ${themeColor('clientPrimaryA11y')};
  }

  &[data-action='reply'] {
    ${rtlFlipped}
  }
`;
