import { pressedElement } from '@/core/ui/lastPress';
import { openWhileHere } from '@/navigation/openWhileHere';
import { tellFailure } from '../tellFailure';

/** Lists over the page who likes a post or a comment. */
export const openLikers = (type: 'likes' | 'commentLikes', id: string): Promise<void> =>
  openWhileHere(
    pressedElement(),
    () => import('./UserList'),
    ({ UserList }) => new UserList().show({ postID: id, type }),
  ).catch(tellFailure);
