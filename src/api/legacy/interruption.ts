import { App } from '@/core/app';
import { tryReach } from '@/core/registry';
import { AppStorage, StorageKey } from '@/core/storage';
import { uiState } from '@/core/ui/state';

/** Comments that were begun, as the browser's storage names them. */
const DRAFT = /__comment_draft_/;
const SET_ASIDE = 'drafts-set-aside';

interface SetAside {
  userId: string;
  drafts: Record<string, string>;
}

/**
 * A session that runs out ends nobody's work: what was written waits in this tab for the same person. Answers the
 * address to which the next sign-in shall lead back, as far as the client itself decides on that.
 */
export function setWorkAside(): string | null {
  const userId = AppStorage.getItem<string>(StorageKey.UserId);
  const keys = AppStorage.getKeys(DRAFT);
  if (userId && keys.length > 0) {
    const drafts = Object.fromEntries(keys.map((key) => [key, localStorage.getItem(key) ?? '']));
    try {
      sessionStorage.setItem(SET_ASIDE, JSON.stringify({ userId, drafts } satisfies SetAside));
    } catch {
      // There is no room for them; the session ends all the same.
    }
  }
  if (App.isNative || App.isInSimulationMode || uiState.embedMode) return null;
  // On phones the address does not name the page that is open.
  const url = App.isMobile && tryReach('NavigationMgr')?.getPage()?.url;
  const place = typeof url === 'string' && url.startsWith('/') ? url : location.pathname;
  // A query may hold what nobody should read later; only the host that shows the client stays in it.
  const host = uiState.clientEmbedMode;
  const query = host ? `?${new URLSearchParams({ clientEmbedMode: host })}` : '';
  return location.origin + new URL(place, location.origin).pathname + query;
}

export function returnDrafts(userId: string): void {
  try {
    const text = sessionStorage.getItem(SET_ASIDE);
    sessionStorage.removeItem(SET_ASIDE);
    const work = text ? (JSON.parse(text) as SetAside) : null;
    if (work?.userId !== userId) return;
    for (const [key, draft] of Object.entries(work.drafts)) localStorage.setItem(key, draft);
  } catch {
    // The browser allows no storage: then there is none to return.
  }
}
