import { AuthMgr } from '@/auth/session/AuthMgr';
import { getAbsoluteURL, parseInternalLink } from '@/core/ui/links';

/** What an editor may enter as the target of a button. */
export type LinkTargetType = 'link' | 'email' | 'phone';

const SCHEMES = { email: 'mailto:', phone: 'tel:' } as const;

export function getTargetType(address: string): LinkTargetType {
  if (address.startsWith(SCHEMES.email)) return 'email';
  return address.startsWith(SCHEMES.phone) ? 'phone' : 'link';
}

/** The stored address as a form shows it. */
export function splitTargetUrl(address: string): { targetType: LinkTargetType; targetUrl: string } {
  const targetType = getTargetType(address);
  const scheme = targetType === 'link' ? '' : SCHEMES[targetType];
  return { targetType, targetUrl: address.slice(scheme.length) };
}

/** Completes what was typed. Pages of the client are stored with the company's web address. */
export function toStoredTargetUrl(targetType: LinkTargetType, targetUrl: string): string {
  const path = parseInternalLink(null, targetUrl, true);
  if (path) {
    // Places on a page are named in upper and lower case, paths are not.
    const place = /#.*/.exec(targetUrl)?.[0] ?? '';
    return getAbsoluteURL(AuthMgr.getWebURL() + path.replace(/#.*/, '') + place);
  }
  // Whoever begins with a placeholder leaves all of the address to it.
  if (targetType === 'link') return /^\{\{|:\/\//.test(targetUrl) ? targetUrl : `https://${targetUrl}`;
  const scheme = SCHEMES[targetType];
  return targetUrl.startsWith(scheme) ? targetUrl : scheme + targetUrl;
}
