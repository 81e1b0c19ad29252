/*
 * Checks in a browser that a switch shows the value in force when a save succeeds, is refused or
 * is still running. The tests render hand-made switches and replace the API calls, while the real
 * manager runs in between. That manager is one shared instance: restoring the mocks does not reset
 * its settings.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { render } from 'vitest-browser-react';
import { notificationsApi } from '../NotificationsApi';
import { notificationSettingsMgr } from './notificationSettingsMgr';
import { SettingsSections } from './SettingsSections';

afterEach(() => vi.restoreAllMocks());

test('a switch shows what is in force, also after a refused change', async () => {
  const send = vi.spyOn(notificationsApi, 'updateSettings').mockResolvedValue(null);
  const load = vi.spyOn(notificationsApi, 'getSettings');
  load.mockResolvedValue({
    types: { post: { channels: { push: { enabled: true }, email: { enabled: true } } } },
  });
  // The manager must not have loaded before this call, or the count of loads at the end would be
  // 0.
  await notificationSettingsMgr.getNotificationSettings();
  const switches = [{ channel: 'email', enabled: true }];
  const { getByRole } = await render(
    <SettingsSections sections={[{ id: 'posts', type: 'post', switches }]} />,
  );
  const email = getByRole('switch');

  await email.click();
  expect(send).toHaveBeenLastCalledWith('post', 'email', false);
  await expect.element(email).not.toBeChecked();
  // The switch is off by now, so this press tries to turn it on, and the refusal must leave it
  // off.
  send.mockRejectedValue({ type: 'refused' });
  await email.click();
  await expect.element(email).not.toBeChecked();
  // Proves that the second press was sent, and that the switch did not stay off for want of a
  // request.
  expect(send).toHaveBeenCalledTimes(2);

  // The next time that the page opens it knows all this by itself.
  const { types } = await notificationSettingsMgr.getNotificationSettings();
  // Push keeps its value because an update merges one channel into the others.
  expect(types?.post?.channels).toEqual({ push: { enabled: true }, email: { enabled: false } });
  expect(load).toHaveBeenCalledOnce();
});

test('a switch that is pressed again while it saves waits, and shows what is in force', async () => {
  // Settled by hand further down, so that the save is still running during the second and third
  // press.
  const first = Promise.withResolvers<unknown>();
  const send = vi.spyOn(notificationsApi, 'updateSettings').mockReturnValueOnce(first.promise);
  const switches = [{ channel: 'push', enabled: true }];
  const { getByRole } = await render(
    <SettingsSections sections={[{ id: 'posts', type: 'post', switches }]} />,
  );
  const push = getByRole('switch');
  for (let presses = 0; presses < 3; presses++) await push.click();
  expect(send).toHaveBeenCalledOnce();
  first.reject({ type: 'refused' });
  await expect.element(push).not.toHaveAttribute('aria-readonly', 'true');
  await expect.element(push).toBeChecked();
});
