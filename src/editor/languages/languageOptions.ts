import { i18n } from '@/core/i18n';

/** A language of contents, as it is offered. */
export interface LanguageOption {
  /** As the branch and the contents write it. */
  locale: string;
  /** In the language of the interface. */
  label: string;
  /** In the language itself. */
  name: string;
  key: string;
}

/** The table of languages only lends its names: it knows one locale for several. */
export function languageOption(locale: string): LanguageOption {
  const language = i18n.getLanguage(locale);
  if (!language) return { locale, label: locale, name: locale, key: locale };
  const region = language.locale === locale ? '' : ` (${locale.split('_')[1] ?? locale})`;
  const { name, localizedName = name, key } = language;
  return { locale, label: localizedName + region, name: name + region, key };
}

export const languageOptions = (locales: string[]): LanguageOption[] =>
  locales.map(languageOption).sort((one, other) => one.label.localeCompare(other.label));

export const isBranchLocale = (locale: string): boolean => i18n.getBranchLocales().includes(locale);

/** A language that the branch no longer offers stands in parentheses. */
export const markedLabel = (label: string, locale: string): string =>
  isBranchLocale(locale) ? label : `(${label})`;
