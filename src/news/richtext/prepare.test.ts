/*
 * Runs snippets of editor markup through prepare and checks the HTML that comes back, first as a
 * table of cases with the flag off and on, then for the swap of pictures to image-block elements.
 * A custom element cannot be undefined again, so the order counts: the table runs while the
 * element does not exist yet.
 */
import { afterEach, expect, test } from 'vitest';
import { FlagMgr } from '@/core/flags';
import { parseInert } from '@/core/util/dom';
import { prepare } from './prepare';

afterEach(() => FlagMgr.reset());

test.each([
  ['scripts go', '<p>a<img src="x" onerror="b()"><script>c()</script></p>', /^(?!.*(script|onerror))/],
  ['a line break parts words', '<p>one\ntwo</p>', /one two/],
  ['settings keep their lines', '<p title="a > b\nc">x\n</p>', /^<p title="a (>|&gt;) b\nc">x <\/p>$/],
  [
    'only the outermost table scrolls',
    '<table><tbody><tr><td><table><tbody><tr><td>x</td></tr></tbody></table></td></tr></tbody></table>',
    /^(<div class="table-wrap"><table>)(?!.*table-wrap)/,
  ],
])('%s', (_, html, expected) => {
  for (const flags of [[], ['responsive_images']]) {
    FlagMgr.setDeployedFlags(flags);
    expect(prepare(html)).toMatch(expected);
  }
});

test('with responsive images every picture but an icon becomes a block, once that exists', () => {
  FlagMgr.setDeployedFlags(['responsive_images']);
  const html = '<p><img src="a.jpg" alt="a > b"><img class="custom-icon-image" src="i.png">c</p>';
  expect(parseInert(prepare(html)).querySelectorAll('img')).toHaveLength(2);
  customElements.define('image-block', class extends HTMLElement {});
  const [picture, icon] = parseInert(prepare(html)).querySelectorAll('p > *');
  expect([picture?.localName, picture?.getAttribute('src'), picture?.getAttribute('alt')]).toEqual([
    'image-block',
    'a.jpg',
    'a > b',
  ]);
  // The outerHTML of the icon contains custom-icon-image, at which withImageBlocks leaves an
  // element as it is.
  expect(icon?.localName).toBe('img');
});
