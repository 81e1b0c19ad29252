/*
 * Asks the server about posts, comments and channels and sends changes to them. The public methods
 * mostly choose a path and a query; private helpers put the id in place of `{id}` and call the
 * request methods inherited from `RestApiBase`. Comments have helpers of their own, because they
 * treat failures differently. No method here catches an error, so a failed request reaches the
 * caller as a rejected promise. Other code uses the shared `newsApi` at the end.
 */
import { fillPath } from '@/api/path';
import type { QueryParams } from '@/api/service/request-builder';
import { RestApiBase } from '@/api/service/rest-api-base';
import { storedRecord } from '@/api/storedRecord';
import type { User } from '@/auth/session/types';
import type {
  ChannelContentType,
  ChannelRecord,
  CommentRecord,
  PagedList,
  PostRecord,
} from '../model/records';
import { InstallationsApi } from './InstallationsApi';

type Signal = AbortSignal;

/**
 * `limit` and `offset` travel in the address; `signal` and `silentFail` only steer the request.
 */
interface CommentRange {
  limit?: number;
  offset?: number;
  signal?: Signal;
  /** Nobody reads of a failure. */
  silentFail?: boolean;
}

/** People who did something; nobody stands for a deleted account. */
interface UserPage {
  /**
   * An entry can come without a user, so whoever shows the names has to expect gaps.
   */
  data?: Array<{ user?: User | null }>;
  total?: number;
  limit?: number;
  offset?: number;
}

interface CursorPage<Entry> {
  /**
   * Goes back to the server as `page.cursor` of `getChannels` to get the page that follows.
   */
  data: Entry[];
  /** Empty on the last page. */
  cursor?: string;
}

/** The beginning of all statistics. */
const FIRST_DAY = '2014-11-12T00:00:00.000Z';
const HOUR = 3_600_000;

const installations = new InstallationsApi();

/** Posts, their comments and their channels. */
export class NewsApi extends RestApiBase {
  constructor() {
    super({ pathPrefix: '/api' });
  }

  getChannel(id: string, signal?: Signal): Promise<ChannelRecord> {
    // A channel is read as an installation, so this request goes to `/api/installations` and not
    // to a path of this class.
    return installations.getById(id, signal);
  }

  getClientChannelPosts(id: string, query?: QueryParams, signal?: Signal) {
    return this.#get<PagedList<PostRecord>>('/client/channels/{id}/posts', id, query, signal);
  }

  getClientNewsPagePosts(id: string, query?: QueryParams, signal?: Signal) {
    return this.#get<PagedList<PostRecord>>('/client/newspages/{id}/posts', id, query, signal);
  }

  getPosts(queryParams?: QueryParams, signal?: Signal) {
    return this.get<PagedList<PostRecord>>({ endpoint: '/posts', queryParams, signal });
  }

  getPost(id: string, signal?: Signal) {
    return this.#get<PostRecord>('/posts/{id}', id, undefined, signal);
  }

  /**
   * As with the other type parameters here, the caller states the shape of the reply and nothing
   * checks it.
   */
  getStats<Stats>(postId: string, signal?: Signal) {
    // The post is named in a filter and not in the path. `until` lies one hour ahead: at 10:00 it
    // asks for everything up to 11:00, so the latest numbers are included even if the device's
    // clock is somewhat slow.
    const queryParams = {
      filter: `post.id eq "${postId}"`,
      since: FIRST_DAY,
      until: new Date(Date.now() + HOUR).toISOString(),
    };
    return this.get<Stats>({ endpoint: '/branch/analytics/posts/stats', queryParams, signal });
  }

  getUTMSourceAndMedium<Visits>(postId: string, signal?: Signal) {
    // One request that splits the visits by all three fields, given as a single comma-separated
    // value.
    const query = { groupBy: 'platform,utmSource,utmMedium' };
    return this.#get<Visits>('/branch/analytics/post/{id}/visits', postId, query, signal);
  }

  getPostVideoClicks<Views>(postId: string, signal?: Signal) {
    return this.#get<Views>('/branch/analytics/post/{id}/primaryVideoViews', postId, undefined, signal);
  }

  setPostLiked(id: string, like: boolean, signal?: Signal): Promise<unknown> {
    // Liking and unliking share one address and differ in the method: true sends POST, false sends
    // DELETE.
    return this[like ? 'post' : 'delete']({ endpoint: fillPath('/posts/{id}/likes', [id]), signal });
  }

  getPostLikes(id: string, query?: QueryParams, signal?: Signal) {
    return this.#get<UserPage>('/posts/{id}/likes', id, query, signal);
  }

  getPostAcknowledgements(id: string, query?: QueryParams, signal?: Signal) {
    return this.#get<UserPage>('/posts/{id}/acknowledgements', id, query, signal);
  }

  getAcknowledgementsCSVLink(id?: string): string {
    // Only builds the address, without a request. As long as there is no id it answers an empty
    // string.
    return id ? this.createUrl(fillPath('/posts/{id}/acknowledgements/csv', [id])) : '';
  }

  createResendNotification(id: string, body: object, signal?: Signal) {
    return this.#post<unknown>('/posts/{id}/notifications', id, body, signal);
  }

