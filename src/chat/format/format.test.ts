/*
 * Pins down the words that the chat shows for people, conversations, messages, times and sizes.
 * Tables pair an input with its expected texts, often two at once, because a quoted message or a
 * day heading reads differently from the same thing in the inbox. The last test puts names,
 * previews and times together in the sentence for a screen reader.
 */
import { expect, test } from 'vitest';
import type { ChatMessage, ChatUser, Conversation, MessagePart } from '../data/types';
import { getConversationSummary, getConversationTitle, isConversationActive } from './conversations';
import { getLastMessagePreview, getMessagePreview } from './messages';
import { getDisplayName, getFirstName } from './people';
import { formatByteSize } from './sizes';
import { formatDay, formatListTime } from './times';

/**
 * Answers the key itself with its values behind it, so the expectations name keys and do not
 * depend on a translation.
 */
const texts = { get: (key: string, ...values: unknown[]) => [key, ...values].join(' ') };
const ana: ChatUser = { id: 'ana', entityType: 'user', firstName: 'Ana', status: 'activated' };

// The first name falls back only when it is missing, so an empty one stays empty, while the
// display name goes on to the last name. A token goes by its own name field and ignores the first
// name.
test.each<[Partial<ChatUser>, string, string]>([
  [{ firstName: 'Ana' }, 'Ana', 'Ana'],
  [{ firstName: '', lastName: 'Li' }, 'Li', ''],
  [{ firstName: 'Áine', lastName: 'O&#39;Hara &amp; Co' }, "Áine O'Hara & Co", 'Áine'],
  [{}, 'user.unnamed', 'user.unnamed'],
  [{ entityType: 'token', name: 'Tickets' }, 'Tickets', 'user.unnamed'],
  [{ entityType: 'token', firstName: 'Ana' }, 'user.unnamed', 'Ana'],
])('%o is called %s', (fields, displayName, firstName) => {
  const user: ChatUser = { id: 'u', entityType: 'user', ...fields };
  expect([getDisplayName(user, texts), getFirstName(user, texts)]).toEqual([displayName, firstName]);
});

// An empty title stays empty for a group, but a direct conversation replaces it with the text for
// unnamed users. Without a partner the user counts as deleted.
test.each<[Partial<Conversation>, string, boolean]>([
  [{ type: 'group' }, 'conversation.group', true],
  [{ type: 'group', meta: { title: '' } }, '', true],
  [{ partner: ana, meta: { title: 'Ana' } }, 'Ana', true],
  [{ partner: ana, meta: { title: '' } }, 'user.unnamed', true],
  [{ partner: { ...ana, chatOptOut: true } }, 'user.unnamed', false],
  [{ partner: { ...ana, status: 'deactivated' } }, 'user.unnamed', false],
  [{ partner: { ...ana, entityType: 'token' } }, 'user.unnamed', false],
  [{}, 'user.deleted', false],
])('%o has the title %s', (fields, title, isActive) => {
  // The fields come last, so a row can turn the direct conversation into a group.
  const conversation = { id: 'c', type: 'direct', ...fields } as Conversation;
  expect([getConversationTitle(conversation, texts), isConversationActive(conversation)]).toEqual([
    title,
    isActive,
  ]);
});

const text = (body: string): MessagePart => ({ mimeType: 'text/plain', body });
const file = (mimeType: string): MessagePart => ({
  mimeType,
  attachment: { name: 'plan', resourceInfo: { url: '' } },
});

