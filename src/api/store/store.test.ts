/*
 * Sends actions through the joined `clientStore` and reads the results with the selectors, so
 * reducers, creators and store are tested together. The store is one object for the whole module
 * and is not reset between tests: what a test dispatches is still there for the next.
 */
import { expect, test } from 'vitest';
import {
  cacheInstallation,
  clientStore,
  isEditingComment,
  PostActionType,
  removePost,
  StoreActionType,
  selectInstallation,
  selectMobileSearchQuery,
  selectPost,
  setCommentEditable,
  setMobileSearchQuery,
  updatePost,
  updatePostAcknowledgements,
} from '.';

const state = clientStore.getState;

test('views far apart see the same post', () => {
  const post = { id: '1', contents: { de: { translated: true }, en: {} }, links: { original: {}, like: {} } };
  clientStore.dispatch(updatePost(post));
  clientStore.dispatch(updatePostAcknowledgements('1', { total: 2 }));
  expect(selectPost(state(), '1')).toEqual({ ...post, acknowledgements: { total: 2 } });

  clientStore.dispatch({ type: PostActionType.RESET_TRANSLATION, payload: '1' });
  expect(selectPost(state(), '1')).toMatchObject({ contents: { en: {} }, links: { like: {} } });
  // None of the next three actions has anything to do: the translation is already gone and post 2
  // was never cached. `toBe` demands the same state object, not just an equal one.
  const before = state();
  clientStore.dispatch({ type: PostActionType.RESET_TRANSLATION, payload: '1' });
  clientStore.dispatch(updatePostAcknowledgements('2', {}));
  clientStore.dispatch(removePost({ id: '2' }));
  expect(state()).toBe(before);
  // The reset must work on a copy and leave the caller's record whole.
  expect(post.contents.de).toBeDefined();
});

test('installations and the search know their actions by number, not by name', () => {
  clientStore.dispatch(cacheInstallation({ id: 'i' }));
  clientStore.dispatch({ type: 'INSTALLATION_FLUSH' } as never);
  expect(selectInstallation(state(), 'i')).toEqual({ id: 'i' });
  expect(StoreActionType[StoreActionType.INSTALLATION_FLUSH]).toBe('INSTALLATION_FLUSH');
  // 13 is the place of `INSTALLATION_FLUSH` counted from `UNKNOWN` as 0. A member inserted before
  // it would shift the number and fail here.
  clientStore.dispatch({ type: 13 });
  expect(selectInstallation(state(), 'i')).toBeUndefined();
  clientStore.dispatch(setMobileSearchQuery('heat'));
  expect(selectMobileSearchQuery(state())).toBe('heat');
});

test('only one comment is being edited', () => {
  clientStore.dispatch(setCommentEditable('a', true));
  clientStore.dispatch(setCommentEditable('b', true));
  expect([isEditingComment(state(), 'a'), isEditingComment(state(), 'b')]).toEqual([false, true]);
  // Closing 'a' clears the one field although it holds 'b'.
  clientStore.dispatch(setCommentEditable('a', false));
  expect([isEditingComment(state(), 'b'), isEditingComment(state(), '')]).toEqual([false, false]);
});
