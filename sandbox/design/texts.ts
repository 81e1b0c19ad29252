import { setI18nAdapter } from '@/core/adapters';
import { App } from '@/core/app';
import { we } from '@/core/device';
import { i18n } from '@/core/i18n';
import english from '../../resources/ozu.en_US.json';

/** The page runs without start-up: `App` answers its fixed records, the texts are English. */
we._test = true;
App.isPublic = false;
for (const [key, text] of Object.entries(english)) i18n.set(key, text);
setI18nAdapter({
  locale: 'en_US',
  contentLocale: 'en_US',
  useInformalTranslations: false,
  get: (key, ...values) => i18n.get(key, values),
});
