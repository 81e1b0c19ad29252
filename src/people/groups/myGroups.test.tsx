/*
 * Checks joining in a real browser against mocked calls. The first test drives the whole page from
 * the session's groups through a join to the reloaded lists, the second drives a single card
 * through a failure and a new try. The spies stand at module level and are given their answers
 * inside each test, so the reset before each test has to come first.
 */
import { QueryClient, QueryClientProvider } from '@tanstack/react-query';
import type { ReactNode } from 'react';
import { beforeEach, expect, test, vi } from 'vitest';
import { render } from 'vitest-browser-react';
import { UsersApi } from '@/api/service/users';
import { AppApiClient } from '@/api/typed/client';
import { AuthMgr } from '@/auth/session/AuthMgr';
import { AppThemeScope } from '@/design/shared/theme';
import { GroupCard } from './GroupCard';
import { MyGroupsPage } from './MyGroupsPage';

/**
 * With false as second argument, the group should appear in neither region, even for a member.
 */
const group = (id: string, showInOverview = true) => ({
  id,
  name: `Group ${id}`,
  config: { showInOverview },
});

const { groups } = AppApiClient;
const list = vi.spyOn(groups, 'list');
const join = vi.spyOn(groups, 'joinGroup');
const getUser = vi.spyOn(UsersApi.prototype, 'getUser');

// Answers queued with the Once variants would otherwise leak into the next test. The signed-in
// user starts as a member of "a" and "hidden".
beforeEach(() => {
  vi.resetAllMocks();
  AuthMgr.setSessionInfo({ user: { id: 'u', groupIDs: ['a', 'hidden'] } });
});

/**
 * A fresh client for each render keeps cached lists from crossing tests. Without retries, a
 * rejected call counts as failed at once.
 */
const show = (children: ReactNode) =>
  render(
    <AppThemeScope>
      <QueryClientProvider client={new QueryClient({ defaultOptions: { queries: { retry: false } } })}>
        {children}
      </QueryClientProvider>
    </AppThemeScope>,
  );

test('a group moves to the joined ones after joining', async () => {
  list.mockResolvedValue({ data: [group('a'), group('b'), group('c'), group('hidden', false)] });
  // The session knows the groups as long as the record is missing.
  getUser.mockRejectedValueOnce(new Error('offline')).mockResolvedValue({ id: 'u', groupIDs: ['a', 'b'] });
  join.mockResolvedValue();
  const screen = await show(<MyGroupsPage />);
  const countOf = (name: string) =>
    screen.getByRole('region', { name }).getByRole('article').elements().length;
  // Of four groups, "b" and "c" are open to join and "a" is joined; "hidden" counts nowhere
  // although the session lists it.
  await vi.waitFor(() => {
    expect(countOf('my-groups.available-groups')).toBe(2);
    expect(countOf('my-groups.my-groups')).toBe(1);
  });

  await screen.getByRole('article', { name: 'Group b' }).getByRole('button').click();
  expect(join).toHaveBeenCalledWith('b', 'u');
  await expect.element(screen.getByText('my-groups.you-joined')).toBeVisible();
  // The lists are reloaded only after a delay, so this waits up to four seconds, longer than the
  // default.
  await vi.waitFor(() => expect(countOf('my-groups.my-groups')).toBe(2), 4000);
  expect(screen.getByText('my-groups.you-joined').elements()).toHaveLength(0);
  // The keyboard goes on from there.
  await expect.element(screen.getByRole('article', { name: 'Group b' }).getByRole('button')).toHaveFocus();
});

test('a group that could not be joined can be tried again', async () => {
  // The second promise never settles, which holds the button in its pending state long enough to
  // look at it.
  join.mockRejectedValueOnce(new Error('offline')).mockReturnValue(new Promise(() => {}));
  const screen = await show(<GroupCard group={group('b')} isJoined={false} />);
  const button = screen.getByRole('button', { name: 'my-groups.join' });
  await button.click();
  await expect.element(screen.getByRole('alert')).toHaveTextContent('my-groups.join-error');
  await button.click();
  await expect.element(button).toBeDisabled();
  expect(screen.getByRole('alert').elements()).toHaveLength(0);
});
