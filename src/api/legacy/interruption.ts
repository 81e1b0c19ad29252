import { ObservableStore } from '@/core/adapters';
import { App } from '@/core/app';
import { load } from '@/core/on-demand';
import { tryReach } from '@/core/registry';
import { AppStorage, StorageKey } from '@/core/storage';
import { defaultOnError } from '@/core/ui/forms';
import { withHost } from '@/core/ui/links';
import { uiState } from '@/core/ui/state';
import type { ApiErrorRecord } from '../errors';

/** Comments that were begun, as the browser's storage names them. */
const DRAFT = /__comment_draft_/;
/** Each person's texts lie apart: they wait while others use the tab. */
const placeOf = (userId: string) => `drafts-set-aside_${userId}`;

interface SetAside {
  drafts: Record<string, string>;
  texts: Readonly<Record<string, string>>;
}

/** Unsent texts that wait for as long as the app is open in this tab. Nobody else meets them. */
export const passingTexts = new ObservableStore<SetAside['texts']>({});
let writer: string | undefined;
/** The drafts that this page has shown or changed. */
const draftsAtHand = new Map<string, object>();

/** Another tab may have signed this page's person out, and somebody else in: the storage is theirs then. */
const ownsStorage = () => !writer || AppStorage.getItem(StorageKey.UserId) === writer;

export function readDraft<Draft extends object>(key: string): Draft | null {
  if (!ownsStorage()) return (draftsAtHand.get(key) as Draft | undefined) ?? null;
  const draft = AppStorage.getItem<Draft>(key);
  if (draft) draftsAtHand.set(key, draft);
  return draft;
}

export function storeDraft(key: string, draft: object | null): void {
  const known = draftsAtHand.get(key);
  if (draft) draftsAtHand.set(key, draft);
  else draftsAtHand.delete(key);
  if (!ownsStorage()) return;
  // What has been written since in another tab is not given up with the text of this one.
  const isKnown = JSON.stringify(AppStorage.getItem(key)) === JSON.stringify(known);
  if (draft || isKnown) AppStorage.setItem(key, draft);
}

/**
 * Whoever writes a post at the moment, or has filled in a form, is only told that their session is over: once they
 * have signed in elsewhere, it can still be sent. All other texts come back after the sign-in.
 */
export function keepsPage(cause: ApiErrorRecord): boolean {
  const isWriting =
    tryReach('corvantel.ui.editor')?.hasChanged() || document.querySelector('form[data-filled-in]');
  if (!isWriting) return false;
  const tell = () => defaultOnError(cause);
  // The native app has no other tab.
  if (cause.type !== 'NotLoggedInException' || App.isNative) tell();
  else void load('sessionNotice').then(({ offerSignIn }) => offerSignIn(), tell);
  return true;
}

/**
 * A session that runs out ends nobody's work: what was written waits in this tab for the same person. Answers the
 * address to which the next sign-in shall lead back, as far as the client itself decides on that.
 */
export function setWorkAside(): string | null {
  if (!ownsStorage()) {
    // Whoever signs in next may be somebody else, and has no business here.
    setAside(writer ?? null, ownDrafts());
    return null;
  }
  setAside(AppStorage.getItem<string>(StorageKey.UserId), storedDrafts());
  if (App.isNative || App.isInSimulationMode || uiState.embedMode) return null;
  // On phones the address does not name the page that is open.
  const url = App.isMobile && tryReach('NavigationMgr')?.getTopPage()?.url;
  const place = typeof url === 'string' && url.startsWith('/') ? url : location.pathname;
  // A query may hold what nobody should read later; only the host that shows the client stays in it.
  return withHost(new URL(place, location.origin).pathname);
}

const storedDrafts = () =>
  Object.fromEntries(AppStorage.getKeys(DRAFT).map((key) => [key, localStorage.getItem(key) ?? '']));
const ownDrafts = () =>
  Object.fromEntries(
    [...draftsAtHand].map(([key, draft]) => [AppStorage.getPrefixedKey(key), JSON.stringify(draft)]),
  );

function setAside(userId: string | null, drafts: SetAside['drafts'] = {}): void {
  if (!userId) return;
  const texts = userId === writer ? passingTexts.get() : {};
  try {
    sessionStorage.setItem(placeOf(userId), JSON.stringify({ drafts, texts } satisfies SetAside));
  } catch {
    // There is no room for them; the page is left all the same.
  }
}

const FILES = 'chat-files_';
/** Files that were chosen and not sent wait in the browser's storage, apart for each person, too. */
export const openFiles = async () => caches.open(FILES + writer);

/** All others go: with a new person, and when somebody signs out on purpose. */
export async function keepFilesOf(userId?: string): Promise<void> {
  try {
    // Whoever signs out leaves the page before any answer: what is theirs goes with the first request.
    if (!userId) await caches.delete(FILES + writer);
    for (const name of await caches.keys())
      if (name.startsWith(FILES) && name !== FILES + userId) await caches.delete(name);
  } catch {
    // The browser allows no such storage.
  }
}

/** The way back after a sign-in may load the page more than once. */
const carryTexts = (): void => {
  if (ownsStorage()) setAside(writer ?? null);
};

export function returnDrafts(userId: string): void {
  const isSamePage = userId === writer;
  writer = userId;
  void keepFilesOf(userId);
  window.addEventListener('pagehide', carryTexts);
  try {
    const text = sessionStorage.getItem(placeOf(userId));
    if (!text) return;
    sessionStorage.removeItem(placeOf(userId));
    const work = JSON.parse(text) as SetAside;
    // A page that was left and is shown again still has them, and perhaps more by now.
    if (!isSamePage) passingTexts.set(work.texts);
    for (const [key, draft] of Object.entries(work.drafts)) localStorage.setItem(key, draft);
  } catch {
    // The browser allows no storage: then there is none to return.
  }
}
