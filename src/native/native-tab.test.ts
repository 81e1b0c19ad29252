/*
 * Drives the tab class against a played iOS shell: the tests read the plugin calls that the shell
 * has recorded and fire plugin events back at the tabs. Registering and removing listeners both
 * take a step of the event loop, so the tests wait for `settled` between asking for a listener,
 * firing an event and expecting silence.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { NativeTab } from './native-tab';

const shell = await vi.hoisted(async () => (await import('../../tests/native-shell')).playNativeShell('ios'));

/**
 * The plugin's events go to the listeners of every tab, so the id in the event decides which tab
 * takes it.
 */
const fire = (tab: NativeTab, eventName: string, result?: unknown) =>
  shell.fire('CorvantelTabs', eventName, { tabId: tab.tabId, result });
/** Listeners are in place one step after they were asked for. */
const settled = () => new Promise((done) => setTimeout(done, 5));

beforeEach(() => {
  shell.calls.length = 0;
});

test('a tab opens with the usual look', async () => {
  await NativeTab.open({
    url: 'https://a.example',
    title: undefined,
    buttonRight: { icon: 'x', callback: () => {} },
  });
  // The undefined title has fallen back to the empty default, and the button's callback has stayed
  // behind on the client's side.
  expect(shell.calls[0]).toEqual({
    name: 'CorvantelTabs.open',
    options: {
      url: 'https://a.example',
      title: '',
      pattern: '',
      closeButtonTitle: 'Close',
      navigationToolbar: false,
      buttonRight: { icon: 'x' },
      theme: {
        opaqueTopBar: true,
        statusBarStyle: 'light',
        bgColor: [0, 164, 253, 255],
        fgColor: [255, 255, 255, 255],
      },
    },
  });
});

test('a tab hears its own events until it has closed', async () => {
  const [first, second] = [await NativeTab.open({ url: 'a:' }), await NativeTab.open({ url: 'b:' })];
  const heard: string[] = [];
  first.addListener('loadFinished', () => heard.push('first finished'));
  second.addListener('loadFinished', () => heard.push('second finished'));
  first.addListener('closed', ({ userCancelled }) => heard.push(`first closed ${userCancelled}`));
  await settled();
  fire(second, 'loadFinished');
  fire(first, 'closed', { userCancelled: true });
  expect(first.isClosed).toBe(true);
  // The closing removes the listeners in a timeout, so the next event must wait for that to show
  // that nobody hears it.
  await settled();
  fire(first, 'loadFinished');
  expect(heard).toEqual(['second finished', 'first closed true']);

  shell.calls.length = 0;
  await first.close();
  await first.open({ url: 'c:' });
  // Neither `close` nor `open` reaches the plugin once the shell has reported the closing.
  expect(shell.calls).toEqual([]);
  await second.close();
  await second.close();
  expect(shell.calls).toHaveLength(1);
});

test('only the latest callback of the right button runs', async () => {
  const pressed: string[] = [];
  const tab = await NativeTab.open({ url: 'a:', buttonRight: { callback: () => pressed.push('first') } });
  await tab.setRightButton({ title: 'Back', callback: () => pressed.push('second') });
  // Without a callback of its own the new button keeps the one set before, hence 'second' below.
  await tab.setRightButton({ title: 'Settings' });
  fire(tab, 'buttonPressed');
  expect(pressed).toEqual(['second']);
});

test('a page in a tab is answered like one in a frame', async () => {
  const tab = await NativeTab.open({ url: 'a:' });
  tab.addListener('message', ({ data, source }) => source.postMessage(['got', data]));
  await settled();
  fire(tab, 'message', { data: 'HELLO' });
  await settled();
  // The page's answer is wrapped in `data` once more, as a window message would carry it.
  expect(shell.calls.at(-1)).toEqual({
    name: 'CorvantelTabs.sendReply',
    options: { tabId: tab.tabId, tabReply: { data: ['got', 'HELLO'] } },
  });
});
