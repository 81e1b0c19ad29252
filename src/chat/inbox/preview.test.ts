/*
 * Checks what an inbox row says about a conversation: the line with the last message, the time and
 * the badge. The tables vary one base conversation, a group whose last message Mira sent at 08:00,
 * by spreading changes over it. The user is 'me' throughout, so a sender 'mira' is somebody else.
 */
import { expect, test } from 'vitest';
import type { Conversation } from '../data/types';
import { getLastMessageLine, getLastTime, getPreviewStatus } from './preview';

/**
 * Joins the key and its values, so that expectations show which text was asked for and with what,
 * as in 'message.reaction.preview ❤️'.
 */
const texts = { get: (key: string, ...values: unknown[]) => [key, ...values].join(' ') };
const mira = { id: 'mira', entityType: 'user', firstName: 'Mira', lastName: 'Santos' } as const;
const lastMessage = {
  id: 'm1',
  conversationID: 'c1',
  senderID: 'mira',
  sender: mira,
  created: '2027-01-01T08:00:00Z',
  parts: [{ mimeType: 'text/plain' as const, body: 'Hello' }],
};
const group: Conversation = { id: 'c1', type: 'group', participantIDs: [], lastChangeAt: 0, lastMessage };
const direct: Conversation = { ...group, type: 'direct', partner: mira };
/**
 * Reactions count only when newer than the message of 08:00: one at 09:00 replaces the line, one
 * at 07:00 leaves it as it was.
 */
const reactedAt = (createdAt: string) => ({ lastReceivedReaction: { type: 'HEART' as const, createdAt } });

test.each<[string, Conversation, string]>([
  ['of a colleague in a group', group, 'Mira: Hello'],
  ['of the partner', direct, 'Hello'],
  ['of oneself', { ...group, lastMessage: { ...lastMessage, senderID: 'me' } }, 'message.own.prefix: Hello'],
  [
    'of somebody who was deleted',
    { ...direct, partner: undefined, lastMessage: { ...lastMessage, sender: undefined } },
    'user.deleted: Hello',
  ],
  [
    'before a reaction',
    { ...group, status: reactedAt('2027-01-01T09:00:00Z') },
    'message.reaction.preview ❤️',
  ],
  ['after a reaction', { ...group, status: reactedAt('2027-01-01T07:00:00Z') }, 'Mira: Hello'],
  ['that does not exist', { ...group, lastMessage: null }, ''],
])('the last message %s', (_, conversation, line) => {
  expect(getLastMessageLine(conversation, 'me', texts)).toBe(line);
});

test('a newer reaction gives its time', () => {
  const status = reactedAt('2027-01-01T09:00:00Z');
  expect(getLastTime({ ...group, status })).toEqual(new Date('2027-01-01T09:00:00Z'));
  expect(getLastTime(group)).toEqual(new Date('2027-01-01T08:00:00Z'));
});

// The count is capped above 20: 20 is written out, 21 becomes '20+'. A count of 0 with an oldest
// unread message still gives a badge, an empty one, and muted wins over 3 unread messages.
test.each<[Conversation['status'], ReturnType<typeof getPreviewStatus>]>([
  [{ unreadMessagesCount: 21 }, { unread: '20+' }],
  [{ unreadMessagesCount: 20 }, { unread: '20' }],
  [{ unreadMessagesCount: 0, oldestUnreadMessageId: 'm1' }, { unread: '' }],
  [{ unreadMessagesCount: 3, muted: true }, 'muted'],
  [{}, undefined],
])('the end of the row for %o', (status, shown) => {
  expect(getPreviewStatus({ ...group, status })).toEqual(shown);
});
