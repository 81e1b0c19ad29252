/*
 * Checks what plugins get back, from the bare reply up to the listeners on the window and on a
 * native tab, and how deep links and sandboxes are put together. Most replies are read straight
 * from createReply; the tests of the listeners send messages of their own and count what comes of
 * them. Spies stand in for navigation, sharing and the plugin's settings.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { AuthMgr } from '@/auth/session/AuthMgr';
import { App } from '@/core/app';
import { getRuntimeAdapter } from '@/native/runtime';
import { NavigationMgr } from '@/navigation/NavigationMgr';
import { answerPlugin } from './answerPlugin';
import { createReply, type PluginMessage } from './createReply';
import { getDeepLink } from './deepLink';
import { answerTab } from './pluginTab';
import { pluginUtil } from './pluginUtil';

// Spies sit on objects that the tests share. Left in place, an App that says it is native would
// change what openLink does in later tests.
afterEach(() => {
  vi.restoreAllMocks();
  document.body.replaceChildren();
});

// Each row holds a message and its reply. The failures cover the steps in turn: a missing list of
// arguments, a wrong length, an unknown name, and procedures that refuse their values.
test.each<[unknown[], unknown[]]>([
  [
    ['HELLO', 7, []],
    ['SUCCESS', 7, { platform: { mobile: false }, language: { contentLanguage: {} } }],
  ],
  [
    ['HELLO', 7],
    ['ERROR', 7, expect.any(String)],
  ],
  [
    ['INVOCATION', 3, 'getPluginPlatformInfo'],
    ['ERROR', 3, 'No valid message type.'],
  ],
  [
    ['INVOCATION', 3, 'toString', []],
    ['ERROR', 3, 'Procedure not available: toString'],
  ],
  [
    ['INVOCATION', 3, 'nativeFileUpload', []],
    ['ERROR', 3, 'Procedure not available: nativeFileUpload'],
  ],
  [
    ['INVOCATION', 3, 'openLink', [null, null]],
    ['ERROR', 3, 'No url set.'],
  ],
  [
    ['INVOCATION', 3, 'openLink', ['javascript:a()']],
    ['ERROR', 3, 'No valid url.'],
  ],
  [
    ['INVOCATION', 3, 'openLink', [{ url: '/' }]],
    ['ERROR', 3, 'No valid url.'],
  ],
  [
    ['INVOCATION', 3, 'getPreferredContentLocale', ['de_DE']],
    ['SUCCESS', 3, 'de_DE'],
  ],
  [
    ['INVOCATION', 3, 'nativeShareDialog', [{}]],
    ['ERROR', 3, 'No sharing infos available'],
  ],
])('%j is answered with %j', async (message, reply) => {
  // Objects may hold more than the row names, so the greeting needs no full list of platform and
  // language details. The id and the texts of errors have to match exactly.
  expect(await createReply(message as PluginMessage)).toMatchObject(reply);
});

test('a plugin hears where something was shared', async () => {
  const share = vi.spyOn(getRuntimeAdapter(), 'share').mockResolvedValue({ activityType: 'mail' });
  const reply = await createReply([
    'INVOCATION',
    3,
    'nativeShareDialog',
    [{ image: '/a.png', subject: 'A' }],
  ]);
  // What the share call resolves to reaches the plugin unchanged.
  expect(reply).toEqual(['SUCCESS', 3, { activityType: 'mail' }]);
  // Without a url the image takes its place, and the subject becomes the title.
  expect(share).toHaveBeenCalledWith({ url: '/a.png', title: 'A', text: undefined });
});

test('a plugin is answered once, for as long as it shows; no other page in a frame ever is', async () => {
  const goTo = vi.spyOn(NavigationMgr, 'goTo').mockImplementation(() => {});
  const place = () => document.body.appendChild(document.createElement('div'));
  const frameIn = (element: Element) => element.appendChild(document.createElement('iframe')).contentWindow;
  // Two places share one listener. Only the first holds a frame, while the stranger's frame hangs
  // directly in the body, outside both.
  const [plugin, other] = [place(), place()];
  const [pluginFrame, stranger] = [frameIn(plugin), frameIn(document.body)];
  const ask = (source: Window | null, id: number) => {
    const data = ['INVOCATION', id, 'openLink', [`/content/page/${id}`]];
    window.dispatchEvent(new MessageEvent('message', { data, source, origin: location.origin }));
  };
  // Each call returns the function that ends it. A listener added twice would show below as a
  // doubled path.
  const ends = [answerPlugin(plugin), answerPlugin(other)];
  ask(window, 1);
  ask(stranger, 2);
  ask(pluginFrame, 3);
  // One place is left, so the listener has to stay and message 4 is still answered. Ending the
  // last place removes it, and message 5 goes unheard.
  ends[1]?.();
  ask(pluginFrame, 4);
  ends[0]?.();
  ask(pluginFrame, 5);
  await vi.waitFor(() => expect(goTo).toHaveBeenCalledTimes(2));
  // Messages 1 and 2 come from the window itself and from the stranger, so neither leads anywhere.
  expect(goTo.mock.calls).toEqual([['/content/page/3'], ['/content/page/4']]);
});

test('inside the app the tab of a plugin closes before the client shows where its link leads', async () => {
  const steps: string[] = [];
  vi.spyOn(App, 'isNative', 'get').mockReturnValue(true);
  vi.spyOn(NavigationMgr, 'hideAllTabs').mockImplementation(async () => void steps.push('closed'));
  vi.spyOn(NavigationMgr, 'goTo').mockImplementation((path) => void steps.push(path));
  // This path counts as internal, so openLink waits for hideAllTabs before it calls goTo. The
  // steps would come out in reverse if it did not wait.
  await createReply(['INVOCATION', 3, 'openLink', ['/content/page/1']]);
  expect(steps).toEqual(['closed', '/content/page/1']);
});

test('a plugin in a tab of the device is answered once, however often the tab loads', async () => {
  type Listener = (message: object) => Promise<void>;
  const listeners: Listener[] = [];
  const tab = { addListener: (_: string, listener: Listener) => listeners.push(listener) } as never;
  answerTab(tab);
  answerTab(tab);
  const source = { postMessage: vi.fn() };
  for (const listener of listeners) await listener({ data: ['HELLO', 7, []], source });
  expect(source.postMessage.mock.calls).toMatchObject([[['SUCCESS', 7, {}]]]);
});

// Columns are the path, the address's query and the link. In the second row the path is empty, so
// redirect stays, and "y=" shrinks to "y". In the fourth, x=2 from the address replaces x=1 where
// it stood, while the encoded equals signs of the key survive, since only a literal one without a
// value is cut.
test.each([
  ['a/b?x=1', '', 'a/b?x=1'],
  ['?redirect=r&y=', 'z=2', '?redirect=r&y&z=2'],
  ['p?redirect=r&y=1', '', 'p?y=1'],
  ['p?key=QQ%3D%3D&x=1', '?x=2', 'p?key=QQ%3D%3D&x=2'],
  ['p', '', 'p'],
  ['p', '?action=signin&identifier=lena&password=secret&x=1', 'p?x=1'],
  ['', '', ''],
])('the path "%s" and the address "%s" lead to "%s"', (path, search, link) => {
  expect(getDeepLink(path, search)).toBe(link);
});

test('a strange plugin runs in a sandbox, one of the company does not', () => {
  // Only 'own' is not sandboxed, and so gets an empty list.
  vi.spyOn(AuthMgr, 'getPlugin').mockImplementation((id) => ({ id, sandboxed: id !== 'own' }));
  const parameters = (id: string) =>
    pluginUtil.getSupportedSandboxParams(id, document.createElement('iframe')).join(' ');
  // The texts are compared whole, so the order in which the parameters are added matters. 'embed'
  // goes without downloads and storage access, 'poll' gets both.
  const usual = 'allow-same-origin allow-scripts allow-forms allow-top-navigation-by-user-activation';
  expect(parameters('own')).toBe('');
  expect(parameters('embed')).toBe(`${usual} allow-popups`);
  expect(parameters('poll')).toBe(
    `${usual} allow-downloads allow-storage-access-by-user-activation allow-popups`,
  );
});
