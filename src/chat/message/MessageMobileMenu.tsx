/*
 * Builds the menu of one message: a toolbar for reactions on top, the other actions below it, and
 * a button to close. The toolbar and the entries share one piece of state, since expanding the
 * toolbar hides the entries. A chosen entry is reported by its id through `onAction`, while a
 * chosen reaction only leads to `onClose` here.
 */
import { Fragment, useState } from 'react';
import { useTheme } from 'styled-components';
import { useTexts } from '@/core/adapters';
import { App } from '@/core/app';
import type { ChatMessage } from '../data/types';
import { CloseButton, MobileMenu, MobileMenuItem, Separator } from '../parts/MobileMenu';
import { MobileReactionToolbar } from '../reactions/MobileReactionToolbar';
import type { MessageAction, MessageActionId } from './messageActions';

interface MenuContentProps {
  message: ChatMessage;
  actions: MessageAction[];
  onClose: () => void;
  onAction: (id: MessageActionId) => void;
  /** Gives the focus back to the message. */
  onCancel: () => void;
}

/** What one can do to a message, on phones. */
export function MessageMobileMenu({ isOpen, ...props }: MenuContentProps & { isOpen: boolean }) {
  // The hook stands inside the markup but still runs on every render, open or not, so the order of
  // hooks holds.
  return (
    <MobileMenu visible={isOpen} title={useTexts().get('message.options')} onClose={props.onClose}>
      <MenuContent {...props} />
    </MobileMenu>
  );
}

function MenuContent({ message, actions, onClose, onAction, onCancel }: MenuContentProps) {
  const texts = useTexts();
  const { colors } = useTheme();
  // Set by the toolbar. While it is true the entries are left out, but the close button stays.
  const [isExpanded, setIsExpanded] = useState(false);
  const { id, conversationID, ownReaction } = message;
  // Reacting has the toolbar, so it gets no entry. The separators below still compare with the
  // unfiltered `actions`: for react, reply, copy both entries get one, the first setting reply off
  // from the toolbar; for reply, copy only the second does.
  const entries = actions.filter((action) => action.id !== 'react');
  return (
    <>
      <MobileReactionToolbar
        messageId={id}
        conversationId={conversationID}
        ownReaction={ownReaction}
        onExpandedChange={setIsExpanded}
        onReactionSelected={onClose}
      />
      {!isExpanded &&
        entries.map((action) => (
          <Fragment key={action.id}>
            {action !== actions[0] && <Separator />}
            <MobileMenuItem
              icon={action.id === 'share' && App.isIOS ? 'shareIos' : action.glyph}
              text={texts.get(action.text)}
              color={action.id === 'delete' ? colors.red : undefined}
              onClick={() => onAction(action.id)}
            />
          </Fragment>
        ))}
      <CloseButton role="menuitem" onClick={onCancel}>
        {texts.get('close')}
      </CloseButton>
    </>
  );
}
