import { useEffect } from 'react';
import { findAmong, keepAnswer } from '../actions/findArrived';
import { getMessageDraft, keepMessageDraft } from '../composer/drafts';
import type { ChatMessage, Conversation, PendingMessage } from '../data/types';
import { getMessageText, isMessageDeleted } from '../format/messages';
import { chatStore, conversationKey, setActiveEditMessage } from '../store';
import { removePendingMessage } from '../unsent';

/** Ends what the messages that have come make pointless, wherever they come from. */
export function useArrivals(
  conversation: Conversation,
  stored: readonly ChatMessage[],
  pending: readonly PendingMessage[],
): void {
  useEffect(() => {
    // A message whose answer was lost may have arrived all the same.
    for (const lost of pending) {
      void findAmong(lost, async () => stored.toReversed()).then((arrived) => {
        if (!arrived) return;
        keepAnswer(conversation, arrived, lost.key);
        removePendingMessage(conversation, lost.key);
      });
    }
  }, [conversation, stored, pending]);
  useEffect(() => {
    for (const message of stored) if (isMessageDeleted(message)) endCorrection(conversation, message.id);
  }, [conversation, stored]);
}

/** What is deleted cannot be corrected any more: what was written for it goes on as a new message. */
function endCorrection(conversation: Conversation, id: string): void {
  const { activeEditMessage } = chatStore.conversation.get();
  const edited = activeEditMessage?.id === id ? activeEditMessage : null;
  const text = getMessageDraft(id)?.trim();
  if (text && !(edited && text === getMessageText(edited))) {
    const key = conversationKey(conversation);
    keepMessageDraft(key, [getMessageDraft(key), text].filter(Boolean).join('\n'));
  }
  if (text !== undefined) keepMessageDraft(id);
  if (edited) setActiveEditMessage(null);
}
