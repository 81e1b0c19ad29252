/*
 * Runs the set-up of the native client once against a played Android shell, then fires shell
 * events and lifecycle callbacks and watches the doubles for navigation, dialogs, sign-in and
 * requests. The tests share that single `init`, its listeners and one fake clock, so their order
 * matters: the first one observes the channel changes that `init` has started. Time passes when a
 * test advances it, which lets the waiting periods be checked to the step.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { App } from '@/core/app';
import { AppLifecycleMgr } from '@/core/lifecycle';
import { provideOnDemand } from '@/core/on-demand';
import { AppStorage } from '@/core/storage';
import { AnalyticsMgr } from '@/core/tracking';
import { onDemand } from '@/startup/on-demand';
import { bridge } from './bridge';
import { filterPluginListenerHandles, NativeUtil } from './native-util';
import './native-bridge';

/**
 * Playing Android selects the Back button in `init` and the stopping of films on a pause.
 */
const shell = await vi.hoisted(async () =>
  (await import('../../tests/native-shell')).playNativeShell('android'),
);
const called = (plugin: string) => shell.calls.filter(({ name }) => name.startsWith(plugin));
const press = () => shell.fire('App', 'backButton');
const openLink = (url: string) => shell.fire('CorvantelDeepLink', 'appUrlOpen', { url });
const push = (notificationID: string, link = '/news/7') =>
  shell.fire('CorvantelParse', 'messagePushed', { notificationID, link });

const home = { _onClose: vi.fn() };
/**
 * Unlike the home page, this one has a search that can be open, which Back has to close before the
 * page.
 */
const overlay = { _onClose: vi.fn(), _isSearchOpen: vi.fn(), _closeSearch: vi.fn() };
/**
 * Tests change what `getPage` returns to put the overlay in front of the home page.
 */
const navigation = {
  on: () => {},
  goTo: vi.fn(),
  page: home,
  getPage: vi.fn((): object => home),
  canOpenSidebar: vi.fn(() => false),
  openSidebar: vi.fn(),
  hideNotificationsOverlay: vi.fn(),
  uncoverPages: vi.fn(),
  isPageShown: vi.fn((): unknown => false),
};
const authMgr = { hasUser: vi.fn(() => true), getWebURL: () => undefined };
/**
 * Calls back at once, so that whatever follows a request happens without a server.
 */
const request = { done: (callback: () => void) => callback() };
const api = { call: vi.fn(() => request) };
const handleURLAction = vi.fn();
/**
 * Names 'c' as the wanted channel, the one that the first test waits for.
 */
const discover = vi.fn(async (): Promise<{ pushChannel?: string }> => ({ pushChannel: 'c' }));
const viewer = { close: vi.fn() };
const dialog = { cancel: vi.fn() };

// Must be in place before `init`, which subscribes to the navigation's events straight away.
Object.assign(window, { NavigationMgr: navigation });
Object.assign(window.we, { authMgr, api });
// The two entries after the spread replace the real loaders; the others stay as they are.
provideOnDemand({
  ...onDemand,
  signinPage: async () => ({ SigninPage: { handleURLAction } }),
  notificationsApi: async () => ({
    NotificationsApi: class {
      discover = discover;
    },
  }),
} as unknown as typeof onDemand);

// Gives the device two old channels to leave before `init` compares them with the wanted one.
await bridge.subscribe('a');
await bridge.subscribe('b');
// Switched on before `init`, so that timers started there obey the tests as well.
vi.useFakeTimers();
await NativeUtil.init();

beforeEach(() => {
  shell.calls.length = 0;
  // Forgets the recorded calls but keeps the implementations; a `mockReturnValue` lasts into the
  // next test until it is set back.
  vi.clearAllMocks();
});
afterEach(() => {
  Object.assign(window, { activePhotoViewer: undefined });
  window.we._dialogs = {};
  authMgr.hasUser.mockReturnValue(true);
});

