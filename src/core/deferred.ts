type State = 'pending' | 'resolved' | 'rejected';
type Callback<Values extends unknown[]> = (...values: Values) => unknown;

/** What callers of the older objects get: callbacks on the settlement values, chaining, and `await`. */
export interface DeferredResult<Done extends unknown[] = unknown[], Failed extends unknown[] = unknown[]> {
  done(callback: Callback<Done>): this;
  fail(callback: Callback<Failed>): this;
  always(callback: Callback<Done | Failed>): this;
  state(): State;
  promise(): DeferredResult<Done, Failed>;
  then<Next = Done[0], Caught = never>(
    success?: ((...values: Done) => Next | PromiseLike<Next>) | null,
    failure?: ((...values: Failed) => Caught | PromiseLike<Caught>) | null,
  ): Deferred<[Next | Caught], Failed>;
  /** Present on results whose work can be stopped; derived results carry it on. */
  abort?: () => void;
}

/**
 * The promise-like result of the older core. Unlike a promise it settles with several values and runs its
 * callbacks in the same turn.
 */
export class Deferred<Done extends unknown[] = unknown[], Failed extends unknown[] = unknown[]>
  implements DeferredResult<Done, Failed>
{
  abort?: () => void;
  #state: State = 'pending';
  #values: unknown[] = [];
  #callbacks: Array<() => void> = [];

  /** Follows a deferred result; any other value gives a result already resolved with it. */
  static when<Value>(value?: Value): DeferredResult<[Awaited<Value>]> {
    const result = new Deferred<[Awaited<Value>]>();
    if (value === undefined || value === null) result.resolve(...([] as unknown as [Awaited<Value>]));
    else follow(value, result as Deferred);
    return result;
  }

  resolve(...values: Done): this {
    return this.#settle('resolved', values);
  }

  reject(...values: Failed): this {
    return this.#settle('rejected', values);
  }

  state(): State {
    return this.#state;
  }

  promise(): DeferredResult<Done, Failed> {
    return this;
  }

  done(callback: Callback<Done>): this {
    return this.#onSettled(() => this.#state === 'resolved' && callback(...(this.#values as Done)));
  }

  fail(callback: Callback<Failed>): this {
    return this.#onSettled(() => this.#state === 'rejected' && callback(...(this.#values as Failed)));
  }

  always(callback: Callback<Done | Failed>): this {
    return this.#onSettled(() => callback(...(this.#values as Done)));
  }

  // biome-ignore lint/suspicious/noThenProperty: being awaitable is part of the contract
  then<Next = Done[0], Caught = never>(
    success?: ((...values: Done) => Next | PromiseLike<Next>) | null,
    failure?: ((...values: Failed) => Caught | PromiseLike<Caught>) | null,
  ): Deferred<[Next | Caught], Failed> {
    const next = new Deferred();
    next.abort = this.abort;
    this.#onSettled(() => {
      const callback = this.#state === 'resolved' ? success : failure;
      if (!callback) {
        next.#settle(this.#state, this.#values);
        return;
      }
      try {
        follow((callback as Callback<unknown[]>)(...this.#values), next);
      } catch (error) {
        next.reject(error);
      }
    });
    return next as unknown as Deferred<[Next | Caught], Failed>;
  }

  #settle(state: State, values: unknown[]): this {
    if (this.#state !== 'pending') return this;
    this.#state = state;
    this.#values = values;
    for (const callback of this.#callbacks.splice(0)) callback();
    return this;
  }

  /** A failing callback is reported; it must not keep the others, or whoever awaits the result, from going on. */
  #onSettled(callback: () => unknown): this {
    const run = () => {
      try {
        callback();
      } catch (error) {
        reportError(error);
      }
    };
    if (this.#state === 'pending') this.#callbacks.push(run);
    else run();
    return this;
  }
}

function follow(value: unknown, target: Deferred): void {
  if (value instanceof Deferred) {
    value.done((...values) => target.resolve(...values));
    value.fail((...values) => target.reject(...values));
  } else if (typeof (value as PromiseLike<unknown> | null)?.then === 'function') {
    // Nothing is returned: the promise would take over the failure, which nobody there looks at.
    (value as PromiseLike<unknown>).then(
      (result) => void target.resolve(result),
      (error) => void target.reject(error),
    );
  } else {
    target.resolve(value);
  }
}
