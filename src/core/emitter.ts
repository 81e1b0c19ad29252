type Listener<Values extends unknown[]> = (...values: Values) => unknown;

/** Base of the singletons that announce changes. `Events` maps an event name to the values it carries. */
export class Emitter<Events extends { [name in keyof Events]: unknown[] } = Record<string, unknown[]>> {
  #listeners = new Map<keyof Events, Set<Listener<never[]>>>();

  /** Adds a listener and answers the function that removes it. */
  on<Name extends keyof Events>(name: Name, listener: Listener<Events[Name]>): () => void {
    const listeners = this.#listeners.get(name) ?? new Set();
    this.#listeners.set(name, listeners.add(listener as Listener<never[]>));
    return () => this.off(name, listener);
  }

  off<Name extends keyof Events>(name: Name, listener: Listener<Events[Name]>): void {
    this.#listeners.get(name)?.delete(listener as Listener<never[]>);
  }

  /** A failing listener is reported and does not keep the others from hearing the event. */
  emit<Name extends keyof Events>(name: Name, ...values: Events[Name]): void {
    for (const listener of [...(this.#listeners.get(name) ?? [])]) {
      try {
        (listener as Listener<Events[Name]>)(...values);
      } catch (error) {
        reportError(error);
      }
    }
  }

  /** Delivers the event once the current step has finished, so that listeners see its final state. */
  emitAsync<Name extends keyof Events>(name: Name, ...values: Events[Name]): void {
    queueMicrotask(() => this.emit(name, ...values));
  }
}
