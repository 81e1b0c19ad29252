import { appQueryClient } from '@/api/query/client';
import { fetchUntilThere } from '@/core/on-demand';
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
 * Starts one part of the app frame. The rest does not wait for one that fails: that is started again until it is there,
 * so it puts nothing on the screen before it has all that it needs.
 */
export const startFramePart = <Result>(start: () => Promise<Result>): Promise<Result | undefined> =>
  new Promise((goOn) => {
    void fetchUntilThere(async () => {
      try {
        const part = await start();
        goOn(part);
      } catch (error) {
        goOn(undefined);
        throw error;
      }
    });
  });

const QUIET_CHECK_INTERVAL = 1000;
const MOST_CHECKS = 10;

/** Resolves when the page has got its data: what nobody waits for shall not hold it up. A slow page wins ten checks. */
export async function pageHasData(interval = QUIET_CHECK_INTERVAL): Promise<void> {
  for (let checks = 0; checks < MOST_CHECKS; checks++) {
    await wait(interval);
    if (appQueryClient.isFetching() === 0) return;
  }
}
