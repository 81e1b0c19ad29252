/*
 * Checks where `addMessage` puts a new message in a cached list of pages, and how `moveToFront`
 * and `changeEntries` treat the inbox. Each table case builds a list from pairs of page parameter
 * and ids, adds the message 'new' and compares the ids, one string per page. So the result shows
 * the order and also which page took the message.
 */
import { expect, test } from 'vitest';
import {
  addMessage,
  type ConversationPages,
  changeEntries,
  type MessagePageParam,
  type MessagePages,
  moveToFront,
  newerThan,
} from './pages';
import type { ChatMessage, Conversation } from './types';

const message = (id: string) => ({ id, conversationID: 'c', created: '' }) as ChatMessage;
/**
 * Has `after` and no `before`, so `addMessage` judges by `isLatest`, not by the total, whether the
 * list reaches its end.
 */
const first = (isLatest: boolean): MessagePageParam => ({ after: '2', limit: 20, inclusive: true, isLatest });
/**
 * Counts down, as the newest comes first: `numbers(3, 22)` gives '22' to '3', twenty ids and so
 * exactly one full page.
 */
const numbers = (from: number, to: number) =>
  Array.from({ length: to - from + 1 }, (_, index) => String(to - index));

/** Pages by the ids in them, the newest of each page first. */
function list(...pages: Array<[param: MessagePageParam, ids: string[], total?: number]>): MessagePages {
  // Without a total the page counts as the last one, as its total equals its length. A case that
  // gives 30 for two ids says that more is to come.
  return {
    pages: pages.map(([, ids, total = ids.length]) => ({ data: ids.map(message), total })),
    pageParams: pages.map(([param]) => param),
  };
}

const idsOf = ({ pages }: { pages: Array<{ data?: Array<{ id: string }> }> }) =>
  pages.map(({ data }) => data?.map(({ id }) => id).join(' '));

test.each<[string, MessagePages, string[]]>([
  ['begins the page that the platform would send it in', list([first(true), ['2', '1']]), ['2 1', 'new']],
  ['joins the last page', list([first(false), ['2', '1']], [newerThan('2'), ['3']]), ['2 1', 'new 3']],
  ['follows an empty end', list([first(true), ['2', '1']], [newerThan('2'), []]), ['2 1', 'new']],
  ['is the first of all', list([{ ...first(true), after: undefined }, []]), ['new']],
  [
    'begins another page behind a full one',
    list([first(false), ['2']], [newerThan('2'), numbers(3, 22)]),
    ['2', numbers(3, 22).join(' '), 'new'],
  ],
  // Otherwise the messages between would never be asked for.
  ['waits while unread messages are still to come', list([first(false), ['2', '1']]), ['2 1']],
  [
    'waits behind a page that is not the last one',
    list([first(false), ['2']], [newerThan('2'), ['4', '3'], 30]),
    ['2', '4 3'],
  ],
  ['stands only once', list([first(true), ['new', '2']]), ['new 2']],
])('a new message %s', (_, pages, expected) => {
  expect(idsOf(addMessage(pages, message('new')))).toEqual(expected);
});

test('a conversation comes to the top from any page, and changes where it stands', () => {
  const pages = [['a', 'b'], ['c'], ['d', 'e']].map((ids) => ({
    data: ids.map((id) => ({ id, status: { muted: false } }) as Conversation),
    total: 5,
  }));
  const inbox: ConversationPages = { pages, pageParams: [] };
  // 'e' leaves the third page and stands before 'a': the first page grows to three entries, and
  // the others keep their places.
  expect(idsOf(moveToFront(inbox, { id: 'e' } as Conversation))).toEqual(['e a b', 'c', 'd']);
  const muted = changeEntries(inbox, 'c', () => ({ status: { muted: true } }));
  expect(muted.pages[1]?.data?.[0]).toEqual({ id: 'c', status: { muted: true } });
  // `toBe` asks for the very same object, not an equal one: an unknown id must not make a new
  // list.
  expect(changeEntries(inbox, 'x', () => ({}))).toBe(inbox);
});
