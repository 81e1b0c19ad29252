/*
 * Walks through the list of bookmarks by pressing a button that shows the number of loaded pages,
 * and checks the offsets that were requested.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { render } from 'vitest-browser-react';
import { AppQueryProvider } from '@/api/query/client';
import '@/auth/session/AuthMgr';
import { useBookmarksList } from './bookmarks';

afterEach(() => void vi.restoreAllMocks());

function Bookmarks() {
  const { data, hasNextPage, fetchNextPage } = useBookmarksList();
  return (
    <button type="button" disabled={!hasNextPage} onClick={() => fetchNextPage()}>
      {data?.pages.length}
    </button>
  );
}

test('the bookmarks go on where they stopped until all are there, also when the platform does not say where', async () => {
  // The answers name neither limit nor offset, so both must come from the request. With pages of
  // 25 the offsets are 0, 25 and 50; the next would be 75, beyond the total of 60.
  const asked = vi
    .spyOn(window, 'fetch')
    .mockImplementation(async () => Response.json({ data: [], total: 60 }));
  const { getByRole } = await render(<Bookmarks />, { wrapper: AppQueryProvider });
  await getByRole('button', { name: '1' }).click();
  await getByRole('button', { name: '2' }).click();
  await expect.element(getByRole('button', { name: '3' })).toBeDisabled();
  const offsets = asked.mock.calls.map(([address]) => new URL(String(address)).searchParams.get('offset'));
  expect(offsets).toEqual(['0', '25', '50']);
});
