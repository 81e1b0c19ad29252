/*
 * Checks when a quick link counts as active, and how the store copes with failed and overtaken
 * requests. The tests share the one store of the module, so order matters: the failure test needs
 * a store that has not loaded before.
 */
import { expect, test, vi } from 'vitest';
import { answerWith, json } from '@/api/test-surroundings';
import { MenuStore } from '../menu/MenuStore';
import { QuicklinksStore } from './QuicklinksStore';
import { isActiveQuicklink } from './quicklinks';

test.each([
  ['the id of the link', 'q1', true],
  ['the menu item that it leads to', 'abc', true],
  ['another menu item', 'xyz', false],
  ['none', undefined, false],
])('a quick link is active for %s', (_name, key, isActive) => {
  expect(isActiveQuicklink(key, { id: 'q1', link: '/content/page/abc' })).toBe(isActive);
});

test('after a failed first load the next change of the menu brings the quick links', async () => {
  const changed = vi.fn();
  QuicklinksStore.on('quicklinksChanged', changed);
  answerWith(new Response('', { status: 500 }), json({ data: [{ id: 'a' }] }));
  await expect(QuicklinksStore.fetchQuicklinks()).rejects.toThrow();
  // Forces a second request. Only requests after the first emit the event, so a single call is
  // expected.
  MenuStore.emit('menuChanged');
  await vi.waitFor(() => expect(changed).toHaveBeenCalledOnce());
  expect(QuicklinksStore.getQuicklinks()?.map(({ id }) => id)).toEqual(['a']);
});

test('a late answer does not replace a newer one', async () => {
  // Lets the test decide when the first reply arrives; the promise below puts its resolver here.
  let answerFirst = (_reply: Response) => {};
  vi.spyOn(window, 'fetch')
    .mockReturnValueOnce(
      new Promise((resolve) => {
        answerFirst = resolve;
      }),
    )
    .mockResolvedValueOnce(json({ data: [{ id: 'new' }] }));
  const first = QuicklinksStore.fetchQuicklinks(true);
  // The first request has to take the pending reply before the second one starts, or the two
  // replies could change places.
  await vi.waitFor(() => expect(window.fetch).toHaveBeenCalled());
  await QuicklinksStore.fetchQuicklinks(true);
  answerFirst(json({ data: [{ id: 'old' }] }));
  await first;
  expect(QuicklinksStore.getQuicklinks()?.map(({ id }) => id)).toEqual(['new']);
});
