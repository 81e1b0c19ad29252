import { getGrowlAdapter } from '../adapters';
import { App } from '../app';
import { we } from '../device';
import { FlagMgr } from '../flags';
import { reach } from '../registry';
import { get } from './dictionary';
import {
  CLIENT_DEFAULT_KEY,
  CLIENT_DEFAULT_LOCALE,
  EMAIL_LOCALES,
  findClientLocale,
  getClientLanguages,
  getClientLocales,
  isSupportedLanguage,
  keyWithTexts,
  type Language,
  type LanguageMap,
  languageOfKey,
  languages,
  normalizeLanguageKey,
} from './languages';

/** The keys of the languages in use. */
interface CurrentLanguages {
  /** In which the user reads content. */
  lang: string;
  /** In which the interface speaks. */
  clientLang: string;
  branchDefault: string | null;
  clientDefault: string;
}

interface BranchLocales {
  availableLocales?: string[];
  defaultLocale?: string;
}

interface UserWithLocale {
  status?: string;
  config?: { locale?: string };
}

const SELECTED_LANGUAGE = 'selectedLanguage';

let current: CurrentLanguages = {
  lang: CLIENT_DEFAULT_KEY,
  clientLang: CLIENT_DEFAULT_KEY,
  branchDefault: null,
  clientDefault: CLIENT_DEFAULT_KEY,
};
/** Set where the interface had to borrow its texts from another language than the client's. */
let borrowedLanguage: string | null = null;
let overwrite: string | null = null;
let branchLocales: string[] = [];
let branchLanguages: LanguageMap = {};
let emailLanguages: LanguageMap | undefined;
let locales = languages.map((language) => language.locale);

export const _getLanguages = (): CurrentLanguages => ({ ...current });
export const _setLanguages = (state: CurrentLanguages): void => {
  current = { ...state };
};

/** A language named in the address; it comes first when content is chosen. */
export const getLanguageOverwrite = (): string | null => overwrite;
export function setLanguageOverwrite(text: string | null): void {
  overwrite = text === null ? null : normalizeLanguageKey(text);
}

/** The language of a locale or key; without one, the language in which the user reads content. */
export function getLanguage(): Language;
export function getLanguage(text: string | null | undefined): Language | undefined;
export function getLanguage(text?: string | null): Language | undefined {
  if (text) return languageOfKey(normalizeLanguageKey(text.replace('-', '_')));
  return languageOfKey(current.lang) ?? languageOfKey(CLIENT_DEFAULT_KEY);
}

export const getLocales = (): string[] => locales;
export const getClientLanguage = (): Language | undefined => getClientLanguages()[current.clientLang];
export const getBranchLocales = (): string[] => branchLocales;
export const getBranchLanguages = (): LanguageMap => branchLanguages;
export const getBranchDefaultLanguage = (): Language | undefined =>
  branchLanguages[current.branchDefault ?? ''];
export const getBranchDefaultLocale = (): string | undefined => getBranchDefaultLanguage()?.locale;
export const getLocaleFromKey = (key?: string | null): string | undefined =>
  languageOfKey(key || CLIENT_DEFAULT_KEY)?.locale;
export const convertJavaLocaleToISO = (text: string): string => text.replaceAll('_', '-');

/** The locale in which the interface writes dates and numbers: they stand between its texts. */
export function getClientLocaleForCorvantel(): string {
  const language = borrowedLanguage ? languageOfKey(borrowedLanguage) : getClientLanguage();
  const locale = convertJavaLocaleToISO(language?.locale ?? CLIENT_DEFAULT_LOCALE);
  return locale === 'sr' || locale === 'sr-RS' ? 'sr-Latn' : locale;
}

/** The language a visitor picked in the header, where the tenant offers that choice. */
export function getSelectedLanguage(): string | null {
  if (!hasLanguageToggle()) return null;
  try {
    return localStorage.getItem(SELECTED_LANGUAGE);
  } catch {
    return null;
  }
}

export function resolveUserLanguageKey(): string {
  const userLocale = getUserLocale();
  const key = normalizeLanguageKey(getSelectedLanguage() || userLocale);
  if (isSupportedLanguage(key)) return key;
  // What the company writes in Brazilian Portuguese, or for Taiwan, is for those whose browser asks for it.
  const regionalKey = normalizeLanguageKey(navigator.language.replace('-', '_'));
  if (Object.hasOwn(branchLanguages, regionalKey)) return regionalKey;
  const browserKey = normalizeLanguageKey(navigator.language);
  return isSupportedLanguage(browserKey) ? browserKey : (current.branchDefault ?? CLIENT_DEFAULT_KEY);
}

