/*
 * Checks that the texts follow the browser's language when loaded, and that dates fall back to the
 * loaded language when the browser's differs.
 */
import { expect, test, vi } from 'vitest';
import { getIntlLocale, myFilesI18n, t } from './texts';

test('a browser in Swiss German gets the German texts, with dates in their language', async () => {
  const language = vi.spyOn(navigator, 'language', 'get').mockReturnValue('de-CH');
  await myFilesI18n.load();
  expect([t('title'), getIntlLocale()]).toEqual(['Meine Dateien', 'de-CH']);
  language.mockReturnValue('fr-FR');
  expect(getIntlLocale()).toBe('de');
});
