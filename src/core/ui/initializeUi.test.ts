/*
 * Starts the user interface once, as a native Android phone with touch, and then sends DOM events
 * to the listeners this has registered. `initializeUi` reads the device while it registers them,
 * so the device must be set before the call and may be changed afterwards. The classes from the
 * address and the storage are likewise prepared first. Revealing passwords works through the
 * imported module alone, and the video frames are tested by calling `playVideoIframe` directly.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { App } from '../app';
import { we } from '../device';
import { provideOnDemand } from '../on-demand';
import { AppStorage } from '../storage';
import { initializeUi } from './initializeUi';
import { playVideoIframe } from './video';
import './reveal-password';

/**
 * The calls are not cleared between tests, so the counts hold for the whole run.
 */
const bridge = { allowAnyOrientation: vi.fn(), forcePortrait: vi.fn() };
provideOnDemand({ bridge: async () => ({ bridge }), growl: async () => ({}) } as never);

// The listeners live as long as the page, so that one start serves all tests.
Object.assign(we, { touch: true, platform: 'android', native: 'android', compact: true });
// Split at the commas into three names. Characters that a class may not have are filtered out for
// the document, which turns `x<y` into `xy`.
App.urlParameters.classes = 'dark-mode,x<y,<>';
// Stored as JSON text. It must lose against the address and still be removed.
AppStorage.setItem('classes', '["old"]');
initializeUi();
// The Android listeners remain registered. From here on, only what is asked at the time of an
// event sees the web platform.
Object.assign(we, { platform: 'web', native: '' });

beforeEach(() => {
  // The fullscreen listener asks for a user on each event and otherwise ignores it, outside of the
  // public simulation mode.
  we.authMgr = { hasUser: () => true };
});

afterEach(() => {
  vi.useRealTimers();
  Object.assign(we, { platform: 'web', native: '' });
  document.body.replaceChildren();
});

test('classes of the address come before stored ones, and both are used once', () => {
  const { classList } = document.documentElement;
  expect(['dark-mode', 'xy', 'old'].map((name) => classList.contains(name))).toEqual([true, true, false]);
  // The unfiltered names are kept, because `keepDocumentClasses` writes this list back to the
  // storage.
  expect(we._classes).toEqual(['dark-mode', 'x<y', '<>']);
  expect(AppStorage.getItem('classes')).toBeNull();
});

test('a press shows after a moment, a short one never', () => {
  vi.useFakeTimers();
  document.body.innerHTML = '<button>a</button>';
  const button = document.querySelector('button') as HTMLButtonElement;
  const send = (type: string) => button.dispatchEvent(new PointerEvent(type, { bubbles: true }));
  const isActive = () => button.classList.contains('active');
  send('pointerdown');
  // One millisecond short of the press delay of 50: the release cancels the timer before the class
  // is set.
  vi.advanceTimersByTime(49);
  send('pointerup');
  // Also lets the removal that the first release has scheduled run out, so it cannot touch the
  // second press.
  vi.advanceTimersByTime(100);
  expect(isActive()).toBe(false);
  send('pointerdown');
  vi.advanceTimersByTime(50);
  expect(isActive()).toBe(true);
  send('pointerup');
  // The class goes 10 ms after the release, not with it.
  vi.advanceTimersByTime(10);
  expect(isActive()).toBe(false);
});

test('the second click of a tap does not reach the button that has appeared meanwhile', () => {
  document.body.innerHTML = '<button>a</button><button>b</button><a>c</a>';
  const clicked: string[] = [];
  const [first, second, link] = [...document.body.children] as HTMLElement[];
  document.body.addEventListener('click', ({ target }) =>
    clicked.push((target as Element).textContent ?? ''),
  );
  // The touch is on "a". Its own click passes; the click on "b" hits another button within 500 ms
  // and is stopped in the capture phase, before the body hears it. The link passes because its
  // node name differs from that of the touched button.
  first?.dispatchEvent(new Event('touchstart', { bubbles: true }));
  for (const target of [first, second, link]) target?.click();
  expect(clicked).toEqual(['a', 'c']);
});

test('films may turn with the device', async () => {
  // The target is the document and nothing is in fullscreen, so the app is turned upright.
  document.dispatchEvent(new Event('fullscreenchange'));
  await vi.waitFor(() => expect(bridge.forcePortrait).toHaveBeenCalledOnce());
  document.body.innerHTML = '<iframe></iframe>';
  document.querySelector('iframe')?.dispatchEvent(new Event('fullscreenchange', { bubbles: true }));
  // The bridge is loaded through a promise; a wrong call for the frame would have arrived after
  // this turn.
  await new Promise((done) => setTimeout(done));
  expect(bridge.forcePortrait).toHaveBeenCalledOnce();
});

test('passwords can be revealed, until the field is empty', () => {
  document.body.innerHTML =
    '<div class="input-group with-reveal-icon"><input type="password"><i class="reveal-icon"></i></div>';
  const [group, input, icon] = ['.input-group', 'input', 'i'].map((selector) =>
    document.querySelector<HTMLInputElement>(selector),
  ) as [HTMLElement, HTMLInputElement, HTMLElement];
  const type = (value: string) => {
    input.value = value;
    input.dispatchEvent(new Event('input', { bubbles: true }));
  };
  type('a');
  icon.click();
  // The label names what the next click does, so it says "hide" while the password is readable.
  expect([input.type, icon.className, icon.ariaLabel]).toEqual([
    'text',
    'reveal-icon show',
    'floating-input.revealable.hide',
  ]);
  icon.click();
  expect([input.type, icon.ariaLabel]).toEqual(['password', 'floating-input.revealable.show']);
  // Reveals the password again, so that emptying the field has something to undo.
  icon.click();
  type('');
  expect([input.type, icon.className]).toEqual(['password', 'reveal-icon']);
  expect(group.className).toBe('input-group with-reveal-icon reveal-icon-hidden');
});

// The parameters add up: a native app contributes `enablejsapi` and `api` first, then come those
// of the player found in the class. Only iOS is expected to set `sandbox`.
test.each([
  ['web', false, 'wistia', 'https://v.example/a?autoPlay=true'],
  ['web', false, 'youtube', 'https://v.example/a?autoplay=1&showinfo=0&rel=0'],
  ['ios', true, 'video youtube', 'https://v.example/a?enablejsapi=1&api=1&autoplay=1&showinfo=0&rel=0'],
  ['android', true, 'vimeo', 'https://v.example/a?enablejsapi=1&api=1'],
] as const)('on %s (native: %s) a frame of %s plays', (platform, native, className, src) => {
  Object.assign(we, { platform, native });
  const frame = document.createElement('iframe');
  Object.assign(frame, { className, src: 'https://v.example/a' });
  playVideoIframe(frame);
  expect(frame.src).toBe(src);
  expect(frame.hasAttribute('sandbox')).toBe(platform === 'ios');
});
