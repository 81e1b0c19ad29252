/*
 * Checks what CommentModel derives from a record (its markup, whether it can be answered, its
 * date) and which menu entries getMenuEntries builds from such a model. The tests make a model
 * from a partial record and compare plain strings or booleans. Flags, the signed-in user and the
 * clock are global, so a test sets those it depends on before it reads the model.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { AuthMgr } from '@/auth/session/AuthMgr';
import { FlagMgr } from '@/core/flags';
import { parseInert } from '@/core/util/dom';
import type { CommentRecord } from '@/news/model/records';
import { CommentModel } from './CommentModel';
import { getMenuEntries } from './commentMenu';

const comment = (record: Partial<CommentRecord>) => new CommentModel({ id: 'c1', ...record });

// Deployed flags outlive a test, and a leftover one would switch later texts to rich mode.
afterEach(() => FlagMgr.setDeployedFlags([]));

// Flags matter only for text that counts as markup: "a <3\nb" takes the plain path even with
// hashtags on, hence its <br>. A null text is read as an empty one, and both end as the space that
// keeps the paragraph open.
test.each([
  [[], '', '&nbsp;'],
  [[], null, '&nbsp;'],
  [[], 'a\nb', 'a<br>b'],
  [[], 'p<q, and q<r', 'p&lt;q, and q&lt;r'],
  [
    [],
    '<img src=x onerror=alert(1)>www.a.example',
    '<a class="clickable link-external" href="http://www.a.example" target="_blank" rel="noopener noreferrer">www.a.example</a>',
  ],
  [[], '<p>a</p><p>b &lt; c</p>', 'a<br>b &lt; c'],
  [[], '<p>a</p><script>b</script><style>c</style>', 'a'],
  [['hashtags'], '', '&nbsp;'],
  [['hashtags'], 'a <3\nb', 'a &lt;3<br>b'],
  [['hashtags'], '<p>a <b>b</b><script>c</script></p>', '<p>a <b>b</b></p>'],
  [
    ['hashtags'],
    '<a href="/content/page">a</a>',
    '<a href="/content/page?utm_source=in-app&amp;utm_medium=comment" class="clickable internal-link">a</a>',
  ],
  [
    ['hashtags'],
    '<a href="https://a.example/">a</a>',
    '<a href="https://a.example/" class="clickable external-link" target="_blank" rel="noreferrer noopener">a</a>',
  ],
  [
    ['hashtags'],
    '<p>See <b>www.a.example</b> &amp; <a href="https://b.example/">www.b.example</a></p>',
    '<p>See <b><a class="clickable link-external external-link" href="http://www.a.example" target="_blank" rel="noopener noreferrer">www.a.example</a></b> &amp; <a href="https://b.example/" class="clickable external-link" target="_blank" rel="noreferrer noopener">www.b.example</a></p>',
  ],
])('with the flags %j the text %j shows as %s', (flags, text, expected) => {
  FlagMgr.setDeployedFlags(flags);
  expect(comment({ text }).content).toBe(expected);
});

test.each([[[]], [['hashtags']]])('with the flags %j the start of a text holds no half tag', (flags) => {
  FlagMgr.setDeployedFlags(flags);
  const text = '<p>ab <a href="https://a.example/">cd</a> ef</p>';
  // Cuts at each position, also inside tags: at 10 the start is "<p>ab <a h", the open "<a h" is
  // dropped, and "ab" remains.
  for (let length = 1; length <= text.length; length++) {
    const { textContent } = parseInert(comment({ text }).getContent(length));
    // Trimming also removes the non-breaking space that stands in for empty content, as at length
    // 1.
    expect('ab cd ef'.startsWith(textContent?.trim() ?? ''), `${length}: ${textContent}`).toBe(true);
  }
});

const link = { href: 'https://a.example/' };
const links = (names: string) => Object.fromEntries(names.split(' ').map((name) => [name, link]));
const OWN = { authorID: 'me' };

// The expected string holds the entry ids in menu order. Links for remove and delete together give
// the single entry removeanddelete.
test.each<[string, Partial<CommentRecord>, string]>([
  ['nothing', { rights: ['MODIFY'] }, ''],
  ['my own', { ...OWN, rights: ['MODIFY'], links: links('delete approve report') }, 'edit delete'],
  ['my own, with answers', { ...OWN, links: links('delete removebyauthor') }, 'removebyauthor'],
  [
    'one that was reported',
    { reportsCount: 2, links: links('approve remove delete') },
    'approve removeanddelete',
  ],
  ['one to be removed only', { links: links('remove hideformoderation') }, 'hideformoderation remove'],
  ['one to be deleted only', { links: links('delete report') }, 'delete report'],
])('the menu offers for %s what its links allow', (_case, record, expected) => {
  vi.spyOn(AuthMgr, 'getUserId').mockReturnValue('me');
  const entries = getMenuEntries(comment(record)).map(({ id }) => id);
  expect(entries.join(' ')).toBe(expected);
});

test.each([
  ['post', ['CREATE'], true],
  ['comment', ['CREATE'], false],
  ['post', undefined, false],
] as const)('an answer to a %s with the rights %j: %s', (parentType, rights, expected) => {
  // Without rights the record has no comments field at all, which must also mean no answers.
  const comments = rights && { total: 0, rights: [...rights] };
  expect(comment({ parentType: parentType as 'post', comments }).allowsReplies).toBe(expected);
});

test('nobody writes tomorrow, even where the clock of the device is late', () => {
  vi.useFakeTimers({ now: new Date(2027, 0, 5, 23, 59) });
  // Noon in local time keeps each date on its day in any time zone.
  const written = [4, 5, 6].map((day) => comment({ created: new Date(2027, 0, day, 12).toISOString() }));
  const dates = written.map(({ creationDate }) => creationDate.replace(/\s12:00.*/, ''));
  // Comes before the assertion, so a mismatch does not leave the clock fixed.
  vi.useRealTimers();
  expect(dates).toEqual(['Yesterday', 'Today', 'January 6']);
});
