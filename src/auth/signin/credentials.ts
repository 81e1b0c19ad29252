import { AppStorage } from '@/core/storage';
import { type FieldValues, keepValues, keptValues } from './views';

const KEY = 'signin_credentials';
const IDENTIFIERS = ['identifier', 'emails/primary', 'emails.primary', 'userName'];

/** Remembers who signed in, for the next time. The password is never among it. */
export function storeCredentials({ view, ...values }: Record<string, unknown>): void {
  if (view !== 'signin' && view !== 'InputRequiredException') return;
  const known = view === 'signin' ? {} : AppStorage.getItem<FieldValues>(KEY);
  const entered = Object.entries(values).filter(([name, value]) => IDENTIFIERS.includes(name) && value);
  AppStorage.setItem(KEY, { ...known, ...Object.fromEntries(entered) });
}

/** Values that the address brought along are newer. */
export function restoreCredentials(): void {
  const stored = AppStorage.getItem<FieldValues>(KEY);
  if (stored) keepValues('signin', { ...stored, ...keptValues.get('signin') });
}
