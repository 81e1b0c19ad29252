import { AuthMgr } from '@/auth/session/AuthMgr';
import { parseInternalLink } from '@/core/ui/links';

/** What a link can lead to, in the order in which it is offered; an address that begins otherwise is a web address. */
export const LINK_KINDS = {
  'http://': { option: 'http', placeholder: 'url', keyboard: 'url' },
  'mailto:': { option: 'mail', placeholder: 'email', keyboard: 'email' },
  'tel:': { option: 'phone', placeholder: 'phone', keyboard: 'tel' },
} as const;

export type LinkKind = keyof typeof LINK_KINDS;

/** An address as somebody reads and writes it. */
export interface WrittenAddress {
  kind: LinkKind;
  text: string;
}

export function readAddress(address: string): WrittenAddress {
  for (const kind of ['mailto:', 'tel:'] as const) {
    if (address.toLowerCase().startsWith(kind)) return { kind, text: address.slice(kind.length) };
  }
  // A slash at the end of a path says nothing, one in a query does.
  return { kind: 'http://', text: address.replace(/^([^?#]*[^/?#])\/+$/, '$1') };
}

/** Addresses of the client lead to the tenant's own, wherever the text is read. */
export function writeAddress({ kind, text }: WrittenAddress): { href: string; isInternal: boolean } {
  const path = parseInternalLink(null, text, true);
  if (path) return { href: AuthMgr.getWebURL().replace(/\/$/, '') + path, isInternal: true };
  const isComplete = text.includes('://') || text.toLowerCase().startsWith(kind);
  return { href: isComplete ? text : kind + text, isInternal: false };
}
