import { randomUUID } from 'node:crypto';
import { readRecord, refuse, router, type SandboxContext, signedIn } from '../state';
import type { Comment } from '../tenant/comments';
import { changeLikes, listOf, somePeople } from './news';

/** What people write below posts, and their answers to each other. */
export const comments = router();

const find = (c: SandboxContext): Comment | undefined =>
  c.get('visit').tenant.comments.find(({ id }) => id === c.req.param('id'));

/** The newest first. */
const listFor = (c: SandboxContext, test: (comment: Comment) => boolean) =>
  listOf(
    c,
    c
      .get('visit')
      .tenant.comments.filter(test)
      .sort((a, b) => b.created.localeCompare(a.created))
      .map((comment) => withAnswers(c, comment)),
  );

function withAnswers(c: SandboxContext, comment: Comment) {
  const answers = c.get('visit').tenant.comments.filter(({ parentID }) => parentID === comment.id);
  const rights = comment.authorID === c.get('visit').personId ? ['MODIFY'] : [];
  return { ...comment, rights, comments: { total: answers.length, rights: ['CREATE'] } };
}

for (const path of ['/api/articles/:id/comments', '/api/comments/:id/comments']) {
  comments.get(path, (c) => listFor(c, ({ parentID }) => parentID === c.req.param('id')));

  comments.post(path, async (c) => {
    const { posts, comments: all } = c.get('visit').tenant;
    const parentID = c.req.param('id') as string;
    const post = posts.find(({ id }) => id === (find(c)?.rootID ?? parentID));
    const author = signedIn(c);
    const text = (await readRecord(c))?.text;
    if (!post) return refuse(c, 404, 'NotFoundException');
    if (!author) return refuse(c, 403, 'ForbiddenException');
    if (typeof text !== 'string') return refuse(c, 400, 'InvalidParameterException', 4003);
    const comment: Comment = {
      id: randomUUID().replaceAll('-', '').slice(0, 24),
      entityType: 'comment',
      parentID,
      parentType: find(c) ? 'comment' : 'post',
      rootID: post.id,
      authorID: author.id,
      text,
      created: new Date().toISOString(),
      likes: { total: 0, isLiked: false },
      status: 'PUBLISHED',
    };
    all.push(comment);
    if (comment.parentType === 'post') post.comments.total++;
    return c.json(withAnswers(c, comment), 201);
  });
}

comments.get('/api/users/:id/comments', (c) => listFor(c, ({ authorID }) => authorID === c.req.param('id')));

comments.get('/api/comments/:id', (c) => {
  const comment = find(c);
  return comment ? c.json(withAnswers(c, comment)) : refuse(c, 404, 'NotFoundException');
});

comments.post('/api/comments/:id', async (c) => {
  const comment = find(c);
  const text = (await readRecord(c))?.text;
  if (!comment) return refuse(c, 404, 'NotFoundException');
  if (comment.authorID !== c.get('visit').personId) return refuse(c, 403, 'ForbiddenException');
  if (typeof text !== 'string') return refuse(c, 400, 'InvalidParameterException', 4003);
  comment.text = text;
  return c.json(withAnswers(c, comment));
});

comments.on(['POST', 'DELETE'], '/api/comments/:id/likes', (c) => {
  const comment = find(c);
  return comment ? changeLikes(c, comment.likes) : refuse(c, 404, 'NotFoundException');
});

comments.get('/api/comments/:id/likes', (c) => {
  const comment = find(c);
  if (!comment) return refuse(c, 404, 'NotFoundException');
  return listOf(c, somePeople(c, comment.likes.total));
});
