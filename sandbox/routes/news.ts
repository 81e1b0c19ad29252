/*
 * Serves posts and channels out of the tenant that the request's visit holds, and edits change
 * that tenant in place. Lists start in `postsOf` or `channelsOf`, which filter the tenant's data,
 * and many of them end in `listOf`, which cuts out one page. `postRecord` and `installation` build
 * their replies anew for each request, because rights, opinions and unread markers depend on who
 * is asking. Several helpers are constants defined below the routes, which works because the
 * handlers run only once the module has loaded.
 */
import { readRecord, refuse, router, type SandboxContext, signedIn } from '../state';
import { channelSettings } from '../tenant/channel-settings';
import { type ChannelLine, NEWS_PAGES } from '../tenant/channels';
import { opinionsOn } from '../tenant/interactions';
import { markUnread } from '../tenant/menu';
import type { Post } from '../tenant/posts';

/** News pages, channels and posts as employees read them. */
export const news = router();

const LIST_LENGTH = 10;

news.get('/api/posts', (c) => listOf(c, postsOf(c)));

news.get('/api/posts/:id', (c) => {
  const post = findPost(c);
  return post ? c.json(postRecord(c, post)) : refuse(c, 404, 'NotFoundException');
});

news.put('/api/posts/:id', async (c) => {
  const post = findPost(c);
  const changes = await readRecord(c);
  // The order of the checks decides the reply: an unknown post gives 404 even with a bad body, and
  // a bad body gives 400 even to somebody who may not write.
  if (!post) return refuse(c, 404, 'NotFoundException');
  if (!changes) return refuse(c, 400, 'InvalidParameterException', 4003);
  if (!mayWrite(c)) return refuse(c, 403, 'ForbiddenException');
  // Writes into the tenant's own post object, so later lists show the change. `id` and `updated`
  // come after `changes` and win over the same fields in the body; otherwise a post could lose the
  // id by which it is found.
  Object.assign(post, changes, { id: post.id, updated: new Date().toISOString() });
  return c.json(postRecord(c, post));
});

/** A translation comes as the whole record, with the added language and the way back. */
news.post('/api/posts/:id/translate', (c) => {
  const post = findPost(c);
  // The first language in the contents is the base for the translation. A missing post and a post
  // without contents both end in the 404 below.
  const [original] = Object.values(post?.contents ?? {});
  if (!post || !original) return refuse(c, 404, 'NotFoundException');
  const { origin } = c.get('visit').tenant;
  const translated = {
    ...original,
    title: 'Staff meeting on 14 January',
    teaser: 'From 1 p.m. in hall 2, for all shifts.',
    content:
      '<p>On the agenda: the new shift model, the election of the shop stewards, and your questions. The early shift ends at 12.45 p.m. that day.</p>',
  };
  // The stored post stays as it is, and the added text exists in this reply alone. `contents` and
  // `links` follow the spread and replace those of `postRecord`, so the accessors link is absent
  // here.
  return c.json({
    ...postRecord(c, post),
    contents: { ...post.contents, en_US: translated },
    links: { original: { href: `${origin}/api/posts/${post.id}`, method: 'GET' } },
  });
});

for (const path of ['/api/client/channels/:id/posts', '/api/channels/:id/articles']) {
  news.get(path, (c) => {
    const id = c.req.param('id');
    return listOf(
      c,
      postsOf(c, ({ channelID }) => channelID === id),
    );
  });
}

for (const path of ['/api/client/newspages/:id/posts', '/api/menu/:id/posts']) {
  news.get(path, (c) => {
    const channels = channelsOf(c, c.req.param('id')).map(({ id }) => id);
    // `queries` gathers repeated parameters: `?postType=a&postType=b` keeps posts of both types.
    // Without the parameter it gives undefined, and the type is not checked.
    const types = c.req.queries('postType');
    return listOf(
      c,
      postsOf(c, (post) => channels.includes(post.channelID) && (!types || types.includes(post.contentType))),
    );
  });
}

