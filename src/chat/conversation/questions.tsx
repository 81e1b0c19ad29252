import { useTexts } from '@/core/adapters';
import { useConversationActions } from '../actions/conversations';
import type { Conversation } from '../data/types';
import { getConversationTitle } from '../format/conversations';
import { ChatConfirmDialog } from '../parts/ChatConfirmDialog';

interface QuestionProps {
  conversation: Conversation;
  isShown: boolean;
  /** `isDone` after the answer was yes. */
  onClose: (isDone: boolean) => void;
}

export function DeleteConversationDialog({ conversation, isShown, onClose }: QuestionProps) {
  const texts = useTexts();
  const { deleteConversation } = useConversationActions();
  const isGroup = conversation.type === 'group';
  return (
    <ChatConfirmDialog
      isShown={isShown}
      title={texts.get(isGroup ? 'config-dialog.group.delete.title' : 'config-dialog.direct.delete.title')}
      description={
        isGroup
          ? texts.get('config-dialog.group.delete.description')
          : texts.get('config-dialog.direct.delete.description', getConversationTitle(conversation, texts))
      }
      confirmButtonLabel={texts.get('conversation.delete')}
      onConfirm={() => deleteConversation(conversation)}
      onClose={onClose}
    />
  );
}

export function LeaveConversationDialog({ conversation, isShown, onClose }: QuestionProps) {
  const texts = useTexts();
  const { leave } = useConversationActions();
  return (
    <ChatConfirmDialog
      isShown={isShown}
      title={texts.get('config-dialog.group.leave.title')}
      description={texts.get('config-dialog.group.leave.description')}
      confirmButtonLabel={texts.get('conversation.leave')}
      onConfirm={() => leave(conversation)}
      onClose={onClose}
    />
  );
}
