/*
 * Holds the calls for posts, comments, reactions, short videos and notifications. Most are plain
 * rows, while those wrapped in `via` turn handier arguments into path values, query or body before
 * `send` runs. Short videos live under two kinds of parent, so their rows leave the path segment
 * open and `getPath` fills it for each call.
 */
import type { QueryRecord } from '../fetch-client';
import { json, nothing, reply, via } from '../resource';

/** Where short videos belong: to a channel, or else to a news page. */
interface ShortsSource {
  /**
   * Takes precedence when both ids are present.
   */
  channelId?: string;
  newspageId?: string;
}

/**
 * Picks the parent and its path segment together: `{ channelId: 'c', newspageId: 'n' }` gives `{
 * id: 'c', path: 'channels' }`.
 */
function getPath({ channelId, newspageId }: ShortsSource) {
  const id = channelId || newspageId;
  // An empty text counts as no id. Both callers in the tree are async, so this error reaches them
  // as a rejected promise, before any request is made.
  if (!id) throw new Error('no resource id given');
  // Tests `channelId` for truth just as the choice of `id` does, so an empty channel id cannot
  // pair a news page's id with `channels`.
  return { id, path: channelId ? 'channels' : 'newspages' };
}

/**
 * Turns two positional arguments into the query: `('42', 'post')` sends `{ parentId: '42',
 * parentType: 'post' }`. Comments and reactions share it and differ in the route alone.
 */
const countsForParent = (route: string) =>
  via(
    json(route, 'query'),
    (send) =>
      <Value = unknown>(parentId: string, parentType: string, signal?: AbortSignal) =>
        send<Value>({ parentId, parentType }, signal),
  );

/** Posts and everything that people do with them. */
export const news = {
  posts: {
    list: json('GET /api/posts', 'query'),
    get: json('GET /api/posts/{id}'),
    update: json('POST /api/posts/{id}', 'body'),
    delete: nothing('DELETE /api/posts/{id}'),
    acknowledgements: { list: json('GET /api/posts/{id}/acknowledgements', 'query') },
    comments: { create: json('POST /api/posts/{id}/comments', 'body') },
  },
  channels: {
    posts: {
      create: json('POST /api/channels/{id}/posts', 'body'),
      list: json('GET /api/channels/{id}/posts', 'query'),
    },
  },
  client: {
    newspage: { posts: { list: json('GET /api/client/newspages/{id}/posts', 'query') } },
    channel: { posts: { list: json('GET /api/client/channels/{id}/posts', 'query') } },
  },
  shorts: {
    list: via(
      json('GET /api/{path}/{id}/shorts', 'query'),
      (send) =>
        async <Value = unknown>(source: ShortsSource, query?: QueryRecord, signal?: AbortSignal) => {
          // Path values fill the placeholders from left to right, so `path` has to go before `id`:
          // `{ newspageId: 'n' }` leads to `/api/newspages/n/shorts`.
          const { path, id } = getPath(source);
          return send<Value>(path, id, query, signal);
        },
    ),
    getRights: via(
      json('GET /api/{path}/{id}/shorts/rights'),
      (send) =>
        async <Value = unknown>(source: ShortsSource, signal?: AbortSignal) => {
          const { path, id } = getPath(source);
          // This row takes no query, so the signal directly follows the path values.
          return send<Value>(path, id, signal);
        },
    ),
    listChannels: json('GET /api/newspages/{id}/shorts/channels', 'query'),
    // A leaf of the tree is a function that receives the client and returns the member. The outer
    // arrow ignores the client and hands out the helper itself. Without it, `getPath` would be
    // called with the client in place of a source.
    getPath: () => getPath,
  },
  comments: {
    getComments: json('GET /api/comments', 'query'),
    getComment: json('GET /api/comments/{id}'),
    fetchCountsForParent: countsForParent('GET /api/comments-count'),
    report: json('POST /api/comments/{id}/reports'),
  },
  /** The name is part of the client's public face. */
  commmentModeration: {
    getComments: json('GET /api/comments/moderation/listByStatus', 'query'),
    getCommentCountByStatus: json('GET /api/comments/moderation/countByStatus', 'query'),
  },
  reactions: {
    create: reply('POST /api/reactions', 'body'),
    fetchCountsForParent: countsForParent('GET /api/reactions-count'),
  },
  reactionsCount: { list: json('GET /api/reactions-count', 'query') },
  radio: { latest: json('GET /api/radio/runs/latest') },
  tags: { list: json('GET /api/tags', 'query') },
  translations: { translate: json('POST /api/translations', 'body') },
  sanitization: {
    sanitize: via(
      json('POST /api/sanitization/sanitize', 'untyped body, query'),
      (send) =>
        <Value = unknown>(body: object, preset = 'flat') =>
          send<Value>(body, { preset }),
    ),
  },
  tracking: { event: nothing('POST /tracking/event', 'body') },
  notifications: {
    events: { track: reply('POST /api/notifications/events', 'body') },
    inbox: {
      list: json('GET /api/notifications/inbox', 'query'),
      receipts: reply('POST /api/notifications/inbox/receipts', 'body'),
      receipt: reply('POST /api/notifications/inbox/{id}/receipts', 'body'),
    },
  },
};
