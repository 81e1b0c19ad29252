/*
 * Moves the focus between real elements of the test document and reads the outcome from
 * `document.activeElement`. The page has a button outside and two containers: `one` with a button
 * and a link, `two` with a hidden and a usable input. Active traps are state of the focus module
 * and outlast a test, so `trap` notes each one it creates and the hook after each test ends them.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { we } from './device';
import { FocusMgr, type FocusTrap } from './focus';
import { DomUtil } from './util/dom';

const traps: FocusTrap[] = [];

beforeEach(() => {
  document.body.innerHTML =
    '<button id="out">0</button><div id="one"><p><button id="a">a</button></p><a id="b" href="/">b</a></div>' +
    '<div id="two"><input type="hidden"><input id="c"></div>';
});

afterEach(() => {
  // `splice(0)` empties the list while handing over its content, newest trap first.
  for (const trap of traps.splice(0)) FocusMgr.untrapFocus(trap);
  we.mobile = false;
});

const element = (id: string) => document.getElementById(id) as HTMLElement;
const focused = () => document.activeElement?.id;

function trap(id: string): FocusTrap {
  const created = FocusMgr.trapFocus(element(id));
  traps.unshift(created);
  return created;
}

test('a trap wraps the focus at both ends and fetches it back from outside', () => {
  const { sentinels } = trap('one');
  element('a').focus();
  // This is where Shift+Tab from `a` would arrive; the trap passes the focus on to the other end.
  sentinels[0]?.focus();
  expect(focused()).toBe('b');
  sentinels[1]?.focus();
  expect(focused()).toBe('a');
  element('b').focus();
  element('out').focus();
  expect(focused()).toBe('a');
  // The trap now remembers `a`. Its first element would be no step forward, so it chooses the last
  // one.
  element('out').focus();
  expect(focused()).toBe('b');
});

test('from a container that has the focus itself, Tab leads to its first element', () => {
  // The forced focus makes the container itself the `lastFocused` of the trap. That does not count
  // as having been inside, so the leading sentinel leads to the first element and not to the last.
  FocusMgr.attemptFocus(element('one'), true);
  trap('one').sentinels[0]?.focus();
  expect(focused()).toBe('a');
});

test('only the newest trap holds the focus; ending it gives the focus back to the one below', () => {
  trap('one');
  element('b').focus();
  const newest = trap('two');
  element('c').focus();
  // `a` belongs to the older trap, which is not listening, so the newest fetches the focus back to
  // `c`, its only usable element.
  element('a').focus();
  expect(focused()).toBe('c');
  FocusMgr.untrapFocus(newest);
  expect(focused()).toBe('b');
  element('out').focus();
  expect(focused()).toBe('a');
  // The pair that is left belongs to `one`; the other went with its trap.
  expect(document.querySelectorAll('.focus-trap-sentinel')).toHaveLength(2);
});

test('traps of removed containers stop listening, and a remaining one takes over', () => {
  trap('one');
  const between = trap('two');
  trap('two');
  element('two').remove();
  // Ending the middle trap also drops the newest, as its container has left the document. `one`
  // then has to start listening again.
  FocusMgr.untrapFocus(between);
  element('out').focus();
  expect(focused()).toBe('a');
});

test('a suspended trap lets the focus go', () => {
  trap('one');
  element('a').focus();
  FocusMgr.suspendTrap();
  element('c').focus();
  expect(focused()).toBe('c');
  // `c` lies outside the container, so the trap goes back to the `a` it remembered.
  FocusMgr.resumeTrap();
  expect(focused()).toBe('a');
});

test('focuses what can take the focus, and anything when forced', () => {
  const box = element('two');
  expect(FocusMgr.attemptFocus(box)).toBe(false);
  expect(FocusMgr.attemptFocus(box, true)).toBe(true);
  // A plain `div` cannot take the focus; -1 lets a script focus it without adding it to the Tab
  // order.
  expect(box.getAttribute('tabindex')).toBe('-1');
  expect(FocusMgr.attemptFocus(document.createTextNode('a'), true)).toBe(false);
  expect(FocusMgr.focusFirstDescendant(document.body)).toBe(true);
  expect(focused()).toBe('out');
});

test('keys press what looks like a button, and Tab shows who uses the keyboard', () => {
  FocusMgr.setupGlobalListeners();
  const clicks = vi.fn();
  const tab = DomUtil.createEl('p', null, 'a', { role: 'tab' }, document.body);
  const link = DomUtil.createEl('p', null, 'a', { role: 'link' }, document.body);
  for (const target of [tab, link]) {
    target.addEventListener('click', clicks);
    const event = new KeyboardEvent('keydown', { key: 'Enter', bubbles: true, cancelable: true });
    // `dispatchEvent` answers false once the default action is prevented, which happens for the
    // role `tab` but not for `link`.
    expect(target.dispatchEvent(event)).toBe(target === link);
  }
  expect(clicks).toHaveBeenCalledOnce();
  // Runs before the listener on `document`, which then finds the default prevented and dispatches
  // no click.
  tab.addEventListener('keydown', (event) => event.preventDefault());
  tab.dispatchEvent(new KeyboardEvent('keydown', { key: 'Enter', bubbles: true, cancelable: true }));
  expect(clicks, 'an element that acts on its keys itself').toHaveBeenCalledOnce();
  // Mouse mode is on from the start, and Enter does not end it; releasing Tab does.
  expect(FocusMgr.isMouseModeActive()).toBe(true);
  tab.dispatchEvent(new KeyboardEvent('keyup', { key: 'Tab', bubbles: true }));
  expect([FocusMgr.isMouseModeActive(), document.body.classList.contains('using-mouse')]).toEqual([
    false,
    false,
  ]);
  tab.dispatchEvent(new MouseEvent('mousedown', { bubbles: true }));
  expect(FocusMgr.isMouseModeActive()).toBe(true);
});

// A value without a string `key` is taken for a click; of the keys, Enter and space count.
test.each<[unknown, boolean]>([
  [undefined, false],
  [new MouseEvent('click'), true],
  [{ key: 'Enter' }, true],
  [{ key: ' ' }, true],
  [{ key: 'Tab' }, false],
])('%j triggers: %s', (event, triggers) => {
  expect(FocusMgr.isTriggerEvent(event)).toBe(triggers);
});
