/*
 * Runs the DOM helpers on real elements: building them, parsing without side effects, delegating
 * events, and moving or comparing nodes. Some roots are never attached to the page; a click still
 * passes their capturing listeners on its way to the target.
 */
import { expect, test, vi } from 'vitest';
import { parseInert } from './dom';
import { ScriptDomUtil as DomUtil } from './script-dom';

test.each<[unknown, string]>([
  ['<b>a</b>', '<b>a</b>'],
  ['a > b', 'a &gt; b'],
  ['<', '&lt;'],
  [0, '0'],
  [null, ''],
])('an element made of %j holds %s', (content, html) => {
  // A lone less-than sign stays text because only content longer than one character can be read as
  // markup. 0 is kept, null gives nothing, and the undefined title is left out.
  const element = DomUtil.createEl('div', 'a b', content, { 'data-on': true, title: undefined });
  expect(element.outerHTML).toBe(`<div class="a b" data-on="true">${html}</div>`);
});

test('parsed markup does nothing, and its addresses resolve against the page', async () => {
  const ran = vi.fn();
  Object.assign(window, { ran });
  const body = parseInert('<img src="/no.png" onerror="ran()"><a href="/x">a</a>');
  // A picture fails to load only after a while; without the pause the next check would pass before
  // `onerror` had a chance to run.
  await new Promise((done) => setTimeout(done, 50));
  expect(ran).not.toHaveBeenCalled();
  expect(body.querySelector('a')?.href).toBe(`${location.origin}/x`);
});

test('delegated handlers get the matching element, and leave one root at a time', () => {
  const createRoot = () => DomUtil.createEl('div', null, '<p class="hit"><i>a</i></p>', null, document.body);
  const first = createRoot();
  const second = createRoot();
  const receivers: Element[] = [];
  function handler(this: Element) {
    receivers.push(this);
  }
  for (const root of [first, second]) DomUtil.on(root, 'click keyup', '.hit', handler);
  for (const root of [first, second]) root.querySelector('i')?.click();
  expect(receivers).toEqual([first.firstChild, second.firstChild]);
  // The handler has four entries here, two event types on each root. Only those of `first` go, so
  // the next round adds one receiver to the two.
  DomUtil.off(first, handler);
  for (const root of [first, second]) root.querySelector('i')?.click();
  expect(receivers).toHaveLength(3);
});

test('clicks on a carousel slide itself are left to the carousel, except for links', () => {
  const root = DomUtil.createEl('div', null, '<a class="hit"><i class="swiper-slide">a</i></a>');
  const handler = vi.fn();
  DomUtil.on(root, 'click', '.hit', handler);
  root.querySelector('i')?.click();
  expect(handler).not.toHaveBeenCalled();
  // Now the root has two listeners for one handler. The one for `.hit` still ignores the slide and
  // the one for links answers, which makes a single call.
  DomUtil.on(root, 'click', 'a', handler);
  root.querySelector('i')?.click();
  expect(handler).toHaveBeenCalledOnce();
});

test('moves, wraps and compares nodes', () => {
  const root = DomUtil.createEl('div', 'x', 'a<b class="x">b</b><b class="x">c</b><i>d</i>');
  expect(DomUtil.querySelectorAll(root, '.x')).toEqual([root, root.children[0], root.children[1]]);
  // A text node has no `closest`, so the search starts at its parent.
  expect(DomUtil.closest(root.firstChild, '.x')).toBe(root);
  expect(DomUtil.emptyNode(root, 'b').innerHTML).toBe('a<i>d</i>');
  expect(DomUtil.wrapContent(root, document.createElement('p')).innerHTML).toBe('<p>a<i>d</i></p>');
  DomUtil.unwrap(root.firstElementChild as Element);
  expect(DomUtil.swapNode(root, 'section')?.outerHTML).toBe('<section class="x">a<i>d</i></section>');
  expect(DomUtil.isHTMLEqual('<p id="a" class="b"></p>', '<p class="b" id="a"></p>')).toBe(true);
  expect(DomUtil.isHTMLEqual('<p>a</p>', '<p>b</p>')).toBe(false);
  for (const move of [DomUtil.append, DomUtil.prepend, DomUtil.insertBefore, DomUtil.insertAfter]) {
    expect(move(null, root)).toBeNull();
  }
});
