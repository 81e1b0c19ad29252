/*
 * Runs the inbox in a browser with the real store, and replaces just the calls of the API and the
 * navigation. The store is one object for all tests here, so entries stay in it from one test to
 * the next. The first test needs it as it is before anything has loaded; the later ones put in
 * their own entries before they open the inbox.
 */
import { expect, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import { AppQueryProvider } from '@/api/query/client';
import { PostReferrerMgr } from '@/core/referrer';
import { NavigationMgr } from '@/navigation/NavigationMgr';
import { type NotificationEntry, notificationsApi } from '../NotificationsApi';
import { notificationsMgr } from '../notificationsMgr';
import { NotificationInbox } from './NotificationInbox';

const moment = new Date().toISOString();
/**
 * The id doubles as caption, which gives the link the name that the tests look for. `content` is
 * spread last and can replace it.
 */
const entry = (id: string, content: NotificationEntry['content']): NotificationEntry => ({
  id,
  createdAt: moment,
  updatedAt: moment,
  content: { caption: { en_US: id }, ...content },
});

const openInbox = () =>
  render(
    <AppQueryProvider>
      <NotificationInbox />
    </AppQueryProvider>,
  );

test('who opens the inbox before anything has come can ask again, and gets a sign for each missing picture', async () => {
  const receipt = vi.spyOn(notificationsApi, 'markAsRead').mockResolvedValue(null);
  // The rejection is used up by the first load, which leaves the store uninitialized and brings up
  // the button to reload. Later calls get the three entries below.
  const inbox = vi.spyOn(notificationsApi, 'inbox').mockRejectedValueOnce(new TypeError('lost'));
  inbox.mockResolvedValue({
    data: [
      entry('gone', { image: { en_US: { type: 'image', href: 'data:image/png,none' } } }),
      entry('empty', { image: { en_US: { type: 'image' } }, icon: { en_US: { type: 'image' } } }),
      entry('blank', { image: { en_US: { type: 'font' } }, link: 'javascript:document.body.remove()' }),
    ],
  });
  const { getByRole, container, unmount } = await openInbox();
  await getByRole('button', { name: 'feed.error.reload' }).click();
  await expect.element(getByRole('link', { name: 'empty' })).toBeVisible();
  // One sign per entry: `gone` fails to load and falls back, `empty` has no address, `blank` has a
  // font but no character. The small icon of `empty` has no fallback and adds none. The wait is
  // for the error of `gone`, which comes later.
  await vi.waitFor(() => expect(container.querySelectorAll('.glyph-picture')).toHaveLength(3));
  expect(container.querySelectorAll('img')).toHaveLength(0);

  await getByRole('link', { name: 'blank' }).click();
  expect(receipt).toHaveBeenCalledWith('blank');
  // Had the script in the link run, the body would be gone, and this entry with it.
  await expect.element(getByRole('link', { name: 'empty' })).toBeVisible();

  // Nobody looks any more: what comes next takes its place in the list by itself.
  await unmount();
  expect(notificationsMgr.isInboxActive).toBe(false);
});

test('a post that is opened from the inbox counts as opened from there', async () => {
  const goTo = vi.spyOn(NavigationMgr, 'goTo').mockReturnValue();
  notificationsMgr.setEntries([entry('post', { link: '/content/news/post/1' })]);
  const { getByRole } = await openInbox();
  await getByRole('link', { name: 'post' }).click();
  // The path has no `comments` segment, so `linkOf` adds the source for the notification center to
  // the query.
  expect(goTo.mock.calls[0]?.[0]).toMatch(/^\/content\/news\/post\/1\?.*notificationCenter/);
  expect(PostReferrerMgr.postReferrer).toBe('notificationCenter');
});

test('what has come meanwhile shows on request, and the keyboard goes on in the list', async () => {
  const known = entry('known', {});
  notificationsMgr.setEntries([known]);
  const { getByRole } = await openInbox();
  // Times are compared as texts, and '2999' comes after the current time in `moment`, which makes
  // this entry the newer one.
  const news = { ...entry('news', {}), updatedAt: '2999' };
  vi.spyOn(notificationsApi, 'inbox').mockResolvedValue({ data: [news, known] });
  // Set after the inbox is drawn, so the button can learn of it only through the store's
  // `pendingUpdates` event.
  notificationsMgr.hasPendingNewEntries = true;
  const button = getByRole('button', { name: 'notifications.inbox.notify-new' });
  await expect.element(button).toBeVisible();
  // The button hides once it is pressed and cannot keep the focus, which `showNew` then moves to
  // the first row.
  (button.element() as HTMLElement).focus();
  await userEvent.keyboard('{Enter}');
  await expect.element(getByRole('link', { name: 'news' })).toBeVisible();
  expect(document.activeElement?.closest('#notificationList')).not.toBeNull();
});

test('older entries that do not come are asked for again at the end of the list', async () => {
  let isLost = true;
  vi.spyOn(notificationsApi, 'inbox').mockImplementation(async ({ cursor }) => {
    if (!cursor) return { data: [entry('new', {})], cursor: '1' };
    if (isLost) throw new TypeError('lost');
    return { data: [entry('old', {})] };
  });
  // An inbox loads by itself only while the store is not initialized, so the first page is fetched
  // here.
  await notificationsMgr.reload(true);
  const { getByRole } = await openInbox();
  const retry = getByRole('button', { name: 'feed.error.reload' });
  await expect.element(retry).toBeVisible();
  isLost = false;
  await retry.click();
  await expect.element(getByRole('link', { name: 'old' })).toBeVisible();
  // The second page has no cursor, so `hasMore` turns false and the end of the list goes, together
  // with its button.
  await expect.element(retry).not.toBeInTheDocument();
});
