import { afterEach, expect, test } from 'vitest';
import { appQueryClient } from '@/api/query/client';
import { deleteMessageInCache, updateMessageInCache } from './cache';
import type { ConversationPages } from './pages';
import { conversationQueryKeys } from './queries';
import type { ChatMessage, Conversation } from './types';

const message: ChatMessage = {
  id: 'm',
  conversationID: 'c',
  created: '2027-01-01T08:00:00Z',
  parts: [{ mimeType: 'text/plain', body: 'at nine' }],
};
const inboxKey = conversationQueryKeys.list(false);
const lastMessage = () =>
  appQueryClient.getQueryData<ConversationPages>(inboxKey)?.pages[0]?.data?.[0]?.lastMessage;

afterEach(() => appQueryClient.clear());

test('the inbox quotes a message as it was corrected, and no deleted one', () => {
  const conversation = { id: 'c', lastMessage: message } as Conversation;
  appQueryClient.setQueryData(inboxKey, { pages: [{ data: [conversation], total: 1 }], pageParams: [{}] });
  const corrected: ChatMessage = { ...message, parts: [{ mimeType: 'text/plain', body: 'at ten' }] };
  updateMessageInCache(corrected);
  expect(lastMessage()?.parts).toEqual(corrected.parts);
  deleteMessageInCache(corrected);
  expect(JSON.stringify(lastMessage())).not.toContain('at ten');
});
