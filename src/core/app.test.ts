/*
 * Covers the start of the client with failing requests, the list of ways to get the native app,
 * and the reading of URL parameters. The tests share the one `App` object and spy on the window's
 * `fetch`, so both are put back after each test.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { App, DistributionType } from './app';
import { fetchWithRetry } from './fetch-retry';
import { parseURLParams } from './util/url-parameters';

afterEach(() => {
  vi.restoreAllMocks();
  App.whitelabelConfig = {};
});

test('a static file is asked for three times before the start gives up', async () => {
  const request = vi
    .spyOn(window, 'fetch')
    .mockRejectedValueOnce(new TypeError('lost'))
    .mockRejectedValueOnce(new TypeError('lost'))
    .mockResolvedValueOnce(new Response('{}'));
  expect(await (await fetchWithRetry('/app.json')).json()).toEqual({});
  request.mockRejectedValue(new TypeError('lost'));
  await expect(App.initialize()).rejects.toThrow('App config could not be loaded.');
  // Three requests come from the direct call above and three from `initialize`, six together. The
  // filter leaves out `build.json`, which `initialize` requests at the same time.
  expect(request.mock.calls.filter(([address]) => address === '/app.json')).toHaveLength(6);
});

test('the stores of the tenant are offered; Apple Business Manager takes the place of the App Store', () => {
  App.whitelabelConfig = {
    iosStoreLink: 'ios://',
    androidStoreLink: 'android://',
    isDownloadPageIOSEnabled: true,
  };
  const kinds = () => App.distConfigTypeAndLinks.map(({ type, links }) => [type, links.length]);
  expect(kinds()).toEqual([
    [DistributionType.CustomerStore, 2],
    [DistributionType.DLPage, 0],
  ]);
  App.whitelabelConfig.isABMEnabled = true;
  // With ABM on, the iOS link leaves the CustomerStore entry, so its two links become one; the
  // slice leaves out the download page entry that still follows.
  expect(kinds().slice(0, 2)).toEqual([
    [DistributionType.ABM, 1],
    [DistributionType.CustomerStore, 1],
  ]);
});

test('parameters without a value read "true"; a stray percent sign stays as written', () => {
  expect(parseURLParams('a=1&flag&/x=2&=3&note=50%&b=c%3Dd=e')).toEqual({
    a: '1',
    flag: 'true',
    x: '2',
    note: '50%',
    b: 'c=d=e',
  });
});
