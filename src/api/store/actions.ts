/**
 * Actions carry either a number from here or a text. Posts, comments and the menu use texts; the numbers with
 * their names are kept for scripts that know them.
 */
export enum StoreActionType {
  UNKNOWN,
  POST_UPDATE_ACKNOWLEDGEMENT,
  POST_UPDATE_LIKE,
  POST_UPDATE,
  POST_CLEAR_CACHE,
  POST_REMOVE,
  POST_RESET_TRANSLATION,
  POST_ADD_COMMENT,
  POST_REMOVE_COMMENT,
  SEARCH_SET_QUERY,
  SEARCH_SET_ACTIVE_TAB,
  INSTALLATION_CACHE,
  INSTALLATION_CACHE_BULK,
  INSTALLATION_FLUSH,
}

export interface StoreAction {
  type: StoreActionType | string;
}
