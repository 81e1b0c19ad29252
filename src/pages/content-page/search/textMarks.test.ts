/*
 * Tests how finds are counted, marked and taken away again. The table runs the whole round for
 * each sample, and the last test covers text nodes that someone else rewrites.
 */
import { afterEach, expect, test } from 'vitest';
import { countMatches, findMatchingTextNodes, markMatches } from './textMarks';

/**
 * The root has to stand in the document, because the search reads computed styles to leave out
 * hidden elements.
 */
const root = document.createElement('div');
document.body.append(root);

afterEach(() => root.replaceChildren());

const find = (html: string, term: string) => {
  root.innerHTML = html;
  return findMatchingTextNodes(root, term, '.other, news-slider-block');
};

// Finds don't overlap: in "aaa" the first one takes two letters, and the one left is too short for
// another.
test.each<[html: string, term: string, count: number]>([
  ['aaaa', 'aa', 2],
  ['aaa', 'aa', 1],
  ['A Heat <b>PUMP</b> and a pump', 'Pump', 2],
  ['pu<b>mp</b>', 'pump', 0],
  ['<p class="other">pump <i>pump</i></p><news-slider-block>pump</news-slider-block>pump', 'pump', 1],
  ['<style>.pump{}</style><p style="display:none">pump</p><p style="display:contents">pump</p>', 'pump', 1],
  ['5 &lt; 6 &amp; 7', '< 6 &', 1],
  ['İZMİR: pump, PUMP', 'pump', 2],
])('%s has %s %i times', (html, term, count) => {
  const nodes = find(html, term);
  expect(nodes.reduce((sum, { data }) => sum + countMatches(data, term), 0)).toBe(count);
  const { marks, remove } = markMatches(nodes, term);
  expect(marks.map((mark) => mark.textContent?.toLowerCase())).toEqual(Array(count).fill(term.toLowerCase()));
  // Read while the marks are in place: they wrap the text without changing it.
  const before = root.textContent;
  remove();
  expect(root.querySelector('mark')).toBeNull();
  expect(root.textContent).toBe(before);
});

test('a text that begins with a find can still be changed by who drew it', () => {
  const [node] = find('Translate', 'trans');
  const { remove } = markMatches([node as Text], 'trans');
  remove();
  expect(root.childNodes).toHaveLength(1);
  (root.firstChild as Text).data = 'Original';

  const marked = markMatches([node as Text], 'orig');
  // Marking has cut the node to an empty string. Now that it holds something else, removal must
  // drop the added parts and not bring back "Original".
  (node as Text).data = 'Translate';
  marked.remove();
  expect(root.textContent).toBe('Translate');
});
