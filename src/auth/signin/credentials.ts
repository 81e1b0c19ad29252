import { AppStorage, StorageKey } from '@/core/storage';
import { type FieldValues, keepValues, keptValues } from './views';

const IDENTIFIERS = ['identifier', 'emails/primary', 'emails.primary', 'userName'];

/** Remembers who signed in, for the next time. The password is never among it. */
export function storeCredentials({ view, ...values }: Record<string, unknown>): void {
  if (view !== 'signin' && view !== 'InputRequiredException') return;
  const known = view === 'signin' ? {} : AppStorage.getItem<FieldValues>(StorageKey.SigninCredentials);
  const entered = Object.entries(values).filter(([name, value]) => IDENTIFIERS.includes(name) && value);
  AppStorage.setItem(StorageKey.SigninCredentials, { ...known, ...Object.fromEntries(entered) });
}

/** Values that the address brought along are newer. */
export function restoreCredentials(): void {
  const stored = AppStorage.getItem<FieldValues>(StorageKey.SigninCredentials);
  if (stored) keepValues('signin', { ...stored, ...keptValues.get('signin') });
}
