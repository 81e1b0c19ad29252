/*
 * Plays several tabs and sign-ins within one page to check what becomes of drafts and unsent
 * files. Another tab is imitated by writing to AppStorage directly, past storeDraft, and a new
 * sign-in by clearing AppStorage, setting user_id and calling returnDrafts. The module under test
 * keeps its writer and its drafts at hand from one test to the next, so the tests use different
 * draft keys.
 */
import { afterEach, beforeEach, expect, test } from 'vitest';
import { AppStorage } from '@/core/storage';
import { openFiles, readDraft, returnDrafts, setWorkAside, storeDraft } from './interruption';

const mine = { text: 'Mine' };
const theirs = { text: 'Theirs' };

beforeEach(() => {
  sessionStorage.clear();
  AppStorage.clear();
  AppStorage.setItem('user_id', 'u1');
  // Has to name the same person as user_id, or the page would treat the storage as somebody
  // else's.
  returnDrafts('u1');
});

afterEach(() => AppStorage.clear());

test('a draft that was given up here takes none that another tab has written since', () => {
  storeDraft('comment_draft_1', mine);
  AppStorage.setItem('comment_draft_1', theirs);
  // The page knows "Mine" and the storage holds "Theirs": as they differ, nothing is removed.
  // Reading then makes "Theirs" the known text, so the second null does remove it.
  storeDraft('comment_draft_1', null);
  expect(readDraft('comment_draft_1')).toEqual(theirs);
  storeDraft('comment_draft_1', null);
  expect(readDraft('comment_draft_1')).toBeNull();
});

test('once somebody else has signed in in another tab, nobody reads or loses what the others write', () => {
  storeDraft('comment_draft_2', mine);
  AppStorage.clear();
  AppStorage.setItem('user_id', 'u2');
  AppStorage.setItem('comment_draft_2', theirs);
  expect(readDraft('comment_draft_2')).toEqual(mine);
  storeDraft('comment_draft_2', { text: 'Mine, and more' });
  expect(AppStorage.getItem('comment_draft_2')).toEqual(theirs);

  // Files the drafts under u1, the page's writer, although the storage names u2 by now.
  expect(setWorkAside()).toBeNull();
  returnDrafts('u2');
  expect(readDraft('comment_draft_2')).toEqual(theirs);
  AppStorage.clear();
  AppStorage.setItem('user_id', 'u1');
  returnDrafts('u1');
  expect(readDraft('comment_draft_2')).toEqual({ text: 'Mine, and more' });
});

test('what one tab has sent does not come back with what another one has set aside', () => {
  const signInAgain = () => {
    AppStorage.clear();
    AppStorage.setItem('user_id', 'u1');
    returnDrafts('u1');
  };
  // Before the session ended.
  storeDraft('comment_draft_5', mine);
  const key = AppStorage.getPrefixedKey('comment_draft_5');
  AppStorage.setItem('comment_draft_5', null);
  // Browsers do not send this event to the tab that made the change, so it is dispatched by hand.
  dispatchEvent(new StorageEvent('storage', { key, newValue: null }));
  setWorkAside();
  signInAgain();
  expect(readDraft('comment_draft_5')).toBeNull();

  // After the next sign-in: the other tab comes back later.
  storeDraft('comment_draft_5', mine);
  setWorkAside();
  const ofOtherTab = Object.entries(sessionStorage);
  signInAgain();
  expect(readDraft('comment_draft_5')).toEqual(mine);
  storeDraft('comment_draft_5', null);
  // The draft is already listed as returned, so this late copy is dropped, not restored.
  for (const [place, draft] of ofOtherTab) sessionStorage.setItem(place, draft);
  returnDrafts('u1');
  expect(readDraft('comment_draft_5')).toBeNull();
});

test('a draft that finds no room takes no other along, and waits for as long as the page is open', () => {
  storeDraft('comment_draft_3', mine);
  storeDraft('comment_draft_4', mine);
  // More than browsers usually grant one origin, in the local or the session storage.
  const long = { text: 'x'.repeat(6_000_000) };
  storeDraft('comment_draft_4', long);
  expect(readDraft('comment_draft_4')).toEqual(long);
  expect(AppStorage.getItem('comment_draft_4')).toBeNull();
  setWorkAside();
  AppStorage.clear();
  AppStorage.setItem('user_id', 'u1');
  returnDrafts('u1');
  expect(readDraft('comment_draft_3')).toEqual(mine);
});

test('files that were not sent wait for the same person, and are gone when somebody else signs in', async () => {
  const wait = async () => (await openFiles()).put('/photo', new Response('photo'));
  const isWaiting = async () => Boolean(await (await openFiles()).match('/photo'));
  await wait();
  returnDrafts('u1');
  expect(await isWaiting()).toBe(true);
  returnDrafts('u2');
  // returnDrafts does not wait for the deletion it starts, hence the polling.
  await expect.poll(() => caches.keys()).not.toContain('chat-files_u1');
  returnDrafts('u1');
  expect(await isWaiting()).toBe(false);
});
