import { getI18nAdapter } from '@/core/adapters';
import { TextBundle, type TextValues } from '@/core/i18n/bundle';
import english from './en.json';

const files = {
  ...import.meta.glob(['./*.json', '!./en.json'], { import: 'default' }),
  // What has no text in another language is shown in English: that must not get lost on its way.
  './en.json': async () => english,
};

const bundle = new TextBundle(files, () => {
  const { locale } = getI18nAdapter();
  return [locale, locale.split(/[-_]/)[0] ?? '', 'en'];
});

export const loadDesignerTexts = (): Promise<void> => bundle.load();

/** A text of the designer in the client's language: `designerText('extensions.section.label')`. */
export const designerText = (key: string, values?: TextValues): string => bundle.get(key, values);
