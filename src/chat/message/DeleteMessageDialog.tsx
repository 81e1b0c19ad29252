import { useTexts } from '@/core/adapters';
import { useMessageActions } from '../actions/messages';
import type { ChatMessage } from '../data/types';
import { ChatConfirmDialog } from '../parts/ChatConfirmDialog';

interface DeleteMessageDialogProps {
  message: ChatMessage;
  isShown: boolean;
  onClose: () => void;
}

export function DeleteMessageDialog({ message, isShown, onClose }: DeleteMessageDialogProps) {
  const texts = useTexts();
  const { deleteMessage } = useMessageActions();
  return (
    <ChatConfirmDialog
      data-testid="delete-confirmation-dialog"
      isShown={isShown}
      title={texts.get('config-dialog.message.delete.title')}
      description={texts.get('config-dialog.message.delete.description')}
      confirmButtonLabel={texts.get('delete')}
      // The message goes at once, and comes back when the platform refuses.
      onConfirm={() => void deleteMessage(message)}
      onClose={onClose}
    />
  );
}
