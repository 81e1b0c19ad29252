/*
 * Fills the app's shared query client with a small inbox and checks what the cache functions leave
 * in it. The same client is used throughout, so it is emptied after each test.
 */
import { afterEach, expect, test } from 'vitest';
import { appQueryClient } from '@/api/query/client';
import {
  beginMessageList,
  deleteMessageInCache,
  updateConversationQueryData,
  updateMessageInCache,
} from './cache';
import type { ConversationPages, MessagePages } from './pages';
import { chatMessageQueryKeys, conversationQueryKeys } from './queries';
import type { ChatMessage, Conversation } from './types';

const message: ChatMessage = {
  id: 'm',
  conversationID: 'c',
  created: '2027-01-01T08:00:00Z',
  parts: [{ mimeType: 'text/plain', body: 'at nine' }],
};
/**
 * The list of what is not archived; the archive has a key of its own.
 */
const inboxKey = conversationQueryKeys.list(false);
const lastMessage = () =>
  appQueryClient.getQueryData<ConversationPages>(inboxKey)?.pages[0]?.data?.[0]?.lastMessage;

afterEach(() => appQueryClient.clear());

const corrected: ChatMessage = { ...message, parts: [{ mimeType: 'text/plain', body: 'at ten' }] };
const inbox = (last: ChatMessage) => ({
  pages: [{ data: [{ id: 'c', lastMessage: last } as Conversation], total: 1 }],
  pageParams: [{}],
});

test('the inbox quotes a message as it was corrected, and no deleted one', () => {
  appQueryClient.setQueryData(inboxKey, inbox(message));
  updateMessageInCache(corrected);
  expect(lastMessage()?.parts).toEqual(corrected.parts);
  deleteMessageInCache(corrected);
  expect(JSON.stringify(lastMessage())).not.toContain('at ten');
});

test('an answer that was on its way before a change does not take it back', async () => {
  const late = Promise.withResolvers<object>();
  appQueryClient.setQueryData(inboxKey, inbox(message));
  // Begins before the correction and is answered after it, still with `at nine`. The correction
  // has to survive that late answer.
  const answer = appQueryClient.fetchQuery({ queryKey: inboxKey, queryFn: () => late.promise });
  updateMessageInCache(corrected);
  late.resolve(inbox(message));
  await answer;
  expect(lastMessage()?.parts).toEqual(corrected.parts);
});

test('a conversation that is muted stays in the inbox, one that is put away leaves it', () => {
  appQueryClient.setQueryData(inboxKey, inbox(message));
  const conversation = { id: 'c' } as Conversation;
  // Without a status the conversation counts as not archived. Muting does not change that, so the
  // entry is kept; `archived: true` differs from it, so the entry is taken out.
  updateConversationQueryData(conversation, { status: { muted: true } });
  expect(lastMessage()).toEqual(message);
  updateConversationQueryData(conversation, { status: { archived: true } });
  expect(lastMessage()).toBeUndefined();
});

test('several messages may begin a conversation at once', () => {
  // No list is cached yet, so this begins one; the next call finds it and must add to it instead
  // of replacing it.
  beginMessageList(message);
  beginMessageList({ ...message, id: 'n' });
  const list = appQueryClient.getQueryData<MessagePages>(chatMessageQueryKeys.list('c'));
  expect(list?.pages.flatMap(({ data }) => data?.map(({ id }) => id))).toEqual(['m', 'n']);
});
