import { register } from '../registry';
import { parseURLParams } from './url-parameters';

export { parseURLParams };

type PlainObject = Record<string, unknown>;

/** A deep copy of plain data, made through its JSON text. */
export function copy<Value>(value: Value): Value {
  return value && typeof value === 'object' ? JSON.parse(JSON.stringify(value)) : value;
}

/** The value that a text writes as JSON. Any other text stands for itself. */
export function parsed(text: string): unknown {
  try {
    return JSON.parse(text);
  } catch {
    return text;
  }
}

/** Sorts both lists in place. */
export function isArrayContentEqual(first?: unknown[] | null, second?: unknown[] | null): boolean {
  if (!first || !second) return false;
  return isEqualArray(first.sort(), second.sort());
}

export function isEqualArray(first?: unknown[] | null, second?: unknown[] | null): boolean {
  if (!first || !second || first.length !== second.length) return false;
  return first.every((item, position) => {
    const other = second[position];
    return Array.isArray(item) && Array.isArray(other) ? isEqualArray(item, other) : item === other;
  });
}

export function isHttps(address: string): boolean {
  return address.startsWith('https://');
}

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
  return Object.assign(copy(target) ?? {}, source) as Target & Source;
}

export function invert(object: Record<string, string | number>): Record<string, string> {
  return Object.fromEntries(Object.entries(object).map(([name, value]) => [value, name]));
}

/** Gives the target the members of the source; whoever holds the target sees the change. */
export function replaceObject<Target extends object>(target: Target, source: Target): void {
  for (const name of Object.keys(target)) delete (target as PlainObject)[name];
  Object.assign(target, source);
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
  const isEmpty = (object?: object | null) => !object || Object.keys(object).length === 0;
  if (isEmpty(second)) return (first ?? second ?? {}) as First & Second;
  if (isEmpty(first)) return second as First & Second;
  return Object.assign(first as First, second as Second);
}

export function mergeArrays<Item>(first?: Item[] | null, second?: Item[] | null): Item[] {
  const merged = copy(first ?? []);
  for (const item of second ?? []) if (!merged.includes(item)) merged.push(item);
  return merged;
}

/** What only one of the lists holds, as texts in the order of an object's member names. */
export function diffArrays(first: unknown[], second: unknown[]): string[] {
  const holders: Record<string, number> = Object.create(null);
  for (const item of first) holders[String(item)] = 1;
  for (const item of second) holders[String(item)] = (holders[String(item)] ?? 0) | 2;
  return Object.keys(holders).filter((name) => holders[name] !== 3);
}

/** Changes the list and answers it. */
export function moveArrayItem<Item>(list: Item[], from: number, to: number): Item[] {
  while (list.length <= to) list.push(undefined as Item);
  list.splice(to, 0, ...list.splice(from, 1));
  return list;
}

export function escapeRegExp(text: string): string {
  return text.replace(/[-[\]/{}()*+?.\\^$|]/g, '\\$&');
}

/** Milliseconds since a moment. A clock that was set back counts as well: nobody waits until it has caught up. */
export const timeSince = (moment: number): number => Math.abs(Date.now() - moment);

/** Runs the action once, when `wait` milliseconds have passed since the last call. */
export function debounce<Receiver, Values extends unknown[]>(
  action: (this: Receiver, ...values: Values) => unknown,
  wait: number,
  onDeferred?: () => unknown,
): (this: Receiver, ...values: Values) => void {
  let isWaiting = false;
  let run: () => void;
  let calledAt: number;

  const check = () => {
    const remaining = wait - timeSince(calledAt);
    if (remaining > 0) {
      setTimeout(check, remaining);
      onDeferred?.();
      return;
    }
    isWaiting = false;
    run();
  };

  return function (...values) {
    run = () => action.apply(this, values);
    calledAt = Date.now();
    if (!isWaiting) setTimeout(check, wait);
    isWaiting = true;
  };
}

export function dataURItoBlob(address: string): Blob {
  const comma = address.indexOf(',');
  const header = address.slice(0, comma);
  const data = address.slice(comma + 1);
  const type = (header.slice('data:'.length).split(';')[0] ?? '').trim();
  const characters = header.includes('base64')
    ? atob(data)
    : data.replace(/%([0-9a-f]{2})/gi, (_escape, code) => String.fromCharCode(Number.parseInt(code, 16)));
  return new Blob([Uint8Array.from(characters, (character) => character.charCodeAt(0))], { type });
}

/** A signed 32-bit hash, the same on every device. */
export function strToHash(text?: string | null): number {
  let hash = 0;
  for (let position = 0; position < (text?.length ?? 0); position++) {
    hash = (Math.imul(hash, 31) + (text as string).charCodeAt(position)) | 0;
  }
  return hash;
}

export function wait(ms: number): Promise<void> {
  return new Promise((done) => setTimeout(done, ms));
}

/** The smallest multiple of the step that is not below the number. */
export function roundTo(number: number, step = 100): number {
  if (!Number.isFinite(number) || !Number.isFinite(step)) return 0;
  return Math.ceil(number / step) * step || 0;
}

export function urlSearchString2Object(query?: string | null): Record<string, string | undefined> {
  const parts = (query ?? '').replace(/^\?/, '').split('&').filter(Boolean);
  return Object.fromEntries(
    parts.map((part) => {
      const [name = '', ...value] = part.split('=');
      return [name, value.length > 0 ? value.join('=') : undefined];
    }),
  );
}

export function isDefined<Value>(value: Value): value is NonNullable<Value> {
  return value !== undefined && value !== null;
}

const common = {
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
};

declare module '@/core/registry' {
  interface Registered {
    'we.util.common': typeof common;
  }
}

register('we.util.common', common);
