import type { ChatTexts } from './people';
import { toIntlLocale } from './times';

/** "A, B and C" in the language of the locale. */
export const formatList = (items: string[], locale: string): string =>
  new Intl.ListFormat(toIntlLocale(locale), { style: 'long', type: 'conjunction' }).format(items);

/** The text of a number's plural form: `plural('n.others', 2, texts, locale)` reads "n.others:other". */
export function plural(
  key: string,
  count: number,
  texts: ChatTexts,
  locale: string,
  ...values: unknown[]
): string {
  const name = `${key}:${new Intl.PluralRules(toIntlLocale(locale)).select(count)}`;
  const text = texts.get(name, count, ...values);
  // Languages without texts of their own read the English ones, which have fewer forms.
  return text === name ? texts.get(`${key}:other`, count, ...values) : text;
}
