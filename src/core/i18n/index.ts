/*
 * Joins the language modules into one object, i18n, and hands it to the registry as we.i18n. The
 * members are the modules' own functions and share their state: a text stored with set is what get
 * and getErrorMessage find later. The session is reached when a content or error function is
 * called, not on import, so those modules can load before it exists. The date locales are exported
 * beside the object because loading reassigns them: a re-export follows the change, while a
 * property would keep the undefined of the first import.
 */
import { zudu } from '../registry';
import * as content from './content';
import { get, set, setDevMode } from './dictionary';
import { _getErrorSuffix, _getErrorType, getErrorMessage } from './error-text';
import {
  getClientLanguages,
  getClientLocales,
  getLanguages,
  isSupportedLanguage,
  normalizeLanguageKey,
} from './languages';
import * as locale from './locale';

export type { Localized } from './content';
export { browserDateLocale, dateLocale } from './date-locale';
export { applyInterfaceDirection, isContentRtl, isInterfaceRtl } from './direction';
export type { ErrorRecord } from './error-text';
export type { Language, LanguageMap } from './languages';
export { getClientLanguageKey, setInitialPendingUserClientLanguage } from './locale';
export { initializeDateLocales, initializeI18n, textsLoaded } from './start';

/** Texts and languages: `i18n.get('update.recommended.content', [name])`. */
export const i18n = {
  get,
  set,
  setDevMode,

  normalizeLanguageKey,
  isSupportedLanguage,
  getLanguage: locale.getLanguage,
  getLanguages,
  getLocales: locale.getLocales,
  getLocaleFromKey: locale.getLocaleFromKey,
  getClientLocales,
  getClientLanguages,
  getClientLanguage: locale.getClientLanguage,
  getClientLocaleForCorvantel: locale.getClientLocaleForCorvantel,
  getBranchLocales: locale.getBranchLocales,
  getBranchLanguages: locale.getBranchLanguages,
  getBranchDefaultLanguage: locale.getBranchDefaultLanguage,
  getBranchDefaultLocale: locale.getBranchDefaultLocale,
  getEmailLocale: locale.getEmailLocale,
  getEmailLanguages: locale.getEmailLanguages,
  convertJavaLocaleToISO: locale.convertJavaLocaleToISO,
  setBranchLocales: locale.setBranchLocales,
  setLanguageOverwrite: locale.setLanguageOverwrite,
  resolveUserLanguageKey: locale.resolveUserLanguageKey,
  updateLanguage: locale.updateLanguage,
  needsLanguageUpdate: locale.needsLanguageUpdate,
  checkLocaleAfterLoad: locale.checkLocaleAfterLoad,
  _getLanguages: locale._getLanguages,
  _setLanguages: locale._setLanguages,

  getContentLocaleKey: content.getContentLocaleKey,
  getContent: content.getContent,
  getClientContent: content.getClientContent,
  getUserContentLocale: content.getUserContentLocale,
  getPreferredContentLocale: content.getPreferredContentLocale,

  getErrorMessage,
  _getErrorType,
  _getErrorSuffix,
};

// Runs once, when this module is first imported. Named exports such as applyInterfaceDirection and
// getClientLanguageKey are not members of the object, so code that goes through the registry does
// not find them on it.
zudu.setModule('we.i18n', i18n, true);