export function updateUserLanguage(): void {
  current.lang = resolveUserLanguageKey();
}

/** The locale whose texts the interface loads. */
export function getClientLanguageKey(): string {
  return findClientLocale((getSelectedLanguage() || navigator.language).replace('-', '_'));
}

export function setClientLanguage(clientLocale: string): void {
  current.clientLang = keyWithTexts(normalizeLanguageKey(clientLocale));
}

export const getBorrowedLanguage = (): string | null => borrowedLanguage;

/** British readers of American texts keep their dates. */
export function setTextsLocale(locale: string): void {
  const [language = ''] = locale.split('_');
  borrowedLanguage = getClientLanguage()?.locale.startsWith(language) ? null : language;
}

/** Follows the branch of the session; cheap to repeat. */
export function setBranchLocales(config: BranchLocales): void {
  branchLocales = [...(config.availableLocales ?? [])].sort();
  current.branchDefault = config.defaultLocale ? normalizeLanguageKey(config.defaultLocale) : null;
  branchLanguages = {};
  for (const locale of branchLocales) {
    const language = languageOfKey(normalizeLanguageKey(locale));
    if (language) branchLanguages[language.key] = language;
  }
}

/** While a registration is completed at start-up, the interface speaks the language chosen in it. */
export function setInitialPendingUserClientLanguage(user: UserWithLocale): void {
  const locale = user.config?.locale;
  if (App.isLoading && user.status === 'pending' && locale) current.lang = normalizeLanguageKey(locale);
}

export function getEmailLocale(user?: UserWithLocale | null): string {
  const wanted = [user?.config?.locale, languageOfKey(current.branchDefault)?.locale];
  return wanted.find((locale) => locale && EMAIL_LOCALES.includes(locale)) ?? CLIENT_DEFAULT_LOCALE;
}

export function getEmailLanguages(): LanguageMap {
  emailLanguages ??= Object.fromEntries(
    EMAIL_LOCALES.map((locale) => {
      const language = languageOfKey(normalizeLanguageKey(locale)) as Language;
      const name = get(`language.${locale}.localized`);
      return [language.key, { ...language, localizedName: language.name, name }];
    }),
  );
  return emailLanguages;
}

/** The user chose another language for the interface; it takes effect when the app reloads. */
export function updateLanguage(keyOrLocale: string): void {
  const locale = getLanguage(keyOrLocale)?.locale;
  if (!locale) return;
  const isUser = reach('we.authMgr').hasUser();
  if (!isUser && !hasLanguageToggle()) return;
  const isClientLocale = getClientLocales().includes(locale);
  if (isUser || isClientLocale) {
    we._localeChangedByUser = true;
    reach('we.api')
      .updateUserConfig({ locale })
      .fail((error) => getGrowlAdapter().show(error));
  }
  if (hasLanguageToggle()) selectLanguage(isClientLocale ? locale : null);
  // For a signed-in user the session manager reloads once the platform has answered.
  if (!isUser) App.reload();
}

export function needsLanguageUpdate(): boolean {
  return current.lang !== resolveUserLanguageKey();
}

/** Saves the language of a user who has none yet, or whose locale the client does not know. */
export function checkLocaleAfterLoad(): void {
  updateUserLanguage();
  const language = languageOfKey(current.lang);
  if (!language || !reach('we.authMgr').hasUser()) return;
  const userLocale = getUserLocale();
  if (userLocale && normalizeLanguageKey(userLocale) === current.lang) return;
  const api = reach('we.api');
  api.updateUserConfig({ locale: language.locale }).done(() => api.discover());
}

/** Names every language in the language of the interface and orders the locales by these names. */
export function localizeLanguageNames(): void {
  const names = new Map<string, string>();
  for (const language of languages) {
    language.localizedName = get(`language.${language.locale}.localized`, null, language.locale);
    names.set(language.locale, language.localizedName);
  }
  const name = (locale: string) => names.get(locale) ?? '';
  locales = languages
    .map((language) => language.locale)
    .sort((a, b) => (name(a) < name(b) ? -1 : Number(name(a) > name(b))));
}

function getUserLocale(): string | undefined {
  return reach('we.authMgr').getUserConfig()?.locale;
}

function hasLanguageToggle(): boolean {
  return we.component === 'client' && FlagMgr.has('LANGUAGE_TOGGLE_CA');
}

function selectLanguage(locale: string | null): void {
  try {
    if (locale) localStorage.setItem(SELECTED_LANGUAGE, locale);
    else localStorage.removeItem(SELECTED_LANGUAGE);
  } catch {
    // A browser that refuses storage forgets the choice.
  }
}
