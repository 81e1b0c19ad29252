import { createContext, type RefObject, useContext } from 'react';

export interface Refreshable {
  refresh(): unknown;
}

/** Who a page is, for menus, style sheets and scripts. */
export interface PageIdentity {
  /** They replace those that the page had. */
  classes?: Array<string | false | undefined>;
  /** Of the page's element; an empty value (but not 0) removes one. */
  attributes?: Record<string, unknown>;
  /** What it shows: `id`, `post`, `channelData`, `menuItemData`, `installationData` … The document names it, too. */
  properties?: Record<string, unknown>;
}

/** What a page component may ask of the host that shows it. Outside a host every call is harmless. */
export interface PageContextValue {
  isOverlay: boolean;
  isMainPage: boolean;
  /** Whether another page lies above it now, as on phones. */
  isCovered(): boolean;
  /** Names the page for assistive technology and in the document's title. */
  setTitle(title: string): void;
  /** `useEffect(() => identify({ … }), [identify, channel])`; what is left out stays as it is. */
  identify(identity: PageIdentity): void;
  /** The page puts an object with `refresh()` here. */
  refreshRef: RefObject<Refreshable | null>;
  /** Where the page header is drawn on the desktop. */
  header?: HTMLElement;
  locationSearch?: string;
  hash?: string;
  /** Phones only: shows another route inside the same host. */
  pushHistoryEntry?(path: string): void;
}

const nothing = () => {};

export const PageContext = createContext<PageContextValue>({
  isOverlay: false,
  isMainPage: false,
  isCovered: () => false,
  setTitle: nothing,
  identify: nothing,
  refreshRef: { current: null },
});

export const usePageContext = (): PageContextValue => useContext(PageContext);
