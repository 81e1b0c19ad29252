import { useCallback, useEffect, useRef } from 'react';
import { useLatest } from '@/design/shared/hooks';
import { useChatApi } from '../data/ChatApi';
import { refreshConversationLists, updateConversationQueryData } from '../data/cache';
import type { Conversation } from '../data/types';
import { getOldestUnreadMessageId, isNewConversation } from '../format/conversations';

const GLANCE = 1000;

/** Answers a function that marks the conversation as read when its end stays in sight for a moment. */
export function useReadMarking(conversation: Conversation, isEndInSight: () => boolean): () => void {
  const markRead = useLatest(useMarkConversationRead(conversation));
  const latestCheck = useLatest(isEndInSight);
  const timer = useRef<number>(undefined);
  const check = useCallback(() => {
    clearTimeout(timer.current);
    if (document.hidden || !latestCheck.current()) return;
    // Whatever keeps the platform from knowing, the next check tries again.
    timer.current = window.setTimeout(() => markRead.current().catch(() => {}), GLANCE);
  }, [markRead, latestCheck]);
  useEffect(() => {
    document.addEventListener('visibilitychange', check);
    return () => {
      document.removeEventListener('visibilitychange', check);
      clearTimeout(timer.current);
    };
  }, [check]);
  return check;
}

function useMarkConversationRead(conversation: Conversation): () => Promise<void> {
  const chatApi = useChatApi();
  const latest = useLatest(conversation);
  return async () => {
    const { id } = conversation;
    const messageId = getOldestUnreadMessageId(conversation);
    if (!messageId || isNewConversation(conversation)) return;
    await chatApi.markAsRead(id, messageId);
    // The inbox, which asks for the records, may not be there.
    if (getOldestUnreadMessageId(latest.current) === messageId) {
      const status = { ...latest.current.status, unreadMessagesCount: 0, oldestUnreadMessageId: null };
      updateConversationQueryData(latest.current, { status });
    }
    void refreshConversationLists();
    chatApi.onReadConversation({ ref: id });
  };
}
