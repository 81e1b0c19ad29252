export interface CursorPage<Entry> {
  entries?: Entry[];
  /** Absent or empty on the last page. */
  nextCursor?: string | null;
}

/** All entries of a list that comes in pages. A reply without content ends it, too. */
export async function fetchAllPages<Entry>(
  fetchPage: (cursor: string | undefined, signal?: AbortSignal) => Promise<CursorPage<Entry> | null>,
  signal?: AbortSignal,
): Promise<Entry[]> {
  const entries: Entry[] = [];
  let cursor: string | undefined;
  do {
    const page = await fetchPage(cursor, signal);
    entries.push(...(page?.entries ?? []));
    cursor = page?.nextCursor || undefined;
  } while (cursor);
  return entries;
}
