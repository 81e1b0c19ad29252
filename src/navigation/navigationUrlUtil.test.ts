/*
 * Pins down how addresses are joined, stripped and merged, and which source decides a page's
 * display setting.
 */
import { expect, test } from 'vitest';
import {
  appendPathSegment,
  hasDialogOrPhoto,
  mergeSearch,
  stripDialogAndPhoto,
  withoutCredentials,
} from './navigationUrlUtil';
import { resolvePageDisplaySetting } from './pageDisplaySettings';

test.each([
  ['/feed//?a=1#top', '/alert-dialog/', '/feed/alert-dialog?a=1#top'],
  ['/feed/?a=1#top', '/', '/feed/?a=1#top'],
  ['https://other.example/feed', 'photo-view', '/feed/photo-view'],
])('a segment joins the path of %s', (url, segment, expected) => {
  expect(appendPathSegment(url, segment)).toBe(expected);
});

test('dialogs and photos are found in every address anew', () => {
  const path = '/profile/alert-dialog/photo-view';
  expect([hasDialogOrPhoto(path), hasDialogOrPhoto(path), hasDialogOrPhoto('/dialog-view')]).toEqual([
    true,
    true,
    false,
  ]);
  expect(stripDialogAndPhoto(path)).toBe('/profile');
});

test.each([
  ['?action=recovery&recoveryCode=7&identifier=lena&tab=1', '?tab=1'],
  ['?action=use-invitation&company=halvern&code=7', ''],
  ['?identifier=lena&code=x', '?identifier=lena&code=x'],
])('%s is kept as "%s"', (search, expected) => {
  expect(withoutCredentials(search)).toBe(expected);
});

test('parameters of the navigation replace all of the same name', () => {
  // Both old tags go before the new ones are appended, so x comes first.
  expect(mergeSearch('?tag=a&tag=b&x=1', '?tag=c&tag=d')).toBe('?x=1&tag=c&tag=d');
});

test.each([
  [{ overrides: { wideMode: false }, installation: { config: { wideMode: true } } }, false],
  [{ overrides: { wideMode: null }, installation: { config: { wideMode: true } } }, true],
  [{ installation: { config: { wideMode: false } }, menuItem: { config: { wideMode: true } } }, false],
  [{ menuItem: { config: null } }, true],
])('the nearest setting of a page counts, a stored "off" as well: %j', (sources, expected) => {
  expect(resolvePageDisplaySetting('wideMode', sources, true)).toBe(expected);
});
