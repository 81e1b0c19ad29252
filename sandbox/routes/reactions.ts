/*
 * Keeps reactions and confirmations on the visit's tenant as entries that pair a post with a
 * person, and answers with counts, lists and the person's own view. The routes for reactions and
 * for likes both write through react, so a like is a reaction of type LIKE and replaces the one
 * before it. The lists of both kinds come from one handler that is registered in a loop. Reads
 * that name their post in the query give zeros or empty lists for an unknown one, while writes
 * answer 404.
 */
import { userRecord } from '../session-record';
import { readRecord, refuse, router, type SandboxContext, signedIn } from '../state';
import { opinionsOn, REACTION_TYPES } from '../tenant/interactions';
import type { Post } from '../tenant/posts';
import { findPost, listOf } from './news';

/** What people think of posts: reactions, likes (the older name) and confirmations. */
export const reactions = router();

reactions.get('/api/reactions-count', (c) => {
  // For an unknown parent the id is undefined and matches no entry, so each type is still listed,
  // with a count of 0.
  const onPost = reactionsOn(c, parentOf(c)?.id);
  const data = REACTION_TYPES.map((type) => ({
    type,
    count: onPost.filter((one) => one.type === type).length,
  }));
  return c.json({ data });
});

reactions.get('/api/comments-count', (c) => {
  const { comments } = c.get('visit').tenant;
  return c.json({ total: comments.filter(({ parentID }) => parentID === c.req.query('parentId')).length });
});

reactions.get('/api/reactions', (c) => {
  const userID = c.req.query('userId');
  // Without a userId the reactions of everybody are returned.
  const data = reactionsOn(c, parentOf(c)?.id).filter((one) => !userID || one.userID === userID);
  return c.json({ data: data.map(({ userID: userId, type }) => ({ userId, type })) });
});

reactions.post('/api/reactions', async (c) => {
  const { parentId, parentType, type } = (await readRecord(c)) ?? {};
  if (parentType !== 'post' || !REACTION_TYPES.includes(String(type))) {
    return refuse(c, 400, 'InvalidParameterException', 4003);
  }
  return react(c, findPost(c, String(parentId)), String(type));
});

// No type is passed, so react takes the old reaction away and adds none.
reactions.delete('/api/reactions', (c) => react(c, parentOf(c)));

reactions.post('/api/posts/:id/likes', (c) => react(c, findPost(c), 'LIKE'));
reactions.delete('/api/posts/:id/likes', (c) => react(c, findPost(c)));

/** Each person has one reaction, or none. */
function react(c: SandboxContext, post?: Post, type?: string) {
  const { interactions } = c.get('visit').tenant;
  const person = signedIn(c);
  if (!post) return refuse(c, 404, 'NotFoundException');
  if (!person || !post.likingEnabled) return refuse(c, 403, 'ForbiddenException');
  // The person's old reaction goes first, whatever its type, which keeps it at one entry for each
  // post and person. Sending the same type again therefore changes no count.
  interactions.reactions = interactions.reactions.filter(
    ({ postID, userID }) => postID !== post.id || userID !== person.id,
  );
  if (type) interactions.reactions.push({ postID: post.id, userID: person.id, type });
  return c.json(opinionsOn(interactions, post.id, person.id).likes);
}

reactions.post('/api/posts/:id/acknowledgements', (c) => {
  const { interactions } = c.get('visit').tenant;
  const post = findPost(c);
  const person = signedIn(c);
  if (!post) return refuse(c, 404, 'NotFoundException');
  if (!person) return refuse(c, 403, 'ForbiddenException');
  // Confirming twice adds no second entry and gives the same answer.
  if (!opinionsOn(interactions, post.id, person.id).acknowledgements.isAcknowledged) {
    interactions.acknowledgements.push({ postID: post.id, userID: person.id });
  }
  return c.json(opinionsOn(interactions, post.id, person.id).acknowledgements);
});

// The path and the stored list differ in name for likes: that route shows people with a reaction
// of any type, not just LIKE. The const assertion keeps the names literal, so they can index the
// interactions.
for (const [path, kind] of [
  ['likes', 'reactions'],
  ['acknowledgements', 'acknowledgements'],
] as const) {
  reactions.get(`/api/posts/:id/${path}`, (c) => {
    const { tenant } = c.get('visit');
    const post = findPost(c);
    if (!post) return refuse(c, 404, 'NotFoundException');
    const entries = tenant.interactions[kind].filter(({ postID }) => postID === post.id);
    const users = entries.map(({ userID }) => {
      const person = tenant.people.find(({ id }) => id === userID);
      // An entry whose person is not among the tenant's people stays in the list as null, so the
      // length still matches the entries.
      return { user: person ? userRecord(tenant, person) : null };
    });
    // New entries are appended, so reversing puts the latest first. The array comes fresh from
    // map, and the stored order is not touched.
    return listOf(c, users.reverse());
  });
}

const parentOf = (c: SandboxContext) =>
  c.req.query('parentType') === 'post' ? findPost(c, c.req.query('parentId')) : undefined;

const reactionsOn = (c: SandboxContext, postId?: string) =>
  c.get('visit').tenant.interactions.reactions.filter(({ postID }) => postID === postId);
