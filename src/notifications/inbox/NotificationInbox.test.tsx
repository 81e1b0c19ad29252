import { expect, test, vi } from 'vitest';
import { render } from 'vitest-browser-react';
import { AppQueryProvider } from '@/api/query/client';
import { type NotificationEntry, notificationsApi } from '../NotificationsApi';
import { notificationsMgr } from '../notificationsMgr';
import { NotificationInbox } from './NotificationInbox';

const moment = new Date().toISOString();
const entry = (id: string, content: NotificationEntry['content']): NotificationEntry => ({
  id,
  createdAt: moment,
  updatedAt: moment,
  content: { caption: { en_US: id }, ...content },
});

test('who opens the inbox before anything has come can ask again, and gets a sign for each missing picture', async () => {
  const receipt = vi.spyOn(notificationsApi, 'markAsRead').mockResolvedValue(null);
  const inbox = vi.spyOn(notificationsApi, 'inbox').mockRejectedValueOnce(new TypeError('lost'));
  inbox.mockResolvedValue({
    data: [
      entry('gone', { image: { en_US: { type: 'image', href: 'data:image/png,none' } } }),
      entry('empty', { image: { en_US: { type: 'image' } }, icon: { en_US: { type: 'image' } } }),
      entry('blank', { image: { en_US: { type: 'font' } }, link: 'javascript:document.body.remove()' }),
    ],
  });
  const { getByRole, container, unmount } = await render(
    <AppQueryProvider>
      <NotificationInbox isMobile={false} native={false} />
    </AppQueryProvider>,
  );
  await getByRole('button', { name: 'feed.error.reload' }).click();
  await expect.element(getByRole('link', { name: 'empty' })).toBeVisible();
  await vi.waitFor(() => expect(container.querySelectorAll('.glyph-picture')).toHaveLength(3));
  expect(container.querySelectorAll('img')).toHaveLength(0);

  await getByRole('link', { name: 'blank' }).click();
  expect(receipt).toHaveBeenCalledWith('blank');
  await expect.element(getByRole('link', { name: 'empty' })).toBeVisible();

  // Nobody looks any more: what comes next takes its place in the list by itself.
  await unmount();
  expect(notificationsMgr.isInboxActive).toBe(false);
});
