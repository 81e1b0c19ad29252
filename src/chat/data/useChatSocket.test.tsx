/*
 * Plays the platform's part for the hook: the socket is mocked, and the test calls the callbacks
 * that the hook handed to it. It first sends a message whose answer it holds back, pushes frames
 * meanwhile and watches the query cache, then reports a new line and looks for a stale list.
 */
import { expect, test, vi } from 'vitest';
import { renderHook } from 'vitest-browser-react';
import { appQueryClient } from '@/api/query/client';
import { FlagMgr } from '@/core/flags';
import { ChatApi } from './ChatApi';
import { chatMessageQueryKeys } from './queries';
import { openChatSocket } from './socket';
import type { ChatMessage, Conversation } from './types';
import { useChatSocket } from './useChatSocket';

vi.mock(import('./socket'), { spy: true });

test('an own message that is pushed waits for its answer, and a new line asks for what was missed', async () => {
  vi.spyOn(FlagMgr, 'has').mockReturnValue(true);
  const open = vi.mocked(openChatSocket).mockReturnValue(() => {});
  const chatApi = new ChatApi({ userId: 'me' });
  const answer = Promise.withResolvers<ChatMessage>();
  vi.spyOn(chatApi, 'sendConversationMessage').mockReturnValue(answer.promise);
  vi.spyOn(chatApi, 'getConversation').mockResolvedValue(null);
  await renderHook(() => useChatSocket(chatApi));
  const [connection] = open.mock.lastCall ?? [];

  const shown = (id: string) => appQueryClient.getQueryData(chatMessageQueryKeys.message(id));
  const push = (id: string, senderID: string) =>
    connection?.onFrame('message', { id, senderID, conversationID: 'c', created: '2027-01-01T08:00:00Z' });
  const sent = chatApi.sendMessage({ id: 'c', type: 'group' } as Conversation, { message: 'Hi' });
  push('own', 'me');
  push('other', 'ana');
  await vi.waitFor(() => expect(shown('other')).toBeDefined());
  // The other message was pushed later and shows already, so this one is held back by the open
  // request and not just slow.
  expect(shown('own')).toBeUndefined();
  answer.resolve({ id: 'own', conversationID: 'c', created: '' });
  await sent;
  await vi.waitFor(() => expect(shown('own')).toBeDefined());

  const key = chatMessageQueryKeys.list('c');
  // Invalidation marks only queries that the cache holds, so the list has to exist before the line
  // opens.
  appQueryClient.setQueryData(key, { pages: [] });
  connection?.onActiveChange(true);
  expect(appQueryClient.getQueryState(key)?.isInvalidated).toBe(true);
});
