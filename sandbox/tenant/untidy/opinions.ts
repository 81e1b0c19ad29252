/*
 * Piles opinions onto the second post: a comment for each odd text, 23 answers to the last of
 * them, and 4321 reactions. Both functions start from the ordinary comments or interactions and
 * add to those arrays. They pick the post by position, so both must get the same posts in the same
 * order.
 */
import { objectId } from '../../ids';
import { type Comment, createComments } from '../comments';
import { createInteractions, type Interactions, REACTION_TYPES } from '../interactions';
import { type Post, pictureValue } from '../posts';
import { RIGHT_TO_LEFT, TITLES, TWELVE_HUNDRED_LETTERS, WITHOUT_BLANKS } from './words';

/** There is always a post that everybody has something to say about. */
const REACTIONS = 4321;
const ANSWERS = 23;

/** The newest last. */
const TEXTS = [
  ...TITLES,
  `https://halvern.example/${WITHOUT_BLANKS.repeat(3)}?page=1&place=gate 3`,
  `${RIGHT_TO_LEFT} #wind ${RIGHT_TO_LEFT}`,
  'Three\n\n\nlines, and 3 < 4 > 2 & more',
  '👍🏽👩‍👩‍👧‍👦',
  TWELVE_HUNDRED_LETTERS,
];

/** Every fifth of those who write or react has left the company. */
const personOf = (number: number): string => objectId('user', number % 5 ? 1 + (number % 8) : 999);

export function createUntidyComments(origin: string, posts: Post[]): Comment[] {
  const comments = createComments(origin, posts);
  const [, post] = posts;
  const [pattern] = comments;
  // Without a second post, or a comment to copy from, the ordinary comments are all there is.
  if (!post || !pattern) return comments;
  const write = (parentID: string, text: string, index: number): Comment => {
    // Counts on from the present length, which grows with each comment pushed below. The number
    // settles both the id and the writer: 12 is not a multiple of 5, so it goes to user 1 + 12 % 8
    // = 5, while 15 goes to the missing user 999.
    const number = comments.length + 1;
    // The copied comment supplies the remaining fields. Translation and image are cleared, as they
    // would belong to another text.
    const comment: Comment = {
      ...pattern,
      id: objectId('comment', number),
      parentID,
      parentType: parentID === post.id ? 'post' : 'comment',
      authorID: personOf(number),
      text,
      translation: undefined,
      image: null,
      created: new Date(Date.now() - 60_000 * (90 - index)).toISOString(),
    };
    comments.push(comment);
    return comment;
  };
  const written = TEXTS.map((text, index) => write(post.id, text, index));
  // These are the text with blank lines, the emoji and the twelve hundred letters. New texts at
  // the end of TEXTS change which comments get the pictures and the answers.
  const [first, second, last] = written.slice(-3) as [Comment, Comment, Comment];
  for (let index = 0; index < ANSWERS; index++) write(last.id, TEXTS[index % TEXTS.length] ?? '', index);
  first.image = pictureValue(origin, 'portrait-tall.jpg', 1);
  second.image = withoutSize(pictureValue(origin, 'odd.jpg', 2));
  // Changes the caller's post. Only comments directly on the post are added; the 23 answers are
  // not.
  post.comments.total += written.length;
  return comments;
}

/**
 * Keeps nothing but the address. The cast is needed because the type expects more than that.
 */
const withoutSize = ({ original }: Comment['image'] & object) =>
  ({ original: { url: original.url } }) as Comment['image'];

export function createUntidyInteractions(posts: Post[]): Interactions {
  const [first, discussed, ...rest] = posts;
  // The second post is held back here, so its reactions are only those from the loop below.
  const { reactions, ...others } = createInteractions(first ? [first, ...rest] : []);
  for (let number = 1; number <= REACTIONS; number++) {
    // All but a few have left the company.
    const userID = objectId('user', number < 9 ? number : 1000 + number);
    // One reaction for each user, so nobody reacts twice. Users 1 to 8 come first, then 1009 up to
    // 5321.
    reactions.push({ postID: discussed?.id ?? '', userID, type: REACTION_TYPES[number % 5] ?? '' });
  }
  // The first employee keeps everything, also what is gone.
  const kept = [objectId('post', 999), ...posts.map(({ id }) => id), objectId('post', 998)];
  // Replaces the ordinary bookmarks altogether. Ids count from b0, which is one of the two posts
  // that do not exist.
  const bookmarks = kept.map((postID, number) => ({ id: `b${number}`, userID: objectId('user', 1), postID }));
  return { ...others, reactions, bookmarks };
}
