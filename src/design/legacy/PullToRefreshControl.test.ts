/*
 * Drives the control with synthetic touches on a detached element, under both ways of drawing the
 * pull. Fake timers stand in for animation frames as well as for the minimum loading time, so a
 * test decides when they pass. The platform is switched on the shared `we` object and has to be
 * put back after each test.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { we } from '@/core/device';
import { PullToRefreshControl } from './PullToRefreshControl';

const { platform } = we;
const callback = vi.fn();

beforeEach(() => {
  vi.useFakeTimers();
  callback.mockClear();
});
afterEach(() => {
  vi.useRealTimers();
  we.platform = platform;
});

function createControl(system: typeof we.platform) {
  // The constructor picks its drawing from the platform, so this has to come before `new`.
  we.platform = system;
  const parent = document.createElement('div');
  const control = new PullToRefreshControl(parent, { callback });
  const touch = (type: string, clientY: number) => {
    const touches = type === 'touchend' ? [] : [new Touch({ identifier: 1, target: parent, clientY })];
    const event = new TouchEvent(type, { touches, cancelable: true });
    parent.dispatchEvent(event);
    // Styles are written in animation frames; without this step the assertions would see the
    // previous ones.
    vi.advanceTimersToNextFrame();
    return event;
  };
  return { parent, control, touch, element: control.el as HTMLElement };
}

test.each([
  [33, 270, 0],
  [40, 198, 0],
  [51, 90, 1],
])('on iOS a pull of %i px turns the arrow to %i degrees and refreshes %i times', (pull, angle, times) => {
  const { parent, touch, element } = createControl('ios');
  // An own property, since a real `scrollTop` cannot be assigned a value below zero.
  Object.defineProperty(parent, 'scrollTop', { value: -pull });
  touch('touchmove', 0);
  expect((element.firstElementChild as HTMLElement).style.transform).toBe(`rotate(${angle}deg)`);
  touch('touchend', 0);
  expect(callback).toHaveBeenCalledTimes(times);
});

test('elsewhere the bar grows with the pull, and a long pull refreshes once, before the finger is lifted', () => {
  const { control, touch, element } = createControl('android');
  touch('touchstart', 0);
  expect(touch('touchmove', 45).defaultPrevented).toBe(true);
  expect(element.style.width).toBe('50%');
  touch('touchmove', 100);
  touch('touchmove', 140);
  touch('touchend', 140);
  expect(callback).toHaveBeenCalledOnce();
  // Loading began at the 100 px move. About 250 ms after it `afterLoad` leaves some 750 ms to
  // wait, which the 800 ms further down cover.
  vi.advanceTimersByTime(200);
  control.afterLoad();
  expect(control.isLoading).toBe(true);
  vi.advanceTimersByTime(800);
  expect(control.isLoading).toBe(false);
});

test('a disabled control does not move; one that is disposed leaves nothing behind', () => {
  const { parent, control, touch, element } = createControl('android');
  control.disable();
  touch('touchstart', 0);
  touch('touchmove', 120);
  expect(element.style.width).toBe('0px');
  control.enable();
  control.load();
  control.dispose();
  // Runs the finish that `dispose` left waiting, with the element already gone.
  vi.runAllTimers();
  expect([parent.childElementCount, control.isLoading]).toEqual([0, false]);
});