// Quotes join all texts and the inbox takes the first one; in both, words win over a picture
// wherever they stand. A file of another kind is quoted by its name but listed by its kind.
test.each<[string, MessagePart[] | null, quoted: string, inList: string]>([
  ['a deleted message', [], 'message.deleted', 'message.deleted'],
  ['a message without parts', null, 'message.deleted', 'message.deleted'],
  [
    'a picture with empty words',
    [text(''), file('image/png')],
    'message.attachment.photo',
    'message.attachment.photo',
  ],
  ['texts', [text('a'), text('b')], 'a\nb', 'a'],
  ['a picture with words', [file('image/png'), text('look')], 'look', 'look'],
  ['a picture', [file('image/png')], 'message.attachment.photo', 'message.attachment.photo'],
  ['a film', [file('video/mp4')], 'message.attachment.video', 'message.attachment.video'],
  ['another file', [file('image/heic')], 'plan', 'message.attachment.file'],
  [
    'a voice message',
    [{ type: 'VOICE_MESSAGE', voiceMessage: { mediumId: '', url: '', size: 0 } }],
    'voice-message',
    'voice-message',
  ],
])('%s in one line', (_, parts, quoted, inList) => {
  const message = { id: 'm', parts } as ChatMessage;
  expect([getMessagePreview(message, texts), getLastMessagePreview(message, texts)]).toEqual([
    quoted,
    inList,
  ]);
});

/**
 * One minute past midnight on 15 June, as months count from zero. 23:59 of the day before is two
 * minutes ago and still has to read as yesterday.
 */
const now = new Date(2024, 5, 15, 0, 1);

// Covers both sides of each limit: four days back gives a weekday, five a date. 16 June 2023 lies
// within the year, while 15 June 2023 is exactly a year back and shows its year.
test.each<[Date, day: string, inList: string]>([
  [new Date(2024, 5, 15), 'timestamp.today', '00:00'],
  [new Date(2024, 5, 14, 23, 59), 'timestamp.yesterday', 'timestamp.yesterday'],
  [new Date(2024, 5, 11), '11. Juni', 'timestamp.tuesday'],
  [new Date(2024, 5, 10), '10. Juni', '10. Juni'],
  [new Date(2023, 5, 16), '16. Juni', '16. Juni'],
  [new Date(2023, 5, 15), '15. Juni 2023', '15. Juni 2023'],
  [new Date(Number.NaN), '', ''],
])('%s', (date, day, inList) => {
  expect(formatDay(date, now, texts, 'de_DE')).toBe(day);
  expect(formatListTime(date, now, texts, 'de_DE')).toBe(inList);
});

// 1023 stays below the first step, 1536 / 1024 is 1.5, and beyond terabytes the number just grows.
// The unreadable locale falls back to English.
test.each([
  [1023, '1,023B'],
  [1536, '1.5kB'],
  [5 * 1024 ** 5, '5,120TB'],
])('%d bytes', (bytes, size) => expect(formatByteSize(bytes, 'no such locale')).toBe(size));

test('a screen reader hears who wrote what, and how much is unread', () => {
  const lastMessage: ChatMessage = {
    id: 'm',
    conversationID: 'c',
    senderID: 'me',
    created: now.toISOString(),
    parts: [text('Hi')],
  };
  // The reaction comes one millisecond after the message and so replaces its text; 21 unread is
  // one above the limit and reads "20+".
  const conversation: Conversation = {
    id: 'c',
    type: 'direct',
    participantIDs: [],
    partner: ana,
    meta: { title: 'Ana' },
    lastMessage,
    lastChangeAt: 0,
    status: {
      unreadMessagesCount: 21,
      lastReceivedReaction: { type: 'LIKE', createdAt: new Date(now.getTime() + 1).toISOString() },
    },
  };
  const summary = (status = conversation.status) =>
    getConversationSummary({ ...conversation, status }, 'me', texts, 'de_DE');
  // The summary measures against the real clock, so the fixed day carries its year once it lies a
  // year or more back.
  expect(summary()).toBe(
    'Ana, message.wrote.by.you: message.reaction.preview 👍, 15. Juni 2024, unread-messages.some: 20+',
  );
  // Without a reaction the message's own text returns, and muting replaces the unread part despite
  // three unread messages.
  expect(summary({ muted: true, unreadMessagesCount: 3 })).toMatch(
    /^Ana, message\.wrote\.by\.you: Hi, .*, chat\.conversation\.muted$/,
  );
});
