/*
 * Checks when the chat lists are asked for again and which page they ask for next. No request is
 * made: the tests build the query options and call their page functions directly, with pages made
 * by hand. What counts is the anchor that comes out, or undefined where the list ends.
 */
import { expect, test } from 'vitest';
import { ChatApi } from './ChatApi';
import type { MessagePageParam } from './pages';
import { conversationListQuery, messageListQuery, pollingInterval } from './queries';
import type { Conversation } from './types';

const chatApi = new ChatApi();
/**
 * The oldest unread message and the last one differ, so that a test can tell which of them the
 * list opened at. The time has an offset, so that the inbox test sees it turned into UTC.
 */
const conversation: Conversation = {
  id: 'c',
  type: 'group',
  participantIDs: [],
  lastChangeAt: '2024-05-02T10:00:00+02:00',
  lastMessage: { id: '9', conversationID: 'c', created: '' },
  status: { oldestUnreadMessageId: '5' },
};

// Up to 9 updates the wait stays at 5 seconds, then each adds 5: 13 updates are 4 steps, 5 * (1 +
// 4) = 25. From 14 on the limit of 30 holds.
test.each([
  [9, 5],
  [10, 10],
  [13, 25],
  [14, 30],
  [99, 30],
])('after %d updates the list waits %d seconds', (updates, seconds) => {
  expect(pollingInterval(updates)).toBe(seconds * 1000);
});

test('the inbox goes on behind the last change it knows', () => {
  const { getNextPageParam } = conversationListQuery(chatApi, true, false);
  // The last parameter has a limit of 1, yet 20 is expected: the next one is built anew, not
  // copied.
  const next = (data: Conversation[]) =>
    getNextPageParam({ data, total: 1 }, [], { limit: 1, archived: true }, []);
  expect(next([conversation])).toEqual({ limit: 20, archived: true, before: '2024-05-02T08:00:00.000Z' });
  expect(next([])).toBeUndefined();
});

const first: MessagePageParam = { after: '5', limit: 20, inclusive: true };
const newer: MessagePageParam = { before: '5', limit: 20, inclusive: false };

// The ids run from newest to oldest. A total of 20 still fits one page and ends that direction,
// while 30 does not. The empty older page leads back to '5', its own anchor.
test.each<[string, ids: string[], total: number, MessagePageParam, older?: string, newer?: string]>([
  ['a full first page', ['5', '4'], 30, first, '4', '5'],
  ['a first page with all that is older', ['5', '4'], 7, first, undefined, '5'],
  ['a first page with the last twenty', ['5', '4'], 20, first, undefined, '5'],
  ['an older page that came too late', [], 0, { ...first, inclusive: false }, undefined, '5'],
  ['a full newer page', ['8', '6'], 40, newer, '6', '8'],
  ['the last newer page', ['8', '6'], 2, newer, '6', undefined],
  ['an empty page', [], 0, newer, undefined, undefined],
])('around %s', (_, ids, total, param, olderAnchor, newerAnchor) => {
  const query = messageListQuery(chatApi, conversation, false);
  const page = { data: ids.map((id) => ({ id, conversationID: 'c', created: '' })), total };
  expect(query.getPreviousPageParam?.(page, [], param, [])?.after).toBe(olderAnchor);
  expect(query.getNextPageParam(page, [], param, [])?.before).toBe(newerAnchor);
});

test('it opens at the oldest unread message, or at the last one', () => {
  const start = (status: Conversation['status']) =>
    messageListQuery(chatApi, { ...conversation, status }, false).initialPageParam;
  expect(start(conversation.status)).toMatchObject({ after: '5', inclusive: true, isLatest: false });
  // With nothing unread the anchor falls back to the last message, '9', and equals it, which makes
  // `isLatest` true.
  expect(start({})).toMatchObject({ after: '9', inclusive: true, isLatest: true });
});
