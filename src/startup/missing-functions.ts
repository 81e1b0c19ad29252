/** What the client calls and browsers from before 2024 lack. */
export function addMissingFunctions(): void {
  add(AbortSignal, 'any', (signals: Iterable<AbortSignal>) => {
    const controller = new AbortController();
    for (const signal of signals) {
      // A signal that has already aborted sends no further event, so its reason is taken at once.
      // Later aborts change nothing: the first reason stays.
      if (signal.aborted) controller.abort(signal.reason);
      else
        signal.addEventListener('abort', () => controller.abort(signal.reason), {
          signal: controller.signal,
        });
    }
    return controller.signal;
  });
  add(Map, 'groupBy', <Item, Key>(items: Iterable<Item>, keyOf: (item: Item, index: number) => Key) => {
    const groups = new Map<Key, Item[]>();
    for (const [index, item] of [...items].entries()) {
      const key = keyOf(item, index);
      // Groups stand in the order in which their keys first turn up, and items keep their order
      // within them.
      groups.set(key, [...(groups.get(key) ?? []), item]);
    }
    return groups;
  });
  add(URL, 'canParse', (address: string, base?: string) => {
    try {
      return Boolean(new URL(address, base));
    } catch {
      return false;
    }
  });
  // Not an arrow function, because `this` has to be the element asked about. Without a box, as
  // with `display: none` or outside the document, it has no rectangles.
  add(Element.prototype, 'checkVisibility', function (this: Element) {
    return this.getClientRects().length > 0;
  });
}

/**
 * What the browser brings itself stays. `configurable` lets the added function be deleted or
 * redefined afterwards, as the test does.
 */
function add(owner: object, name: string, value: (...values: never[]) => unknown): void {
  if (!(name in owner)) Object.defineProperty(owner, name, { value, configurable: true, writable: true });
}
