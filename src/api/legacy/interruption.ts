import { ObservableStore } from '@/core/adapters';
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
  texts: Readonly<Record<string, string>>;
}

/** Unsent texts that wait for as long as the app is open in this tab. Nobody else meets them. */
export const passingTexts = new ObservableStore<SetAside['texts']>({});
/** Texts on their way, under the same names. A page that is left meanwhile never learns whether they arrived. */
export const sentTexts = new Set<{ name: string; text: string }>();
let writer: string | undefined;

/**
 * A session that runs out ends nobody's work: what was written waits in this tab for the same person. Answers the
 * address to which the next sign-in shall lead back, as far as the client itself decides on that.
 */
export function setWorkAside(): string | null {
  const userId = AppStorage.getItem<string>(StorageKey.UserId);
  const keys = AppStorage.getKeys(DRAFT);
  const drafts = Object.fromEntries(keys.map((key) => [key, localStorage.getItem(key) ?? '']));
  setAside(userId, drafts);
  if (App.isNative || App.isInSimulationMode || uiState.embedMode) return null;
  // On phones the address does not name the page that is open.
  const url = App.isMobile && tryReach('NavigationMgr')?.getPage()?.url;
  const place = typeof url === 'string' && url.startsWith('/') ? url : location.pathname;
  // A query may hold what nobody should read later; only the host that shows the client stays in it.
  const host = uiState.clientEmbedMode;
  const query = host ? `?${new URLSearchParams({ clientEmbedMode: host })}` : '';
  return location.origin + new URL(place, location.origin).pathname + query;
}

function setAside(userId: string | null, drafts: SetAside['drafts'] = {}): void {
  if (!userId) return;
  const texts = userId === writer ? textsAtHand() : {};
  try {
    sessionStorage.setItem(SET_ASIDE, JSON.stringify({ userId, drafts, texts } satisfies SetAside));
  } catch {
    // There is no room for them; the page is left all the same.
  }
}

function textsAtHand(): SetAside['texts'] {
  const texts = { ...passingTexts.get() };
  for (const { name, text } of [...sentTexts].reverse())
    texts[name] = texts[name] ? `${text}\n${texts[name]}` : text;
  return texts;
}

/** The way back after a sign-in may load the page more than once. */
const carryTexts = (): void => setAside(AppStorage.getItem<string>(StorageKey.UserId));

export function returnDrafts(userId: string): void {
  const isSamePage = userId === writer;
  writer = userId;
  window.addEventListener('pagehide', carryTexts);
  try {
    const text = sessionStorage.getItem(SET_ASIDE);
    sessionStorage.removeItem(SET_ASIDE);
    const work = text ? (JSON.parse(text) as SetAside) : null;
    if (work?.userId !== userId) return;
    // A page that was left and is shown again still has them, and perhaps more by now.
    if (!isSamePage) passingTexts.set(work.texts);
    for (const [key, draft] of Object.entries(work.drafts)) localStorage.setItem(key, draft);
  } catch {
    // The browser allows no storage: then there is none to return.
  }
}
