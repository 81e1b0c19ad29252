/*
 * Caches post records by id, with actions told apart by their texts. The reducer adds, replaces,
 * patches or drops records in copies, so states and posts handed out earlier do not change.
 * Acknowledgements, removals and translation resets for a post that is not cached return the same
 * state object, by which the store recognises that nothing happened.
 */
import type { StoreAction } from './actions';

/** What the store knows of a post; it keeps the whole record as the platform sent it. */
interface StoredPost {
  id: string;
  acknowledgements?: unknown;
  contents?: Record<string, { translated?: boolean } | undefined>;
  links?: Record<string, unknown>;
}

interface PostState {
  posts: Readonly<Record<string, StoredPost>>;
}

export const PostActionType = {
  UPDATE_ACKNOWLEDGEMENT: 'POST_UPDATE_ACKNOWLEDGEMENT',
  UPDATE: 'POST_UPDATE',
  CLEAR_CACHE: 'POST_CLEAR_CACHE',
  REMOVE: 'POST_REMOVE',
  RESET_TRANSLATION: 'POST_RESET_TRANSLATION',
} as const;

export type PostAction =
  | {
      type: typeof PostActionType.UPDATE_ACKNOWLEDGEMENT;
      payload: { postId: string; acknowledgements: unknown };
    }
  | { type: typeof PostActionType.UPDATE | typeof PostActionType.REMOVE; payload?: StoredPost }
  | { type: typeof PostActionType.RESET_TRANSLATION; payload: string }
  | { type: typeof PostActionType.CLEAR_CACHE };

const EMPTY: PostState = { posts: {} };

export function postReducer(state = EMPTY, received: StoreAction): PostState {
  const action = received as PostAction;
  switch (action.type) {
    case PostActionType.UPDATE_ACKNOWLEDGEMENT: {
      const { postId, acknowledgements } = action.payload;
      const post = state.posts[postId];
      // Only a cached post is patched; otherwise a fragment with nothing but acknowledgements
      // would pass for a whole record.
      return post ? withPost(state, { ...post, acknowledgements }) : state;
    }
    case PostActionType.UPDATE:
      // The new record replaces the old one whole: a field it lacks, such as `acknowledgements`,
      // is gone afterwards.
      return action.payload?.id ? withPost(state, action.payload) : state;
    case PostActionType.REMOVE: {
      const id = action.payload?.id;
      if (!id || !state.posts[id]) return state;
      // Takes the id out of a copy of the map. The check above keeps an unknown id from producing
      // a new but equal state.
      const { [id]: _removed, ...posts } = state.posts;
      return { posts };
    }
    case PostActionType.RESET_TRANSLATION: {
      const post = state.posts[action.payload];
      // Undefined for an unknown post and null for one without translations both leave the state
      // as it is.
      const original = post && withoutTranslations(post);
      return original ? withPost(state, original) : state;
    }
    case PostActionType.CLEAR_CACHE:
      return { posts: {} };
    default:
      return state;
  }
}

const withPost = (state: PostState, post: StoredPost): PostState => ({
  posts: { ...state.posts, [post.id]: post },
});

/** The post as it was written, or null when nothing of it is a translation. Pages have their languages likewise. */
export function withoutTranslations<Item extends Pick<StoredPost, 'contents' | 'links'>>(
  post: Item,
): Item | null {
  const contents = Object.entries(post.contents ?? {});
  const written = contents.filter(([, content]) => !content?.translated);
  const hasOriginal = Object.hasOwn(post.links ?? {}, 'original');
  // With `de` translated and `en` not, one of two entries is left and the work goes on. A second
  // run finds one of one and no `original` link, and ends here.
  if (written.length === contents.length && !hasOriginal) return null;
  const { original: _original, ...links } = post.links ?? {};
  // `links` is overwritten only if it held `original`, so a post without links does not gain an
  // empty object.
  return { ...post, contents: Object.fromEntries(written), ...(hasOriginal && { links }) };
}

export const updatePostAcknowledgements = (postId: string, acknowledgements: unknown): PostAction => ({
  type: PostActionType.UPDATE_ACKNOWLEDGEMENT,
  payload: { postId, acknowledgements },
});
export const updatePost = (payload: StoredPost): PostAction => ({ type: PostActionType.UPDATE, payload });
export const removePost = (payload: StoredPost): PostAction => ({ type: PostActionType.REMOVE, payload });
export const clearPostCache = (): PostAction => ({ type: PostActionType.CLEAR_CACHE });

export const selectPost = <Post extends StoredPost>(
  state: { post: PostState },
  id?: string | null,
): Post | undefined => (id ? (state.post.posts[id] as Post | undefined) : undefined);
