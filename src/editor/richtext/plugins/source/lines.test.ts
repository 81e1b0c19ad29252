/*
 * Checks that markup broken into lines for reading comes back unchanged, and that line breaks
 * typed between words survive as blanks.
 */
import { expect, test } from 'vitest';
import { toLines, toOneLine } from './lines';

const TEXT =
  '<h1>One</h1><p>two <mention-block label="a > b">@x</mention-block> <b>three</b></p><ul><li>a</li><li>b</li></ul><infobox-block type="idea"><p>c</p></infobox-block><hr><p title="<p> &#10;">d</p>';

test('a text is read line by line, and stored as it was', () => {
  const lines = toLines(TEXT).split('\n');
  expect(lines.slice(0, 4)).toEqual([
    '<h1>One</h1>',
    '<p>two <mention-block label="a > b">@x</mention-block> <b>three</b></p>',
    '<ul>',
    '<li>a</li>',
  ]);
  // Two blanks stand for the editor's indentation. The first line has no break before it, so
  // toOneLine leaves its blanks for trim.
  expect(toOneLine(lines.map((line) => `  ${line}`).join('\n')).trim()).toBe(TEXT);
});

test('a line break between words is a blank, but not in preformatted text', () => {
  expect(toOneLine('<p>one\n  two <b>three</b>\n<i>four</i></p>\n<pre>a\n  b</pre>')).toBe(
    '<p>one two <b>three</b> <i>four</i></p><pre>a&#10;  b</pre>',
  );
});
