/*
 * Plays the keyboard events of an iOS shell against a laid-out page and checks its height, its
 * scroll position and the resize mode. The bridge is initialised once, so its listeners and what
 * they remember live on from test to test. That is why each test ends with the keyboard hidden;
 * otherwise the next would start with an old page and height.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { NativeBridge } from './native-bridge';

/**
 * Hoisted, so that the played shell exists before the import of the native bridge is evaluated.
 */
const shell = await vi.hoisted(async () => (await import('../../tests/native-shell')).playNativeShell('ios'));
const bridge = new NativeBridge();
await bridge.initializeRuntime();

const keyboard = (event: string, keyboardHeight?: number) =>
  shell.fire('Keyboard', `keyboard${event}`, { keyboardHeight });
const find = (selector: string) => document.querySelector(selector) as HTMLElement;

beforeEach(() => {
  document.body.innerHTML = `
    <div class="page" style="position: fixed; inset: 0; box-sizing: border-box">
      <div class="page-content" style="height: 100%; overflow: auto">
        <div style="height: 2000px; padding-top: 700px"><input></div>
      </div>
    </div>
    <div id="toolbar"></div>
    <button>Outside</button>`;
});

test('the page of the focused field makes room for the keyboard and gets it back', async () => {
  expect(shell.calls.find(({ name }) => name === 'Keyboard.setResizeMode')?.options).toEqual({
    mode: 'none',
  });
  // The browser must not scroll by itself, or the position checked below would not come from the
  // keyboard handling.
  find('input').focus({ preventScroll: true });
  keyboard('WillShow', 300);
  await vi.waitFor(() => expect(find('.page').style.height).toBe(`${window.innerHeight - 300}px`));
  await vi.waitFor(() => {
    // The field's start ends up 50 px above the keyboard: 300 + 50 = 350. A precision of -1 allows
    // a difference of just under 5 px.
    expect(find('input').getBoundingClientRect().top).toBeCloseTo(window.innerHeight - 350, -1);
  });
  expect(find('.page-content').getBoundingClientRect().bottom).toBe(window.innerHeight - 300);

  // While the keyboard is shown the wish is only stored, so the last call is still `none`. It
  // reaches the shell after `DidHide`.
  await bridge.setKeyboardResizeMode('native');
  expect(shell.calls.at(-1)?.options).toEqual({ mode: 'none' });
  keyboard('WillHide');
  // The closing height leaves out the 56 px of the toolbar, which this page has. It is set in a
  // timer, hence the waiting.
  await vi.waitFor(() => expect(find('.page').style.height).toMatch(/56px/));
  keyboard('DidHide');
  expect(find('.page').style.height).toBe('');
  await vi.waitFor(() => expect(shell.calls.at(-1)?.options).toEqual({ mode: 'native' }));

  // With no pause between the events, `DidHide` has to cancel the timer that `WillHide` started.
  // The 5 ms would let a forgotten one fire and set a height again.
  for (const event of ['WillShow', 'WillHide', 'DidHide']) keyboard(event, 300);
  await new Promise((done) => setTimeout(done, 5));
  expect(find('.page').style.height).toBe('');
});

test('a small form is seen down to its button', async () => {
  const form = document.createElement('form');
  find('input').before(form);
  // The form is lower than half of the space left above the keyboard, so its end decides how far
  // to scroll, not the start of the field.
  form.innerHTML = '<textarea style="display: block; height: 60px"></textarea><button>Send</button>';
  find('textarea').focus({ preventScroll: true });
  keyboard('WillShow', 300);
  await vi.waitFor(() => {
    expect(form.getBoundingClientRect().bottom).toBeCloseTo(window.innerHeight - 300, -1);
  });
  keyboard('WillHide');
  keyboard('DidHide');
});

test('a field outside of a page resizes nothing', () => {
  // The button has no `.page` around it: the keyboard counts as visible, but there is nothing to
  // shrink.
  find('button').focus();
  keyboard('WillShow', 300);
  expect(bridge.isKeyboardVisible).toBe(true);
  expect(find('.page').style.height).toBe('');
  keyboard('WillHide');
  keyboard('DidHide');
});
