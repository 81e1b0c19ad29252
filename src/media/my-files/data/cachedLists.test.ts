/*
 * Checks how cached lists change without being fetched in full: a new upload goes in front only
 * where search and categories fit, and a newly fetched first page is merged with the pages already
 * loaded. Both parts work on plain data, without a server.
 */
import { QueryClient } from '@tanstack/react-query';
import { expect, test } from 'vitest';
import type { MediaEntry } from '../../values';
import { addToCachedLists, withStart } from './cachedLists';
import { listKeys } from './queries';

test.each([
  ['image/png', ['image', 'video'], true],
  ['image/png', ['pdf', 'other'], false],
  ['application/pdf', ['pdf'], true],
  ['text/plain', ['text'], true],
  ['application/vnd.ms-powerpoint', ['presentation'], true],
  ['application/zip', ['other'], true],
  ['application/zip', ['text', 'image'], false],
  // Nobody knows what it is.
  [undefined, ['other'], false],
])('a new file of the type %s stands first in a list of %s: %s', (mimeType, categories, isListed) => {
  const client = new QueryClient();
  // The parts must stand in the order that useFilesQuery gives them. addToCachedLists matches by
  // the start of the key, so it need not know the page size at the end.
  const listOf = (search: string) => [...listKeys.files, search, categories, 'dateModifiedDesc', 40];
  const list = { pages: [{ entries: [{ id: 'old' }], total: 1 }], pageParams: [undefined] };
  for (const search of ['', 'wind']) client.setQueryData(listOf(search), list);
  const resourceInfo = { url: 'a', bytes: 1, mimeType };
  addToCachedLists(client, { id: 'new', created: '2027-01-01', resourceInfo }, { search: '', categories });
  const expected = isListed
    ? { entries: [{ id: 'new' }, { id: 'old' }], total: 2 }
    : { entries: [{ id: 'old' }], total: 1 };
  expect(client.getQueryData(listOf(''))).toMatchObject({ pages: [expected] });
  // The upload was made under another search, so this list must stay as it was.
  expect(client.getQueryData(listOf('wind'))).toEqual(list);
});

/** A letter is a file, a word a page. */
test.each([
  ['of a new file', 'abc def', 'nab', 'nabc def'],
  ['of a file that the collection has not taken', 'nabc def', 'abc', 'abc def'],
  ['of a file that has moved up', 'abc def', 'eab', 'eabc df'],
  ['of a file that is gone', 'abc def', 'acd', 'acd ef'],
  ['of many new files', 'abc def', 'xyz', 'xyzabc def'],
])('a new first page tells %s', (_, before, start, after) => {
  const pageOf = (ids: string) => ({ entries: [...ids].map((id) => ({ id }) as MediaEntry) });
  const list = { pages: before.split(' ').map(pageOf), pageParams: [undefined, '3'] };
  const { pages } = withStart(list, pageOf(start));
  // For 'eab' over 'abc def': b ends the new page and is second in the old one, so c follows it,
  // and e leaves the second page, which gives 'eabc df'.
  expect(pages.map(({ entries }) => entries.map(({ id }) => id).join('')).join(' ')).toBe(after);
});
