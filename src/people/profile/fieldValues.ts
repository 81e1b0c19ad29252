import type { ProfileField } from '@/auth/session/types';
import { App } from '@/core/app';
import { i18n, type Localized } from '@/core/i18n';
import { isURL } from '@/core/text/addresses';
import { trimPhoneNumber } from '@/core/text/html-text';
import type { LinkOptions } from '@/core/ui/open-link';
import { decodeHTML, plainText } from '@/core/util/html';
import { emailValidation } from '@/core/util/link-patterns';
import { isPlatformAction } from '@/core/util/platformActions';

/** One value that profiles of the tenant hold, as the tenant has defined it. */
export interface BranchProfileField extends ProfileField {
  slug: string;
  readOnly?: boolean;
  visible?: boolean;
  localization?: Localized<FieldTexts>;
}

interface FieldTexts {
  title?: string;
  /** A character of the icon font. */
  icon?: string;
  image?: { original?: { url: string } };
}

/** Stored values may hold entities and markup; people read and write plain text. */
export const plainValue = (value: unknown): string => plainText(decodeHTML(String(value ?? '')));

export const textsOf = ({ slug, localization }: BranchProfileField): FieldTexts =>
  i18n.getClientContent(localization) ?? { title: slug };

interface FieldLink {
  href: string;
  options?: LinkOptions;
}

/** Where the value of a field leads to. Without a link it stands as text. */
export function linkOf(format: string | undefined, value: string): FieldLink | undefined {
  const { address, options } = LINKS[format ?? ''] ?? {};
  const href = address?.(value.trim());
  return href && !isPlatformAction(href) ? { href, options: options?.() } : undefined;
}

const LINKS: Record<string, { address(value: string): string | undefined; options?(): LinkOptions }> = {
  email: { address: (value) => `mailto:${value}` },
  phone: { address: (value) => `tel:${trimPhoneNumber(value) ?? ''}` },
  address: {
    address: (value) => `https://maps.${App.isIOS ? 'apple' : 'google'}.com/?q=${encodeURIComponent(value)}`,
  },
  slack: { address: accountAt('https://slack.com/team/'), options: () => ({ useDefault: true }) },
  linkedin: { address: accountAt('https://www.linkedin.com/in/'), options: () => ({ useDefault: true }) },
  uri: {
    address: (value) => (hasScheme(value) ? knownAddress(value) : `http://${value.replace(/^\/+/, '')}`),
    options: () => (App.isNative && App.isAndroid ? { useDefault: true } : {}),
  },
};

const hasScheme = (value: string): boolean => /^[^/?#]*:/.test(value);

/** Any other scheme could run a script in the reader's session. */
const knownAddress = (value: string): string | undefined =>
  /^(?:https?|mailto|tel):/i.test(value) ? value : undefined;

/** People write the name of their account, or copy the address of its page. */
function accountAt(site: string) {
  return (value: string): string | undefined => {
    if (hasScheme(value)) return knownAddress(value);
    const isAddress = /^www\d*\.|\//i.test(value);
    return isAddress ? `https://${value.replace(/^\/+/, '')}` : site + encodeURIComponent(value);
  };
}

/** What somebody has typed, by the slug of the field. Fields that nobody touched are missing. */
export type Entries = Record<string, string>;

/** Values stand on one line. */
const cleaned = (entry: string): string => entry.replace(/[\r\n]/g, ' ').trim();

/** What differs from the stored texts with which the fields began, as it will be saved. */
export function changedEntries(entries: Entries, stored: Record<string, unknown>): Entries {
  const changed = Object.entries(entries).filter(([slug, entry]) => {
    const text = plainValue(stored[slug]);
    return entry !== text && cleaned(entry) !== text;
  });
  return Object.fromEntries(changed.map(([slug, entry]) => [slug, cleaned(entry)]));
}

/** The error that keeps an entry from being saved. */
export function errorOf(format: string | undefined, entry: string): string | undefined {
  if (!entry) return undefined;
  if (format === 'email' && !emailValidation.test(entry)) return 'InvalidMailAddressException';
  return format === 'uri' && !isURL(entry) ? 'InvalidURLException' : undefined;
}
