import type { LinkOptions } from '@/core/ui/open-link';
import type { HistoryState } from './history';
import type { Layer } from './LayerEntries';
import type { Target } from './navigationUrlUtil';

/** The record that travels with one navigation, from `goTo` through the rules into the page. */
export interface NavigationData extends HistoryState {
  /** The query, beginning with "?", or empty. */
  search?: string;
  hash?: string;
  /** Skips the question about unsaved changes. */
  ignoreHasChanged?: boolean;
  /** Told to the listeners of "onNavigate". */
  parentID?: string | null;
  /** On phones: as an overlay, as a page, or (absent) as the page itself decides. */
  forceOverlay?: boolean;
  /** "quicklinks" when a quick link led here. */
  from?: string;
  /** Keeps a path away from the routed page host. */
  preventRoutedNavigation?: boolean;
  asPage?: boolean;
  className?: string;
  config?: PageConfig;
  url?: string;
  /** How an outside address is shown. */
  options?: LinkOptions;
  menuItemID?: string;
  installationID?: string;
  pluginID?: string;
  deepLink?: string;
  postID?: string;
  postOptions?: { scrollToComments?: boolean };
  type?: string;
  isPreview?: boolean;
  userId?: string;
  userID?: string;
  documentSlug?: string;
  searchString?: string;
  /** Narrows a list: further parameters of its request. */
  filter?: Record<string, string>;
  linkedAccountId?: string;
  id?: string;
}

export interface PageConfig {
  wideMode?: boolean | null;
  showPageBackground?: boolean | null;
  /** The page is drawn natively and its element never shown. */
  hidePage?: boolean;
}

/** An installation, a channel or a menu item, as far as the document is marked with it. */
export interface PageSubject {
  id?: string;
  pluginID?: string;
  spaceID?: string;
  level?: number;
  config?: PageConfig | null;
}

export interface PagePost {
  id?: string;
  channelID?: string;
  channel?: PageSubject;
}

export interface OverlayOptions {
  /** Any true value closes at once; "allExceptLast" keeps the transition of the last overlay closed. */
  skipTransition?: boolean | 'allExceptLast';
  /** Somebody has agreed to lose what they have changed. */
  isAgreed?: boolean;
}

/** What the navigation manager shows. Only an element (`widget` or `getWidget`) is expected of every page. */
export interface NavigablePage {
  id?: string;
  url?: string | string[];
  widget?: HTMLElement | null;
  getWidget?(): HTMLElement | null | undefined;
  isOverlay?: boolean;
  /** Of what has no element of its own here: see `Layer`. */
  kind?: Layer['kind'];
  /** Desktop page header, placed into the app header. */
  header?: HTMLElement | null;
  title?: string;
  headerTitle?: string;
  _headerTitle?: string;
  scroller?: HTMLElement | null;
  content?: HTMLElement | null;
  elementToFocus?: HTMLElement | null;
  scrollToComments?: boolean;
  /** The scroll position that counts as the page's top. */
  initialScrollOffset?: number;
  menuItemID?: string | null;
  menuItemData?: PageSubject | null;
  installationID?: string;
  installationData?: PageSubject | null;
  channelID?: string;
  channelData?: PageSubject | null;
  post?: PagePost | null;
  config?: PageConfig;
  /** The paths from this one on are the page's own: it shows them by itself, also when one goes back to them. */
  innerPaths?: string;
  /** On phones, where its paths are no addresses: shows one of them, written as what follows `innerPaths`. */
  showInside?(path: string): void;
  hasDraftBanner?: boolean;
  requiresNativeView?: boolean;
  /** What it was last shown with. */
  data?: NavigationData;
  pullToRefreshOptions?: object;
  disablePullToRefresh?: boolean;

  isMainPage?(): boolean;
  setFocus?(): void;
  beforeShow?(data: NavigationData): unknown;
  afterShow?(): unknown;
  beforeClose?(): unknown;
  afterClose?(): unknown;
  dispose?(): unknown;
  hasChanged?(): boolean;
  refresh?(): unknown;
  refreshHeader?(): unknown;
  refreshOnPull?(): unknown;
  _onClose?(event?: Event | null, options?: OverlayOptions): unknown;
  _isSearchOpen?(): boolean;
  _closeSearch?(): unknown;

  /** Kept by the navigation manager. */
  pullToRefresh?: { dispose(): void } | null;
}

/** A page that a path leads to: it builds itself and asks the navigation manager to show it. */
export interface LoadablePage extends NavigablePage {
  show(data: NavigationData): unknown;
}

export interface AddressOptions {
  /** Back then does not lead to the address before. */
  replace?: boolean;
  /** What the page keeps with the entry. */
  state?: HistoryState;
}

/** How pages and the history go together: differently on the desktop and on phones. */
export interface PageHistory {
  /** Shows the first page. */
  start(): unknown;
  open(target: Target): void;
  redirect(target: Target): void;
  showAddress(path: string, options?: AddressOptions): void;
  returnToPage(): Promise<void>;
  addLayer(layer: Layer): void;
  removeLayer(layer: Layer): void;
  /** Something above the page has opened or closed. */
  match(): void;
  /** A page is asked for. Answers how to tell, once its code has come, whether it still is. */
  expect(path: string, data: NavigationData): (page?: NavigablePage | null) => boolean;
  /** None comes any more. */
  endWaiting(): void;
  /** Answers false when there is something to ask first; `load` then comes after the answer. */
  mayLeave(load: () => unknown): boolean;
  /** Answers how to tell, once the page has got ready, whether it is the next one. */
  prepare(): () => boolean;
  /** The page is on the screen, but somebody has gone on meanwhile. */
  comeTooLate(): void;
  /** The page is on the screen. */
  arrive(page: NavigablePage, data: NavigationData, targetURL: string): void;
  /** The address of what is on top. */
  getPlace(): string;
}

/** Thrown by a page's `beforeShow` to end a navigation without a message. */
export class NavigationAbortError extends Error {
  override name = 'NavigationAbortError';
}
