/*
 * Checks with plain data, rendering nothing, how layoutMessages flags each message by comparing it
 * with its neighbours and how getJumpButtonType chooses from pixel distances.
 */
import { expect, test } from 'vitest';
import type { ChatMessage } from '../data/types';
import { getJumpButtonType } from './jump';
import { layoutMessages } from './layout';

/**
 * A time without a zone is read as local, so midnight falls between messages 2 and 3 wherever the
 * test runs.
 */
const message = (id: string, senderID: string, created: string): ChatMessage => ({
  id,
  senderID,
  created: new Date(created).toISOString(),
  conversationID: 'c1',
});

test('runs of one sender have their time above and their picture below; days and news have a line', () => {
  const rows = layoutMessages(
    [
      message('1', 'ana', '2027-01-01T10:00'),
      message('2', 'ana', '2027-01-01T23:59'),
      message('3', 'ana', '2027-01-02T00:01'),
      message('4', 'me', '2027-01-02T00:02'),
      message('5', 'ben', '2027-01-02T00:03'),
    ],
    'me',
    '3',
  );
  const marks = rows.map((row) =>
    [
      row.isNewDay && 'day',
      row.isFirstUnread && 'unread',
      row.isStartOfBlock && 'start',
      row.withUserImage && 'picture',
      row.ownMessage && 'own',
    ]
      .filter(Boolean)
      .join(' '),
  );
  // Message 3 goes on with ana's run past midnight, so it is no start; 4 has another sender, which
  // ends the run and gives 3 the picture.
  expect(marks).toEqual(['start', '', 'day unread picture', 'start own', 'start picture']);
});

const atEnd = { scrollBottom: 0, viewHeight: 500, isNewestLoaded: true, hasUnreads: false };

// Both limits count: 500 from the end is still none, and a marker at 500 in a view of 500 is still
// below.
test.each([
  ['at the end', {}, 'none'],
  ['a little above it', { scrollBottom: 500 }, 'none'],
  ['more than a screen above it', { scrollBottom: 501 }, 'bottom'],
  ['while newer messages are not loaded', { isNewestLoaded: false }, 'bottom'],
  ['while unread ones are not loaded', { isNewestLoaded: false, hasUnreads: true }, 'unread'],
  ['above the unread marker', { scrollBottom: 100, hasUnreads: true, markerTop: 500 }, 'unread'],
  ['below it', { scrollBottom: 900, hasUnreads: true, markerTop: -20 }, 'bottom'],
])('the jump button %s', (_, position, type) => {
  expect(getJumpButtonType({ ...atEnd, ...position })).toBe(type);
});
