import { App } from '@/core/app';
import { isURL } from '@/core/text/addresses';
import { trimPhoneNumber } from '@/core/text/html-text';
import type { LinkOptions } from '@/core/ui/open-link';
import { emailValidation } from '@/core/util/link-patterns';
import { isPlatformAction } from '@/core/util/platformActions';

/** What a field has of its own because of the format that the tenant gave it. */
interface Format {
  /** The type of its input, which is also what browsers know the person's own value by. */
  input?: 'email' | 'tel' | 'url';
  /** Phones would begin addresses and names of accounts with a capital, and correct them. */
  isVerbatim?: true;
  /** The key of what is said beside the title of the input. */
  hint?: string;
  /** Where a value leads to. Without an address it stands as text. */
  address?(value: string): string | undefined;
  linkOptions?(): LinkOptions;
  /** The error that keeps an entry from being saved. */
  error?(entry: string): string | false;
}

const FORMATS: Record<string, Format> = {
  email: {
    input: 'email',
    isVerbatim: true,
    hint: 'profile.email-hint',
    address: (value) => `mailto:${value}`,
    error: (entry) => !emailValidation.test(entry) && 'InvalidMailAddressException',
  },
  phone: { input: 'tel', address: (value) => `tel:${trimPhoneNumber(value) ?? ''}` },
  address: {
    address: (value) => `https://maps.${App.isIOS ? 'apple' : 'google'}.com/?q=${encodeURIComponent(value)}`,
  },
  uri: {
    input: 'url',
    isVerbatim: true,
    address: (value) => (hasScheme(value) ? knownAddress(value) : `http://${value.replace(/^\/+/, '')}`),
    linkOptions: () => (App.isNative && App.isAndroid ? { useDefault: true } : {}),
    error: (entry) => !isURL(entry) && 'InvalidURLException',
  },
  slack: accountAt('https://slack.com/team/'),
  linkedin: accountAt('https://www.linkedin.com/in/'),
};

export const formatOf = (name = ''): Format => FORMATS[name] ?? {};

/** Where the value of a field leads to, if anywhere. */
export function linkOf(format: string | undefined, value: string) {
  const { address, linkOptions } = formatOf(format);
  const href = address?.(value.trim());
  return href && !isPlatformAction(href) ? { href, options: linkOptions?.() } : undefined;
}

/** What is wrong with an entry. Without one there is nothing to object to. */
export const errorOf = (format: string | undefined, entry?: string): string | undefined =>
  (entry && formatOf(format).error?.(entry)) || undefined;

/** People write the name of their account, or copy the address of its page. */
function accountAt(site: string): Format {
  const address = (value: string): string | undefined => {
    if (hasScheme(value)) return knownAddress(value);
    const isAddress = /^www\d*\.|\//i.test(value);
    return isAddress ? `https://${value.replace(/^\/+/, '')}` : site + encodeURIComponent(value);
  };
  return { isVerbatim: true, address, linkOptions: () => ({ useDefault: true }) };
}

function hasScheme(value: string): boolean {
  return /^[^/?#]*:/.test(value);
}

/** Any other scheme could run a script in the reader's session. */
function knownAddress(value: string): string | undefined {
  return /^(?:https?|mailto|tel):/i.test(value) ? value : undefined;
}
