import { objectId } from '../../ids';
import type { Channels } from '../channels';
import { createPosts, type Post, type PostLine } from '../posts';
import { both, TITLES } from './words';

/** Some have no picture, some no film. */
export function createUntidyShorts(origin: string, channels: Channels): Post[] {
  const lines = [...TITLES, ...TITLES].map(
    (title, index): PostLine => ({
      channel: 'pictures',
      title: both(title),
      ...(index % 4 !== 3 && { film: true }),
      author: 2 + index,
      hoursAgo: 4 + index,
    }),
  );
  return createPosts(origin, lines, channels).map((post, index) => {
    const { video } = post.contents.en_US ?? {};
    // Deletes in place; the copy returned below shares these contents, so it lacks the thumbnail,
    // too.
    if (video && index % 5 === 1) delete video.thumbnail;
    return { ...post, id: objectId('short', index + 1) };
  });
}
