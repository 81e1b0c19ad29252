import { openWhileHere } from '@/navigation/openWhileHere';
import { tellFailure } from '../tellFailure';

/** Lists over the page who likes a post or a comment. */
export const openLikers = (type: 'likes' | 'commentLikes', id: string): Promise<void> =>
  openWhileHere(
    null,
    () => import('./UserList'),
    ({ UserList }) => new UserList().show({ postID: id, type }),
  ).catch(tellFailure);
