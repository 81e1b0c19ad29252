/*
 * Runs the account settings in a browser and checks above all what they do when a request is slow
 * or fails. Spies on the API objects stand in for the requests, some of them with a `Deferred`
 * that leaves the moment of the answer to the test. Each test begins with the session and flags
 * set in `beforeEach`, and finds its elements by role or by text key.
 */
import type { ReactNode } from 'react';
import { beforeEach, expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import { api } from '@/api/legacy/client';
import * as signOut from '@/api/legacy/sign-out';
import { appQueryClient } from '@/api/query/client';
import { IntegrationsApi } from '@/api/service/integrations';
import { UsersApi } from '@/api/service/users';
import { AuthMgr } from '@/auth/session/AuthMgr';
import type { UserConfig } from '@/auth/session/types';
import { Deferred } from '@/core/deferred';
import { FlagMgr } from '@/core/flags';
import { AppStorage } from '@/core/storage';
import { AppProviders } from '@/design/shared/AppProviders';
import { AccountLists } from './AccountLists';
import { ConnectedAccountsSection } from './accounts/ConnectedAccounts';
import { deleteAccount } from './deleteAccount';
import { TrackingSwitch } from './TrackingSwitch';

// With `spy` the module keeps its real code but its exports become mockable; in a browser the
// namespace of a module is sealed, so `vi.spyOn` alone would fail on it.
vi.mock(import('@/api/legacy/sign-out'), { spy: true });

// Spies and cached answers outlive a test, so both are cleared before the next one sets its own.
beforeEach(() => {
  vi.restoreAllMocks();
  appQueryClient.clear();
  AuthMgr.setSessionInfo({
    user: { id: 'u1', config: {} },
    plugins: { total: 1, data: [{ id: 'chat' }] },
  });
  FlagMgr.useDeployedFlags = false;
  for (const flag of ['CHAT', 'ANALYTICS_OPT_OUT']) FlagMgr.addUserFlag(flag);
});

const show = (children: ReactNode) => render(<AppProviders>{children}</AppProviders>);

test('the tracking choice is saved once at a time, and a failure takes it back', async () => {
  // Stays open until the test rejects it, so both clicks fall within one save.
  const reply = new Deferred<[UserConfig]>();
  const save = vi.spyOn(api, 'updateUserConfig').mockReturnValue(reply as never);
  const screen = await show(<TrackingSwitch />);
  const toggle = screen.getByRole('switch');
  // The second click has to meet a disabled switch. If it got through, a second call with
  // `preventTracking: false` would be recorded.
  await userEvent.dblClick(toggle);
  await expect.element(toggle).toHaveAttribute('aria-checked', 'false');
  expect(save.mock.calls).toEqual([[{ preventTracking: true }]]);
  // The failed save changes nothing in the session, which still allows tracking, so the switch
  // returns to on.
  reply.reject({ type: 'req-abort-by-user' } as never);
  await expect.element(toggle).toHaveAttribute('aria-checked', 'true');
});

test('without an answer about the chat the account still has its other rows', async () => {
  vi.spyOn(api, 'getPluginInstallations').mockReturnValue(new Deferred().reject(null) as never);
  const screen = await show(<AccountLists />);
  await expect.element(screen.getByText('settings.account.logout')).toBeVisible();
  await expect.element(screen.getByText('settings.account.delete')).toBeVisible();
  // A chat switch shown despite the missing answer would raise this count.
  expect(screen.getByRole('switch').elements()).toHaveLength(1);
});

test('an account is deleted by the typed word alone, and after a failure at the next try', async () => {
  // The first call fails and later ones succeed, which lets one test cover the failure and the
  // next try.
  const remove = vi
    .spyOn(UsersApi.prototype, 'deleteUser')
    .mockRejectedValueOnce({ type: 'req-abort-by-user' })
    .mockResolvedValue(null);
  const leave = vi.spyOn(signOut, 'performLogout').mockReturnValue();
  deleteAccount();
  const field = page.getByRole('textbox');
  const confirm = page.getByRole('button', { name: 'settings.account.delete.ok' });
  // Differs from the right word in its capital S alone, so this also checks that case counts.
  await field.fill('Settings.account.delete.placeholder');
  await confirm.click();
  expect(remove).not.toHaveBeenCalled();
  await field.fill('settings.account.delete.placeholder');
  await confirm.click();
  // The button is enabled again once the failed attempt is over; clicking earlier could miss the
  // second try.
  await expect.element(confirm).toBeEnabled();
  expect(leave).not.toHaveBeenCalled();
  await confirm.click();
  await vi.waitFor(() => expect(leave).toHaveBeenCalledWith(true, null));
  // The dialog was opened by a plain call and not through `render`, so the test closes it itself.
  await page.getByRole('button', { name: 'settings.account.delete.cancel' }).click();
});

test('a sign-in to an outside system that does not begin is told, and greets nobody later', async () => {
  vi.spyOn(IntegrationsApi.prototype, 'getIntegrations').mockResolvedValue({
    data: [{ id: 'box', target: 'box' }],
  });
  vi.spyOn(IntegrationsApi.prototype, 'createLoginUrl').mockRejectedValue(new Error('offline'));
  const screen = await show(<ConnectedAccountsSection />);
  await screen.getByText('settings.account.connected-accounts.sign-in.button.label').click();
  await expect
    .element(page.getByText('settings.account.connected-accounts.detail.login.error'))
    .toBeVisible();
  // The row stores a mark under the target before it signs in. Were it still there, the next view
  // with credentials would announce a success.
  expect(AppStorage.getItem('box')).toBeNull();
});
