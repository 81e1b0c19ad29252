/*
 * Holds the text and the chosen tab of the mobile search as two independent values. Each creator
 * wraps its value in a payload, the reducer writes it into one field and copies the other, and the
 * selectors read them from the joined state.
 */
import { type StoreAction, StoreActionType } from './actions';

export interface MobileSearchState {
  query: string;
  activeTab: string;
}

export interface MobileSearchAction {
  type: StoreActionType.SEARCH_SET_QUERY | StoreActionType.SEARCH_SET_ACTIVE_TAB;
  payload: { value: string };
}

const START: MobileSearchState = { query: '', activeTab: 'topResults' };

export function mobileSearchReducer(state = START, received: StoreAction): MobileSearchState {
  // Actions of other parts come through here too and may have no payload, so `payload.value` is
  // read only after the type has matched.
  const { type, payload } = received as MobileSearchAction;
  if (type === StoreActionType.SEARCH_SET_QUERY) return { ...state, query: payload.value };
  if (type === StoreActionType.SEARCH_SET_ACTIVE_TAB) return { ...state, activeTab: payload.value };
  return state;
}

export const setMobileSearchQuery = (value: string): MobileSearchAction => ({
  type: StoreActionType.SEARCH_SET_QUERY,
  payload: { value },
});
export const setMobileSearchActiveTab = (value: string): MobileSearchAction => ({
  type: StoreActionType.SEARCH_SET_ACTIVE_TAB,
  payload: { value },
});

type State = { mobileSearch: MobileSearchState };
export const selectMobileSearchQuery = (state: State): string => state.mobileSearch.query;
export const selectMobileSearchActiveTab = (state: State): string => state.mobileSearch.activeTab;
