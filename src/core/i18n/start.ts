import { App } from '../app';
import { we } from '../device';
import { ClientErrorReporter } from '../error-reporter';
import { reach } from '../registry';
import { loadDateLocales } from './date-locale';
import { readDevMode, set } from './dictionary';
import { applyInterfaceDirection } from './direction';
import {
  _getLanguages,
  getBorrowedLanguage,
  getBranchLocales,
  getClientLanguageKey,
  getSelectedLanguage,
  localizeLanguageNames,
  setBranchLocales,
  setClientLanguage,
  setTextsLocale,
  updateUserLanguage,
} from './locale';
import { fetchTexts } from './text-files';

const TITLE_METAS = ['application-name', 'apple-mobile-web-app-title'];

let initialized: Promise<void> | undefined;

/** Chooses the languages at once and loads the texts; runs once, after the session manager has started. */
export function initializeI18n(): Promise<void> {
  initialized = initialize();
  return initialized;
}

/** Answers may come before the texts that tell of them. */
export const textsLoaded = async (): Promise<void> => initialized;

async function initialize(): Promise<void> {
  readDevMode();
  const authMgr = reach('we.authMgr');
  const branchConfig = authMgr.getBranchConfig(true);
  if (branchConfig) setBranchLocales(branchConfig);
  authMgr.on('branchLocalesChanged', setBranchLocales);
  updateUserLanguage();
  authMgr.on('userLocaleChanged', updateUserLanguage);

  const clientLocale = getClientLanguageKey();
  setClientLanguage(clientLocale);
  document.documentElement.lang = clientLocale.split('_')[0] || 'en';
  applyInterfaceDirection();
  try {
    const files = await fetchTexts(clientLocale);
    if (files[0]) setTextsLocale(files[0].locale);
    nameSpokenLanguage();
    for (const { texts } of files) for (const [key, text] of Object.entries(texts)) set(key, text);
    localizeLanguageNames();
    showTitle(App.title);
  } catch (error) {
    void ClientErrorReporter.handleError(error);
  }
}

/** Screen readers choose their voice by it. Borrowed texts leave it to a company that writes in the reader's language. */
function nameSpokenLanguage(): void {
  const page = document.documentElement;
  const borrowed = getBorrowedLanguage();
  if (borrowed && !getBranchLocales().some((locale) => locale.startsWith(page.lang))) page.lang = borrowed;
}

/** How dates are written in words. No page waits for this or fails without it. */
export function initializeDateLocales(): Promise<void> {
  const borrowed = getBorrowedLanguage();
  const browserLanguage = borrowed ?? (getSelectedLanguage() || navigator.language);
  return loadDateLocales(borrowed ?? _getLanguages().clientLang, browserLanguage).catch(() => {});
}

function showTitle(title: string): void {
  set('app.title', title);
  document.title = title;
  if (we.component !== 'client') return;
  for (const name of TITLE_METAS) {
    const meta = document.head.querySelector<HTMLMetaElement>(`meta[name="${name}"]`);
    if (meta && meta.content !== title) meta.content = title;
  }
}
