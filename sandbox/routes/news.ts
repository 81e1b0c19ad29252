import { refuse, router, type SandboxContext } from '../state';
import { CHANNELS, type ChannelLine, NEWS_PAGES } from '../tenant/channels';
import type { Post } from '../tenant/posts';

/** News pages, channels and posts as employees read them. */
export const news = router();

const LIST_LENGTH = 10;

news.get('/api/posts/:id', (c) => {
  const post = findPost(c);
  return post ? c.json(withChannel(post)) : refuse(c, 404, 'NotFoundException');
});

news.post('/api/posts/:id/acknowledgements', (c) => {
  const post = findPost(c);
  if (!post) return refuse(c, 404, 'NotFoundException');
  if (!post.acknowledgements.isAcknowledged) post.acknowledgements.total++;
  post.acknowledgements.isAcknowledged = true;
  return c.json(post.acknowledgements);
});

/** A translation comes as the whole record, with the added language and the way back. */
news.post('/api/posts/:id/translate', (c) => {
  const post = findPost(c);
  const [original] = Object.values(post?.contents ?? {});
  if (!post || !original) return refuse(c, 404, 'NotFoundException');
  const { origin } = c.get('visit').tenant;
  const translated = {
    ...original,
    title: 'Staff meeting on 14 January',
    teaser: 'From 1 p.m. in hall 2, for all shifts.',
  };
  return c.json({
    ...withChannel(post),
    contents: { ...post.contents, en_US: translated },
    links: { original: { href: `${origin}/api/posts/${post.id}`, method: 'GET' } },
  });
});

news.get('/api/client/channels/:id/posts', (c) => {
  const id = c.req.param('id');
  return listOf(
    c,
    postsOf(c, ({ channelID }) => channelID === id),
  );
});

news.get('/api/channels/:id/articles', (c) => {
  const id = c.req.param('id');
  return listOf(
    c,
    postsOf(c, ({ channelID }) => channelID === id),
  );
});

for (const path of ['/api/client/newspages/:id/posts', '/api/menu/:id/posts']) {
  news.get(path, (c) => {
    const channels = channelsOf(c.req.param('id')).map(({ id }) => id);
    const types = c.req.queries('postType');
    return listOf(
      c,
      postsOf(c, (post) => channels.includes(post.channelID) && (!types || types.includes(post.contentType))),
    );
  });
}

news.get('/api/client/newspages/:id/rights', (c) => c.json([]));
news.get('/api/client/newspages/:id/channels', (c) => c.json({ data: [], total: 0 }));

/** Each channel of a news page with its newest posts. */
news.get('/api/menu/:id/dashboard', (c) => {
  const limit = Number(c.req.query('postLimit')) || 3;
  const data = channelsOf(c.req.param('id')).map((channel) => {
    const posts = postsOf(c, ({ channelID }) => channelID === channel.id);
    return { ...installation(channel), articles: { data: posts.slice(0, limit), total: posts.length } };
  });
  return c.json({ data, total: data.length, links: {} });
});

news.get('/api/installations/:id', (c, next) => {
  const channel = Object.values(CHANNELS).find(({ id }) => id === c.req.param('id'));
  return channel ? c.json(installation(channel)) : next();
});

news.get('/api/installations/:id/accessors', (c) =>
  c.json({ data: [], total: c.get('visit').tenant.people.length }),
);

news.get('/api/profiles/public/:id', (c) => {
  const person = c.get('visit').tenant.people.find(({ id }) => id === c.req.param('id'));
  if (!person) return refuse(c, 404, 'NotFoundException');
  const { id, firstName, lastName, avatar } = person;
  return c.json({ id, firstName, lastName, avatarUrl: avatar?.thumb.url ?? null });
});

export function installation(channel: ChannelLine) {
  const [english, german] = channel.title;
  return {
    id: channel.id,
    entityType: 'installation',
    pluginID: 'news',
    contentType: channel.contentType,
    displayAuthor: true,
    layout: { primaryMedia: channel.layout },
    rights: [],
    config: { localization: { en_US: { title: english }, de_DE: { title: german } } },
  };
}

const channelsOf = (newsPageId?: string): ChannelLine[] =>
  Object.values(CHANNELS).filter(({ newsPage }) => NEWS_PAGES[newsPage]?.id === newsPageId);

const findPost = (c: SandboxContext): Post | undefined =>
  c.get('visit').tenant.posts.find(({ id }) => id === c.req.param('id'));

function postsOf(c: SandboxContext, test: (post: Post) => boolean): Post[] {
  return c
    .get('visit')
    .tenant.posts.filter((post) => post.published && test(post))
    .sort((a, b) => (b.published ?? '').localeCompare(a.published ?? ''))
    .map(withChannel);
}

function withChannel(post: Post): Post {
  const channel = Object.values(CHANNELS).find(({ id }) => id === post.channelID);
  return channel ? { ...post, channel: installation(channel) } : post;
}

/** One page of a list, with the address of the next one while there is more. */
export function listOf(c: SandboxContext, items: unknown[]) {
  const limit = Number(c.req.query('limit')) || LIST_LENGTH;
  const offset = Number(c.req.query('offset')) || 0;
  const next = new URL(c.req.url);
  next.searchParams.set('offset', String(offset + limit));
  return c.json({
    data: items.slice(offset, offset + limit),
    total: items.length,
    links: offset + limit < items.length ? { next: { href: next.href, method: 'GET' } } : {},
  });
}
