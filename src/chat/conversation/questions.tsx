/*
 * Keeps two confirmation dialogs mounted and lets `question` decide which one is shown, so that at
 * most one is open and neither while it is undefined. A yes hands the conversation to `leave` or
 * `deleteConversation` from the conversation actions. Both dialogs answer through the same
 * `onClose`, so the parent has one place to clear the question.
 */
import { useTexts } from '@/core/adapters';
import { useConversationActions } from '../actions/conversations';
import type { Conversation } from '../data/types';
import { getConversationTitle } from '../format/conversations';
import { ChatConfirmDialog } from '../parts/ChatConfirmDialog';

export type ConversationQuestion = 'leave' | 'delete';

interface ConversationQuestionsProps {
  conversation: Conversation;
  /** What is asked now. */
  question?: ConversationQuestion;
  /** `isDone` after the answer was yes. */
  onClose: (isDone: boolean) => void;
}

/** Asks before somebody leaves or deletes a conversation, and does it. */
export function ConversationQuestions({ conversation, question, onClose }: ConversationQuestionsProps) {
  const texts = useTexts();
  const { leave, deleteConversation } = useConversationActions();
  // Matters to the deletion alone: leaving is worded for a group whatever the type is. Only the
  // direct description takes the conversation's title, the group one gets no parameter.
  const isGroup = conversation.type === 'group';
  return (
    <>
      <ChatConfirmDialog
        isShown={question === 'leave'}
        title={texts.get('config-dialog.group.leave.title')}
        description={texts.get('config-dialog.group.leave.description')}
        confirmButtonLabel={texts.get('conversation.leave')}
        onConfirm={() => leave(conversation)}
        onClose={onClose}
      />
      <ChatConfirmDialog
        isShown={question === 'delete'}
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
    </>
  );
}
