/*
 * Hands out single posts and lets those with the right to write create, change and delete them.
 * Both ways of writing end in save, which makes its refusals before it touches the post. A new
 * post takes its first switches from the settings of its channel. Posts live in the tenant of the
 * current visit, so a change is there for the next request.
 */
import { objectId } from '../ids';
import { readRecord, refuse, router, type SandboxContext, signedIn } from '../state';
import { channelSettings } from '../tenant/channel-settings';
import type { Post } from '../tenant/posts';
import { findPost, postRecord } from './news';

/** What editors write. */
export const articles = router();

/**
 * Names that take a boolean and are copied onto the post as they stand. FIELDS holds the other
 * names a request may carry.
 */
const SWITCHES =
  /^(?:commenting|liking|acknowledging|sharing|internalSharing|externalSharing)Enabled$|^highlighted$/;
const FIELDS = ['contents', 'published', 'unpublished', 'notificationChannels', 'sharingURLs'];

// Registered before the handlers below, since matching handlers run in the order of their
// registration. The paths have no wildcard, so longer ones such as /api/articles/:id/comments are
// not held to these rights.
for (const path of ['/api/articles/:id', '/api/channels/:id/posts']) {
  articles.use(path, async (c, next) => {
    const isWriting = ['POST', 'DELETE'].includes(c.req.method);
    // Somebody who is not signed in has an empty list of rights, and so may read but not write.
    const { rights = [] } = signedIn(c) ?? {};
    const mayWrite = rights.includes('ACCESS_ADMIN') || rights.includes('CONTRIBUTE');
    return isWriting && !mayWrite ? refuse(c, 403, 'AccessDeniedException') : next();
  });
}

articles.get('/api/articles/:id', (c) => {
  const post = findPost(c);
  return post ? c.json(postRecord(c, post)) : refuse(c, 404, 'NotFoundException');
});

articles.post('/api/articles/:id', async (c) => {
  const post = findPost(c);
  const changes = await readRecord(c);
  if (!post) return refuse(c, 404, 'NotFoundException');
  return save(c, post, changes);
});

articles.post('/api/channels/:id/posts', async (c) => {
  const { channels, posts } = c.get('visit').tenant;
  const channel = Object.values(channels).find(({ id }) => id === c.req.param('id'));
  if (!channel) return refuse(c, 404, 'NotFoundException');
  const settings = channelSettings(channel);
  // Settings ending in "Allowed" are copied under their own names, while those ending in "Default"
  // give a switch its first value: commentingEnabledDefault becomes commentingEnabled. The empty
  // date is filled in by save.
  const post = {
    id: objectId('post', 5000 + posts.length),
    entityType: 'post',
    channelID: channel.id,
    contentType: channel.contentType,
    contents: {},
    layout: {},
    authorID: signedIn(c)?.id,
    published: null,
    updated: '',
    highlighted: false,
    acknowledgingEnabled: false,
    comments: { total: 0, rights: ['CREATE'] },
    links: {},
    ...Object.fromEntries(Object.entries(settings).filter(([name]) => name.endsWith('Allowed'))),
    commentingEnabled: settings.commentingEnabledDefault,
    likingEnabled: settings.likingEnabledDefault,
    internalSharingEnabled: settings.internalSharingEnabledDefault,
  } as Post;
  // save works on the post before it is in the list, so a refused one disappears with its request.
  const reply = save(c, post, await readRecord(c));
  if (reply.ok) posts.push(post);
  return reply;
});

articles.delete('/api/articles/:id', (c) => {
  const { posts } = c.get('visit').tenant;
  const position = posts.findIndex(({ id }) => id === c.req.param('id'));
  if (position < 0) return refuse(c, 404, 'NotFoundException');
  posts.splice(position, 1);
  return c.json({});
});

function save(c: SandboxContext, post: Post, changes?: Record<string, unknown>): Response {
  // One unknown name refuses the whole request. Without a body there are no names to object to,
  // which is why changes is tested as well.
  const names = Object.keys(changes ?? {});
  const isKnown = names.every((name) => FIELDS.includes(name) || SWITCHES.test(name));
  if (!changes || !isKnown || !areSwitches(changes)) return refuse(c, 400, 'InvalidParameterException', 4003);
  const { contents = {}, published, sharingURLs } = changes;
  const merged = mergeContents(post.contents, contents);
  // Tested after merging, because a request may take away the last words of a post. One language
  // with a title or a content is enough.
  const isEmpty = !Object.values(merged).some(({ title, content }) => title || content);
  if (isEmpty) return refuse(c, 400, 'InvalidParameterException', 4003);
  // Approval matters for publishing alone: drafts can be saved and posts taken back without it.
  if (published === true && needsApproval(c, post)) return refuse(c, 403, 'AccessDeniedException');
  for (const name of names) if (SWITCHES.test(name)) post[name] = changes[name];
  post.contents = merged;
  if (typeof sharingURLs === 'string') post.sharingURLs = JSON.parse(sharingURLs);
  // When the request does not mention it, the date stays. True sets the present time, even on a
  // post that is already published.
  if (typeof published === 'boolean') post.published = published ? new Date().toISOString() : null;
  if (changes.notificationChannels) post.notificationChannels = changes.notificationChannels;
  post.updated = new Date().toISOString();
  return c.json(postRecord(c, post));
}

const areSwitches = (changes: Record<string, unknown>): boolean =>
  Object.entries(changes).every(([name, value]) => !SWITCHES.test(name) || typeof value === 'boolean');

type Values = Record<string, unknown>;

/** Null takes a value away, or a whole language. */
export function mergeContents<Content extends object>(
  stored: Record<string, Content>,
  changes: unknown,
): Record<string, Content> {
  // A copy, so the stored contents survive a later refusal. With { en: { title: 'A', content: 'B'
  // } } stored, the changes { en: { title: null }, de: { title: 'C' } } give { en: { content: 'B'
  // }, de: { title: 'C' } }.
  const merged = { ...stored } as Record<string, Values>;
  for (const [locale, values] of Object.entries((changes ?? {}) as Record<string, Values | null>)) {
    if (values === null) {
      delete merged[locale];
      continue;
    }
    const content = { ...merged[locale], ...values };
    merged[locale] = Object.fromEntries(Object.entries(content).filter(([, value]) => value !== null));
  }
  return merged as Record<string, Content>;
}

/**
 * True when the branch has the flag, the channel asks for approval and the person is not among its
 * approvers. A post whose channel is not found needs none.
 */
function needsApproval(c: SandboxContext, post: Post): boolean {
  const { channels, branch } = c.get('visit').tenant;
  if (!branch.config.flags.includes('blocking_approvals')) return false;
  const channel = Object.values(channels).find(({ id }) => id === post.channelID);
  if (!channel) return false;
  const { approvalRequired, approvers } = channelSettings(channel);
  return approvalRequired && !approvers.userIds.includes(signedIn(c)?.id ?? '');
}
