/*
 * Checks how the reaction counts of a message change when its reader chooses, swaps or takes back
 * a reaction, and which types are offered in which order.
 */
import { expect, test } from 'vitest';
import { allReactionTypes, type ChatReactionType, quickReactionTypes, withOwnReaction } from './reactions';

type Counts = Partial<Record<ChatReactionType, number>>;

const toList = (counts: Counts) =>
  Object.entries(counts).map(([type, count]) => ({ type: type as ChatReactionType, count }));

// Own reaction before and after, then the counts before and after. In the second row HEART falls
// from 1 to 0 and vanishes, while LIKE rises from 2 to 3. The last row takes back a reaction that
// was never counted.
test.each<[ChatReactionType | null, ChatReactionType | null, Counts, Counts]>([
  [null, 'LIKE', { HEART: 1 }, { HEART: 1, LIKE: 1 }],
  ['HEART', 'LIKE', { HEART: 1, LIKE: 2 }, { LIKE: 3 }],
  ['HEART', 'LIKE', { HEART: 2 }, { HEART: 1, LIKE: 1 }],
  ['HEART', null, { HEART: 1, SAD: 1 }, { SAD: 1 }],
  ['HEART', null, { SAD: 1 }, { SAD: 1 }],
])('from %s to %s', (from, to, before, after) => {
  const ownReaction = from && { id: 'old', type: from };
  const next = to ? { id: 'new', type: to } : undefined;
  const changed = withOwnReaction({ ownReaction, reactionCounts: toList(before) }, next);
  expect(changed).toEqual({ ownReaction: next, reactionCounts: toList(after) });
});

test('six are offered at once, and the platform knows thirty-five', () => {
  expect(quickReactionTypes).toEqual(['HEART', 'LIKE', 'DISLIKE', 'BLUSH', 'LAUGH', 'SAD']);
  expect([allReactionTypes.length, allReactionTypes.at(-1)]).toEqual([35, 'CHECK_MARK']);
});
