import { beforeEach, expect, test, vi } from 'vitest';
import { render } from 'vitest-browser-react';
import { AppQueryProvider, appQueryClient } from '@/api/query/client';
import { json, showGrowl } from '@/api/test-surroundings';
import { TaskListByStatus } from './TaskListByStatus';
import { TaskStatusSelector } from './TaskStatusSelector';
import { UserTasks } from './UserTasks';

const asked = vi.spyOn(window, 'fetch');

beforeEach(() => {
  appQueryClient.clear();
  asked.mockReset();
});

test('tasks stand by status: what is done last, words of the system before it', async () => {
  const statuses = ['CLOSED', 'OPEN', 'BLOCKED', 'ON_HOLD', null, 'OPEN'];
  const entries = statuses.map((status, id) => ({ id: String(id), name: `Task ${id}`, status }));
  asked.mockImplementation(async () => json({ entries }));
  const list = (searchQuery: string) => (
    <TaskListByStatus selectedLinkedAccountId="a" selectedCollectionId="p" searchQuery={searchQuery} />
  );
  const page = await render(list(''), { wrapper: AppQueryProvider });
  await expect.element(page.getByRole('tab').first()).toBeVisible();
  const names = () =>
    page
      .getByRole('tab')
      .elements()
      .map(({ textContent }) => textContent);
  expect(names()).toEqual(['OPEN2', 'ON_HOLD1', 'BLOCKED1', 'CLOSED1']);
  await page.rerender(list('task 2'));
  expect(names()).toEqual(['BLOCKED1']);
  await expect.element(page.getByRole('link')).toHaveAttribute('href', '/merge-dev/a/task/2');
});

test('a list that cannot be refreshed stays, and says so', async () => {
  const account = {
    accountId: 'a',
    integration: 'Board',
    supportedFeatures: [{ name: 'Task Management', enabled: true }],
  };
  const replies = [() => json({ entries: [{ id: '1', name: 'Seal', status: 'OPEN' }] }), () => json({}, 500)];
  asked.mockImplementation(async (input) => {
    const { pathname } = new URL((input as Request).url);
    if (pathname.endsWith('/discover')) return json({ entries: [account] });
    return pathname.endsWith('/ticketing') ? (replies.shift()?.() as Response) : json({ entries: [] });
  });
  const dataSource = { selectedLinkedAccountId: 'a', selectedCollectionId: 'p' };
  const screen = await render(<UserTasks dataSource={dataSource} isInEditor={false} />, {
    wrapper: AppQueryProvider,
  });
  await expect.element(screen.getByText('Seal')).toBeVisible();
  await screen.getByRole('button', { name: /refresh-tasks/ }).click();
  await vi.waitFor(() => expect(showGrowl).toHaveBeenCalled());
  await expect.element(screen.getByText('Seal')).toBeVisible();
});

const metadata = (statuses: unknown) => ({
  requestSchema: { properties: { model: { properties: { status: { enum: statuses } } } } },
});

test('a refused change can be tried again, and a done task ends the dialog', async () => {
  let isRefused = true;
  const onClose = vi.fn();
  asked.mockImplementation(async (input) => {
    if ((input as Request).method === 'GET') return json(metadata(['OPEN', 'CLOSED']));
    return isRefused ? json({}, 500) : json({ id: '1', status: 'CLOSED' });
  });
  const page = await render(
    <TaskStatusSelector
      selectedLinkedAccountId="a"
      requestInfo={{ ticketId: '1', currentStatus: 'OPEN' }}
      onClose={onClose}
    />,
    { wrapper: AppQueryProvider },
  );
  const done = page.getByRole('button', { name: /CLOSED/ });
  await expect.element(page.getByRole('button', { name: /OPEN/ })).not.toBeInTheDocument();
  await done.click();
  await expect.element(page.getByRole('alert')).toBeVisible();
  expect(onClose).not.toHaveBeenCalled();
  await expect.element(done).toHaveFocus();
  isRefused = false;
  await done.click();
  await vi.waitFor(() => expect(onClose).toHaveBeenCalledOnce());
});

test.each([[['OPEN', 'BLOCKED']], [[]], ['OPEN']])(
  'statuses %j leave nothing to choose',
  async (statuses) => {
    asked.mockImplementation(async () => json(metadata(statuses)));
    const page = await render(
      <TaskStatusSelector
        selectedLinkedAccountId="a"
        requestInfo={{ ticketId: '1', currentStatus: 'OPEN' }}
        onClose={() => {}}
      />,
      { wrapper: AppQueryProvider },
    );
    await expect.element(page.getByText(/cant-change-status/)).toBeVisible();
  },
);
