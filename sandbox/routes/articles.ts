import { readRecord, refuse, router, signedIn } from '../state';
import { findPost } from './news';

/** What editors do with the posts of a list. */
export const articles = router();

articles.use('/api/articles/:id', async (c, next) => {
  const isWriting = ['POST', 'DELETE'].includes(c.req.method);
  const mayWrite = signedIn(c)?.rights.includes('ACCESS_ADMIN');
  return isWriting && !mayWrite ? refuse(c, 403, 'AccessDeniedException') : next();
});

articles.post('/api/articles/:id', async (c) => {
  const post = findPost(c);
  const { published } = (await readRecord(c)) ?? {};
  if (!post) return refuse(c, 404, 'NotFoundException');
  if (typeof published === 'boolean') post.published = published ? new Date().toISOString() : null;
  return c.json(post);
});

articles.delete('/api/articles/:id', (c) => {
  const { posts } = c.get('visit').tenant;
  const position = posts.findIndex(({ id }) => id === c.req.param('id'));
  if (position < 0) return refuse(c, 404, 'NotFoundException');
  posts.splice(position, 1);
  return c.json({});
});
