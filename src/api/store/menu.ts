import type { StoreAction } from './actions';

interface MenuState {
  /** A dropdown of the desktop menu is open: what lies below the header is covered. */
  dropdownUnderlayVisibility: boolean;
}

const SET_UNDERLAY = 'DROPDOWN_UNDERLAY_VISIBILITY_SET';

export interface MenuAction {
  type: typeof SET_UNDERLAY;
  payload: boolean;
}

const CLOSED: MenuState = { dropdownUnderlayVisibility: false };

export function menuReducer(state = CLOSED, action: StoreAction): MenuState {
  return action.type === SET_UNDERLAY
    ? { dropdownUnderlayVisibility: (action as MenuAction).payload }
    : state;
}

export const setDropdownUnderlayVisibility = (payload: boolean): MenuAction => ({
  type: SET_UNDERLAY,
  payload,
});
