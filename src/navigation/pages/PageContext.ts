import { createContext, type RefObject, useContext } from 'react';

export interface Refreshable {
  refresh(): unknown;
}

/** What a page component may ask of the host that shows it. Outside a host every call is harmless. */
export interface PageContextValue {
  isOverlay: boolean;
  isMainPage: boolean;
  /** Names the page for assistive technology and in the document's title. */
  setTitle(title: string): void;
  /** Replaces the page's own classes on its element. */
  setClassName(classes: string[]): void;
  /** Sets an attribute of the page's element; an empty value (but not 0) removes it. */
  setAttribute(name: string, value: unknown): void;
  /** Stores what the page shows on its host: `id`, `post`, `channelData`, `menuItemData`, `installationData` … */
  setPageProperty(name: string, value: unknown): void;
  updatePageIdentifierInfo(): void;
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
  setTitle: nothing,
  setClassName: nothing,
  setAttribute: nothing,
  setPageProperty: nothing,
  updatePageIdentifierInfo: nothing,
  refreshRef: { current: null },
});

export const usePageContext = (): PageContextValue => useContext(PageContext);
