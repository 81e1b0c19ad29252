import { getGrowlAdapter } from './adapters';
import { App } from './app';

/** The names of values that several files read or write. They must not change: browsers hold them. */
export const StorageKey = {
  /** Whose values these are; other tabs follow it. */
  UserId: 'user_id',
  /** What the next page begins with, until the platform has answered. */
  SessionInfo: 'sessionInfo',
  /** Where the sign-in leads back to. */
  AfterSigninUrl: 'after-signin-url',
  /** Every page leads to the form that completes the profile. */
  EnforceCompleteProfile: 'enforce-complete-profile',
  /** A question about terms or tracking is open. */
  OngoingConfirmation: 'ongoing-confirmation',
  /** The name that the sign-in form offers again. */
  SigninIdentifier: 'signin_identifier',
  /** What else was entered there, but for the password. */
  SigninCredentials: 'signin_credentials',
  /** Why the session has ended: the next page tells. */
  ErrorAfterLogout: 'showErrorAfterLogout',
  /** The version of the native app that was recommended last. */
  LastSeenUpdate: 'last-seen-update',
  /** Texts show their keys. */
  I18nDevMode: 'i18n_dev_mode',
  /** Those that a host has given the document. */
  Classes: 'classes',
  LastReload: 'time_of_last_reload',
  LastPush: 'notifications_lastPushUid',
  /** A passkey was created or declined on this device: the offer does not come back. */
  SkipPasskeyPrompt: 'skipPasskeyAfterSignInPrompt',
  /** Whether passkeys work in this native app. */
  PasskeysSetup: 'passkeys-wellknown-setup',
  /** The sign-in began in a popup of the host, as shall the next one. */
  CameFromTeams: 'ADD_TEAMS_URL_PARAMETER_AFTER_LOGOUT',
  /** The native app has just come back from a single sign-on. */
  SsoFinished: 'session_cookie_sso_finished',
  /** The host opens links in dialogs of its own: the first page after the sign-in is none of them. */
  SkipSharePointDialog: 'SKIP_SHAREPOINT_DIALOG_OPENING_AFTER_SSO_SIGNIN',
} as const;

/** Values that outlive a sign-out. */
const KEPT_KEYS: string[] = [
  StorageKey.SigninIdentifier,
  StorageKey.SigninCredentials,
  StorageKey.ErrorAfterLogout,
  StorageKey.LastSeenUpdate,
  StorageKey.I18nDevMode,
  StorageKey.Classes,
  StorageKey.LastReload,
  StorageKey.LastPush,
  StorageKey.SkipPasskeyPrompt,
];

const NOTICE_DELAY = 300;
let isAllowed = true;

/** The client's values in the browser's local storage, kept apart for each system by a prefix. */
export const AppStorage = {
  get isAllowed(): boolean {
    return isAllowed;
  },

  get prefix(): string {
    return `${App.system.baseURL}__`;
  },

  getItem<Value>(key: string, fallback: Value | null = null, withoutPrefix = false): Value | null {
    if (!isAllowed) return null;
    return guarded(() => {
      const text = localStorage.getItem(withoutPrefix ? key : AppStorage.getPrefixedKey(key));
      if (!text) return fallback;
      try {
        return JSON.parse(text) as Value;
      } catch {
        return fallback;
      }
    }, null);
  },

  /** Empty for anything else: another version of the client, or a tenant's script, may have left it there. */
  getText(key: string): string {
    const value = AppStorage.getItem(key);
    return typeof value === 'string' ? value : '';
  },

  setItem(key: string, value: unknown, withoutPrefix = false): void {
    if (!isAllowed || App.isInPublicSimulationMode) return;
    const rawKey = withoutPrefix ? key : AppStorage.getPrefixedKey(key);
    guarded(() => {
      if (value === null || value === undefined) localStorage.removeItem(rawKey);
      else localStorage.setItem(rawKey, JSON.stringify(value));
    }, undefined);
  },

  getPrefixedKey(key = ''): string {
    return AppStorage.prefix + key;
  },

  getKeys(pattern: RegExp): string[] {
    return guarded(() => Object.keys(localStorage).filter((key) => key.search(pattern) >= 0), []);
  },

  clear(): void {
    const kept = new Set(KEPT_KEYS.map((key) => AppStorage.getPrefixedKey(key)));
    // Other tabs hear of each value. By then they have to know that these are no longer theirs.
    AppStorage.setItem(StorageKey.UserId, null);
    for (const key of guarded(() => Object.keys(localStorage), [])) {
      if (key.startsWith(AppStorage.prefix) && !kept.has(key)) localStorage.removeItem(key);
    }
  },

  async checkIfLocalStorageIsAvailable(): Promise<void> {
    if (App.isNative) return;
    try {
      localStorage.setItem('localStorage', '1');
      localStorage.removeItem('localStorage');
    } catch {
      isAllowed = false;
      const notice = { type: 'localstorage' };
      setTimeout(() => getGrowlAdapter().show(notice, { type: 'warning', sticky: true }), NOTICE_DELAY);
    }
  },
};

/** Browsers refuse storage in framed pages with blocked third-party data; the client runs without it. */
export function guarded<Result>(access: () => Result, refused: Result): Result {
  try {
    return access();
  } catch {
    return refused;
  }
}
