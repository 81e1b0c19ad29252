import { tellFailure } from '../tellFailure';

/** Lists over the page who likes a post or a comment. */
export async function openLikers(type: 'likes' | 'commentLikes', id: string): Promise<void> {
  try {
    const { UserList } = await import('./UserList');
    await new UserList().show({ postID: id, type });
  } catch (error) {
    tellFailure(error);
  }
}
