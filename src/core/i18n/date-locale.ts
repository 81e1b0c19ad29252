import type { Locale } from 'date-fns';
import { languageOfKey } from './languages';

/** How dates are written in the language of the interface, and in that of the browser. */
export let dateLocale: Locale | undefined;
export let browserDateLocale: Locale | undefined;

/** Serbian texts are in Latin letters. */
const NAMES = new Map([
  ['no', 'nb'],
  ['sr', 'sr-Latn'],
]);

export async function loadDateLocales(clientKey: string, browserLanguage: string): Promise<void> {
  const { loadByName } = await import('./date-locale-files');
  const locale = languageOfKey(clientKey)?.locale.replace('_', '-') ?? '';
  const language = locale.replace(/-.*/, '');
  dateLocale = (await loadByName(locale)) ?? (await loadByName(NAMES.get(language) ?? language));
  browserDateLocale = (await loadByName(browserLanguage)) ?? dateLocale;
}
