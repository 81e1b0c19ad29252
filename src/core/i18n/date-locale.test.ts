/*
 * Loads real date-fns data and reads the two exported bindings, which are live and change with
 * each load.
 */
import { expect, test } from 'vitest';
import { browserDateLocale, dateLocale, loadDateLocales } from './date-locale';

test('dates can be written in the language of the interface and of the browser', async () => {
  await loadDateLocales('no', 'fr-CA');
  expect([dateLocale?.code, browserDateLocale?.code]).toEqual(['nb', 'fr-CA']);
  await loadDateLocales('sr', 'de-DE');
  // No data is named de-DE, and the region of the browser language is not cut off, so the
  // interface's locale steps in.
  expect([dateLocale?.code, browserDateLocale?.code]).toEqual(['sr-Latn', 'sr-Latn']);
  await loadDateLocales('hk', 'xx');
  expect([dateLocale?.code, browserDateLocale?.code]).toEqual(['zh-HK', 'zh-HK']);
});
