/*
 * Runs the publish and delete dialogs in a browser page, with the API calls replaced by spies that
 * return settled Deferred objects. Each test opens a dialog and works its controls as a user
 * would. The checks then look at the requests sent, the calls of onDone or the text that shows.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { page } from 'vitest/browser';
import { api } from '@/api/legacy/operations';
import { Deferred } from '@/core/deferred';
import { i18n } from '@/core/i18n';
import { deletePosts, publishPosts } from './postLists';

// A dialog left open would still match the selectors of the next test, so the body is emptied; the
// spies on the shared api object go with it.
afterEach(() => {
  document.body.replaceChildren();
  vi.restoreAllMocks();
});

const press = () => document.querySelector<HTMLButtonElement>('.dialog.show .ok-button')?.click();
const ok = () => new Deferred().resolve({}) as unknown as ReturnType<typeof api.updateArticle>;
const failed = (type: string) =>
  new Deferred().reject({ type }) as unknown as ReturnType<typeof api.updateArticle>;

test('a further try publishes only what has failed, so that nobody is told twice', async () => {
  const send = vi
    .spyOn(api, 'updateArticle')
    .mockImplementation((id) => (id === 'b' ? failed('down') : ok()));
  const onDone = vi.fn();
  // Two of the three are drafts, which calls for the text key without a suffix and the numbers 2
  // and 3.
  const posts = [{ id: 'a' }, { id: 'b' }, { id: 'c', published: 'yesterday' }];
  publishPosts(posts, { notificationChannelsAllowed: ['push', 'email'] }, onDone);
  expect(document.querySelector('.dialog p')?.textContent).toBe(i18n.get('posts.publish.text', [2, 3]));
  press();
  const body = { published: true, notificationChannels: 'push, email' };
  await vi.waitFor(() => expect(document.querySelector('.dialog .ok-button[disabled]')).toBeNull());
  expect(send.mock.calls).toEqual([
    ['a', body],
    ['b', body],
  ]);
  expect(onDone).not.toHaveBeenCalled();
  // Forgets the calls of the first attempt, so that the check below sees the second one alone: b
  // without a.
  send.mockReset().mockImplementation(ok);
  press();
  await vi.waitFor(() => expect(onDone).toHaveBeenCalledOnce());
  expect(send.mock.calls).toEqual([['b', body]]);
});

test('who chooses to tell nobody reads no promise that readers are told', async () => {
  publishPosts([{ id: 'a' }], { notificationChannelsAllowed: ['push'] });
  const hint = page.getByText(i18n.get('posts.publish.text.notify'), { exact: true });
  await expect.element(hint).toBeVisible();
  await page.getByRole('switch').click();
  await expect.element(hint).not.toBeVisible();
});

test('a post that somebody else has deleted is deleted', async () => {
  // This rejection counts as a success. The check for a call without arguments matters, since
  // deletePosts would hand an error to the same callback.
  vi.spyOn(api, 'deleteArticle').mockImplementation(() => failed('NotFoundException'));
  const onDone = vi.fn();
  deletePosts([{ id: 'a' }], onDone);
  press();
  await vi.waitFor(() => expect(onDone).toHaveBeenCalledExactlyOnceWith());
});