news.get('/api/client/newspages/:id/rights', (c) => c.json(rightsOf(c)));
// Somebody who may not write gets an empty list here instead of a refusal.
news.get('/api/client/newspages/:id/channels', (c) =>
  listOf(c, mayWrite(c) ? channelsOf(c, c.req.param('id')).map((channel) => installation(c, channel)) : []),
);

/** The channels of the whole company, for those who choose one. */
news.get('/api/branch/channels', (c) => {
  const query = c.req.query('query')?.toLowerCase() ?? '';
  const contentType = c.req.query('contentType');
  const start = Number(c.req.query('cursor')) || 0;
  // A limit of 0, or one that is no number, falls back to the default, just as an unreadable
  // cursor counts as 0.
  const end = start + (Number(c.req.query('limit')) || LIST_LENGTH);
  // An empty query is contained in every title, so it filters nothing out. A match in one language
  // is enough.
  const found = allChannels(c).filter(
    (channel) =>
      (!contentType || channel.contentType === contentType) &&
      channel.title.some((title) => title.toLowerCase().includes(query)),
  );
  const data = found.slice(start, end).map((channel) => installation(c, channel));
  // The cursor is the index at which the next page starts. With 25 channels and a limit of 10, the
  // replies carry '10', '20' and then '', which tells the client to stop.
  return c.json({ data, cursor: end < found.length ? String(end) : '' });
});

/** Each channel of a news page with its newest posts. */
news.get('/api/menu/:id/dashboard', (c) => {
  const limit = Number(c.req.query('postLimit')) || 3;
  const data = channelsOf(c, c.req.param('id')).map((channel) => {
    const posts = postsOf(c, ({ channelID }) => channelID === channel.id);
    // `total` counts all published posts of the channel, while `data` holds just the newest, three
    // unless `postLimit` names another number.
    return { ...installation(c, channel), articles: { data: posts.slice(0, limit), total: posts.length } };
  });
  return c.json({ data, total: data.length, links: {} });
});

/** The channels that the person may write in. */
news.get('/api/installations/administrated', (c) => {
  const query = c.req.query('query')?.toLowerCase() ?? '';
  // Without the right to write, or for a plugin other than news, the search runs over nothing and
  // the reply is an empty list.
  const channels = mayWrite(c) && c.req.query('pluginID') === 'news' ? allChannels(c) : [];
  const found = channels.filter(({ title }) => title.some((name) => name.toLowerCase().includes(query)));
  return listOf(
    c,
    found.map((channel) => installation(c, channel)),
  );
});

news.get('/api/installations/:id', (c, next) => {
  const channel = allChannels(c).find(({ id }) => id === c.req.param('id'));
  // Routers for pages and plugins answer the same path, so an id that belongs to no channel is
  // passed on instead of ending in a 404.
  return channel ? c.json(installation(c, channel)) : next();
});

news.get('/api/installations/:id/accessors', (c) =>
  c.json({ data: [], total: c.get('visit').tenant.people.length }),
);

news.get('/api/profiles/public/:id', (c) => {
  const person = c.get('visit').tenant.people.find(({ id }) => id === c.req.param('id'));
  if (!person) return refuse(c, 404, 'NotFoundException');
  // Copies out single fields, so the rest of the person's record, such as e-mail addresses and
  // rights, stays out of the reply.
  const { id, firstName, lastName, avatar } = person;
  return c.json({ id, firstName, lastName, avatarUrl: avatar?.thumb.url ?? null });
});

/**
 * Without a signed-in person the answer is false, so callers need no check of their own.
 */
const hasRight = (c: SandboxContext, right: string): boolean => signedIn(c)?.rights.includes(right) ?? false;
/** Some people write without deciding about the channel. */
const rightsOf = (c: SandboxContext): string[] => [
  ...(mayWrite(c) ? ['CONTRIBUTE'] : []),
  ...(hasRight(c, 'ACCESS_ADMIN') ? ['CONTENT'] : []),
];
const mayWrite = (c: SandboxContext): boolean => hasRight(c, 'ACCESS_ADMIN') || hasRight(c, 'CONTRIBUTE');

