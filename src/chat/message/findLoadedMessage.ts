/*
 * Looks a message up in the query cache by conversation and id; nothing is fetched, so a
 * conversation that is not cached gives undefined.
 */
import { appQueryClient } from '@/api/query/client';
import type { MessagePages } from '../data/pages';
import { chatMessageQueryKeys } from '../data/queries';
import type { ChatMessage } from '../data/types';

/** A message that the log of its conversation has loaded. */
export function findLoadedMessage(conversationId: string, messageId: string): ChatMessage | undefined {
  const list = appQueryClient.getQueryData<MessagePages>(chatMessageQueryKeys.list(conversationId));
  // A page without `data` counts as empty, and a missing entry is passed over.
  return list?.pages.flatMap(({ data = [] }) => data).find((message) => message?.id === messageId);
}
