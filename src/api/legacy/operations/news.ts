/*
 * Turns the routes for articles, likes, feeds, bookmarks, templates and comments into operations
 * that scripts can call. `send` builds nearly all of them once, while the module loads, and
 * nothing is requested until an operation is called. `bookmark` and `createTemplate` build theirs
 * on each call, since they first check or regroup their arguments.
 */
import { type ApiResult, rejected } from '../call';
import { send } from './send';

/**
 * The braces of a route set the order of the arguments: `createArticle('9', body)` fills
 * `{channelId}` with 9 and sends `body` as JSON. `deleteArticles` has no braces, so its first
 * argument is already the params.
 */
export const news = {
  getBranchArticles: send('GET branch/posts', 'params'),
  getChannelArticles: send('GET channels/{channelId}/articles', 'params'),
  getBranchChannelPosts: send('GET branch/channels/{channelId}/posts', 'params'),
  getChannelAdmins: send('GET channels/{channelId}/admins', 'params'),
  getArticle: send('GET articles/{id}'),
  createArticle: send('POST channels/{channelId}/posts', 'json'),
  updateArticle: send('POST articles/{id}', 'json'),
  getArticleStatistics: send('GET articles/{id}/statistics/views,viewers,shareAttempts'),
  deleteArticle: send('DELETE articles/{id}'),
  deleteArticles: send('DELETE branch/posts', 'params'),

  getPostLikes: send('GET posts/{postId}/likes', 'params'),
  likePost: send('POST posts/{postId}/likes'),
  unlikePost: send('DELETE posts/{postId}/likes'),
  getPostAcknowledges: send('GET posts/{postId}/acknowledgements', 'params'),
  acknowledgePost: send('POST posts/{postId}/acknowledgements'),

  getChannelFeeds: send('GET channels/{channelId}/feeds', 'params'),
  getFeed: send('GET feeds/{id}'),
  createFeed: send('POST channels/{channelId}/feeds', 'params'),
  updateFeed: send('POST feeds/{id}', 'params'),
  deleteFeed: send('DELETE feeds/{id}'),
  triggerFeed: send('POST feeds/{id}/trigger'),
  feedPreview: send('POST channels/{channelId}/feeds/preview', 'params'),

  getBookmarks: send('GET bookmarks', 'params'),
  // Needs an id and the type `post`; anything else, null included, gives a rejected result without
  // a request. The whole target is also the body, so its type travels along.
  bookmark: (target?: { targetID?: string; targetType?: string } | null): ApiResult =>
    target?.targetID && target.targetType === 'post'
      ? send('POST posts/{id}/bookmark', 'json')(target.targetID, target)
      : rejected(),

  getPush: send('GET pushes/{id}', 'params'),
  // Content that is left out is sent as an empty text, not dropped.
  createTemplate: (title: string, content = '') => send('POST templates', 'json')({ title, content }),
  getTemplate: send('GET templates/{id}'),
  deleteTemplate: send('DELETE templates/{id}'),

  getBranchComments: send('GET comments', 'params'),
  createComment: send('POST articles/{postId}/comments', 'json'),
  updateComment: send('POST comments/{id}', 'json'),
  getCommentLikes: send('GET comments/{id}/likes', 'params'),
  likeComment: send('POST comments/{id}/likes'),
  unlikeComment: send('DELETE comments/{id}/likes'),
};
