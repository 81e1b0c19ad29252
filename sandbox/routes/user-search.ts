/*
 * Finds people whose full name contains the term, page by page, and passes searches for other
 * types on to the next handler.
 */
import { readRecord, router } from '../state';

const PAGE_LENGTH = 10;

/** People for those who choose one of them, in the order of their names. */
export const userSearch = router();

userSearch.post('/api/search', async (c, next) => {
  const request = await readRecord(c);
  if (String(request?.types) !== 'user') return next();
  const term = String(request?.q ?? '').toLowerCase();
  const start = Number(request?.cursor) || 0;
  // The cursor is a plain offset: with 23 hits and no limit, the first reply holds 0 to 9 and the
  // cursor "10", the third none.
  const end = start + (Number(request?.limit) || PAGE_LENGTH);
  const found = c
    .get('visit')
    .tenant.people.map(({ id, firstName, lastName }) => ({
      id,
      type: 'user',
      title: `${firstName} ${lastName}`,
    }))
    .filter(({ title }) => title.toLowerCase().includes(term))
    .sort((a, b) => a.title.localeCompare(b.title));
  const cursor = end < found.length ? String(end) : undefined;
  return c.json({ entries: found.slice(start, end), total: found.length, cursor });
});
