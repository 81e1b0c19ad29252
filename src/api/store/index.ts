/*
 * Joins the five part reducers into one state held by this module and lets views follow it.
 * `dispatch` runs an action through `reduce`, stores the result and calls the followers, upon
 * which `useClientStore` selects again. A selector must return the identical value while the state
 * is unchanged, because `useSyncExternalStore` compares results with `Object.is`; one that builds
 * a new object on each call would render without end.
 */
import { useSyncExternalStore } from 'react';
import { register } from '@/core/registry';
import { type StoreAction, StoreActionType } from './actions';
import { type CommentAction, commentReducer } from './comments';
import { type InstallationAction, installationReducer } from './installations';
import { type MenuAction, menuReducer } from './menu';
import { type MobileSearchAction, mobileSearchReducer } from './mobile-search';
import { type PostAction, postReducer } from './posts';

export * from './actions';
export * from './comments';
export * from './installations';
export * from './menu';
export * from './mobile-search';
export * from './posts';

const reducers = {
  installation: installationReducer,
  post: postReducer,
  comment: commentReducer,
  menu: menuReducer,
  mobileSearch: mobileSearchReducer,
};

/**
 * A reducer added above appears here by itself, and `reduce` does not compile until `next` has
 * that part too.
 */
type ClientState = { [Part in keyof typeof reducers]: ReturnType<(typeof reducers)[Part]> };
type ClientAction = InstallationAction | PostAction | CommentAction | MenuAction | MobileSearchAction;

/** An action that no part knows leaves the whole state as it is. */
function reduce(state: Partial<ClientState>, action: StoreAction): ClientState {
  const next: ClientState = {
    installation: reducers.installation(state.installation, action),
    post: reducers.post(state.post, action),
    comment: reducers.comment(state.comment, action),
    menu: reducers.menu(state.menu, action),
    mobileSearch: reducers.mobileSearch(state.mobileSearch, action),
  };
  const parts = Object.keys(next) as Array<keyof ClientState>;
  // Parts are compared by identity, so a reducer must return the very object it received when
  // nothing changed.
  return parts.every((part) => next[part] === state[part]) ? (state as ClientState) : next;
}

/**
 * Every part is undefined here, so each reducer answers with its own starting state.
 */
let state = reduce({}, { type: StoreActionType.UNKNOWN });
const followers = new Set<() => void>();

/** Data that views far apart must see change together. */
export const clientStore = {
  getState: (): ClientState => state,

  /** Calls after every action; answers the function that ends it. */
  subscribe(follower: () => void): () => void {
    followers.add(follower);
    return () => followers.delete(follower);
  },

  dispatch<Action extends ClientAction>(action: Action): Action {
    state = reduce(state, action);
    // The state is already replaced when followers run. The copy keeps the round fixed when a
    // follower subscribes or unsubscribes others.
    for (const follower of [...followers]) follower();
    return action;
  },
};

register('store', clientStore);

/** `useClientStore((state) => selectPost(state, id))` follows a part of the store. */
export const useClientStore = <Selected>(select: (state: ClientState) => Selected): Selected =>
  useSyncExternalStore(clientStore.subscribe, () => select(state));
