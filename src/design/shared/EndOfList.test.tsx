/*
 * Shows in a real browser how an infinite list of up to four pages grows as its end comes near,
 * and what a failed page changes. A mocked `load` serves ten numbered rows per call and can be
 * told to fail once. The order of the steps matters, since the expected number of calls adds up
 * from one to the next.
 */
import { useInfiniteQuery } from '@tanstack/react-query';
import { afterEach, expect, test, vi } from 'vitest';
import { page } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import { AppQueryProvider, appQueryClient } from '@/api/query/client';
import { flattenPages } from '@/core/util/lists';
import { EndOfList } from './EndOfList';

afterEach(() => appQueryClient.clear());

const LENGTH = 10;
const load = vi.fn(async (start: number) => ({
  data: Array.from({ length: LENGTH }, (_, index) => ({ id: `${start + index}` })),
}));

function List() {
  const query = useInfiniteQuery({
    queryKey: ['numbers'],
    queryFn: ({ pageParam }) => load(pageParam),
    initialPageParam: 0,
    // One page gives 10 as the next start, three give 30, and four give none, which ends the list
    // at 40 rows.
    getNextPageParam: (_page, pages) => (pages.length < 4 ? pages.length * LENGTH : undefined),
  });
  return (
    <div data-testid="list" style={{ height: 300, overflow: 'auto' }}>
      {flattenPages(query.data?.pages)?.map(({ id }) => (
        <p key={id} style={{ height: 100, margin: 0 }}>
          {id}
        </p>
      ))}
      <EndOfList query={query} distance={200} />
    </div>
  );
}

test('a list goes on near its end; a failure is told, asked about once, and forgotten after another try', async () => {
  await render(<List />, { wrapper: AppQueryProvider });
  const list = page.getByTestId('list');
  // `p[style]` leaves out the alert, which is a paragraph without a style.
  const rows = () => list.element().querySelectorAll('p[style]').length;
  const scrollToEnd = () => list.element().scrollTo(0, 10_000);
  await expect.poll(rows).toBe(LENGTH);
  // The end is far away.
  await new Promise((resolve) => setTimeout(resolve, 100));
  // Ten rows make 1000px, of which 300 are seen: the end is still 700px away, more than the 200 of
  // `distance`.
  expect(load).toHaveBeenCalledOnce();

  load.mockRejectedValueOnce(new Error('down'));
  scrollToEnd();
  await expect.element(page.getByRole('alert')).toHaveTextContent('list.more.failed');
  list.element().scrollTo(0, 0);
  scrollToEnd();
  await new Promise((resolve) => setTimeout(resolve, 100));
  expect(load).toHaveBeenCalledTimes(2);
  // Nor does a refresh that fails make it ask, or say so, again.
  const alert = page.getByRole('alert').element();
  load.mockRejectedValueOnce(new Error('down'));
  await appQueryClient.refetchQueries({ queryKey: ['numbers'] });
  await new Promise((resolve) => setTimeout(resolve, 100));
  // Only one page is held, so the refresh costs one call, the third.
  expect(load).toHaveBeenCalledTimes(3);
  // The same element still stands; an alert put in anew could be read out again.
  expect(page.getByRole('alert').element()).toBe(alert);

  const again = page.getByRole('button', { name: 'feed.error.reload' }).element() as HTMLElement;
  // `click()` alone does not move the focus, on which the last lines depend.
  again.focus();
  again.click();
  await expect.poll(rows).toBe(2 * LENGTH);
  await expect.element(page.getByRole('alert')).not.toBeInTheDocument();
  await expect
    .poll(() => {
      scrollToEnd();
      return rows();
    })
    .toBe(4 * LENGTH);
  await expect.element(page.getByTestId('end-of-list')).not.toBeInTheDocument();
  // The keyboard goes on here, although the row has gone in which it stood.
  expect(document.activeElement).toBe(list.element());
});
