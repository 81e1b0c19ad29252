/*
 * Lists short films for a channel or a whole news page, takes in new ones, and names the latest
 * radio run. An id from the path is first resolved to channels, and the films are then filtered by
 * those channels. New films go into the same tenant list that the listings read. The lists share
 * one paging scheme, whose cursor is a plain offset.
 */
import { readRecord, refuse, router, type SandboxContext, signedIn } from '../state';
import { type ChannelLine, NEWS_PAGES } from '../tenant/channels';
import type { Post } from '../tenant/posts';
import { installation, postRecord } from './news';

/** Short films, and the radio of the native apps. */
export const shorts = router();

/**
 * The id may be a channel's own, giving that channel, or a news page's, giving the channels on
 * that page. An unknown id gives an empty list.
 */
const channelsOf = (c: SandboxContext): ChannelLine[] => {
  const id = c.req.param('id');
  return Object.values(c.get('visit').tenant.channels).filter(
    (channel) => channel.id === id || NEWS_PAGES[channel.newsPage]?.id === id,
  );
};

/** One page, and where the next one begins. */
function pageOf(c: SandboxContext, entries: unknown[]) {
  const start = Number(c.req.query('cursor')) || 0;
  // A limit that is missing, zero or unreadable becomes 10. With 25 entries, cursor=10 ends at 20
  // and sends cursor "20"; cursor=20 ends at 30 and sends no cursor, which tells the client to
  // stop.
  const end = start + (Number(c.req.query('limit')) || 10);
  return c.json({
    data: entries.slice(start, end),
    offset: start,
    ...(end < entries.length && { cursor: String(end) }),
  });
}

for (const place of ['channels', 'newspages']) {
  shorts.get(`/api/${place}/:id/shorts`, (c) => {
    const ids = channelsOf(c).map(({ id }) => id);
    if (ids.length === 0) return refuse(c, 404, 'NotFoundException');
    const found = c.get('visit').tenant.shorts.filter(({ channelID }) => ids.includes(channelID));
    return pageOf(
      c,
      found.map((post) => postRecord(c, post)),
    );
  });

  // Everybody who has signed in may take part.
  shorts.get(`/api/${place}/:id/shorts/rights`, (c) => c.json(signedIn(c) ? ['CONTRIBUTE'] : []));
}

// Unlike the film list, an unknown id gives an empty page here, not a 404.
shorts.get('/api/newspages/:id/shorts/channels', (c) =>
  pageOf(
    c,
    channelsOf(c).map((channel) => installation(c, channel)),
  ),
);

/** Publishes a short film. It names its moment; the editor of other posts leaves that to the platform. */
shorts.post('/api/channels/:id/posts', async (c, next) => {
  const body = await readRecord(c);
  // A string in published marks a short film; other bodies go on to the next handler for this
  // path.
  if (typeof body?.published !== 'string') return next();
  const [channel] = channelsOf(c);
  // The first existing film serves as a template for fields that the body leaves out, so a tenant
  // without films answers 404.
  const [example] = c.get('visit').tenant.shorts;
  const contents = body.contents as Post['contents'] | undefined;
  // One language with both a video address and a title is enough.
  const isWhole = Object.values(contents ?? {}).some(({ video, title }) => video?.url && title);
  if (!channel || !example) return refuse(c, 404, 'NotFoundException');
  if (!isWhole) return refuse(c, 400, 'InvalidParameterException', 4003);
  // Later entries win: the body overrides the template, and id, channel and author override the
  // body. The id is the first 24 of a UUID's 32 hex digits.
  const post = {
    ...example,
    ...body,
    id: crypto.randomUUID().replaceAll('-', '').slice(0, 24),
    channelID: channel.id,
    authorID: signedIn(c)?.id,
  } as Post;
  // Put in front, so that the film opens the first page of its channel's list.
  c.get('visit').tenant.shorts.unshift(post);
  return c.json(postRecord(c, post));
});

shorts.get('/api/radio/runs/latest', (c) =>
  c.json({
    url: '/api/media/halvern/raw/upload/v1700002000/podcast.mp3',
    title: 'The week at Halvern in four minutes',
    subtitle: 'Halvern Radio',
  }),
);
