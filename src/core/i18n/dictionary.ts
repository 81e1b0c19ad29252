import { App } from '../app';
import { AppStorage, StorageKey } from '../storage';

const texts = new Map<string, string>();
let devMode = false;

/**
 * The text of a key, its placeholders ({0}, {1} …) filled with `values`. Without an entry the fallback is the
 * answer, null included, or the key when there is none.
 */
export function get(key: string, values?: unknown): string;
export function get<Fallback>(key: string, values: unknown, fallback: Fallback): string | Fallback;
export function get(key: string, values?: unknown, fallback: unknown = key): unknown {
  if (devMode) return key;
  const text = texts.get(key);
  if (text === undefined) return fallback;
  if (values === undefined || values === null) return text;
  const list = Array.isArray(values) ? values : [values];
  return text.replace(/\{(\d+)\}/g, (_, index) => String(list[index] ?? ''));
}

export function set(key: string, text: string): void {
  texts.set(key, text);
}

/** Shows translators the keys in place of the texts, from the next start on. */
export function setDevMode(on: boolean): void {
  AppStorage.setItem(StorageKey.I18nDevMode, on === true ? true : null);
  App.reload();
}

export function readDevMode(): void {
  devMode = AppStorage.getItem(StorageKey.I18nDevMode) === true;
}
