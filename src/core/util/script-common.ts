/* Only scripts of tenants use these. */
import { register } from '../registry';
import {
  copy,
  debounce,
  diffArrays,
  escapeRegExp,
  isDefined,
  replaceObject,
  roundTo,
  strToHash,
  wait,
} from './common';
import { parseURLParams } from './url-parameters';

/** Sorts both lists in place. */
export function isArrayContentEqual(first?: unknown[] | null, second?: unknown[] | null): boolean {
  // A missing list equals nothing, not even another missing one. Sorting compares items as text,
  // which does no harm as both lists are treated alike: [9, 10] and [10, 9] both become [10, 9].
  if (!first || !second) return false;
  return isEqualArray(first.sort(), second.sort());
}

export function isEqualArray(first?: unknown[] | null, second?: unknown[] | null): boolean {
  if (!first || !second || first.length !== second.length) return false;
  // Lists within lists are compared by their content and in their order. Other items must be
  // identical, so two separate objects with the same members differ.
  return first.every((item, position) => {
    const other = second[position];
    return Array.isArray(item) && Array.isArray(other) ? isEqualArray(item, other) : item === other;
  });
}

export function isHttps(address: string): boolean {
  return address.startsWith('https://');
}

/**
 * Mail addresses are for links alone, web and FTP addresses for links and embedded content. Other
 * kinds get false, whatever the address.
 */
export function isSupportedTargetUrl(kind: string, address?: string | null): boolean {
  if (!address) return false;
  if (kind === 'link' && address.startsWith('mailto:')) return true;
  return (kind === 'link' || kind === 'embed') && /^(?:https?|ftps?):\/\//.test(address);
}

/** A copy of the target with the source's members; the target itself when there is no source. */
export function extend<Target extends object, Source extends object>(
  target: Target | null | undefined,
  source?: Source | null,
): Target & Source {
  if (!source) return target as Target & Source;
  // On equal names the source wins. Its members are taken over as they are, so objects within it
  // are shared with the result.
  return Object.assign(copy(target) ?? {}, source) as Target & Source;
}

/**
 * Values turn into names, so of equal values the last one stays: { a: 1, b: 1 } becomes { 1: 'b'
 * }.
 */
export function invert(object: Record<string, string | number>): Record<string, string> {
  return Object.fromEntries(Object.entries(object).map(([name, value]) => [value, name]));
}

export function removeNoneValues<Value extends object | null | undefined>(object: Value): Value {
  if (!object) return object;
  const entries = Object.entries(object).filter(([, value]) => isDefined(value) && value !== '');
  return Object.fromEntries(entries) as Value;
}

/** Copies the members of the second object into the first, unless one of them has nothing to give. */
export function mergeObjects<First extends object, Second extends object>(
  first?: First | null,
  second?: Second | null,
): First & Second {
  // The answer is one of the given objects, not a new one. If the first is empty, it stays empty
  // and the second itself comes back, so callers must go on with the answer.
  const isEmpty = (object?: object | null) => !object || Object.keys(object).length === 0;
  if (isEmpty(second)) return (first ?? second ?? {}) as First & Second;
  if (isEmpty(first)) return second as First & Second;
  return Object.assign(first as First, second as Second);
}

export function mergeArrays<Item>(first?: Item[] | null, second?: Item[] | null): Item[] {
  const merged = copy(first ?? []);
  // The growing result is searched, so repeats within the second list go, too, while those of the
  // first stay: [1, 1] and [2, 2] give [1, 1, 2].
  for (const item of second ?? []) if (!merged.includes(item)) merged.push(item);
  return merged;
}

/** Changes the list and answers it. */
export function moveArrayItem<Item>(list: Item[], from: number, to: number): Item[] {
  // Fills the list up until the target position exists: moving 0 to 3 in [a, b] gives [b,
  // undefined, undefined, a].
  while (list.length <= to) list.push(undefined as Item);
  // The inner call takes the item out first, so the target counts in the shortened list: moving 0
  // to 2 in [a, b, c] gives [b, c, a].
  list.splice(to, 0, ...list.splice(from, 1));
  return list;
}

export function dataURItoBlob(address: string): Blob {
  const comma = address.indexOf(',');
  const header = address.slice(0, comma);
  const data = address.slice(comma + 1);
  const type = (header.slice('data:'.length).split(';')[0] ?? '').trim();
  // Either way each character stands for one byte. Escapes are therefore read singly: "%C3%A9"
  // must give the bytes 195 and 169, where `decodeURIComponent` would make one character of them.
  const characters = header.includes('base64')
    ? atob(data)
    : data.replace(/%([0-9a-f]{2})/gi, (_escape, code) => String.fromCharCode(Number.parseInt(code, 16)));
  return new Blob([Uint8Array.from(characters, (character) => character.charCodeAt(0))], { type });
}

export function urlSearchString2Object(query?: string | null): Record<string, string | undefined> {
  const parts = (query ?? '').replace(/^\?/, '').split('&').filter(Boolean);
  return Object.fromEntries(
    parts.map((part) => {
      // Only the first equals sign separates: "a=b=c" gives "b=c", "a=" an empty text and "a"
      // undefined. Nothing is decoded, and the last of equal names wins.
      const [name = '', ...value] = part.split('=');
      return [name, value.length > 0 ? value.join('=') : undefined];
    }),
  );
}

/** Scripts find them on one object, with those that the client calls itself. */
register('we.util.common', {
  copy,
  isArrayContentEqual,
  isEqualArray,
  isHttps,
  isSupportedTargetUrl,
  extend,
  invert,
  replaceObject,
  removeNoneValues,
  mergeObjects,
  mergeArrays,
  diffArrays,
  moveArrayItem,
  escapeRegExp,
  debounce,
  dataURItoBlob,
  strToHash,
  parseURLParams,
  wait,
  roundTo,
  urlSearchString2Object,
  isDefined,
});
