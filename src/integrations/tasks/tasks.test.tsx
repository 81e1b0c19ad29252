import { afterEach, expect, test, vi } from 'vitest';
import { cdp } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import { AppQueryProvider, appQueryClient } from '@/api/query/client';
import { json } from '@/api/test-surroundings';
import { RouteParameters } from '@/navigation/pages/PageHostRouter';
import { ticketingQueryKeys } from '../hr/ticketing';
import { TicketDetailsPage } from './TicketDetailsPage';

afterEach(async () => {
  appQueryClient.clear();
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
  await cdp().send('Emulation.setTimezoneOverride', { timezoneId: 'America/New_York' });
  const listKey = ticketingQueryKeys.allRecentTicketsFromCollectionList('board', 'hall');
  appQueryClient.setQueryData(listKey, [{ id: '1', name: 'Seal', status: 'WAITING' }]);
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
  expect(page.container.querySelector('.ext-task-description')?.innerHTML).toBe('<p>It drips</p><i></i>');
  expect(document.elementFromPoint(1, innerHeight - 1)?.matches('i')).toBe(false);
  const { searchParams } = new URL((await page.getByRole('link').element()).getAttribute('href') ?? '');
  expect(searchParams.get('fileName')).toBe('Press 4 & 5 #2.pdf');
});

test('who changes a task before everything is there still gets to see it', async () => {
  const listKey = ticketingQueryKeys.allRecentTicketsFromCollectionList('board', 'hall');
  appQueryClient.setQueryData(listKey, [{ id: '1', name: 'Seal', status: 'OPEN' }]);
  const statuses = {
    requestSchema: { properties: { model: { properties: { status: { enum: ['OPEN', 'CLOSED'] } } } } },
  };
  let status = 'OPEN';
  vi.spyOn(window, 'fetch').mockImplementation(async (input) => {
    const { method, url } = input as Request;
    if (url.includes('/attachments')) return json({ entries: [] });
    if (url.includes('/metadata') || url.includes('/meta')) return json(statuses);
    if (method !== 'GET') status = 'CLOSED';
    if (status === 'OPEN') return new Promise(() => {});
    return json({ id: '1', name: 'Seal', status, description: 'It drips' });
  });
  const page = await showTask();
  await page.getByRole('button', { name: /change-task-status/ }).click();
  await page.getByRole('button', { name: /CLOSED/ }).click();
  await expect.element(page.getByText('It drips')).toBeVisible();
});
