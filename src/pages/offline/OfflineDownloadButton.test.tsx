/*
 * Renders the download button against a played iOS shell and checks which writes reach its
 * key-value store. The shell's `answers` and `calls` are shared by the tests, so `beforeEach`
 * resets them together with the stored items. The cases follow a page through saving and removal,
 * the renewal of a changed copy, a failing write and a page whose content is absent.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { render } from 'vitest-browser-react';
import { AuthMgr } from '@/auth/session/AuthMgr';
import { AnalyticsMgr } from '@/core/tracking';
import { bridge } from '@/native/bridge';
import { getOfflinePages } from '@/native/offline-store';
import { OfflineDownloadButton } from './OfflineDownloadButton';
import '@/native/native-bridge';

/**
 * `vi.hoisted` runs before the static imports are evaluated, so the shell stands before the bridge
 * modules load.
 */
const shell = await vi.hoisted(async () =>
  (await import('../../../tests/native-shell')).playNativeShell('ios'),
);
const track = vi.spyOn(AnalyticsMgr, 'trackSimpleEvent').mockImplementation(() => {});
vi.spyOn(AuthMgr, 'getUserId').mockReturnValue('u1');

const KEY = 'offline_page_content_u1_p1';
const show = (pageContent?: string, updated = '2020-01-01T00:00:00Z') =>
  render(<OfflineDownloadButton title="Canteen" pageId="p1" pageContent={pageContent} updated={updated} />);
const writes = () => shell.calls.filter(({ name }) => name === 'CorvantelKVStore.setItem');

// The calls are emptied after the removals, because the last test expects the shell to have
// received none.
beforeEach(async () => {
  shell.answers = {};
  for (const key of [KEY, 'mobile_offline_pages_list_anonymous']) await bridge.removeItem({ key });
  shell.calls.length = 0;
  track.mockClear();
});

test('a page is saved with a press, and removed after a question', async () => {
  const screen = await show('<p>Menu</p>');
  await screen.getByRole('button', { name: 'offline.page-available' }).click();
  const saved = screen.getByRole('button', { name: 'offline.page-downloaded' });
  await expect.element(saved).toBeEnabled();
  expect(await getOfflinePages()).toEqual([{ id: KEY, title: 'Canteen' }]);
  expect(writes().at(-1)?.options).toMatchObject({
    key: KEY,
    value: '<p>Menu</p>',
    handleAssets: true,
    overwriteFiles: true,
  });

  await saved.click();
  await screen.getByRole('button', { name: 'offline.confirm-deletion.remove' }).click();
  await expect.element(screen.getByRole('button', { name: 'offline.page-available' })).toBeEnabled();
  expect(await getOfflinePages()).toEqual([]);
  const event = { contentId: 'p1', contentType: 'page', scope: 'Pages' };
  // Comparing the whole list of calls also proves that a change is tracked once and in this order.
  expect(track.mock.calls).toEqual([
    [{ name: 'OFFLINE_PAGE_ADDED', ...event }],
    [{ name: 'OFFLINE_PAGE_REMOVED', ...event }],
  ]);
});

test('a saved page that has changed is saved again on its own', async () => {
  // Writing through the bridge puts a copy in place without the button; the year 2999 then makes
  // the page newer than that copy.
  await bridge.setItem({ key: KEY, value: 'old' });
  const screen = await show('new', '2999-01-01T00:00:00Z');
  await expect.element(screen.getByTestId('offline.page-downloaded')).toBeEnabled();
  // A renewal passes `false` for the assets, whereas a press passes `true`.
  expect(writes().at(-1)?.options).toMatchObject({ key: KEY, value: 'new', overwriteFiles: false });
  expect(track).not.toHaveBeenCalled();
});

test('a page that cannot be saved stays available', async () => {
  const screen = await show('text');
  shell.answers['CorvantelKVStore.setItem'] = () => {
    throw new Error('The device is full.');
  };
  await screen.getByTestId('offline.page-available').click();
  await expect.element(screen.getByText('offline.download.error')).toBeVisible();
  await expect.element(screen.getByTestId('offline.page-available')).toBeEnabled();
});

test('a page that is still loading cannot be saved', async () => {
  // Without content the component has no key, so its effect returns before it asks the store.
  const screen = await show();
  await expect.element(screen.getByRole('button')).toBeDisabled();
  expect(shell.calls).toEqual([]);
});
