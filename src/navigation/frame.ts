import type { NavigablePage } from './types';

/** The client's sidebar: a column on the desktop, a drawer beside the page on phones. */
export interface Sidebar extends NavigablePage {
  init(page?: NavigablePage | null): unknown;
  open(): unknown;
  close(): unknown;
  isClosed(): boolean;
  setVisibility(visible: boolean): void;
  enableDrawer(): void;
  disableDrawer(): void;
}

/** The user menu in the header. */
export interface HeaderMenu {
  init(): unknown;
  open(): unknown;
  close(): unknown;
}

/**
 * Starts one part of the app frame. A part that fails is missing from the screen, and the rest still starts.
 */
export async function startFramePart<Result>(start: () => Promise<Result>): Promise<Result | undefined> {
  try {
    return await start();
  } catch (error) {
    reportError(error);
    return undefined;
  }
}