export function installation(c: SandboxContext, channel: ChannelLine) {
  const [english, german] = channel.title;
  // Takes one setting out of the rest: `notificationChannelsAllowed` goes to all readers, the
  // remaining settings only to those who may write.
  const { notificationChannelsAllowed, ...settings } = channelSettings(channel);
  const { menu, origin } = c.get('visit').tenant;
  // Looks at the children of the top menu nodes, one level deep. Without a signed-in person there
  // are no nodes and therefore no marker.
  const nodes = signedIn(c) ? markUnread(menu, origin).flatMap((node) => node.children.data) : [];
  // Stays undefined when the channel has no menu node or no marker; the spread below then adds no
  // field at all. A marker with number 3 gets the label '3'.
  const unread = nodes.find(({ installationID }) => installationID === channel.id)?.unreadMarker;
  return {
    id: channel.id,
    entityType: 'installation',
    pluginID: 'news',
    contentType: channel.contentType,
    displayAuthor: true,
    likingAllowed: true,
    notificationChannelsAllowed,
    ...(mayWrite(c) && settings),
    layout: { primaryMedia: channel.layout },
    rights: rightsOf(c),
    ...(unread && { unreadMarker: { ...unread, label: String(unread.number) } }),
    config: { localization: { en_US: { title: english }, de_DE: { title: german } } },
    links: { accessors: { href: `${origin}/api/installations/${channel.id}/accessors`, method: 'GET' } },
  };
}

const allChannels = (c: SandboxContext): ChannelLine[] => Object.values(c.get('visit').tenant.channels);

const channelsOf = (c: SandboxContext, newsPageId?: string): ChannelLine[] =>
  allChannels(c).filter(({ newsPage }) => NEWS_PAGES[newsPage]?.id === newsPageId);

/**
 * The id comes from the route unless the caller passes one, so a route whose parameter has another
 * name must hand it over. Posts are searched before shorts.
 */
export function findPost(c: SandboxContext, postId = c.req.param('id')): Post | undefined {
  const { posts, shorts } = c.get('visit').tenant;
  return [...posts, ...shorts].find(({ id }) => id === postId);
}

/**
 * Drops unpublished posts before it applies the caller's test. `filter` returns a new array, so
 * sorting it leaves the tenant's own order alone. The dates are compared as text, which puts the
 * newest first as long as they are ISO timestamps.
 */
function postsOf(c: SandboxContext, test: (post: Post) => boolean = () => true) {
  return c
    .get('visit')
    .tenant.posts.filter((post) => post.published && test(post))
    .sort((a, b) => (b.published ?? '').localeCompare(a.published ?? ''))
    .map((post) => postRecord(c, post));
}

/** A post as this reader gets to see it. */
export function postRecord(c: SandboxContext, post: Post) {
  const channel = allChannels(c).find(({ id }) => id === post.channelID);
  const { tenant, personId } = c.get('visit');
  // Later spreads win over earlier ones, so the reader's opinions replace fields of the same name
  // in the post. `channel` is left out when no channel has the post's id, and `rights` appears
  // only for an author who may write.
  return {
    ...post,
    ...opinionsOn(tenant.interactions, post.id, personId),
    ...(channel && { channel: installation(c, channel) }),
    ...(mayWrite(c) && post.authorID === personId && { rights: ['MODIFY'] }),
    links: {
      ...post.links,
      accessors: { href: `${tenant.origin}/api/articles/${post.id}/accessors`, method: 'GET' },
    },
  };
}

/** One page of a list, with the address of the next one while there is more. */
export function listOf(c: SandboxContext, items: unknown[]) {
  // Zero and unreadable numbers are falsy after `Number`, so both fall back to the defaults.
  const limit = Number(c.req.query('limit')) || LIST_LENGTH;
  const offset = Number(c.req.query('offset')) || 0;
  // Starts from the request's own address, so filters such as `postType` carry over to the next
  // page. With 23 items and a limit of 10, offset 10 links to offset 20, and offset 20 has no link
  // because 30 is past the end.
  const next = new URL(c.req.url);
  next.searchParams.set('offset', String(offset + limit));
  return c.json({
    data: items.slice(offset, offset + limit),
    total: items.length,
    limit,
    offset,
    links: offset + limit < items.length ? { next: { href: next.href, method: 'GET' } } : {},
  });
}
