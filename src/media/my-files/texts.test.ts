import { expect, test, vi } from 'vitest';
import { myFilesI18n, t } from './texts';

test('a browser in Swiss German gets the German texts', async () => {
  vi.spyOn(navigator, 'language', 'get').mockReturnValue('de-CH');
  await myFilesI18n.load();
  expect(t('title')).toBe('Meine Dateien');
});
