import { useEffect } from 'react';
import { isSameMessage } from '../actions/sendMessage';
import type { ChatMessage, Conversation, PendingMessage } from '../data/types';
import { isMessageDeleted } from '../format/messages';
import { chatStore, setActiveEditMessage } from '../store';
import { keepMessageKey, removePendingMessage } from '../unsent';

/** Ends what the messages that have come make pointless, wherever they come from. */
export function useArrivals(
  conversation: Conversation,
  stored: readonly ChatMessage[],
  pending: readonly PendingMessage[],
): void {
  useEffect(() => {
    // A message whose answer was lost may have arrived all the same.
    for (const lost of pending) {
      const arrived = lost.mayHaveArrived && stored.find((message) => isSameMessage(message, lost));
      if (!arrived) continue;
      keepMessageKey(arrived, lost.key);
      removePendingMessage(conversation, lost.key);
    }
  }, [conversation, stored, pending]);
  useEffect(() => {
    // What is deleted cannot be corrected any more.
    const { activeEditMessage: edited } = chatStore.conversation.get();
    if (edited && stored.some((message) => message.id === edited.id && isMessageDeleted(message)))
      setActiveEditMessage(null);
  }, [stored]);
}
