/*
 * Conversations that strain a chat view: very long and very short texts, writing from right to
 * left, a long address, an empty text with a file, and lists without a message. Person 0 takes
 * part in each of them. Messages come from functions, so they are made anew whenever they are
 * asked for, and their times are given as minutes before now.
 */
import type { ConversationLine, MessageLine } from '../conversations';
import {
  NINETY_LETTERS,
  ONE_LETTER,
  RIGHT_TO_LEFT,
  TWELVE_HUNDRED_LETTERS,
  WITH_SIGNS,
  WITHOUT_BLANKS,
} from './words';

const write = (minutesAgo: number, by: number, text: string, more?: Partial<MessageLine>): MessageLine => ({
  minutesAgo,
  by,
  text,
  ...more,
});

/** Groups without a name, with one of a letter and with one of ninety; pictures that are gone; nothing at all. */
export const UNTIDY_CONVERSATIONS: ConversationLine[] = [
  {
    group: { title: NINETY_LETTERS, people: [0, 1, 2, 3, 4, 5, 6, 7], admins: [0] },
    // Listed from the oldest, 50 minutes ago, to the newest, 45 minutes ago.
    messages: () => [
      write(50, 2, TWELVE_HUNDRED_LETTERS),
      write(49, 3, RIGHT_TO_LEFT),
      write(48, 2, WITHOUT_BLANKS, {
        reactions: [
          ['CHECK_MARK', 0],
          ['HEART', 1],
          ['SKULL', 2],
          ['PARTY', 3],
        ],
      }),
      write(47, 0, `https://example.com/${'path/'.repeat(30)}`),
      write(46, 0, '', { file: 'broken picture' }),
      write(45, 1, '👍'),
    ],
    unread: { 0: 1 },
  },
  { group: { title: ONE_LETTER, people: [0, 2], admins: [2] }, messages: () => [] },
  { group: { people: [0, 3, 5], admins: [0] }, messages: () => [write(2000, 5, ONE_LETTER)] },
  {
    group: { title: RIGHT_TO_LEFT, people: [0, 3], admins: [3] },
    messages: () => [write(90, 3, RIGHT_TO_LEFT)],
  },
  { group: { title: WITH_SIGNS, people: [0, 4], admins: [0] }, messages: () => [write(95, 4, WITH_SIGNS)] },
  ...[1, 2, 3, 4, 5, 6, 7].map(
    (partner): ConversationLine => ({
      between: [0, partner],
      // Partner 3 wrote 2100 minutes ago with one letter, partner 4 2800 minutes ago with ninety.
      // The differing times give the seven a clear order.
      messages: () => [write(partner * 700, partner, partner % 2 ? ONE_LETTER : NINETY_LETTERS)],
    }),
  ),
];
