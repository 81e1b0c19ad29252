/*
 * Runs the native bridge against a shell that the helper plays as Android, and checks both what
 * the plugins are asked and what callers get back. Most tests call an operation of `bridge`, then
 * compare the answer or the last call that the shell recorded. Events go the other way: the shell
 * fires them and the listeners note what they hear. One bridge and one shell serve the whole file
 * and nothing resets them, so changed answers and added listeners last into later tests.
 */
import { expect, test, vi } from 'vitest';
import { bridge } from './bridge';
import { NativeBridge } from './native-bridge';

/**
 * Hoisted above the imports, because `native-bridge` makes and sets its bridge while it loads and
 * the played shell has to be there by then.
 */
const shell = await vi.hoisted(async () =>
  (await import('../../tests/native-shell')).playNativeShell('android'),
);
const lastCall = () => shell.calls.at(-1);

test('inside the shell the plugins answer', async () => {
  expect(bridge).toBeInstanceOf(NativeBridge);
  expect(await bridge.getDeviceInfo()).toMatchObject({ osVersion: '14' });
  expect(await bridge.deviceHasPasscode()).toBe(true);
  await bridge.subscribe('news');
  expect(await bridge.getSubscribedChannels()).toEqual(['news']);
  await bridge.setState('theme', 'dark');
  expect(await bridge.getState('theme')).toBe('dark');
  expect(await bridge.openTelephoneUrl('tel:1')).toBe(true);
  expect(lastCall()).toEqual({ name: 'CorvantelSystem.openTelephoneUrl', options: { url: 'tel:1' } });
  // From here on the plugin fails, so the answer below is the fallback in `getUserInterfaceIdiom`.
  shell.answers['CorvantelSystem.getUserInterfaceIdiom'] = () => {
    throw new Error('not implemented');
  };
  expect(await bridge.getUserInterfaceIdiom()).toBe('phone');
});

test('the kind of connection is followed', async () => {
  await bridge.initConnectionStateDetection();
  shell.fire('Network', 'networkStatusChange', { connected: true, connectionType: 'cellular' });
  // The debounced listener stores the status only after a delay, so the check is repeated until it
  // holds.
  await vi.waitFor(() => expect(bridge.getNetworkStatus().connectionType).toBe('cellular'));
});

test('events reach their listeners with what belongs to them', async () => {
  const heard: unknown[][] = [];
  const listen = (name: Parameters<typeof bridge.addListener>[0]) =>
    bridge.addListener(name, (...values: unknown[]) => heard.push([name, ...values]));
  // Fired before anyone listens. The event arrives all the same, since `listen` tells the plugin
  // that it is ready once the listener is in place.
  shell.fire('CorvantelDeepLink', 'appUrlOpen', { url: 'corvantel://news' });
  await listen('appUrlOpen');
  await vi.waitFor(() => expect(heard).toEqual([['appUrlOpen', { url: 'corvantel://news' }]]));

  heard.length = 0;
  const paused = await listen('appPaused');
  await listen('appResumed');
  shell.fire('App', 'appStateChange', { isActive: false });
  shell.fire('App', 'appStateChange', { isActive: true });
  // Both names rest on `appStateChange`, but each has a plugin listener of its own. Removing the
  // one for `appPaused` therefore silences the second pause and leaves `appResumed` alone.
  await paused?.remove();
  shell.fire('App', 'appStateChange', { isActive: false });
  expect(heard).toEqual([['appPaused'], ['appResumed']]);

  await bridge.addListener('backButtonPressed', (exitApp) => exitApp());
  shell.fire('App', 'backButton');
  await vi.waitFor(() => expect(lastCall()?.name).toBe('App.exitApp'));

  // This event comes from the window and not from a plugin, so there is no handle to return.
  expect(await listen('statusTapped')).toBeUndefined();
  window.dispatchEvent(new Event('statusTap'));
  expect(heard.at(-1)?.[0]).toBe('statusTapped');
});

test('the gallery gets plain titles', async () => {
  const image = { src: 'a.png', title: '<p>One &amp; </p><ul><li>Two</li></ul>', w: 3, h: 2 };
  // A tag left open at the end of a title is cut, and the index 4 gives way to 0 because there is
  // only one image.
  await bridge.openGallery([image], 4, { title: 'A <b', shareEnabled: true });
  expect(lastCall()?.options).toMatchObject({
    images: [{ type: 'image', url: 'a.png', title: ' One &   Two ', width: 3, height: 2 }],
    displayIndex: 0,
    title: 'A ',
    shareEnabled: true,
  });
});

test('the page leaves room for the status bar', async () => {
  await bridge.setStatusBarTransparent();
  expect(document.documentElement.style.getPropertyValue('--safe-area-inset-top')).toBe('24px');
});
