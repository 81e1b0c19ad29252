import { AppStorage, guarded } from './storage';
import { parsed } from './util/common';

/** The operation of `AppStorage` that nothing calls yet: it has no name on the page by which scripts could reach it. */
export const ScriptStorage = Object.assign(AppStorage, {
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
});
