export function uniqueArray<Item>(list: Item[]): Item[] {
  return [...new Set(list)];
}

/** For lists that come in pages: what was added in the meantime moves the last entries of a page to the next. */
export const withoutRepeats = <Item extends { id?: string }>(list: Item[]): Item[] =>
  withoutRepeatsOf(list, ({ id }) => id);

/** The same for entries that are known by something else than an id of their own. */
export const withoutRepeatsOf = <Item>(list: Item[], idOf: (item: Item) => string | undefined): Item[] => [
  ...new Map(list.map((item) => [idOf(item) ?? item, item])).values(),
];

export function setsEqual<Item>(first: Set<Item>, second: Set<Item>): boolean {
  return first.size === second.size && [...first].every((item) => second.has(item));
}

/** For filters: null counts as a value. */
export function isNotMissing<Value>(value: Value | undefined): value is Value {
  return value !== undefined;
}

export function sortByOrderId<Item extends { orderId: number }>(list: Item[]): Item[] {
  return list.sort((first, second) => first.orderId - second.orderId);
}

/** The entries of all loaded pages of an infinite query, each of them once. */
export function flattenPages<Entry>(
  pages?: Array<{ data?: Entry[] | null }> | null,
  idOf: (entry: Entry) => string | undefined = (entry) => (entry as { id?: string }).id,
): Entry[] | undefined {
  const entries = pages?.flatMap(({ data }) => data ?? []);
  return entries && withoutRepeatsOf(entries, idOf);
}
