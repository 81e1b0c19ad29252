/*
 * Asks before a message is removed and picks the way of removal from whether the message has a
 * `key`. A sent message is handed to `deleteMessage`, while an unsent one is taken out of the
 * pending messages directly. Only the second way then moves the focus to the end of the log.
 */
import { useTexts } from '@/core/adapters';
import { useMessageActions } from '../actions/messages';
import type { ChatMessage, Conversation, PendingMessage } from '../data/types';
import { ChatConfirmDialog } from '../parts/ChatConfirmDialog';
import { removePendingMessage } from '../unsent';

interface DeleteMessageDialogProps {
  conversation: Conversation;
  message: ChatMessage | PendingMessage;
  isShown: boolean;
  onClose: () => void;
}

export function DeleteMessageDialog({ conversation, message, isShown, onClose }: DeleteMessageDialogProps) {
  const texts = useTexts();
  const { deleteMessage } = useMessageActions();
  // Either `false` or the key itself, so this one value chooses both the description and the
  // branch in `onConfirm`.
  const unsentKey = 'key' in message && message.key;
  return (
    <ChatConfirmDialog
      data-testid="delete-confirmation-dialog"
      isShown={isShown}
      title={texts.get('config-dialog.message.delete.title')}
      description={unsentKey ? '' : texts.get('config-dialog.message.delete.description')}
      confirmButtonLabel={texts.get('delete')}
      // The message goes at once, and comes back when the platform refuses.
      onConfirm={() => {
        if (!unsentKey) return void deleteMessage(message);
        removePendingMessage(conversation, unsentKey);
        // It is gone, with the button that had the focus.
        setTimeout(focusLastMessage);
      }}
      onClose={onClose}
    />
  );
}

/**
 * Searches when it runs, not when it is scheduled: the timeout gives the removed message time to
 * leave the page, so that it is not found as the last one. In an empty log nothing is focused.
 */
const focusLastMessage = () =>
  [...document.querySelectorAll<HTMLElement>('.messages-log [role="group"][tabindex]')]
    .at(-1)
    ?.focus({ preventScroll: true });
