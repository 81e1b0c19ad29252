import type { Post } from '../posts';
import { type CommentLine, createReviews, type Reviews } from '../reviews';
import { PLAIN_TITLES, TWELVE_HUNDRED_LETTERS, WITHOUT_BLANKS } from './words';

/** Of people who are still there, and of one who has left. */
export const createUntidyReviews = (posts: Post[]): Reviews =>
  createReviews(
    posts,
    [...PLAIN_TITLES, TWELVE_HUNDRED_LETTERS, WITHOUT_BLANKS.repeat(3)].map(
      (text, index): CommentLine => ({
        author: index % 3 ? 1 + index : 999,
        minutesAgo: 10 + index * 700,
        text: [text, { person: index % 2 ? 999 : 3, name: WITHOUT_BLANKS }],
        replies: index
          ? []
          : PLAIN_TITLES.map((reply, position) => ({ author: 1 + position, text: [reply] })),
      }),
    ),
  );
