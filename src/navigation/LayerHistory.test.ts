/*
 * Drives LayerHistory with fake timers and a stubbed step back, so the browser never answers
 * unless the test says so, and counts the steps asked for.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { browserHistory } from './history';
import { type Layer, LayerHistory } from './LayerHistory';

afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
});

test('however slow the browser steps back, windows that close take one step each', () => {
  vi.useFakeTimers();
  const step = vi.spyOn(browserHistory, 'go').mockImplementation(() => {});
  const open = new Set<Layer>();
  const layers = new LayerHistory(
    () => open,
    () => false,
  );
  const first: Layer = {};
  const second: Layer = {};
  for (const layer of [first, second]) {
    open.add(layer);
    layers.match();
  }
  for (const layer of [second, first]) {
    open.delete(layer);
    layers.match();
    // 2000 ms is past the 1000 that block other changes, but within the 10,000 in which the first
    // step may still be answered.
    vi.advanceTimersByTime(2000);
  }
  expect(step).toHaveBeenCalledOnce();

  browserHistory.replace('/', { layers: 1 });
  expect(layers.arrive()).toBe(true);
  layers.match();
  expect(step).toHaveBeenCalledTimes(2);
  // This one is lost.
  vi.advanceTimersByTime(10_000);
  expect(step).toHaveBeenCalledTimes(3);
});