test('the device leaves its old channels before it joins the wanted one', async () => {
  const steps: string[] = [];
  // The pause of 100 ms between the two steps would expose a join that does not wait for the
  // leaving to finish.
  shell.answers['CorvantelParse.unsubscribe'] = async ({ channel }) => {
    steps.push(`leaves ${channel}`);
    await new Promise((done) => setTimeout(done, 100));
    steps.push('left');
  };
  shell.answers['CorvantelParse.subscribe'] = ({ channel }) => void steps.push(`joins ${channel}`);
  // With fake timers `waitFor` moves the clock on at each check, so the 100 ms do pass.
  await vi.waitFor(() => expect(steps).toContain('joins c'), { timeout: 5000 });
  // Both channels are left side by side: each leaving has begun before the first has ended.
  expect(steps).toEqual(['leaves a', 'leaves b', 'left', 'left', 'joins c']);
  expect(called('CorvantelParse.registerForNotifications')).toHaveLength(1);
});

test('the Back button closes what is on top, one thing at a time', () => {
  Object.assign(window, { activePhotoViewer: viewer });
  // The second of the two dialogs is the one on top; the first has no `cancel` that could be
  // called.
  window.we._dialogs = { 1: {}, 2: dialog };
  press();
  expect([viewer.close.mock.calls.length, dialog.cancel.mock.calls.length]).toEqual([1, 0]);
  Object.assign(window, { activePhotoViewer: undefined });
  press();
  expect(dialog.cancel).toHaveBeenCalledTimes(1);
  window.we._dialogs = {};

  navigation.getPage.mockReturnValue(overlay);
  // Holds for one press: the first finds the search open and closes it, the second closes the
  // overlay itself.
  overlay._isSearchOpen.mockReturnValueOnce(true);
  press();
  expect([overlay._closeSearch.mock.calls.length, overlay._onClose.mock.calls.length]).toEqual([1, 0]);
  press();
  expect(overlay._onClose).toHaveBeenCalledTimes(1);

  navigation.getPage.mockReturnValue(home);
  navigation.canOpenSidebar.mockReturnValueOnce(true);
  press();
  expect(navigation.openSidebar).toHaveBeenCalledTimes(1);
  // Where the sidebar can open, Back opens it and leaves the home page alone.
  expect(home._onClose).not.toHaveBeenCalled();
});

test('the app quits at the second press, unless the user did something in between', async () => {
  // The click stops here and never bubbles up to the document, yet it has to count as something
  // the user did.
  document.body.innerHTML = '<button onclick="event.stopPropagation()">News</button>';
  press();
  document.querySelector('button')?.click();
  press();
  // The click has made the second press count as a first one again.
  expect(called('App.exitApp')).toHaveLength(0);
  press();
  await vi.waitFor(() => expect(called('App.exitApp')).toHaveLength(1));
});

test('of several links in a row the first is followed', async () => {
  openLink('corvantel://news/1?tab=2');
  await vi.advanceTimersByTimeAsync(400);
  // Links at 0, 400 and 400 ms: nothing has happened at 800, and the first is followed at 900,
  // which is 500 ms after the last. Each new link thus prolongs the wait without taking the first
  // one's place.
  openLink('corvantel://news/2');
  openLink('https://other.example/news/3');
  await vi.advanceTimersByTimeAsync(400);
  expect(navigation.goTo).not.toHaveBeenCalled();
  await vi.advanceTimersByTimeAsync(100);
  expect(navigation.goTo).toHaveBeenCalledExactlyOnceWith('news/1?tab=2');
  // The query stays in the address and is also kept in parsed form.
  expect(App.urlParameters).toEqual({ tab: '2' });
});

test('links for visitors can act on the sign-in page', async () => {
  authMgr.hasUser.mockReturnValue(false);
  openLink('corvantel://signin?action=recovery&code=1');
  await vi.advanceTimersByTimeAsync(500);
  // The sign-in page receives the parameters directly, and no navigation takes place.
  expect(handleURLAction).toHaveBeenCalledWith({ action: 'recovery', code: '1' });
  expect(navigation.goTo).not.toHaveBeenCalled();
});

