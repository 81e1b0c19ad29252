import { useStore } from 'zustand';
import { createStore } from 'zustand/vanilla';
import { register } from '@/core/registry';
import type { StoreAction } from './actions';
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

type ClientState = { [Part in keyof typeof reducers]: ReturnType<(typeof reducers)[Part]> };
type ClientAction = InstallationAction | PostAction | CommentAction | MenuAction | MobileSearchAction;

const reduce = (state: Partial<ClientState>, action: StoreAction): ClientState => ({
  installation: reducers.installation(state.installation, action),
  post: reducers.post(state.post, action),
  comment: reducers.comment(state.comment, action),
  menu: reducers.menu(state.menu, action),
  mobileSearch: reducers.mobileSearch(state.mobileSearch, action),
});

const store = createStore<ClientState>(() => reduce({}, { type: 0 }));

/** Data that views far apart must see change together. */
export const clientStore = {
  getState: store.getState,
  subscribe: store.subscribe,
  dispatch<Action extends ClientAction>(action: Action): Action {
    store.setState((state) => reduce(state, action), true);
    return action;
  },
};

declare module '@/core/registry' {
  interface Registered {
    store: typeof clientStore;
  }
}

register('store', clientStore);

/** `useClientStore((state) => selectPost(state, id))` follows a part of the store. */
export const useClientStore = <Selected>(select: (state: ClientState) => Selected): Selected =>
  useStore(store, select);
