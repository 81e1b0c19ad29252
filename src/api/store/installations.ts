/*
 * Caches installation records by id. The single and the bulk action both go through `withItems`,
 * which copies the map so that earlier states stay as they were, and `selectInstallation` reads
 * one record back. Types are compared with the numbers of `StoreActionType`, so a text with the
 * same name has no effect.
 */
import { type StoreAction, StoreActionType } from './actions';

interface StoredInstallation {
  id: string;
}

interface InstallationState {
  items: Readonly<Record<string, StoredInstallation>>;
}

export type InstallationAction =
  | { type: StoreActionType.INSTALLATION_CACHE; item?: StoredInstallation }
  | { type: StoreActionType.INSTALLATION_CACHE_BULK; items?: StoredInstallation[] }
  | { type: StoreActionType.INSTALLATION_FLUSH };

const EMPTY: InstallationState = { items: {} };

export function installationReducer(state = EMPTY, received: StoreAction): InstallationState {
  const action = received as InstallationAction;
  switch (action.type) {
    case StoreActionType.INSTALLATION_CACHE:
      return action.item ? withItems(state, [action.item]) : state;
    case StoreActionType.INSTALLATION_CACHE_BULK:
      // A missing or empty list returns the same state object, which the store takes for no
      // change.
      return action.items?.length ? withItems(state, action.items) : state;
    case StoreActionType.INSTALLATION_FLUSH:
      return { items: {} };
    default:
      return state;
  }
}

/**
 * A record with a known id replaces the old one whole; within one list the last wins.
 */
const withItems = (state: InstallationState, items: StoredInstallation[]): InstallationState => ({
  items: { ...state.items, ...Object.fromEntries(items.map((item) => [item.id, item])) },
});

export const cacheInstallation = (item: StoredInstallation): InstallationAction => ({
  type: StoreActionType.INSTALLATION_CACHE,
  item,
});

export const selectInstallation = <Installation extends StoredInstallation>(
  state: { installation: InstallationState },
  id?: string | null,
): Installation | undefined => (id ? (state.installation.items[id] as Installation | undefined) : undefined);
