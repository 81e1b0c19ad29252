/*
 * Loads the texts for the locale named in the address and answers the app's text lookups from
 * them.
 */
import { setI18nAdapter } from '@/core/adapters';
import { App } from '@/core/app';
import { we } from '@/core/device';
import { i18n } from '@/core/i18n';
import german from '../../resources/ozu.de_DE.json';
import english from '../../resources/ozu.en_US.json';

/** The page runs without start-up: `App` answers its fixed records. */
we._test = true;
App.isPublic = false;
/**
 * Any locale but `de_DE` gets the English texts, yet is still reported under its own name.
 */
export const locale = new URLSearchParams(location.search).get('locale') ?? 'en_US';
for (const [key, text] of Object.entries(locale === 'de_DE' ? german : english)) i18n.set(key, text);
setI18nAdapter({
  locale,
  contentLocale: locale,
  useInformalTranslations: false,
  get: (key, ...values) => i18n.get(key, values),
});
