/*
 * Tables of inputs with expected results fix how markup becomes preview text, is shortened and has
 * its tables wrapped, together with the small string helpers. The functions are reached through
 * the barrel that tenant scripts get, so its exports are covered too. The labels have to be in the
 * shared i18n store before the cases run, because stripTags looks them up at each call.
 */
import { expect, test } from 'vitest';
import { i18n } from '../i18n';
import * as text from './functions';

// Each label is its own key, so an expected «gallery» shows which selector won.
for (const key of ['image', 'video', 'gallery', 'attachment']) i18n.set(`rendering.${key}`, key);

/**
 * The gallery holds a picture of its own, which must not add a second «image». The badge "PDF"
 * comes before the file name, to show that elements of class "type" are passed over.
 */
const MEDIA =
  '<img src="a.png"><div class="picture-gallery"><img src="b.png"></div>' +
  '<a class="attachment"><span class="inner"><b class="type">PDF</b><small>Plan.pdf</small></span></a>';

test.each<[string, text.StripOptions, string]>([
  ['<p>a</p><p>b</p>', {}, ' a  b '],
  ['<p>a</p><p>b &nbsp; c</p>', { cleanWhitespace: true }, 'a b c'],
  ['<script>x</script>a<br', {}, 'a'],
  [MEDIA, { convertOwnTags: true, cleanWhitespace: true }, '«image» «gallery» «attachment "Plan.pdf"»'],
  ['<i>a</i><img src="a.png">', { convertOwnTags: true, keepOtherTags: true }, '<i>a</i> «image» '],
])('the text of %s with %j', (html, options, expected) => {
  expect(text.stripTags(html, options)).toBe(expected);
});

// The limit counts text, not markup: "abcdef ghi" is cut at 5, within the word, so the cut moves
// on to the blank at 6. In "abcde" followed by a second paragraph the first text node ends exactly
// at the limit, takes the suffix, and the rest goes.
test.each<[string, number, text.LimitOptions | undefined, string]>([
  ['abcde', 5, undefined, 'abcde'],
  ['abcdef ghi', 5, undefined, 'abcdef [...]'],
  ['abcdef', 5, undefined, 'abcdef [...]'],
  ['<p>ab <b>cdef ghi</b></p><p>jkl</p>', 5, undefined, '<p>ab <b>cdef [...]</b></p>'],
  ['<p>abcde</p><p>fgh</p>', 5, undefined, '<p>abcde [...]</p>'],
  ['新规则从二月起生效，请注意。', 5, undefined, '新规则从二 [...]'],
  ['<p>abcde</p>\n', 5, undefined, '<p>abcde</p>\n'],
  ['&amp;&amp;&amp;&amp; b', 4, { suffix: '…' }, '&amp;&amp;&amp;&amp;…'],
  ['<b>abc</b> def', 5, { wordBreak: true, preserveTags: false }, 'abc d [...]'],
  ['<b class="long">abc</b>', 5, undefined, '<b class="long">abc</b>'],
])('%s cut after %i characters with %j', (html, limit, options, expected) => {
  expect(text.limitStringLength(html, limit, options)).toBe(expected);
});

// The legal form goes before punctuation does, as its pattern needs the blanks and dots: "müller &
// co. kg" first becomes "mueller & co. kg", then "mueller".
test.each([
  ['Müller & Co. KG', 'mueller'],
  ['ACME GmbH & Co. KGaA', 'acme'],
  ['ACME Inc.', 'acme'],
  ['Two Words AG', 'twowords'],
  ['Cold-Storage 24', 'cold-storage24'],
])('the slug of %s is %s', (name, slug) => {
  expect(text.createSlug(name)).toBe(slug);
});

test('small helpers for texts', () => {
  expect(text.trim(' a b ')).toBe('ab');
  expect(text.cleanString('a\r\n  b&nbsp;')).toBe('a b');
  expect(text.trimPhoneNumber('+49 (30) 12-34 #5')).toBe('+49301234#5');
  expect(text.trimPhoneNumber('')).toBeNull();
  expect(text.stripEmoji('a🌍\uE000b')).toBe('ab');
  expect(text.getStrDiff('abc', 'aXbcYZ')).toEqual(['X', 'YZ']);
  // After "a" nothing matches, so the whole run is reported, followed by "bcd", the part of the
  // shorter text that was not reached.
  expect(text.getStrDiff('abcd', 'aXXXXXX')).toEqual(['XXXXXX', 'bcd']);
  expect(new RegExp(`^${text.regExpEscape('a+b (c) #1')}$`).test('a+b (c) #1')).toBe(true);
});

test('only outermost tables are wrapped', () => {
  const table = '<table><tbody><tr><td><table></table></td></tr></tbody></table>';
  expect(text.renderTableWrapper(`a${table}`)).toBe(`a<div class="table-wrap">${table}</div>`);
  // Without a table the text comes back untouched; parsing it would close the paragraph and encode
  // the "&".
  expect(text.renderTableWrapper('<p>a & b')).toBe('<p>a & b');
});
