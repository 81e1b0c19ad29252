/* Only scripts of tenants use these. */
import { DomUtil } from '../util/dom';

/**
 * `setSelectionRange` throws for input types without a text selection, such as "email" or
 * "number"; `select` works there.
 */
export function selectInput(input: HTMLInputElement | HTMLTextAreaElement): void {
  try {
    input.setSelectionRange(0, input.value.length);
  } catch {
    input.select();
  }
}

export function eventWasPressEnter(event?: unknown): boolean {
  return (event as KeyboardEvent | null | undefined)?.key === 'Enter';
}

/**
 * Once emptied, the input reports a change even if the same file is chosen again.
 */
export function clearFileInput(input: HTMLInputElement): void {
  input.value = '';
}

/** The classes of a language's flag, for locales such as "de_AT". */
export function getFlagElementClasses(locale?: string | null): string | undefined {
  if (!locale) return undefined;
  // "de_AT" gives "at" and so `lang-at`; "en_US" and "en_GB" both end as `lang-en`.
  const region = locale.slice(3, 5).toLowerCase();
  return `lang lang-${['us', 'gb'].includes(region) ? 'en' : region}`;
}

export function getFlagElement(locale?: string | null): HTMLElement | undefined {
  return locale ? DomUtil.createEl('span', getFlagElementClasses(locale)) : undefined;
}
