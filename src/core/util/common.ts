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

/** Gives the target the members of the source; whoever holds the target sees the change. */
export function replaceObject<Target extends object>(target: Target, source: Target): void {
  for (const name of Object.keys(target)) delete (target as PlainObject)[name];
  Object.assign(target, source);
}

/** What only one of the lists holds, as texts in the order of an object's member names. */
export function diffArrays(first: unknown[], second: unknown[]): string[] {
  const holders: Record<string, number> = Object.create(null);
  for (const item of first) holders[String(item)] = 1;
  for (const item of second) holders[String(item)] = (holders[String(item)] ?? 0) | 2;
  return Object.keys(holders).filter((name) => holders[name] !== 3);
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

export function isDefined<Value>(value: Value): value is NonNullable<Value> {
  return value !== undefined && value !== null;
}
