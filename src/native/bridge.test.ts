/*
 * Checks how `bridge` behaves when a plain browser is its host: the addresses of static files, the
 * connection state and the calls that fail without a native shell. The tests share one bridge
 * object and one `window`, so each global that a test sets is cleared again. Timers are fake, and
 * time passes for the connection test only where it advances them.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { openPhotoViewer } from '@/core/ui/state';
import { bridge } from './bridge';
import { Keyboard, StatusBar } from './plugins';

beforeEach(() => vi.useFakeTimers());
afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
});

test.each([
  [undefined, '/app.json', '/app.json'],
  ['/s', '/app.json', '/s/app.json'],
  ['/s/', 'build.json', '/s/build.json'],
])('with the statics under %s, %s lies at %s', (base, path, expected) => {
  window.mutableStaticsUrl = base;
  expect(bridge.getMutableStaticFilePath(path)).toBe(expected);
  // Left in place, the last base would turn the `/build.json` expected further down into
  // `/s/build.json`.
  delete window.mutableStaticsUrl;
});

test('an element of a text that is called like a page global does not stand in for it', () => {
  const text = document.createElement('div');
  // Browsers expose elements with an id as properties of `window`, so both names now answer with
  // an element although no script has set them.
  text.innerHTML = '<a id="mutableStaticsUrl" href="https://a.example">a</a><p id="activePhotoViewer">b</p>';
  document.body.append(text);
  expect(bridge.getMutableStaticFilePath('build.json')).toBe('/build.json');
  expect(openPhotoViewer()).toBeUndefined();
  text.remove();
});

test('the connection counts as changed when it stays so for a moment', async () => {
  const onLine = vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(true);
  const change = (isOnline: boolean) => {
    // The getter has to change before the event goes out, because listeners run during the
    // dispatch and may read it.
    onLine.mockReturnValue(isOnline);
    window.dispatchEvent(new Event(isOnline ? 'online' : 'offline'));
  };
  await bridge.initConnectionStateDetection();
  // This drop ends after 30 ms, and 60 ms later the state is still connected. The next one lasts
  // 60 ms and is reported.
  change(false);
  vi.advanceTimersByTime(30);
  change(true);
  vi.advanceTimersByTime(60);
  expect(bridge.getNetworkStatus().connected).toBe(true);
  change(false);
  vi.advanceTimersByTime(60);
  expect(bridge.getNetworkStatus()).toEqual({ connected: false, connectionType: '' });
});

test('what only the native shell can do fails in a browser', async () => {
  // The first two throw at once and need a wrapping function; the others answer with a promise
  // that rejects.
  expect(() => bridge.canOpenUrl('x:')).toThrow('Bridge.canOpenUrl is not available on Web');
  expect(() => bridge.openTelephoneUrl('tel:1')).toThrow('Bridge.openTelephoneUrl is not available on Web');
  await expect(bridge.getItem({ key: 'a' })).rejects.toThrow('CorvantelKVStore is not available on Web');
  await expect(StatusBar.show()).rejects.toThrow();
  await expect(Keyboard.hide()).rejects.toThrow();
});

test('listeners have no handles in a browser', async () => {
  expect(await bridge.addListener('appResumed', () => {})).toBeUndefined();
});
