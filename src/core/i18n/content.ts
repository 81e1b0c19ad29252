import { reach } from '../registry';
import { CLIENT_DEFAULT_LOCALE, normalizeLanguageKey } from './languages';
import {
  _getLanguages,
  getBranchDefaultLocale,
  getBranchLocales,
  getClientLanguage,
  getLanguage,
  getLanguageOverwrite,
} from './locale';

/** Texts or records by locale, as the platform sends them. */
export type Localized<Content = unknown> = Record<string, Content>;

type ContentSource = 'url' | 'user' | 'client' | 'branchDefault' | 'clientDefault';

const DEFAULT_ORDER: ContentSource[] = ['url', 'user', 'client', 'branchDefault', 'clientDefault'];
const CLIENT_ORDER: ContentSource[] = ['client', 'clientDefault'];

/** The member of a localized record to show; null when it has none. */
export function getContentLocaleKey(
  localized: Localized | null | undefined,
  order: ContentSource[] = DEFAULT_ORDER,
): string | null {
  const members = new Map(Object.keys(localized ?? {}).map((name) => [normalizeLanguageKey(name), name]));
  const { lang, clientLang, branchDefault, clientDefault } = _getLanguages();
  const keys = { url: getLanguageOverwrite(), user: lang, client: clientLang, branchDefault, clientDefault };
  for (const source of order) {
    const member = members.get(keys[source] ?? '');
    if (member) return member;
  }
  return [...members.values()].sort()[0] ?? null;
}

export function getContent<Content>(
  localized: Localized<Content> | null | undefined,
  order?: ContentSource[],
): Content | null {
  const key = getContentLocaleKey(localized, order);
  return key === null ? null : ((localized as Localized<Content>)[key] ?? null);
}

/** For texts that belong to the interface rather than to the content. */
export function getClientContent<Content>(localized: Localized<Content> | null | undefined): Content | null {
  return getContent(localized, CLIENT_ORDER);
}

export function getUserContentLocale(): string | undefined {
  return reach('we.authMgr').getUserConfig()?.locale || getBranchDefaultLocale();
}

/** The locale in which to read or write content, out of the given ones or those of the branch. */
export function getPreferredContentLocale(candidates?: string[] | Localized | null): string {
  const available = Array.isArray(candidates) ? candidates : Object.keys(candidates ?? {});
  const userLocale = getLanguage().locale;
  const branchDefault = getBranchDefaultLocale();
  const branchLocales = getBranchLocales();
  if (available.length === 0) {
    const isOffered = branchLocales.length === 0 || branchLocales.includes(userLocale);
    return isOffered ? userLocale : (branchDefault ?? userLocale);
  }
  const wanted = [
    userLocale,
    getClientLanguage()?.locale,
    branchDefault,
    available.find((locale) => branchLocales.includes(locale)),
    CLIENT_DEFAULT_LOCALE,
  ];
  return wanted.find((locale) => locale && available.includes(locale)) ?? (available[0] as string);
}
