/*
 * Mounts the task widget, its list and the status dialog, and checks what a reader sees while the
 * system answers, fails or recovers. One spy on `window.fetch` serves the whole file, and each
 * test gives it answers chosen by method or by the end of the path. The app-wide query client is
 * shared as well, so both are reset before each test.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { render } from 'vitest-browser-react';
import { AppQueryProvider, appQueryClient } from '@/api/query/client';
import { json, showGrowl } from '@/api/test-surroundings';
import { TaskListByStatus } from './TaskListByStatus';
import { TaskStatusSelector } from './TaskStatusSelector';
import { UserTasks } from './UserTasks';

const asked = vi.spyOn(window, 'fetch');

// The tests use the same account and project, and thus the same query keys. Without clearing, a
// list from an earlier test would still be shown.
beforeEach(() => {
  appQueryClient.clear();
  asked.mockReset();
});

test('tasks stand by status: what is done last, words of the system before it', async () => {
  // The index becomes the id and the name, so "Task 2" is the BLOCKED one. The entry with null has
  // no status to stand under.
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
  // Each tab reads as status plus count. `rankOf` gives OPEN 0, ON_HOLD 2 and CLOSED 3; the
  // unknown BLOCKED gets 3 - 0.5 = 2.5 and so lands right before CLOSED. The five tasks counted
  // here are the six entries without the one whose status is null.
  expect(names()).toEqual(['OPEN2', 'ON_HOLD1', 'BLOCKED1', 'CLOSED1']);
  await page.rerender(list('task 2'));
  // Read without waiting, as the search works on tasks that are already loaded. It also ignores
  // case: "task 2" finds "Task 2".
  expect(names()).toEqual(['BLOCKED1']);
  await expect.element(page.getByRole('link')).toHaveAttribute('href', '/merge-dev/a/task/2');
});

const dataSource = { selectedLinkedAccountId: 'a', selectedCollectionId: 'p' };

/** The widget over a system whose lists answer as given, by the end of their path. */
function showTasks(answers: Record<'ticketing' | 'collections', () => Response>) {
  const supportedFeatures = [{ name: 'Task Management', enabled: true }];
  const accounts = [{ accountId: 'a', integration: 'Board', supportedFeatures }];
  asked.mockImplementation(async (input) => {
    const path = new URL((input as Request).url).pathname;
    if (path.endsWith('/discover')) return json({ entries: accounts });
    // Any path other than discovery and the ticket list counts as collections. The answers are
    // functions because the body of a `Response` can be read only once, so each request needs a
    // new one.
    return answers[path.endsWith('/ticketing') ? 'ticketing' : 'collections']();
  });
  return render(<UserTasks dataSource={dataSource} isInEditor={false} />, { wrapper: AppQueryProvider });
}

test('a list that cannot be refreshed stays, and says so', async () => {
  // Used up in order: the first load gets the task, the refresh gets the failure.
  const replies = [() => json({ entries: [{ id: '1', name: 'Seal', status: 'OPEN' }] }), () => json({}, 500)];
  const screen = await showTasks({
    ticketing: () => replies.shift()?.() as Response,
    collections: () => json({ entries: [] }),
  });
  await expect.element(screen.getByText('Seal')).toBeVisible();
  await screen.getByRole('button', { name: /refresh-tasks/ }).click();
  // Marks the moment when the failure has arrived. Only after it does the next check show that the
  // task has outlasted the refresh.
  await vi.waitFor(() => expect(showGrowl).toHaveBeenCalled());
  await expect.element(screen.getByText('Seal')).toBeVisible();
});

test('after a failure another try brings the name of the project, too', async () => {
  let isDown = true;
  // Reads `isDown` when a request comes in, not when the answer is set up, so flipping the flag
  // later is enough to bring the system back.
  const answer = (entry: object) => () => (isDown ? json({}, 500) : json({ entries: [entry] }));
  const screen = await showTasks({
    ticketing: answer({ id: '1', name: 'Seal', status: 'OPEN' }),
    collections: answer({ id: 'p', name: 'Hall 2' }),
  });
  const info = screen.getByText(/data-source-information/);
  await expect.element(info).toHaveTextContent(/error/);
  isDown = false;
  // A single press has to repeat both failed requests, the tasks and the name of the project.
  await screen.getByRole('button', { name: 'error.page.button' }).click();
  await expect.element(screen.getByText('Seal')).toBeVisible();
  await expect.element(info).not.toHaveTextContent(/error|loading/);
});

/**
 * Nests the statuses where the metadata of a ticket lists them. The parameter is `unknown` so that
 * a test can also pass something that is no list.
 */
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
  // The status that the ticket already has is not offered.
  await expect.element(page.getByRole('button', { name: /OPEN/ })).not.toBeInTheDocument();
  await done.click();
  await expect.element(page.getByRole('alert')).toBeVisible();
  expect(onClose).not.toHaveBeenCalled();
  // After the refusal the keyboard still stands on the pressed button, ready for another try.
  await expect.element(done).toHaveFocus();
  isRefused = false;
  await done.click();
  // Once over both attempts: the refused one must not have closed the dialog.
  await vi.waitFor(() => expect(onClose).toHaveBeenCalledOnce());
});

// Each row is spread into arguments, so the cases are a list, an empty list and the bare string
// "OPEN". In the first, OPEN is the current status and BLOCKED is not among `TICKET_STATUSES`.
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
