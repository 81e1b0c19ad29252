import { App } from './app';
import { load } from './on-demand';
import { parsed } from './util/common';

export const StorageKey = { UserId: 'user_id' } as const;

/** Values that outlive a sign-out. */
const KEPT_KEYS = [
  'signin_identifier',
  'signin_credentials',
  'showErrorAfterLogout',
  'last-seen-update',
  'i18n_dev_mode',
  'classes',
  'time_of_last_reload',
  'notifications_lastPushUid',
  'skipPasskeyAfterSignInPrompt',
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

  /** Moves the values of an older prefix; an old value goes only once the new key holds it. */
  changePrefix(oldPrefix: string): void {
    for (const oldKey of guarded(() => Object.keys(localStorage), [])) {
      if (!oldKey.startsWith(oldPrefix)) continue;
      const key = oldKey.slice(oldPrefix.length + 2);
      const newKey = AppStorage.getPrefixedKey(key);
      if (newKey === oldKey) continue;
      const text = localStorage.getItem(oldKey);
      const value = text ? parsed(text) : text;
      AppStorage.setItem(key, value);
      if (localStorage.getItem(newKey) === JSON.stringify(value)) localStorage.removeItem(oldKey);
    }
  },

  clear(): void {
    const kept = new Set(KEPT_KEYS.map((key) => AppStorage.getPrefixedKey(key)));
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
      const { showGrowl } = await load('growl');
      setTimeout(() => showGrowl({ type: 'localstorage' }, { type: 'warning', sticky: true }), NOTICE_DELAY);
    }
  },
};

/** Browsers refuse storage in framed pages with blocked third-party data; the client runs without it. */
function guarded<Result>(access: () => Result, refused: Result): Result {
  try {
    return access();
  } catch {
    return refused;
  }
}
