import { getClientLanguageKey } from '@/core/i18n';
import { TextBundle } from '@/core/i18n/bundle';

/**
 * The library's own texts. They follow the browser's language, which a person may have set apart from the
 * client's. Many browsers say "de" or "de-CH", for which the client has its "de_DE".
 */
export const myFilesI18n = new TextBundle(import.meta.glob('./locales/*.json', { import: 'default' }), () => [
  navigator.language,
  getClientLanguageKey(),
  'en_US',
]);

/** Stands ready for everything below `MyFilesProviders`. */
export const t: TextBundle['get'] = (key, values) => myFilesI18n.get(key, values);

/** In which dates are written: as the person's country does, where the texts are in its language. */
export function getIntlLocale(): string {
  const { locale } = myFilesI18n;
  const languageOf = (name: string) => name.split('-')[0];
  return languageOf(navigator.language) === languageOf(locale) ? navigator.language : locale;
}
