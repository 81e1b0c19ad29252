import type { Deferred } from './deferred';

/**
 * The objects that others `reach` by name. Their modules add an entry beside the registration:
 *
 *   declare module '@/core/registry' { interface Registered { 'we.api': LegacyApiClient } }
 */
// biome-ignore lint/suspicious/noEmptyInterface: filled by declaration merging
export interface Registered {}

type Initializer = (() => Deferred | undefined | null) | Deferred;

const queue: Initializer[] = [];
let busy = false;
let currentInitializer: (() => Deferred | undefined | null) | null = null;

/** Places shared objects at dotted names on the window, where tenants' scripts and plugins find them. */
export const zudu = {
  deploy<Value extends object>(path: string, factory: () => Value): Value {
    if (typeof path !== 'string') throw new TypeError('The first argument of zudu.deploy must be a string.');
    currentInitializer = null;
    const value = factory();
    place(path, value);
    runQueue();
    const result = callCurrentInitializer();
    if (result) Object.assign(value, { _dfd: result });
    return value;
  },

  initialize(initializer: () => Deferred | undefined | null, queued = false): void {
    if (queued) queue.push(initializer);
    else currentInitializer = initializer;
  },

  setModule(path: string, value: unknown, runInitializers = false): void {
    place(path, value);
    if (!runInitializers) return;
    runQueue();
    callCurrentInitializer();
  },
};

/** Registers an object under its public name; the first registration of a name wins. */
export function register<Name extends string, Value extends TypeOf<Name>>(name: Name, value: Value): Value {
  zudu.setModule(name, value);
  return value;
}

type TypeOf<Name extends string> = Name extends keyof Registered ? Registered[Name] : unknown;

/** Answers a registered object, or nothing while its module has not been loaded. */
export function tryReach<Name extends keyof Registered & string>(name: Name): Registered[Name] | undefined {
  let value: unknown = window;
  for (const segment of (name as string).split('.'))
    value = (value as Record<string, unknown> | undefined)?.[segment];
  return value as Registered[Name] | undefined;
}

/** Answers a registered object of a floor above. Call it inside functions, never while a module loads. */
export function reach<Name extends keyof Registered & string>(name: Name): Registered[Name] {
  const value = tryReach(name);
  if (value === undefined) throw new Error(`"${name}" is not registered yet.`);
  return value;
}

function place(path: string, value: unknown): void {
  const segments = path.split('.');
  const last = segments.pop() as string;
  let parent = window as unknown as Record<string, unknown>;
  for (const segment of segments) parent = (parent[segment] ||= {}) as Record<string, unknown>;
  if (!(last in parent)) parent[last] = value;
}

function runQueue(): void {
  while (!busy && queue.length > 0) {
    const item = queue.shift();
    const result = typeof item === 'function' ? item() : item;
    if (!result) continue;
    busy = true;
    result.always(() => {
      busy = false;
      runQueue();
    });
  }
}

function callCurrentInitializer(): Deferred | null {
  const result = currentInitializer?.() ?? null;
  if (result) queue.push(result);
  return result;
}
