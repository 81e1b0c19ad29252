/*
 * Checks the offline store and the header images through the real bridge, with a played iOS shell
 * behind it. Replacing the shell's answers makes single operations fail, which separates reads
 * that may come back empty from changes that have to report the failure. Several tests start
 * changes together to show that none is lost.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { AppStorage, StorageKey } from '@/core/storage';
import { bridge } from './bridge';
import { fetchHeaderImage, getHeaderImage, getHeaderImageFileName, storeHeaderImage } from './header-image';
import {
  addOfflinePage,
  checkUpdateNecessary,
  deleteOfflinePageById,
  getOfflineFlags,
  getOfflinePages,
  hasOfflineItem,
  persistFlagsOnNative,
} from './offline-store';
import './native-bridge';

const shell = await vi.hoisted(async () => (await import('../../tests/native-shell')).playNativeShell('ios'));

const page = (id: string) => ({ id, title: `Page ${id}` });
const failing = () => {
  throw new Error('The store is locked.');
};

// What the played shell stores outlives a test, so the two keys are removed by hand. The calls are
// cleared last, or these removals would be counted.
beforeEach(async () => {
  shell.answers = {};
  for (const key of ['offline_feature_flags', 'mobile_offline_pages_list_u1'])
    await bridge.removeItem({ key });
  AppStorage.setItem(StorageKey.UserId, 'u1');
  shell.calls.length = 0;
});

test('saved pages are kept for each user, the latest last', async () => {
  // Started together on purpose: if both read the empty list before either wrote, one page would
  // be lost.
  await Promise.all([addOfflinePage(page('a')), addOfflinePage(page('b'))]);
  await addOfflinePage(page('a'));
  // Saving 'a' again has moved it behind 'b' instead of listing it twice.
  expect(await getOfflinePages()).toEqual([page('b'), page('a')]);
  await deleteOfflinePageById('b');
  expect(await getOfflinePages()).toEqual([page('a')]);
  // Without a user id the list of 'anonymous' is read, and the pages of u1 stay out of sight.
  AppStorage.setItem(StorageKey.UserId, null);
  expect(await getOfflinePages()).toEqual([]);
  expect(shell.calls.at(-1)?.options).toEqual({ key: 'mobile_offline_pages_list_anonymous' });
});

test('a list that cannot be read is not written over', async () => {
  await addOfflinePage(page('a'));
  // Reading alone fails; writing would still work and could replace the list with one that has
  // lost 'a'.
  shell.answers['CorvantelKVStore.getItem'] = failing;
  expect(await getOfflinePages()).toEqual([]);
  await expect(addOfflinePage(page('b'))).rejects.toThrow('locked');
  await expect(deleteOfflinePageById('a')).rejects.toThrow('locked');
  shell.answers = {};
  expect(await getOfflinePages()).toEqual([page('a')]);
});

test('flags of both kinds are kept, also when written together', async () => {
  expect(await getOfflineFlags()).toBeUndefined();
  // The empty list comes last and must not wipe out the 'branch' stored just before it.
  await Promise.all([
    persistFlagsOnNative(['deployed'], 'deployedFlags'),
    persistFlagsOnNative(['branch'], 'branchFlags'),
    persistFlagsOnNative([], 'branchFlags'),
  ]);
  expect(await getOfflineFlags()).toEqual(['deployed', 'branch']);
  expect(shell.calls.findLast(({ name }) => name.endsWith('setItem'))?.options.encrypt).toBe(false);
});

// Dates are compared as moments: 12:00+01:00 is 11:00Z, so it is later than 10:00Z in the first
// row and later than 10:30Z in the second. A missing date or key never asks for an update.
test.each([
  [{ hasKey: true, updatedAt: '2026-03-01T10:00:00Z' }, '2026-03-01T12:00:00+01:00', true],
  [{ hasKey: true, updatedAt: '2026-03-01T12:00:00+01:00' }, '2026-03-01T10:30:00Z', false],
  [{ hasKey: true }, '2026-03-01T10:00:00Z', false],
  [{ hasKey: false, updatedAt: '2026-03-01T10:00:00Z' }, '2026-03-02T10:00:00Z', false],
  [{ hasKey: true, updatedAt: '2026-03-01T10:00:00Z' }, undefined, false],
])('whether %o is older than %s', (stored, changedAt, expected) => {
  expect(checkUpdateNecessary(stored, changedAt)).toBe(expected);
});

test('a store that fails has nothing', async () => {
  shell.answers['CorvantelKVStore.hasKey'] = failing;
  expect(await hasOfflineItem('a')).toEqual({ hasKey: false });
});

// The query is dropped, a gif gets no name, and 120 characters are cut to 100 before the ending.
test.each([
  ['https://media.example/a/logo.png?v=3', 'logo.png'],
  ['https://media.example/a/logo.gif', ''],
  [`https://media.example/${'x'.repeat(120)}.webp`, `${'x'.repeat(100)}.webp`],
])('%s is kept as %s', (address, expected) => {
  expect(getHeaderImageFileName(address)).toBe(expected);
});

test('a logo is fetched once and kept as a data address', async () => {
  const fetched = vi
    .spyOn(window, 'fetch')
    .mockImplementation(async () => new Response(new Blob(['x'], { type: 'image/png' })));
  // The time in the name makes it one that has not been stored before.
  const address = `https://media.example/${Date.now()}.png`;
  await storeHeaderImage(await fetchHeaderImage(address));
  expect(fetched).toHaveBeenCalledWith(address, { credentials: 'omit' });
  // 'eA==' is the single byte 'x' in base64.
  expect(await getHeaderImage(getHeaderImageFileName(address))).toBe('data:image/png;base64,eA==');
  // An image that is already stored is not fetched again.
  expect(await fetchHeaderImage(address)).toBeUndefined();
});
