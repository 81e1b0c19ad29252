import { appQueryClient } from '@/api/query/client';
import { wait } from '@/core/util/common';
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

const QUIET_CHECK_INTERVAL = 1000;
const MOST_CHECKS = 10;

/** Resolves when the page has got its data: what nobody waits for shall not hold it up. A slow page wins ten checks. */
export async function pageHasData(interval = QUIET_CHECK_INTERVAL): Promise<void> {
  for (let checks = 0; checks < MOST_CHECKS; checks++) {
    await wait(interval);
    if (appQueryClient.isFetching() === 0) return;
  }
}
