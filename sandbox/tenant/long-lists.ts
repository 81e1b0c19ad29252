import { objectId } from '../ids';
import type { Tenant } from '.';
import { createInbox } from './inbox';

const MINUTE = 60_000;

/** Every so many of the comments has an answer. */
const ANSWERED = 4;

/**
 * Lengthens the lists of a company by as many older entries: posts, comments below the first one, and so on. Everybody
 * has reacted to that post and likes its newer comments. The person has bookmarked the further posts, and finds everybody
 * in the first of the further conversations, which is long itself.
 */
export function lengthenLists(tenant: Tenant, count: number, personId: string): void {
  const { posts, comments, conversations, reviews, people, interactions } = tenant;
  const inbox = (tenant.inbox ??= createInbox(posts, comments));
  const [discussed] = posts;
  const published = posts.filter((post) => post.published);
  const below = comments.filter(({ parentID }) => parentID === discussed?.id);
  const threads = reviews.comments.filter(({ parentId, taskType }) => !parentId && !taskType);
  const { entries } = inbox;
  inbox.entries = [...entries, ...repeat(entries, 'entry', count, ['createdAt', 'updatedAt'])];
  const furtherPosts = repeat(published, 'post', count, ['published', 'updated']);
  posts.push(...furtherPosts);
  interactions.bookmarks.push(...furtherPosts.map(({ id }) => ({ id, userID: personId, postID: id })));
  const furtherComments = repeat(below, 'comment', count, ['created']);
  const answered = furtherComments.filter((_, index) => index % ANSWERED === 0);
  comments.push(
    ...furtherComments,
    ...answered.map((comment, index) => ({
      ...comment,
      id: objectId('answer', index),
      parentID: comment.id,
      parentType: 'comment' as const,
    })),
  );
  reviews.comments.push(...repeat(threads, 'review', count, ['createdAt']));
  if (discussed) {
    discussed.comments.total += count;
    interactions.reactions = [
      ...interactions.reactions.filter(({ postID }) => postID !== discussed.id),
      ...people.map(({ id }) => ({ postID: discussed.id, userID: id, type: 'LIKE' })),
    ];
  }
  for (const comment of below) comment.likerIDs = people.map(({ id }) => id);
  const further = Array.from({ length: count }, (_, index) => ({
    group: {
      title: `Project no. ${index + 1}`,
      people: index === 0 ? [...people.keys()] : [0, 1, 2, 3],
      admins: [0],
    },
    messages: () =>
      Array.from({ length: index === 0 ? count : 1 }, (_, place) => ({
        minutesAgo: 9 * 24 * 60 + index + 10 * (count - place),
        by: place % 4,
        text: `Minutes of meeting ${index + 1 + place}${place % 3 ? '' : ', and what we have to do until the next one: the list grows with each of them'}`,
      })),
  }));
  // A list of its own: all companies begin with the same one.
  tenant.conversations = [...conversations, ...further];
}

/** Further entries like these, each a minute older than the one before. */
function repeat<Entry extends { id: string }>(
  entries: Entry[],
  kind: string,
  count: number,
  times: Array<keyof Entry>,
): Entry[] {
  const oldest = Math.min(
    ...times.flatMap((time) => entries.map((entry) => Date.parse(String(entry[time])))),
  );
  return Array.from({ length: entries.length && count }, (_, index) => {
    const moment = new Date(oldest - (index + 1) * MINUTE).toISOString();
    return {
      ...(entries[index % entries.length] as Entry),
      id: objectId(kind, 100_000 + index),
      ...Object.fromEntries(times.map((time) => [time, moment])),
    };
  });
}
