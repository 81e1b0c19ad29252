/*
 * Drives the ticket queries and the details page in a real browser, with `window.fetch` replaced
 * by answers that each test writes itself. The tests share the app-wide query client: they seed
 * lists under the keys of `recentTicketsQuery` and read the same cache back after a change. Data
 * therefore runs from seed or stubbed answer through the cache to the page. Cache, spies and
 * timezone are put back after each test, since they outlive the rendered page.
 */
import { useQuery } from '@tanstack/react-query';
import { afterEach, expect, test, vi } from 'vitest';
import { cdp } from 'vitest/browser';
import { cleanup, render } from 'vitest-browser-react';
import { AppQueryProvider, appQueryClient } from '@/api/query/client';
import { json } from '@/api/test-surroundings';
import { RouteParameters } from '@/navigation/pages/PageHostRouter';
import { TicketDetailsPage } from './TicketDetailsPage';
import { recentTicketsQuery, ticketDetailsQuery, useSetTicketStatus } from './ticketing';

// Unmounting comes before clearing, so that no mounted component still watches the queries that
// are thrown away.
afterEach(async () => {
  await cleanup();
  appQueryClient.clear();
  vi.restoreAllMocks();
  await cdp().send('Emulation.setTimezoneOverride', { timezoneId: '' });
});

const showTask = () =>
  render(
    <AppQueryProvider>
      <RouteParameters value={{ linkedAccountId: 'board', id: '1' }}>
        <TicketDetailsPage />
      </RouteParameters>
    </AppQueryProvider>,
  );

test('a task shows what the list knows, then everything, and its description neither runs nor covers anything', async () => {
  // As an instant, 2027-03-05 is midnight UTC, which is still the evening of 4 March in New York.
  // A page that converted the due date to local time would show the wrong day here.
  await cdp().send('Emulation.setTimezoneOverride', { timezoneId: 'America/New_York' });
  const listKey = recentTicketsQuery('board', 'hall').queryKey;
  // WAITING is no `TicketStatus`, hence the cast; it plays the word of an outside system. The page
  // gets only account and ticket id, so it has to find this entry without knowing the collection
  // "hall".
  appQueryClient.setQueryData(listKey, [{ id: '1', name: 'Seal', status: 'WAITING' as never }]);
  // Held back until the first checks are done, so that the heading "Seal" can only come from the
  // seeded list.
  const details = Promise.withResolvers<Response>();
  const cover = '<i style="position: fixed; inset: 0; z-index: 9999"></i>';
  const description = `<p onclick="a()">It drips</p><script>b()</script>${cover}`;
  const files = [{ id: 'f', fileName: 'Press 4 & 5 #2.pdf', contentType: 'application/pdf' }];
  vi.spyOn(window, 'fetch').mockImplementation(async (request) =>
    (request as Request).url.includes('/attachments') ? json({ entries: files }) : details.promise,
  );
  const page = await showTask();
  await expect.element(page.getByRole('heading', { name: 'Seal' })).toBeVisible();
  await expect.element(page.getByText('WAITING')).toBeVisible();
  details.resolve(
    json({ id: '1', name: 'Seal of press 4', status: 'OPEN', dueDate: '2027-03-05', description }),
  );
  await expect.element(page.getByText('It drips')).toBeVisible();
  await expect.element(page.getByText('Mar 5, 27')).toBeVisible();
  // The handler, the script and the style are gone, while the harmless elements stay.
  expect(page.container.querySelector('.ext-task-description')?.innerHTML).toBe('<p>It drips</p><i></i>');
  // The cover would span the whole window if its style had survived, so a point at the lower left
  // edge, away from the description, would hit the `i` element.
  expect(document.elementFromPoint(1, innerHeight - 1)?.matches('i')).toBe(false);
  const { searchParams } = new URL((await page.getByRole('link').element()).getAttribute('href') ?? '');
  // Unescaped, the & would end the parameter and the # would start the fragment. Only an encoded
  // name comes back whole.
  expect(searchParams.get('fileName')).toBe('Press 4 & 5 #2.pdf');
});

