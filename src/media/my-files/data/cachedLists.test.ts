import { QueryClient } from '@tanstack/react-query';
import { expect, test } from 'vitest';
import { addToCachedLists } from './cachedLists';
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
  const listOf = (search: string) => [...listKeys.files, search, categories, 'dateModifiedDesc', 40];
  const list = { pages: [{ entries: [{ id: 'old' }], total: 1 }], pageParams: [undefined] };
  for (const search of ['', 'wind']) client.setQueryData(listOf(search), list);
  const resourceInfo = { url: 'a', bytes: 1, mimeType };
  addToCachedLists(client, { id: 'new', created: '2027-01-01', resourceInfo }, { search: '', categories });
  const expected = isListed
    ? { entries: [{ id: 'new' }, { id: 'old' }], total: 2 }
    : { entries: [{ id: 'old' }], total: 1 };
  expect(client.getQueryData(listOf(''))).toMatchObject({ pages: [expected] });
  expect(client.getQueryData(listOf('wind'))).toEqual(list);
});
