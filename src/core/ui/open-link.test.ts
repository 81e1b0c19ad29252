/*
 * Runs `openLink` against doubles of the device bridge, the runtime, the navigation and
 * `window.open`. All of them write to one shared list, `calls`, so a test can tell which way a
 * link took and that it took no second one. Device facts and flags are set for each case and put
 * back afterwards. The table covers addresses given as text; the tests after it cover clicks,
 * closing and failing tabs, and the veto of the host.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { type DeviceFacts, we } from '../device';
import { FlagMgr } from '../flags';
import { provideOnDemand } from '../on-demand';
import { type LinkOptions, openLink } from './open-link';
import { uiState } from './state';

/**
 * Each entry is the name of a double followed by the arguments it got.
 */
const calls: unknown[][] = [];
const record =
  (name: string, answer?: unknown) =>
  (...values: unknown[]) => {
    // Noted at the time of the call, before the answer is handed back.
    calls.push([name, ...values]);
    return answer;
  };

/**
 * Shared by all tests, so that the listener given to an opened tab can be taken from it and
 * called.
 */
const tab = { addListener: vi.fn() };
/**
 * Each set of facts names the same three keys, so that assigning one replaces the whole of
 * another. This one is also the state that `afterEach` returns to.
 */
const desktop: Partial<DeviceFacts> = { mobile: false, native: '', platform: 'web' };
const phone: Partial<DeviceFacts> = { ...desktop, mobile: true };
const android: Partial<DeviceFacts> = { mobile: true, native: 'android', platform: 'android' };
const ios: Partial<DeviceFacts> = { mobile: true, native: 'ios', platform: 'ios' };
/**
 * Has the path of a secure file on a host of the platform. The table also tries that path on a
 * foreign host, which must not get the token.
 */
const SECURE = 'https://test.corvantel.example/secure/external/v2/a';

beforeEach(() => {
  const bridge = {
    openUrl: record('device'),
    openTelephoneUrl: record('telephone'),
    // Stands for a device that has no app for addresses containing `no-app`. The question itself
    // is not recorded.
    canOpenUrl: async (address: string) => !address.includes('no-app'),
  };
  const runtime = { openDocument: record('document'), openTab: record('tab', Promise.resolve(tab)) };
  const modules = {
    bridge: async () => ({ bridge }),
    runtime: async () => ({ getRuntimeAdapter: () => runtime }),
    growl: async () => ({ showGrowl: record('notice') }),
  };
  provideOnDemand(modules as never);
  we.api = { getSecureMediaToken: async () => ({ token: 'T' }) };
  Object.assign(window, { NavigationMgr: { goTo: record('page') } });
  // Keeps the test browser from opening windows. The answer is null, as the real function gives
  // with `noopener`.
  vi.spyOn(window, 'open').mockImplementation((...values) => record('window', null)(...values) as null);
});

afterEach(() => {
  vi.restoreAllMocks();
  tab.addListener.mockClear();
  // Emptied in place, because `record` writes to this very array.
  calls.length = 0;
  Object.assign(we, desktop);
  FlagMgr.setDeployedFlags([]);
});

/**
 * A missing title may stand here as undefined, since `toEqual` treats such a key like an absent
 * one.
 */
const shownInTab = (url: string, title?: string) => ['tab', { url, title, navbarEnabled: true }];

