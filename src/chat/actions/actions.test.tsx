/*
 * Tests the hooks behind the actions on messages, groups and conversations, with single `ChatApi`
 * methods replaced by spies. Results are read from the shared query cache, from the notice on the
 * page or from the hook itself. The cache and the pending messages belong to modules, not to a
 * test, so what one test puts there can still be there in the next.
 */
import type { PropsWithChildren } from 'react';
import { expect, test, vi } from 'vitest';
import { page } from 'vitest/browser';
import { renderHook } from 'vitest-browser-react';
import { ApiHttpError } from '@/api/errors';
import { appQueryClient } from '@/api/query/client';
import { ChatApi, ChatApiContext } from '../data/ChatApi';
import { chatMessageQueryKeys, conversationQueryKeys } from '../data/queries';
import type { ChatMessage, Conversation } from '../data/types';
import { addPendingMessage, changePendingMessage } from '../unsent';
import { useConversationActions } from './conversations';
import { useGroupAdministration } from './groupAdministration';
import { useMessageActions } from './messages';
import { showWayTo } from './unseen';

/**
 * The hooks get this very object through the context, so a spy set on it takes effect inside them.
 * Its user "me" is the reader in the tests below.
 */
const chatApi = new ChatApi({ userId: 'me' });
const wrapper = ({ children }: PropsWithChildren) => (
  <ChatApiContext value={chatApi}>{children}</ChatApiContext>
);

test('a message that the platform does not delete comes back', async () => {
  // Keeps the request open until the test rejects it, so the cache can be checked both before and
  // after the failure.
  const refusal = Promise.withResolvers<void>();
  vi.spyOn(chatApi, 'deleteMessage').mockReturnValue(refusal.promise);
  const parts: ChatMessage['parts'] = [{ mimeType: 'text/plain', body: 'at nine' }];
  const message: ChatMessage = { id: 'm', conversationID: 'c', created: '2027-01-01T08:00:00Z', parts };
  const key = chatMessageQueryKeys.message('m');
  appQueryClient.setQueryData(key, message);
  const { result } = await renderHook(() => useMessageActions(), { wrapper });
  // Not awaited yet: the next line expects the parts to have left the cache while the request is
  // still open.
  const deletion = result.current.deleteMessage(message);
  expect(appQueryClient.getQueryData(key)).not.toMatchObject({ parts });
  refusal.reject(new Error());
  // The deletion must settle without throwing, although the request was rejected; otherwise the
  // test would end here.
  await deletion;
  expect(appQueryClient.getQueryData(key)).toMatchObject({ parts });
});

test('a notice about a message that was not sent goes when it is sent again', async () => {
  const conversation = { id: 'c', type: 'group' } as Conversation;
  const { key } = addPendingMessage('me', conversation, 'key', { message: 'Hi' });
  changePendingMessage(conversation, key, { status: 'rejected' });
  // These texts return their key, so the notice can be found by the key below.
  showWayTo(conversation, chatApi, { get: (text) => text });
  const notice = page.getByText('message.not-sent.elsewhere');
  await expect.element(notice).toBeVisible();
  changePendingMessage(conversation, key, { status: 'pending' });
  await expect.element(notice).not.toBeInTheDocument();
});

// A lone admin must be the reader and have no other beside them: "me" with "ana" fails on the
// second condition, "ana" alone on the first.
test.each([
  [['me'], true],
  [['me', 'ana'], false],
  [['ana'], false],
])('of the admins %j the reader is the only one: %s', async (adminIDs, isLone) => {
  const conversation = { id: 'c', type: 'group', adminIDs } as Conversation;
  const { result } = await renderHook(() => useGroupAdministration(conversation), { wrapper });
  expect(result.current.isUserLoneAdmin).toBe(isLone);
});

// A 404 means that the conversation is gone, so the list ends up empty. A 500 says nothing about
// that, and "c" stays.
test.each([
  [404, []],
  [500, ['c']],
])(
  'a conversation to which nothing can be done (%i) stays only as long as it may be there',
  async (status, ids) => {
    const conversation = { id: 'c', type: 'group' } as Conversation;
    const list = conversationQueryKeys.list(false);
    // The cache holds lists as pages, the shape of an infinite query, and the removal has to work
    // inside them.
    appQueryClient.setQueryData(list, { pages: [{ data: [conversation], total: 1 }], pageParams: [] });
    const error = new ApiHttpError({ method: 'PUT', endpoint: '', status, body: '' });
    vi.spyOn(chatApi, 'muteConversation').mockRejectedValue(error);
    const { result } = await renderHook(() => useConversationActions(), { wrapper });
    // After a 500 `mute` rejects again; swallowing that lets the test go on to the cache. After a
    // 404 it resolves.
    await result.current.mute(conversation).catch(() => {});
    const pages = appQueryClient.getQueryData<{ pages: [{ data: Conversation[] }] }>(list)?.pages;
    expect(pages?.[0].data.map(({ id }) => id)).toEqual(ids);
  },
);
