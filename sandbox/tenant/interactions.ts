import { objectId } from '../ids';
import type { Post } from './posts';

export const REACTION_TYPES = ['LIKE', 'CELEBRATE', 'SUPPORT', 'INSIGHTFUL', 'THANKS'];

interface Reaction {
  postID: string;
  userID: string;
  type: string;
}

interface Bookmark {
  id: string;
  userID: string;
  postID: string;
}

/** What each person does with the posts. */
export interface Interactions {
  /** The newest last; at most one of each person on a post. */
  reactions: Reaction[];
  acknowledgements: Array<Omit<Reaction, 'type'>>;
  bookmarks: Bookmark[];
}

const PEOPLE = 48;
const MOST = 45;
/** An account that is gone. */
const FORMER = objectId('user', 999);
/** Most people just like. */
const TYPES = [0, 0, 1, 0, 4, 0, 2, 0, 3].map((position) => REACTION_TYPES[position] as string);

/** The first post is what everybody talks about, and every seventh leaves people cold. */
export function createInteractions(posts: Post[]): Interactions {
  const reactions = posts.flatMap(({ id: postID, published }, index) => {
    const total = index === 0 ? MOST : (index * 13) % 21;
    if (!published || index % 7 === 6) return [];
    return Array.from({ length: total }, (_, position) => ({
      postID,
      // Everybody begins elsewhere in the directory.
      userID:
        index === 0 && position === 40 ? FORMER : objectId('user', 1 + ((index * 5 + position + 3) % PEOPLE)),
      type: TYPES[(index + position) % TYPES.length] as string,
    }));
  });
  return { reactions, acknowledgements: [], bookmarks: [] };
}

/** The part of a post's record that tells of them, for the person who reads it. */
export function opinionsOn(interactions: Interactions, postId: string, personId: string | null) {
  const count = (entries: Array<{ postID: string; userID: string }>) => {
    const onPost = entries.filter(({ postID }) => postID === postId);
    return { total: onPost.length, isOwn: onPost.some(({ userID }) => userID === personId) };
  };
  const likes = count(interactions.reactions);
  const acknowledgements = count(interactions.acknowledgements);
  return {
    likes: { total: likes.total, isLiked: likes.isOwn },
    acknowledgements: { total: acknowledgements.total, isAcknowledged: acknowledgements.isOwn },
  };
}