// Address, whether a user is signed in, and the requests expected. Two and three slashes mean the
// same; a signed-in user or a missing `otp` prevents the request.
test.each([
  ['corvantel://support-login?otp=7', false, 1],
  ['corvantel:///support-login?otp=7', false, 1],
  ['corvantel://support-login?otp=7', true, 0],
  ['corvantel://support-login', false, 0],
])('%s with a user signed in: %s', async (url, isSignedIn, requests) => {
  const reload = vi.spyOn(App, 'reload').mockImplementation(() => {});
  authMgr.hasUser.mockReturnValue(isSignedIn);
  openLink(url);
  await vi.advanceTimersByTimeAsync(500);
  expect(api.call).toHaveBeenCalledTimes(requests);
  // Each request is followed by one reload, because the double reports it as done at once.
  expect(reload).toHaveBeenCalledTimes(requests);
});

test('a tapped push opens its link once after each resume', async () => {
  AppLifecycleMgr.executeResumeCallbacks();
  push('p1');
  push('p1', '/news/8');
  push('p2', '/news/9');
  await vi.advanceTimersByTimeAsync(0);
  // Three pushes after one resume lead to a single navigation, to the link that came first.
  expect(navigation.goTo.mock.calls).toEqual([['/news/7']]);

  // A minute later the resume no longer counts. Nothing has opened 4 seconds after p3, for which
  // no resume came; p4 is followed by one after a second, and a second navigation results.
  await vi.advanceTimersByTimeAsync(60_000);
  push('p3');
  await vi.advanceTimersByTimeAsync(4000);
  expect(navigation.goTo).toHaveBeenCalledTimes(1);
  push('p4');
  await vi.advanceTimersByTimeAsync(1000);
  AppLifecycleMgr.executeResumeCallbacks();
  await vi.advanceTimersByTimeAsync(200);
  expect(navigation.goTo).toHaveBeenCalledTimes(2);
});

test('a push just after the app has reloaded itself opens nothing', async () => {
  AppLifecycleMgr.executeResumeCallbacks();
  // The resume would let the push through; the reload one second ago is what holds it back.
  AppStorage.setItem('time_of_last_reload', Date.now() - 1000);
  push('p5');
  await vi.advanceTimersByTimeAsync(4000);
  expect(navigation.goTo).not.toHaveBeenCalled();
});

test('activities of native screens are recorded when they are known', () => {
  const track = vi.spyOn(AnalyticsMgr, 'trackActivity').mockImplementation(() => {});
  // One name that the analytics know and one that they do not.
  for (const eventName of ['PageView', 'Nonsense']) {
    shell.fire('CorvantelAnalytics', 'analyticsTrackActivity', { eventName, trackingData: { a: 1 } });
  }
  expect(track).toHaveBeenCalledExactlyOnceWith('PageView', { a: 1 });
});

test('a plugin page hears of the resume, films stop with the pause wherever they stand', () => {
  const postMessage = vi.fn();
  const frame = { contentWindow: { postMessage } };
  // Answers this one resume with a page whose widget contains a frame.
  navigation.isPageShown.mockReturnValueOnce({ widget: { querySelector: () => frame } });
  AppLifecycleMgr.executeResumeCallbacks();
  expect(postMessage).toHaveBeenCalledWith('appResumed', '*');

  // The film stands directly in the body, outside any page of the navigation.
  document.body.innerHTML = '<video></video>';
  const pause = vi.spyOn(document.querySelector('video') as HTMLVideoElement, 'pause');
  AppLifecycleMgr.executePauseCallbacks();
  expect(pause).toHaveBeenCalled();
});

test('handles that are missing need no removal', () => {
  const handle = { remove: async () => {} };
  expect(filterPluginListenerHandles([undefined, handle, null])).toEqual([handle]);
});
