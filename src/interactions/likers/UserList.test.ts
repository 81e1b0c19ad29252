/*
 * Opens the real list of people as a dialog over a replaced API call and follows which offsets it
 * asks for. The replies are deferreds that a test resolves late, at once or not at all, to play
 * slow, short and failing pages. The last test checks on its own when the scroll watcher reports
 * the end.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { page } from 'vitest/browser';
import { api } from '@/api/legacy/operations';
import '@/auth/session/AuthMgr';
import { Deferred } from '@/core/deferred';
import { i18n } from '@/core/i18n';
import { ScrollWatcher } from './ScrollWatcher';
import { UserList } from './UserList';

let list: UserList;

beforeEach(() => {
  vi.spyOn(i18n, 'get').mockImplementation((key: string) => key);
  list = new UserList();
});

afterEach(() => {
  // Real timers return first, so that fake ones do not reach into the cleanup or the next test.
  vi.useRealTimers();
  list.dispose();
  for (const element of document.querySelectorAll('.dialog, .growl')) element.remove();
  vi.restoreAllMocks();
});

/** People by their number; the third has left the company. A like that comes after the first page moves the others. */
const people = (offset: number, count: number) =>
  Array.from({ length: Math.max(0, Math.min(20, count - offset)) }, (_, index) => {
    // Offset 0 gives the numbers 0 to 19 and offset 20 gives 19 to 38, so `u19` comes twice.
    // Offset 40 goes on with 39.
    const number = index + (offset && offset - 1);
    return { user: number === 2 ? null : { id: `u${number}`, firstName: 'Ada' } };
  });

/** Notes from where on people are asked for. */
function answer(reply: (offset: number) => Deferred): number[] {
  // Handed out before any call and filled as calls come in, so a test can read it at any time.
  const offsets: number[] = [];
  vi.spyOn(api, 'getPostLikes').mockImplementation(((_id: string, { offset }: { offset: number }) => {
    offsets.push(offset);
    return reply(offset);
  }) as unknown as typeof api.getPostLikes);
  return offsets;
}

const items = () => document.querySelectorAll('.user-list-item');

test('people fill the dialog, and the rest comes with scrolling', async () => {
  const offsets = answer((offset) => {
    const page = new Deferred();
    // Long enough for somebody to go on scrolling.
    setTimeout(() => page.resolve({ data: people(offset, 65), total: 65 }), 150);
    return page;
  });
  await list.show({ postID: 'p1', type: 'likes' });
  await vi.waitFor(() => expect(items()).toHaveLength(20));
  // The third entry has no user, so it is a plain `span` instead of a link.
  expect([items()[1]?.getAttribute('href'), items()[2]?.localName]).toEqual(['/profile/u1', 'span']);
  const box = document.querySelector('.dialog') as HTMLElement;
  // As the styles of the app have it.
  box.style.cssText = 'height: 400px; overflow: auto';
  let steps = 0;
  await vi.waitFor(
    () => {
      // Setting the same position again would fire no scroll event, so every other step goes 20 px
      // back up.
      box.scrollTop = steps++ % 2 ? box.scrollTop - 20 : box.scrollHeight;
      // 65 entries less the repeated `u19`.
      expect(items()).toHaveLength(64);
    },
    { timeout: 20_000 },
  );
  expect(offsets).toEqual([0, 20, 40, 60]);
});

test.each([
  ['a total that counts hidden people does not keep the list asking', false, [0, 4]],
  ['a closed list asks for nothing more', true, [0]],
])('%s', async (_what, isClosed, expected) => {
  // The second call starts at offset 4 and gets an empty page, which ends the asking although 4 is
  // still below 9.
  const offsets = answer((offset) => new Deferred().resolve({ data: people(offset, 4), total: 9 }));
  vi.useFakeTimers();
  await list.show({ postID: 'p1', type: 'likes' });
  // Closing comes before the waiting steps run, and they must then do nothing.
  if (isClosed) list.dispose();
  vi.runAllTimers();
  expect(offsets).toEqual(expected);
});

test('when the next people do not come, the others stay, and another try goes on from there', async () => {
  // The offset is noted before the reply is made, so a length of 2 means the second call. The
  // third one, at the same offset, succeeds.
  const offsets = answer((offset) =>
    offset && offsets.length === 2
      ? new Deferred().reject({ type: 'req-abort-bad-connection' })
      : new Deferred().resolve({ data: people(offset, 25), total: 25 }),
  );
  await list.show({ postID: 'p1', type: 'likes' });
  const retry = page.getByRole('button', { name: 'feed.error.reload' });
  await expect.element(retry).toBeVisible();
  expect(items()).toHaveLength(20);
  await retry.click();
  await vi.waitFor(() => expect(items()).toHaveLength(24));
  await expect.element(retry).not.toBeInTheDocument();
  // The failed page did not move the offset on, so 20 is asked for twice.
  expect(offsets).toEqual([0, 20, 20]);
});

test('a list that cannot be loaded says so', async () => {
  answer(() => new Deferred().reject({ type: 'req-abort-bad-connection' }));
  await list.show({ postID: 'p1', type: 'likes' });
  await vi.waitFor(() =>
    expect(document.querySelector('.userList')?.textContent).toBe('userList.likes.error'),
  );
  await vi.waitFor(() => expect(document.querySelector('.growl')?.textContent).toBeTruthy());
});

// 2000 - 600 - 1129 leaves 271 px below the view and 1130 leaves 270, so the end is near from 270
// px on.
test.each([
  [1129, false],
  [1130, true],
])('%i px down in 2000, with 600 in view, the end is near: %s', async (offset, isNear) => {
  const box = document.createElement('div');
  box.style.cssText = 'height: 600px; overflow: auto';
  box.innerHTML = '<div style="height: 2000px">';
  document.body.append(box);
  box.scrollTop = offset;
  const watcher = new ScrollWatcher(box);
  const reached = vi.fn();
  watcher.on('scrollend', reached);
  watcher.check(new Event('scroll'));
  await Promise.resolve();
  expect(reached.mock.calls.length > 0).toBe(isNear);
  box.remove();
});
