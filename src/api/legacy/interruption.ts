import { App } from '@/core/app';
import { load } from '@/core/on-demand';
import { tryReach } from '@/core/registry';
import { AppStorage, guarded, StorageKey } from '@/core/storage';
import { defaultOnError } from '@/core/ui/forms';
import { withHost } from '@/core/ui/links';
import { uiState } from '@/core/ui/state';
import type { ApiErrorRecord } from '../errors';

/** Comments and messages that were begun or not sent, as the browser's storage names them. */
const DRAFT = /__comment_draft_/;
/** Each person's texts lie apart: they wait while others use the tab. */
const placeOf = (userId: string) => `drafts-set-aside_${userId}_`;

/** The drafts that have come back since the last sign-in. */
const RETURNED = 'drafts-returned';

/** Whose page this is. */
let writer: string | undefined;
/**
 * All tabs share the drafts in the browser's storage. These are the ones that this page has shown or changed, as it
 * knows them: they tell what others have written since, and count alone where the storage does not have them.
 */
const draftsAtHand = new Map<string, object>();
/** Those for which the browser has no room: they wait for as long as the page is open. */
const homeless = new Set<string>();

/** Another tab may have signed this page's person out, and somebody else in: the storage is theirs then. */
const ownsStorage = () => !writer || AppStorage.getItem(StorageKey.UserId) === writer;

export function readDraft<Draft extends object>(key: string): Draft | null {
  if (!ownsStorage() || homeless.has(key)) return (draftsAtHand.get(key) as Draft | undefined) ?? null;
  const draft = AppStorage.getItem<Draft>(key);
  if (draft) draftsAtHand.set(key, draft);
  return draft;
}

export function storeDraft(key: string, draft: object | null): void {
  const known = draftsAtHand.get(key);
  if (draft) draftsAtHand.set(key, draft);
  else draftsAtHand.delete(key);
  homeless.delete(key);
  if (!ownsStorage()) return;
  const isStored = (one?: object | null) => JSON.stringify(AppStorage.getItem(key)) === JSON.stringify(one);
  // What has been written since in another tab is not given up with the text of this one.
  if (draft || isStored(known)) AppStorage.setItem(key, draft);
  if (!draft || isStored(draft)) return;
  homeless.add(key);
  AppStorage.setItem(key, null);
}

/** What another tab has sent or given up does not come back with this one. */
function followEnd({ key, newValue }: StorageEvent): void {
  const draft = key?.slice(AppStorage.prefix.length) ?? '';
  // All of them go with the session, which ends first.
  if (newValue === null && ownsStorage() && !homeless.has(draft)) draftsAtHand.delete(draft);
}

/** The keys of all drafts that begin so, in whichever tab they were written. */
export function findDrafts(start: string): string[] {
  const stored = AppStorage.getKeys(DRAFT).map((key) => key.slice(AppStorage.prefix.length));
  const keys = ownsStorage() ? [...stored, ...homeless] : [...draftsAtHand.keys()];
  return keys.filter((key) => key.startsWith(start));
}

/** Whether somebody writes a post at the moment, or has filled in a form: a page loaded anew would not have it. */
export const isWriting = (): boolean =>
  Boolean(tryReach('corvantel.ui.editor')?.hasChanged() || document.querySelector('form[data-filled-in]'));

/**
 * Those who write are only told that their session is over: once they have signed in elsewhere, it can still be sent.
 * All other texts come back after the sign-in.
 */
export function keepsPage(cause: ApiErrorRecord): boolean {
  if (!isWriting()) return false;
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
  setAside(AppStorage.getItem<string>(StorageKey.UserId), { ...ownDrafts(), ...storedDrafts() });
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

function setAside(userId: string | null, drafts: Record<string, string>): void {
  if (!userId) return;
  // One that finds no room takes no other along.
  for (const [key, draft] of Object.entries(drafts))
    guarded(() => sessionStorage.setItem(placeOf(userId) + key, draft), undefined);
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

export function returnDrafts(userId: string): void {
  if (userId !== writer) homeless.clear();
  writer = userId;
  addEventListener('storage', followEnd);
  void keepFilesOf(userId);
  const place = placeOf(userId);
  const waiting = guarded(() => Object.keys(sessionStorage), []).filter((key) => key.startsWith(place));
  if (waiting.length === 0) return;
  // Several tabs set the same aside: by now it may have been sent from another one.
  const returned = new Set(AppStorage.getItem<string[]>(RETURNED));
  for (const key of waiting) {
    const draft = key.slice(place.length);
    guarded(() => {
      if (!returned.has(draft)) localStorage.setItem(draft, sessionStorage.getItem(key) ?? '');
      sessionStorage.removeItem(key);
      returned.add(draft);
    }, undefined);
  }
  AppStorage.setItem(RETURNED, [...returned]);
}