  getComment(id: string, signal?: Signal) {
    return this.#get<CommentRecord>('/comments/{id}', id, undefined, signal);
  }

  createComment(body: object, postId: string, signal?: Signal) {
    // Comments are created and listed below `/articles`, although likes and acknowledgements of
    // the same post are below `/posts`.
    return this.#postComment('/articles/{id}/comments', postId, body, signal);
  }

  createCommentReply(body: object, commentId: string, signal?: Signal) {
    // A reply is a comment on a comment: the id in the path is that of the comment answered.
    return this.#postComment('/comments/{id}/comments', commentId, body, signal);
  }

  updateComment(body: object, id: string, signal?: Signal) {
    // Sent as POST to the comment's own address, unlike `movePostToChannel`, which uses PUT.
    return this.#postComment('/comments/{id}', id, body, signal);
  }

  getPostComments(postId: string, range?: CommentRange) {
    return this.#getComments('/articles/{id}/comments', postId, range);
  }

  getCommentReplies(id: string, range?: CommentRange) {
    return this.#getComments('/comments/{id}/comments', id, range);
  }

  setCommentLiked(id: string, like: boolean, signal?: Signal): Promise<unknown> {
    return this[like ? 'post' : 'delete']({ endpoint: fillPath('/comments/{id}/likes', [id]), signal });
  }

  /**
   * The default limit of 0 asks for no people, which leaves the total; whoever wants names has to
   * pass a query.
   */
  getCommentLikes(id: string, query: QueryParams = { limit: 0, offset: 0 }, signal?: Signal) {
    return this.#get<UserPage>('/comments/{id}/likes', id, query, signal);
  }

  /**
   * Without a query these are the first ten comments.
   */
  getUserComments(userId: string, query: QueryParams = { limit: 10, offset: 0 }, signal?: Signal) {
    return this.#get<PagedList<CommentRecord>>('/users/{id}/comments', userId, query, signal);
  }

  getRightsToNewsPage(id: string) {
    return this.#get<string[]>('/client/newspages/{id}/rights', id);
  }

  getContributableNewsPageChannels(id: string, signal?: Signal) {
    const query = { mode: 'contribute' };
    return this.#get<PagedList<ChannelRecord>>('/client/newspages/{id}/channels', id, query, signal);
  }

  getChannels(
    query?: string,
    sort?: { orderBy?: string; contentType?: ChannelContentType },
    page?: { limit?: number; cursor?: string },
    signal?: Signal,
  ) {
    const { limit, cursor } = page ?? {};
    // `orderBy` is sent under the name `sort`, and the content type stands beside it as a filter
    // of its own.
    const queryParams = { query, limit, cursor, sort: sort?.orderBy, contentType: sort?.contentType };
    return this.get<CursorPage<ChannelRecord>>({ endpoint: '/branch/channels', queryParams, signal });
  }

  copyPostToChannel(body: object, channel: { id: string }, signal?: Signal) {
    // The same request as `repostPostToChannel`, for callers that hold the channel and not just
    // its id.
    return this.repostPostToChannel(body, channel.id, signal);
  }

  repostPostToChannel(body: object, channelId: string, signal?: Signal) {
    // The path names the receiving channel, and the reply is the post created there.
    return this.#post<PostRecord>('/channels/{id}/posts', channelId, body, signal);
  }

  movePostToChannel(body: object, postId: string, signal?: Signal) {
    // Changes the post itself, in contrast to a repost. The path names only the post, so the new
    // channel has to be in the body.
    return this.put<PostRecord>({ endpoint: fillPath('/posts/{id}', [postId]), body, signal });
  }

  #get<Reply>(path: string, id: string, queryParams?: QueryParams, signal?: Signal): Promise<Reply> {
    // Paths given to this helper have one placeholder, filled with the one id.
    return this.get({ endpoint: fillPath(path, [id]), queryParams, signal });
  }

  /**
   * What is left of the range after `signal` and `silentFail` are taken out goes to the server as
   * the query. A new field in `CommentRange` is therefore sent too, unless it is taken out here.
   * Without a range the query is empty.
   */
  #getComments(path: string, id: string, { signal, silentFail, ...queryParams }: CommentRange = {}) {
    const endpoint = fillPath(path, [id]);
    return this.get<PagedList<CommentRecord>>({ endpoint, queryParams, signal, silentFail });
  }

  /** Its form tells what has become of it: without an answer it may have arrived all the same. */
  #postComment(path: string, id: string, body: object, signal?: Signal): Promise<CommentRecord> {
    const endpoint = fillPath(path, [id]);
    // `silentFail` is set for each comment written, so the caller has to show the failure.
    // `storedRecord` gets the reply only when the request has succeeded.
    return this.post<CommentRecord>({ endpoint, body, signal, silentFail: true }).then(storedRecord);
  }

  #post<Reply>(path: string, id: string, body: object, signal?: Signal): Promise<Reply> {
    return this.post({ endpoint: fillPath(path, [id]), body, signal });
  }
}

/**
 * The instance that is shared; the class keeps no state of its own between calls.
 */
export const newsApi = new NewsApi();
