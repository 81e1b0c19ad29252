/*
 * Checks scrolling against real layout but with fake timers, so animations advance only when a
 * test moves the clock. Each test starts from a fresh page with a 50 px header and a scrolling
 * box, and a stubbed global `NavigationMgr` that says which page is on top. Setting `sheet`
 * changes what `getPage` returns, while `getTopPage` keeps returning the page beneath.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { we } from '../device';
import {
  getDefaultScrollable,
  preventSnapSwipeOnTable,
  scrollTo,
  scrollToElementByHash,
  scrollToPageTop,
} from './scroll';
import { uiState } from './state';

let box: HTMLElement;
/** A sheet above the page, which has no element of its own. */
let sheet: object | undefined;

beforeEach(() => {
  vi.useFakeTimers();
  document.body.innerHTML =
    '<div class="header-container" style="height:50px"></div>' +
    '<div id="page"><div class="scrolling" style="height:100px;overflow:auto"><div style="height:3000px">' +
    '<p id="part" style="margin-top:500px">a</p></div></div></div>';
  box = document.querySelector('.scrolling') as HTMLElement;
  const page = { widget: document.getElementById('page'), initialScrollOffset: 40 };
  Object.assign(window, { NavigationMgr: { getPage: () => sheet ?? page, getTopPage: () => page } });
});

afterEach(() => {
  vi.useRealTimers();
  sheet = undefined;
  // These objects are shared by the whole module, so a phone or an open dialog would otherwise
  // leak into the next test.
  Object.assign(we, { mobile: false, platform: 'web', _dialogs: {} });
  window.scrollTo(0, 0);
});

test('a long way begins and ends with small steps', () => {
  we.platform = 'ios';
  const positions: number[] = [];
  scrollTo(box, 1000);
  // The first step is taken at once, before the clock moves, so the list starts with 15 instead of
  // 0.
  while (box.scrollTop < 1000) {
    positions.push(box.scrollTop);
    expect(box.classList.contains('stop-momentum')).toBe(true);
    vi.advanceTimersByTime(10);
  }
  // The steps grow from 15 to 170 in the middle and shrink to 15 again.
  expect(positions).toEqual([15, 80, 202, 361, 531, 687, 812, 899, 952, 980, 995]);
  expect(box.classList.contains('stop-momentum')).toBe(false);
  // A way of only 10 px is covered at once: the position is right without advancing the clock.
  scrollTo(box, 990);
  expect(box.scrollTop).toBe(990);
});

test('a new scroll of the same element ends the running one', () => {
  scrollTo(box, 1000);
  scrollTo(box, 100);
  // Were the first animation still running, its remaining timers would carry the box on towards
  // 1000.
  vi.runAllTimers();
  expect(box.scrollTop).toBe(100);
});

test('phones scroll inside the page, below its header', async () => {
  we.mobile = true;
  expect(await getDefaultScrollable()).toBe(box);
  await scrollToElementByHash('#part');
  vi.runAllTimers();
  // The target stops at 50, the height of the header, rather than at the top edge where it would
  // be covered.
  expect(document.getElementById('part')?.getBoundingClientRect().top).toBeCloseTo(50, 0);
  // While a dialog is registered, the call must leave the page where the hash brought it.
  we._dialogs = { 0: {} };
  await scrollToPageTop();
  vi.runAllTimers();
  expect(box.scrollTop).toBeGreaterThan(400);
  we._dialogs = {};
  sheet = { _onClose() {} };
  await scrollToPageTop();
  vi.runAllTimers();
  // The top of this page is its `initialScrollOffset` of 40, not 0, and it is reached although a
  // sheet is the current page.
  expect(box.scrollTop).toBe(40);
});

test('desktops scroll the window, below the padding of the page', async () => {
  // With automatic height the box no longer scrolls, which leaves the overflow to the window.
  box.style.height = 'auto';
  uiState.wrapperEl.style.paddingTop = '60px';
  document.body.append(uiState.wrapperEl);
  // The hash is in capitals while the id is "part", so the lookup must also succeed in a different
  // case.
  await scrollToElementByHash('#PART');
  vi.runAllTimers();
  expect(document.getElementById('part')?.getBoundingClientRect().top).toBeCloseTo(60, 0);
});

test('only tables wider than the phone keep their swipes', () => {
  const table = (width: number) =>
    `<div class="table-wrap" style="width:100px"><p style="width:${width}px">a</p></div>`;
  // Both wraps are 100 px wide: content of 300 overflows and can be swiped, content of 50 fits.
  // Off the phone neither is marked.
  document.body.innerHTML = table(300) + table(50);
  preventSnapSwipeOnTable(document.body);
  expect(document.querySelector('[data-snap-ignore]')).toBeNull();
  we.mobile = true;
  preventSnapSwipeOnTable(document.body);
  const [wide, narrow] = document.body.children;
  expect([wide, narrow].map((wrap) => wrap?.hasAttribute('data-snap-ignore'))).toEqual([true, false]);
});