test('who changes a task before everything is there still gets to see it', async () => {
  const listKey = recentTicketsQuery('board', 'hall').queryKey;
  appQueryClient.setQueryData(listKey, [{ id: '1', name: 'Seal', status: 'OPEN' }]);
  const statuses = {
    requestSchema: { properties: { model: { properties: { status: { enum: ['OPEN', 'CLOSED'] } } } } },
  };
  // Plays the state of the system: any request other than GET closes the ticket, and later answers
  // depend on it.
  let status = 'OPEN';
  vi.spyOn(window, 'fetch').mockImplementation(async (input) => {
    const { method, url } = input as Request;
    if (url.includes('/attachments')) return json({ entries: [] });
    if (url.includes('/metadata') || url.includes('/meta')) return json(statuses);
    if (method !== 'GET') status = 'CLOSED';
    // The first request for the details never ends. The description can thus only arrive through a
    // second one, sent after the change.
    if (status === 'OPEN') return new Promise(() => {});
    return json({ id: '1', name: 'Seal', status, description: 'It drips' });
  });
  const page = await showTask();
  await page.getByRole('button', { name: /change-task-status/ }).click();
  await page.getByRole('button', { name: /CLOSED/ }).click();
  await expect.element(page.getByText('It drips')).toBeVisible();
});

test('a list comes page by page and ends with the first that names no next one', async () => {
  // The second answer has no body at all, which must end the list just like a page without
  // `nextCursor`, and add no entries.
  const asked = vi
    .spyOn(window, 'fetch')
    .mockResolvedValueOnce(json({ entries: [{ id: '1' }], nextCursor: 'c' }))
    .mockResolvedValueOnce(new Response(null, { status: 204 }));
  const tickets = await appQueryClient.fetchQuery(recentTicketsQuery('a', 'p'));
  expect(tickets).toEqual([{ id: '1' }]);
  const addresses = asked.mock.calls.map(([request]) => (request as Request).url.split('/merge-dev')[1]);
  // The first request carries no cursor parameter, the second the one that the first page named.
  expect(addresses).toEqual([
    '/a/ticketing?collectionIds=p&limit=100',
    '/a/ticketing?collectionIds=p&cursor=c&limit=100',
  ]);
});

/**
 * Shows the status from the details and asks for CLOSED with each press, which is all that the
 * mutation needs to be observed.
 */
function Ticket() {
  const { data } = useQuery(ticketDetailsQuery('a', '1'));
  const { mutate } = useSetTicketStatus('a');
  return (
    <button type="button" onClick={() => mutate({ ticketId: '1', newStatus: 'CLOSED' })}>
      {data?.status}
    </button>
  );
}

test('a new status shows wherever the ticket stands; a refused one changes nothing', async () => {
  const listKey = recentTicketsQuery('a', 'p').queryKey;
  const otherKey = recentTicketsQuery('a', 'q').queryKey;
  appQueryClient.setQueryData(listKey, [
    { id: '1', status: 'OPEN' },
    { id: '2', status: 'OPEN' },
  ]);
  appQueryClient.setQueryData(otherKey, [{ id: '2', status: 'OPEN' }]);
  let isRefused = true;
  vi.spyOn(window, 'fetch').mockImplementation(async (input) => {
    // The details are fetched again after each attempt, so this answer has to agree with the
    // outcome of the change.
    if ((input as Request).method === 'GET') return json({ id: '1', status: isRefused ? 'OPEN' : 'CLOSED' });
    return isRefused ? json({}, 500) : json({ id: '1', status: 'CLOSED' });
  });
  const page = await render(<Ticket />, { wrapper: AppQueryProvider });
  await page.getByText('OPEN').click();
  // OPEN is on the page before the refusal, too. Without this wait the next check could pass while
  // the request is still running.
  await vi.waitFor(() => expect(appQueryClient.isMutating()).toBe(0));
  await expect.element(page.getByText('OPEN')).toBeVisible();

  isRefused = false;
  await page.getByText('OPEN').click();
  await expect.element(page.getByText('CLOSED')).toBeVisible();
  expect(appQueryClient.getQueryData(listKey)).toEqual([
    { id: '1', status: 'CLOSED' },
    { id: '2', status: 'OPEN' },
  ]);
  const isStale = (queryKey: unknown[]) => appQueryClient.getQueryState(queryKey)?.isInvalidated;
  // Only the list that holds ticket 1 is marked for a new fetch; the one with ticket 2 alone is
  // left as it was.
  expect([isStale(listKey), isStale(otherKey)]).toEqual([true, false]);
});
