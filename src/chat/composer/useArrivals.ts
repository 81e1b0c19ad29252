import { useEffect } from 'react';
import { isStoredSince } from '@/api/storedRecord';
import { useChatApi } from '../data/ChatApi';
import type { ChatMessage, Conversation, PendingMessage } from '../data/types';
import { getMessageText } from '../format/messages';
import {
  conversationKey,
  keepMessageKey,
  messageKey,
  movePendingMessageToPersisted,
  setActiveReplyMessage,
} from '../store';
import { changeChosenFiles, getDraft, keepDraft, takenBack } from './drafts';

/**
 * A message whose answer was lost may have arrived all the same. Once it stands among the stored ones it is no longer
 * "not sent", and leaves the field, from where it would be sent twice.
 */
export function useArrivals(
  conversation: Conversation,
  stored: readonly ChatMessage[],
  pending: readonly PendingMessage[],
): void {
  const { userId } = useChatApi();
  useEffect(() => {
    for (const lost of pending) {
      const arrived = lost.mayHaveArrived && stored.find((message) => isSame(message, lost, userId));
      if (!arrived) continue;
      keepMessageKey(arrived, lost.key);
      movePendingMessageToPersisted(conversation, lost.key);
      clearField(conversationKey(conversation), lost);
    }
  }, [conversation, stored, pending, userId]);
}

function isSame(message: ChatMessage, lost: PendingMessage, userId: string): boolean {
  const isKnown = messageKey(message) !== message.id;
  if (isKnown || message.senderID !== userId) return false;
  if (!isStoredSince(message.created, Date.parse(lost.created))) return false;
  return message.parts?.length === lost.parts?.length && getMessageText(message) === getMessageText(lost);
}

/** Unless its writer has gone on with it. */
function clearField(key: string, lost: PendingMessage): void {
  if (takenBack.get(key) !== lost.key) return;
  takenBack.delete(key);
  if ((getDraft(key) ?? '') !== getMessageText(lost)) return;
  keepDraft(key);
  changeChosenFiles(key, () => []);
  setActiveReplyMessage(null);
}
