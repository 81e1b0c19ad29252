/*
 * Keeps the bookmarks of the signed-in person in the tenant's interactions and answers with the
 * bookmarked post filled in. Reading and deleting both start from the person's own bookmarks, so
 * those of others cannot be reached.
 */
import { randomUUID } from 'node:crypto';
import { userRecord } from '../session-record';
import { refuse, router, type SandboxContext, signedIn } from '../state';
import { findPost, listOf, postRecord } from './news';

/** The posts that somebody wants to find again. */
export const bookmarks = router();

bookmarks.get('/api/bookmarks', (c) => {
  const targetId = c.req.query('targetId');
  // Without a targetId the whole list is given; with one, the answer tells whether that post is
  // bookmarked.
  const own = ownBookmarks(c).filter(({ postID }) => !targetId || postID === targetId);
  return listOf(
    c,
    own.reverse().map((bookmark) => recordOf(c, bookmark)),
  );
});

bookmarks.post('/api/posts/:id/bookmark', (c) => {
  const { interactions } = c.get('visit').tenant;
  const post = findPost(c);
  const person = signedIn(c);
  if (!post) return refuse(c, 404, 'NotFoundException');
  if (!person) return refuse(c, 403, 'ForbiddenException');
  // Bookmarking a post twice gives back the first bookmark with its id.
  const known = ownBookmarks(c).find(({ postID }) => postID === post.id);
  const bookmark = known ?? { id: randomUUID(), userID: person.id, postID: post.id };
  if (!known) interactions.bookmarks.push(bookmark);
  return c.json(recordOf(c, bookmark));
});

bookmarks.delete('/api/bookmarks/:id', (c) => {
  const { interactions } = c.get('visit').tenant;
  const bookmark = ownBookmarks(c).find(({ id }) => id === c.req.param('id'));
  if (!bookmark) return refuse(c, 404, 'NotFoundException');
  // Puts a new array in place of the old one, so it has to be read from interactions each time.
  interactions.bookmarks = interactions.bookmarks.filter((other) => other !== bookmark);
  return c.body(null, 204);
});

const ownBookmarks = (c: SandboxContext) => {
  const { tenant, personId } = c.get('visit');
  return tenant.interactions.bookmarks.filter(({ userID }) => userID === personId);
};

function recordOf(c: SandboxContext, { id, postID }: { id: string; postID: string }) {
  const { tenant } = c.get('visit');
  const post = findPost(c, postID);
  const author = tenant.people.find((person) => person.id === post?.authorID);
  // A bookmark outlives its post: target is then undefined and drops out of the JSON.
  const target = post && {
    ...postRecord(c, post),
    ...(author && { author: userRecord(tenant, author) }),
  };
  return { id, targetID: postID, targetType: 'post', target };
}
