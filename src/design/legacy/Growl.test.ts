/*
 * Checks how long notices stay, how they replace each other, what markup they accept and where
 * they are put. Fake timers drive the display time, the delayed content and the fade. Notices live
 * in a record shared by the whole module, so each test has to leave none behind for the next.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { we } from '@/core/device';
import { Growl, type GrowlOptions, showGrowl } from './Growl';
import { showProgress } from './showProgress';
import '../app.css';

beforeEach(() => {
  vi.useFakeTimers();
});
afterEach(() => {
  // Finishes pending fades while the timers are still fake; otherwise their notices would stay in
  // the document and be counted by the next test.
  vi.runAllTimers();
  vi.useRealTimers();
});

const shown = () => [...document.querySelectorAll<HTMLElement>('.growl')];
/**
 * hide() clears the opacity at once but removes the element 300 ms later, so a fading notice is
 * shown but no longer visible.
 */
const visible = () => shown().filter(({ style }) => style.opacity === '1');

// The limits are exclusive: 110 characters keep 5000 ms, 111 get 7500. A longer duration of the
// caller wins, a shorter one is raised, and 0 counts as not given.
test.each<[number, GrowlOptions, number]>([
  [110, {}, 5000],
  [111, {}, 7500],
  [151, {}, 10_000],
  [176, { duration: 6000 }, 12_500],
  [10, { duration: 20_000 }, 20_000],
  [10, { duration: 0 }, 5000],
])('a notice of %i characters with %o stays %i ms', (length, options, duration) => {
  // The tags must not count: with their 7 characters, the text of 110 would pass the limit.
  showGrowl(`<b>${'x'.repeat(length)}</b>`, options);
  vi.advanceTimersByTime(duration - 1);
  expect(visible()).toHaveLength(1);
  vi.advanceTimersByTime(1);
  expect(visible()).toHaveLength(0);
  vi.advanceTimersByTime(300);
  expect(shown()).toHaveLength(0);
});

test('a newer notice takes the place of the others and calls them back once', () => {
  const callback = vi.fn();
  showGrowl('first', { callback });
  showGrowl('second', { hideExisting: false, sticky: true });
  expect(visible()).toHaveLength(2);
  showGrowl('third');
  vi.advanceTimersByTime(300);
  expect(shown().map(({ textContent }) => textContent)).toEqual(['third']);
  vi.runAllTimers();
  expect(callback).toHaveBeenCalledOnce();
});

test('markup is cleaned, what callers add stays, and only a click beside links closes', () => {
  const element = new Growl('<a href="#x">more</a><img src="x" onerror="alert(1)">', { sticky: true });
  element.append(document.createElement('hr'));
  // The text arrives after 100 ms and is put in front, so the rule added before it has to survive.
  vi.advanceTimersByTime(100);
  expect(element.querySelector('hr')).not.toBeNull();
  expect(element.innerHTML).not.toContain('onerror');
  element.querySelector('a')?.click();
  expect(visible()).toEqual([element]);
  element.click();
  expect(visible()).toEqual([]);
});

test('whatever styles a text brings along, it covers no more than its notice', () => {
  const cover = '<div style="position: fixed; inset: 0; height: 100vh">Please sign in again</div>';
  // Without the delay, the text is already there to be measured.
  const element = new Growl(`The sign-in has failed.${cover}`, { immediateContent: true });
  const covers = (x: number, y: number) => element.contains(document.elementFromPoint(x, y));
  expect(covers(innerWidth / 2, 40)).toBe(true);
  expect(covers(5, 40)).toBe(false);
  expect(covers(innerWidth / 2, innerHeight - 40)).toBe(false);
});

test('on phones a notice stands in its page, unless a dialog hides that', () => {
  const widget = document.createElement('div');
  const shell = window as unknown as { NavigationMgr?: unknown };
  const { mobile } = we;
  const navigation = shell.NavigationMgr;
  we.mobile = true;
  shell.NavigationMgr = { getPage: () => ({ widget }) };
  expect(new Growl('saved').parentNode).toBe(widget);
  // These stay when the page closes.
  expect(new Growl('sent', { type: 'success' }).parentNode).toBe(document.body);
  expect(showProgress('sending').parentNode).toBe(document.body);
  const dialog = document.body.appendChild(document.createElement('div'));
  dialog.className = 'dialog show';
  expect(new Growl('failed').parentNode).toBe(document.body);
  dialog.remove();
  we.mobile = mobile;
  shell.NavigationMgr = navigation;
});

test('an error record after a resume is a warning in its own words; nothing shows nothing', () => {
  showGrowl(null);
  showGrowl('');
  expect(shown()).toEqual([]);
  const element = new Growl({ type: 'x', message: 'No connection', afterAppResume: true }, { sticky: true });
  // The class is set at once, but the text needs its 100 ms.
  vi.advanceTimersByTime(100);
  expect(element.className).toBe('growl warning clickable');
  expect(element.textContent).toBe('No connection');
  // A sticky notice has no timer of its own, so it is closed by hand.
  element.click();
});
