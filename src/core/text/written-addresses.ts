import { parseInternalLink } from '../ui/links';
import { isPlatformAction } from '../util/platformActions';

export interface WrittenAddress {
  start: number;
  end: number;
  href: string;
}

const WORD = '\\p{L}\\p{M}\\p{N}_';
/** Of sites that are written by their names alone. They end in small letters: "Done.So" only lacks a blank. */
const ENDINGS =
  'biz|com|edu|gov|net|org|pro|web|aero|asia|coop|info|museum|name|shop|рф|' +
  'a[c-gil-oq-uwxz]|b[abd-jmnorstvwyz]|c[acdf-ik-oru-z]|d[ejkmoz]|e[cegrstu]|f[ijkmor]|g[abd-ilmnp-uwy]|' +
  'h[kmnrtu]|i[del-oq-t]|j[emop]|k[eghimnprwyz]|l[abcikr-vy]|m[ac-eghk-z]|n[acefgilopruz]|om|p[ae-hk-nr-twy]|' +
  'qa|r[eosuw]|s[a-eg-or-vx-z]|t[cdf-hj-ortvwz]|u[agksyz]|v[aceginu]|w[fs]|y[et]|z[amw]';
const HOST = `[${WORD}](?:[${WORD}]|[-.:@]+(?=[${WORD}]))*`;
const NAME = `(?<![${WORD}.:/@-])(?:[${WORD}-]+\\.)+(?:${ENDINGS})(?![${WORD}@-]|[.:][${WORD}])`;
/** Brackets and punctuation belong to it only where it goes on behind them. */
const PATH =
  `(?:[${WORD}/%#&=~*+$|@\\\\-]|[.,:;!?']+(?=[${WORD}/%#&=~*+$|@-])|` +
  '\\([^\\s()<>"]*\\)|\\[[^\\s[\\]<>"]*\\]|\\{[^\\s{}<>"]*\\})+';
const WEB = `(?:(?:[Hh][Tt]{2}[Pp][Ss]?://|(?<![${WORD}./@-])[Ww]{3}\\d*\\.)${HOST}|${NAME})(?:(?=[/?#])${PATH})?`;
const MAIL = `(?<![${WORD}./+-])[${WORD}][${WORD}.!$%&'*+=^\`{|}~-]{0,63}@(?:[${WORD}-]+\\.)+\\p{L}{2,24}`;

const ADDRESS = new RegExp(`${WEB}|${MAIL}`, 'gu');

/** The web and mail addresses in a plain text, but for those that call an action of the platform. */
export const findAddresses = (text: string): WrittenAddress[] =>
  [...text.matchAll(ADDRESS)]
    .map(({ 0: written, index }) => ({ start: index, end: index + written.length, href: complete(written) }))
    .filter(({ href }) => !isPlatformAction(href));

function complete(written: string): string {
  if (/^https?:/i.test(written)) return written;
  return (/^[^/?#]+@/.test(written) ? 'mailto:' : 'http://') + written;
}

/** Turns the addresses in a text, whose special characters may be encoded, into links. */
export function parseURLs(text: string): string {
  if (!text) return text;
  // Of the same length, so that each address stands in the same place.
  const plain = text.replace(/&#?\w+;/g, (code) => (code === '&amp;' ? '&' : ' ').repeat(code.length));
  let linked = '';
  let rest = 0;
  for (const { start, end } of findAddresses(plain)) {
    const address = text.slice(start, end);
    const target = parseInternalLink(null, address) ?? complete(address);
    // The client's own path may be one that stands within the address.
    if (isPlatformAction(target)) continue;
    linked += `${text.slice(rest, start)}<a class="clickable link-external" href="${target}" target="_blank" rel="noopener noreferrer">${address}</a>`;
    rest = end;
  }
  return linked + text.slice(rest);
}
