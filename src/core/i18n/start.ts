import { App } from '../app';
import { we } from '../device';
import { ClientErrorReporter } from '../error-reporter';
import { fetchWithRetry } from '../fetch-retry';
import { load } from '../on-demand';
import { reach } from '../registry';
import { loadDateLocales } from './date-locale';
import { readDevMode, set } from './dictionary';
import { isInterfaceRtl } from './direction';
import { CLIENT_DEFAULT_LOCALE } from './languages';
import {
  _getLanguages,
  getClientLanguageKey,
  getSelectedLanguage,
  localizeLanguageNames,
  setBranchLocales,
  setClientLanguage,
  updateUserLanguage,
} from './locale';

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
  if (isInterfaceRtl()) {
    document.body.classList.add('interface-direction-rtl');
    // What style sheets ask for with ":dir(rtl)".
    document.body.dir = 'rtl';
  }
  try {
    await loadTranslationFiles(clientLocale);
    localizeLanguageNames();
    showTitle(App.title);
  } catch (error) {
    void ClientErrorReporter.handleError(error);
  }
}

/** How dates are written in words. No page waits for this or fails without it. */
export function initializeDateLocales(): Promise<void> {
  const { clientLang } = _getLanguages();
  return loadDateLocales(clientLang, getSelectedLanguage() || navigator.language).catch(() => {});
}

async function loadTranslationFiles(clientLocale: string): Promise<void> {
  const isInformal =
    we.component === 'client' && clientLocale === 'de_DE' && App.getWhitelabelOption('useInformalLanguage');
  // Where a translation is still missing, people read the formal or the English texts rather than keys.
  const locales = new Set([
    isInformal ? 'de_DE_informal' : clientLocale,
    clientLocale,
    CLIENT_DEFAULT_LOCALE,
  ]);
  const prefix = we.component === 'admin' ? 'admin/' : '';
  const folders = [`${prefix}resources`, 'shared/resources'];
  for (const texts of await Promise.all(folders.map((folder) => readTexts(folder, locales)))) {
    for (const [key, text] of Object.entries(texts)) set(key, text);
  }
}

/** The texts of the first locale that has a readable file; without any, the texts show as their keys. */
async function readTexts(folder: string, locales: Iterable<string>): Promise<Record<string, string>> {
  const { bridge } = await load('bridge');
  for (const locale of locales) {
    try {
      const file = await fetchWithRetry(bridge.getMutableStaticFilePath(`${folder}/ozu.${locale}.json`));
      if (file.ok) return await file.json();
    } catch {
      // A missing file, or the error page in its place.
    }
  }
  return {};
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
