/*
 * Fills an inbox with 120 entries by going round a list of odd lines: long texts, no texts at all,
 * links that lead nowhere and pictures without an address. The lines hold only content;
 * createUntidyInbox adds id, times and the read mark by position. Entries stand from the newest to
 * the oldest.
 */
import { objectId } from '../../ids';
import type { Inbox, InboxEntry } from '../inbox';
import {
  both,
  NINETY_LETTERS,
  ONE_LETTER,
  PLAIN_TITLES,
  RIGHT_TO_LEFT,
  TWELVE_HUNDRED_LETTERS,
  WITH_SIGNS,
  WITHOUT_BLANKS,
} from './words';

const MINUTE = 60_000;
const LENGTH = 120;

/**
 * Leaves out what is set by position. readAt is still allowed, and a line that had one would win
 * over the computed one, because lines are spread last.
 */
type Line = Omit<InboxEntry, 'id' | 'createdAt' | 'updatedAt'>;

/** Nobody has this number any more. */
const DELETED = objectId('user', 999);

/**
 * Entries that repeat a line share its text objects, since the spread copies only the top level.
 */
const LINES: Line[] = [
  ...PLAIN_TITLES.map(
    (title, index): Line => ({
      caption: both(title),
      text: both(index % 2 ? TWELVE_HUNDRED_LETTERS : title),
      source: both(index % 2 ? title : NINETY_LETTERS),
      icon: { type: 'font', char: 'N' },
      authorId: index % 2 ? DELETED : objectId('user', 2 + index),
      link: '/content/news',
    }),
  ),
  {},
  { caption: both(''), text: both(''), source: both(''), link: '' },
  { caption: both('A script in place of a link'), link: 'javascript:document.body.remove()' },
  { caption: both('Leads to a page that is gone'), link: '/content/page/gone' },
  { caption: both('Pictures that are gone'), image: { type: 'image', href: '/gone.png' }, link: '/news' },
  { caption: both('A picture without an address'), image: { type: 'image' }, icon: { type: 'image' } },
  {
    text: both(WITHOUT_BLANKS.repeat(3)),
    source: both(WITHOUT_BLANKS),
    icon: { type: 'image', href: '/gone.png' },
  },
  { caption: both(WITH_SIGNS), text: both(RIGHT_TO_LEFT), source: both(RIGHT_TO_LEFT), authorId: DELETED },
  { caption: both(ONE_LETTER), image: { type: 'font' }, link: 'tel:+49 561 100' },
];

/** Everything is new, and one entry comes from the future. */
export function createUntidyInbox(): Inbox {
  // Read once, so that the entries lie exactly seven minutes apart.
  const now = Date.now();
  const entries = Array.from({ length: LENGTH }, (_, position): InboxEntry => {
    // Position 0 lies seven minutes ahead, position 1 is now, and position 119 is 118 × 7 = 826
    // minutes old.
    const createdAt = new Date(now + (1 - position) * 7 * MINUTE).toISOString();
    // Positions 3, 7, 11 and so on count as read at the moment they arrived, which makes 30 of the
    // 120.
    const readAt = position % 4 === 3 ? createdAt : undefined;
    return {
      id: objectId('entry', LENGTH - position),
      createdAt,
      updatedAt: createdAt,
      readAt,
      ...LINES[position % LINES.length],
    };
  });
  return {
    entries,
    seenAt: '',
    settings: { post: {}, 'broadcast.message': { push: true, carrier_pigeon: false } },
  };
}
