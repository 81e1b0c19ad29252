import { expect, test, vi } from 'vitest';
import { render } from 'vitest-browser-react';
import { notificationsApi } from '../NotificationsApi';
import { notificationSettingsMgr } from './notificationSettingsMgr';
import { SettingsSections } from './SettingsSections';

test('a switch shows what is in force, also after a refused change', async () => {
  const send = vi.spyOn(notificationsApi, 'updateSettings').mockResolvedValue(null);
  const load = vi.spyOn(notificationsApi, 'getSettings');
  load.mockResolvedValue({
    types: { post: { channels: { push: { enabled: true }, email: { enabled: true } } } },
  });
  await notificationSettingsMgr.getNotificationSettings();
  const switches = [{ channel: 'email', enabled: true }];
  const { getByRole } = await render(
    <SettingsSections sections={[{ id: 'posts', type: 'post', switches }]} />,
  );
  const email = getByRole('switch');

  await email.click();
  expect(send).toHaveBeenLastCalledWith('post', 'email', false);
  await expect.element(email).not.toBeChecked();
  send.mockRejectedValue({ type: 'refused' });
  await email.click();
  await expect.element(email).not.toBeChecked();
  expect(send).toHaveBeenCalledTimes(2);

  // The next time that the page opens it knows all this by itself.
  const { types } = await notificationSettingsMgr.getNotificationSettings();
  expect(types?.post?.channels).toEqual({ push: { enabled: true }, email: { enabled: false } });
  expect(load).toHaveBeenCalledOnce();
});

test('of two quick orders the last one is in force, however long the first takes', async () => {
  const first = Promise.withResolvers<unknown>();
  const send = vi.spyOn(notificationsApi, 'updateSettings').mockReturnValueOnce(first.promise);
  send.mockResolvedValue(null);
  const off = notificationSettingsMgr.updateNotificationSettings('post', 'push', false);
  const on = notificationSettingsMgr.updateNotificationSettings('post', 'push', true);
  await new Promise((done) => setTimeout(done));
  first.resolve(null);
  await Promise.all([off, on]);
  expect(send.mock.calls.map(([, , enabled]) => enabled).slice(-2)).toEqual([false, true]);
  expect(notificationSettingsMgr.isEnabled('post', 'push')).toBe(true);
});