// A row holds device, options, address, whether the browser may follow, and the one call expected.
// Without a last entry nothing may be called, as for the script address with a line break, which
// is refused outright. `MAILTO:` shows that schemes are compared by case: it passes all handlers
// and is left to the browser.
test.each<[Partial<DeviceFacts>, LinkOptions | null, string, boolean, unknown[]?]>([
  [desktop, null, 'https://a.example', true],
  [
    phone,
    { title: 'A' },
    'https://a.example',
    false,
    [
      'page',
      '/external',
      { url: 'https://a.example', options: { title: 'A', useDefault: false, callback: undefined } },
    ],
  ],
  // A frame would wait for a file that the browser stores.
  [
    phone,
    null,
    'https://a.example/a.docx',
    false,
    ['window', 'https://a.example/a.docx', '_blank', 'noopener'],
  ],
  [android, { title: 'A' }, 'https://a.example', false, shownInTab('https://a.example', 'A')],
  [android, { useDefault: true }, 'https://a.example', false, ['device', 'https://a.example']],
  [desktop, { title: 'A' }, 'mailto:someone', false, ['window', 'mailto:someone', 'A']],
  [phone, null, 'mailto:someone', true],
  [ios, null, 'mailto:someone', false, ['device', 'mailto:someone']],
  [desktop, null, 'MAILTO:someone', true],
  // A frame cannot open the apps of a phone.
  [phone, null, 'sms:110', true],
  [desktop, null, 'tel:110', true],
  [android, null, 'tel:110', false, ['telephone', 'tel:110']],
  [desktop, null, 'https://maps.apple.com/?q=Berlin', true],
  [phone, null, 'https://maps.apple.com/?q=Berlin', true],
  [ios, null, 'https://maps.apple.com/?q=Berlin', false, ['device', 'maps://q?q=Berlin']],
  [ios, null, 'https://goo.gl/maps/x', false, ['device', 'https://goo.gl/maps/x']],
  [ios, null, 'https://goo.gl/maps/no-app', false],
  [
    android,
    { useDefault: true },
    'https://a.example/b.PDF',
    false,
    ['document', 'https://a.example/b.PDF', false],
  ],
  [android, null, 'https://a.example/b.pdf?c', false, ['document', 'https://a.example/b.pdf?c', false]],
  [
    android,
    { ignorePdfViewerFeatureFlag: false },
    'https://a.example/b.pdf',
    false,
    ['document', 'https://a.example/b.pdf', true],
  ],
  [android, null, 'https://a.example/b.pdfx', false, shownInTab('https://a.example/b.pdfx')],
  [
    android,
    { useDefault: true },
    'https://a.sharepoint.com/b.docx',
    false,
    shownInTab('https://a.sharepoint.com/b.docx'),
  ],
  [ios, { useDefault: true }, SECURE, false, ['device', `${SECURE}?token=T`]],
  [ios, { useDefault: true }, `${SECURE}?b=c`, false, ['device', `${SECURE}?b=c&token=T`]],
  [ios, { useDefault: true }, `${SECURE}?token=X`, false, ['device', `${SECURE}?token=X`]],
  [
    ios,
    { useDefault: true },
    'https://evil.example/secure/external/v2',
    false,
    ['device', 'https://evil.example/secure/external/v2'],
  ],
  [phone, null, 'java\nscript:alert(1)', false],
])('on %j with %j: %s', async (device, options, address, follows, call) => {
  // On for all rows, but it matters just for the secure addresses with `useDefault`; without it
  // they would open in a tab inside the app.
  FlagMgr.setDeployedFlags(['NATIVE_ALLOW_OPEN_SECURE_FILE_LINKS_EXTERNALLY']);
  Object.assign(we, device);
  expect(openLink(options, address)).toBe(follows);
  // The answer comes at once, but the modules are loaded on demand, so the call may follow later.
  await vi.waitFor(() => expect(calls).toEqual(call ? [call] : []));
});

/**
 * Presses the `i` element inside the given markup and reports what `openLink` answered and did to
 * the event.
 */
function click(html: string, options: LinkOptions | null) {
  const box = document.createElement('div');
  box.innerHTML = html;
  let result = {};
  box.addEventListener('click', (event) => {
    // The properties are evaluated in order, so `prevented` shows the state after `openLink` and
    // before the line below, which keeps the test page where it is.
    result = { follows: openLink(options, event), prevented: event.defaultPrevented };
    event.preventDefault();
  });
  box.querySelector('i')?.click();
  return result;
}

test('clicks take the address and title of the link around their target', async () => {
  Object.assign(we, ios);
  const taken = { follows: false, prevented: true };
  // The empty title asks for that of the link. Its last child is the `i` element, so the result is
  // `News` and not `1 News`.
  expect(click('<a href="https://a.example"><b>1</b> <i>News</i></a>', { title: '' })).toEqual(taken);
  await vi.waitFor(() => expect(calls).toEqual([shownInTab('https://a.example', 'News')]));
  expect(click('<p><i>no link</i></p>', null)).toEqual(taken);
  Object.assign(we, phone);
  // The class on the parent sets `useDefault` to true, even against the explicit false in the
  // options.
  const marked = '<p class="default-link-handling"><a href="https://a.example"><i>a</i></a></p>';
  expect(click(marked, { useDefault: false })).toEqual({ follows: true, prevented: false });
});

test('a closed tab calls back, a tab that cannot open shows a notice', async () => {
  FlagMgr.setDeployedFlags(['NATIVE_ALLOW_OPEN_SECURE_FILE_LINKS_EXTERNALLY']);
  Object.assign(we, ios);
  const callback = vi.fn();
  const options = { callback };
  openLink(options, 'https://a.example');
  await vi.waitFor(() => expect(tab.addListener).toHaveBeenCalled());
  const [name, listener] = tab.addListener.mock.lastCall as [string, () => void];
  // Opening the tab alone must not call back.
  expect([name, callback.mock.calls.length]).toEqual(['closed', 0]);
  listener();
  expect(callback).toHaveBeenCalledOnce();
  // `useDefault` was filled in on a copy, so the caller's object is unchanged.
  expect(options).toEqual({ callback });

  // The token is asked for before anything opens, so its failure ends in the notice and no address
  // reaches the device.
  we.api = { getSecureMediaToken: () => Promise.reject({ type: 'offline' }) };
  openLink({ useDefault: true }, SECURE);
  await vi.waitFor(() => expect(calls.at(-1)).toEqual(['notice', { type: 'offline' }]));
});

test('the host can veto a link', () => {
  uiState.beforeNavigation = vi.fn(() => false);
  // The host gets the absolute address, though `/a` was passed. There is no event, because nothing
  // is being dispatched during this call.
  expect(openLink(null, '/a')).toBe(false);
  expect(uiState.beforeNavigation).toHaveBeenCalledWith(`${location.origin}/a`, {
    options: { useDefault: true, callback: undefined },
    event: undefined,
  });
  // `afterEach` does not reset this, so a veto left here would outlive the test.
  uiState.beforeNavigation = undefined;
});
