/*
 * Checks the formats of blocks on parsed markup: what read finds in a stored or a drawn block, and
 * what write makes of that same content. Input and output of a row may differ, as where a line
 * break within a paragraph becomes a space. Two further tables cover dates, shown from their
 * stored form and stored from what was typed, with the month before the day.
 */
import { expect, test } from 'vitest';
import { parseInert } from '@/core/util/dom';
import { accordionPanels } from './accordion';
import { buttonLabel, type ContentFormat, staticContent } from './content';
import { formatDisplayDate, toStoredFiles } from './fileDates';
import { fileList } from './fileList';
import { infoboxContent } from './infobox';

const block = (html: string): Element =>
  parseInert(`<x-block>${html}</x-block>`).firstElementChild as Element;
/**
 * The drawn form: cardOf accepts the card only as a direct child of the block.
 */
const card = (html: string): Element => block(`<h2>Title</h2><div class="widget-card">${html}</div>`);

const file = {
  name: 'a <b>.pdf',
  type: 'pdf',
  description: 'says "hi"',
  date: '2027-01-02',
  url: '/a?b=1&c=2',
};
/**
 * Compared character by character, so the attributes must stand in the order in which write sets
 * them: type before date, href before title.
 */
const storedFile =
  '<ul><li data-type="pdf" data-update-time="2027-01-02"><a href="/a?b=1&amp;c=2" title="says &quot;hi&quot;">a &lt;b&gt;.pdf</a></li></ul>';
/**
 * Repeats the constant that accordion.ts keeps to itself; the two must change together.
 */
const EMPTY = '<br data-mce-bogus="1">';

// A row without the fifth value is only read.
test.each<[string, ContentFormat<unknown>, Element, unknown, string?]>([
  ['a file list', fileList, block(storedFile), [file], storedFile],
  [
    'a file list that runs a script',
    fileList,
    block('<ul><li><a href="javascript:a()">x</a></li></ul>'),
    [{ name: 'x', type: '', description: undefined, date: '', url: '#' }],
  ],
  [
    'a drawn file list that runs a script and has cut a name',
    fileList,
    card(
      '<li data-filelist-item data-filelist-url="java&#10;script:a()"><i data-filelist-name aria-label="x y">x…</i></li>',
    ),
    [{ name: 'x y', type: '', description: undefined, date: '', url: '#' }],
    '<ul><li><a href="#">x y</a></li></ul>',
  ],
  ['no list at all', fileList, block('<p>x</p>'), [], '<ul></ul>'],
  [
    'an accordion whose content stands first and holds another one',
    accordionPanels,
    block(
      '<div data-panel><div data-content><div data-title>inner</div></div><div data-title>outer</div></div><div data-panel></div>',
    ),
    [{ title: 'outer', content: '<div data-title="">inner</div>' }, {}],
    `<div data-panel=""><div data-title="">outer</div><div data-content=""><div data-title="">inner</div></div></div><div data-panel=""><div data-title="">${EMPTY}</div><div data-content="">${EMPTY}</div></div>`,
  ],
  [
    'an info box',
    infoboxContent,
    block('<h1>a &lt; b</h1><p>One\nline</p><p>two</p>'),
    { title: 'a < b', text: '<p>One\nline</p>\n<p>two</p>' },
    '<h1>a &lt; b</h1><p>One line</p><p>two</p>',
  ],
  ['an empty info box', infoboxContent, block(''), {}, ''],
  [
    'a text below its title',
    staticContent,
    card('<h2>Title</h2><div class="ui-commons__static-content__content-wrapper"><p>a</p></div>'),
    '<p>a</p>',
    '<p>a</p>',
  ],
  ['the label of a button', buttonLabel, block('<b onclick="a()">a</b>'), '<b>a</b>', '<b>a</b>'],
])('%s is read, and written as it is stored', (_, format, element, content, stored) => {
  // toEqual ignores properties that are undefined, so the empty info box matches {}.
  expect(format.read(element)).toEqual(content);
  // Compared with undefined because an empty string is an expected result, too.
  if (stored !== undefined) expect(format.write(content)).toBe(stored);
});

// A time without a zone is read as local time, so 23:30 stays on January 2 wherever the test runs.
test.each([
  ['2027-01-02', '01/02/2027'],
  ['2027-01-02T23:30:00', '01/02/2027'],
  ['', ''],
  ['soon', 'widgets.config.file-item.date.invalid'],
])('a file of "%s" shows %s', (stored, shown) => {
  expect(formatDisplayDate(stored)).toBe(shown);
});

// A year below 100 counts from 2000, so 27 becomes 2027. February 30 would roll over to March 2,
// whose month no longer matches, so the typed text is kept as it is.
test.each([
  ['01/02/2027', '2027-01-02T00:00:00'],
  ['1/2/27', '2027-01-02T00:00:00'],
  ['02/30/2027', '02/30/2027'],
  ['soon', 'soon'],
  ['', ''],
])('a date typed as "%s" is stored as "%s"', (date, stored) => {
  expect(toStoredFiles([{ name: 'a', type: '', date, url: '' }])[0]?.date).toBe(stored);
});
