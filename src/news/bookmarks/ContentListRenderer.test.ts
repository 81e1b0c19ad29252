/*
 * Checks `ContentListRenderer` and the rows of posts through the DOM they build: repeated and
 * missing posts, the ends of the list, the text of an empty one, and the title, address and class
 * of each kind of post. The lists get no parent, so rows are read from `wrapper`. All tests but
 * the last draw synchronously and can look right after `render`; the last draws frame by frame and
 * has to wait.
 */
import { expect, test } from 'vitest';
import type { PostRecord } from '../model/records';
import { ContentListRenderer } from './ContentListRenderer';

/**
 * The teaser of 400 characters is longer than any of the preview limits, which are 100, 200 and
 * 300.
 */
const post = (id: string, fields: object = {}) => ({
  id,
  contents: { en_US: { title: `Title ${id}`, teaser: 'x'.repeat(400) } },
  ...fields,
});
/**
 * Without a target it is the bookmark of a post that no longer exists, which gets no row.
 */
const bookmark = (id: string, target?: object) => ({
  id: `b-${id}`,
  targetID: id,
  targetType: 'post',
  target: target as PostRecord,
});
const channel = (contentType: string) => ({ channel: { id: 'c', contentType } });

const createList = (options: object = {}) =>
  new ContentListRenderer({ type: 'posts', useSynchronousRendering: true, ...options });
const rowsOf = ({ wrapper }: ContentListRenderer) => [...(wrapper?.querySelectorAll('li') ?? [])];

test('each post stands once, at its first place; the ends of the list are marked', () => {
  const list = createList();
  list.render({
    data: [bookmark('1', post('1')), bookmark('2'), bookmark('1', post('1'))],
    total: 5,
    limit: 3,
  });
  // The offset counts the three entries received, not the single row drawn from them. 5 in total
  // is more than 3, and 3 entries are not fewer than the limit of 3, so the end is not reached.
  expect([list.getOffset(), list.hasMore(), list.isEOF]).toEqual([3, true, false]);
  list.render({ data: [bookmark('3', post('3')), bookmark('1', post('1'))], total: 5, limit: 3 });
  expect(
    rowsOf(list).map(({ dataset, className }) => [dataset.postId, /first|last/.exec(className)?.[0]]),
  ).toEqual([
    ['1', 'first'],
    ['3', 'last'],
  ]);
  // Two more entries bring the offset to 5 of 5, and 2 is below the limit of 3: both signs now
  // tell the end.
  expect([list.hasMore(), list.isEOF]).toEqual([false, true]);
});

test.each([
  ['no reply', undefined],
  ['an empty reply', { data: [], total: 0 }],
  ['bookmarks of posts that are gone', { data: [bookmark('1')], total: 1 }],
])('%s leaves the text of an empty list', (_case, reply) => {
  // The first two replies are turned away at the start of `render`; the third goes through the
  // drawing and turns out to have no row.
  const list = createList({ blankslate: 'Nothing here' });
  list.render(reply);
  expect(list.wrapper?.textContent).toBe('Nothing here');
  list.render({ data: [post('1')], total: 1 });
  expect(list.wrapper?.querySelector('.blank-slate')).toBeNull();
});

test.each([
  [{}, 'Title 1', '/content/news/post/1', 'post-type-articles'],
  [channel('pictures'), 'Title 1', '/content/news/picture/1', 'post-type-pictures'],
  [
    { ...channel('updates'), author: { id: 'u', firstName: 'Lena' } },
    'Lena',
    '/content/news/update/1',
    'post-type-updates',
  ],
  [{ ...channel('updates'), authorID: 'u' }, 'user.deleted', '/content/news/update/1', 'no-image'],
  [{ ...channel('updates'), source: { type: 'demo' } }, 'user.demo', '/content/news/update/1', 'no-image'],
  [
    { ...channel('updates'), source: { name: 'Wire' } },
    'Wire',
    '/content/news/update/1',
    'post-type-updates',
  ],
  [channel('updates'), 'app.title', '/content/news/update/1', 'no-image'],
])('a post with %j is called %s', (fields, title, address, className) => {
  // Expected titles such as "user.deleted" are text keys, so these cases rely on `i18n.get`
  // answering with the key itself.
  const list = createList();
  list.render({ data: [post('1', fields)], total: 1 });
  const [row] = rowsOf(list);
  const link = row?.querySelector('a');
  expect([link?.textContent, link?.getAttribute('href')]).toEqual([title, address]);
  expect(row?.className).toContain(className);
});

test('a list that is emptied while it draws forgets the rest', async () => {
  const list = createList({ useSynchronousRendering: false });
  list.render({ data: [post('1'), post('2')], total: 2 });
  // The first row has been made by now but waits for its frame, so it must not appear afterwards.
  list.empty();
  list.render({ data: [post('3')], total: 1 });
  await expect.poll(() => rowsOf(list).map(({ dataset }) => dataset.postId)).toEqual(['3']);
  // One more frame gives a late row of the first drawing the chance to show up.
  await new Promise(requestAnimationFrame);
  expect(rowsOf(list)).toHaveLength(1);
});
