/*
 * Plays timed calls into an InsightsRecorder and compares the events that take() hands over. Clock
 * time and film position are separate inputs, because the recorder judges pauses and seeks by the
 * age of the last event. The last test checks only the milestone size.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { InsightsRecorder } from './insights';

beforeEach(() => {
  // Date alone is replaced, since the recorder reads its times from Date.now(); tests move the
  // clock by hand.
  vi.useFakeTimers({ toFake: ['Date'], now: 0 });
});

afterEach(() => {
  vi.useRealTimers();
});

type Step = [time: number, call: keyof InsightsRecorder, value?: number];

/** Plays steps at their times (ms) and answers what would be sent, as "event@position". */
function watch(duration: number, steps: Step[]): string[] | undefined {
  const recorder = new InsightsRecorder({ locale: 'en_US', mediumUrl: 'film' });
  recorder.setDuration(duration);
  for (const [time, call, value] of steps) {
    vi.setSystemTime(time);
    // The methods take different parameters, so the cast gives them one signature; those without a
    // parameter ignore the value.
    (recorder[call] as (value?: number) => void)(value);
  }
  return recorder.take()?.events.map(({ eventType, currentTimeInSeconds }) => {
    return `${eventType}@${currentTimeInSeconds}`;
  });
}

/**
 * Both ends are included, with one report per second whose position equals the clock.
 */
const progress = (from: number, to: number): Step[] =>
  Array.from({ length: to - from + 1 }, (_, i) => [(from + i) * 1000, 'progress', from + i]);

// Twenty seconds give milestones of 25 per cent, or five seconds, so of the positions 1 to 4 only
// 4 is left.
test.each<[string, number, Step[], string[] | undefined]>([
  [
    'one report for each milestone that was watched',
    20,
    [[0, 'start'], ...progress(1, 19), [20_000, 'end']],
    ['start@0', 'playback@4', 'playback@9', 'playback@14', 'playback@19', 'end@20'],
  ],
  ['a film of nine seconds says nothing', 9, [[0, 'start'], ...progress(1, 8), [9000, 'end']], undefined],
  ['nor do three seconds of a long one', 60, [[0, 'start'], ...progress(1, 3), [4000, 'leave']], undefined],
  [
    'a pause that ends at once was none',
    60,
    [[0, 'start'], ...progress(1, 5), [5100, 'pause'], [5500, 'play'], [6000, 'progress', 6]],
    ['start@0', 'playback@5', 'playback@6'],
  ],
  [
    'a real pause, during which players go on reporting',
    60,
    [[0, 'start'], ...progress(1, 5), [5100, 'pause'], [7000, 'progress', 5.1], [8000, 'play']],
    ['start@0', 'playback@5', 'pause@5', 'resume@5'],
  ],
  [
    'a dragged slider counts where it is let go',
    60,
    [
      [0, 'start'],
      ...progress(1, 5),
      [5100, 'seek', 20],
      [5200, 'seek', 30],
      [5250, 'progress', 5],
      [6200, 'progress', 31],
    ],
    ['start@0', 'playback@5', 'seek@30'],
  ],
  [
    'who leaves twice has left once',
    60,
    [[0, 'start'], ...progress(1, 6), [6500, 'leave'], [6501, 'leave']],
    ['start@0', 'playback@5', 'playback@6', 'leave@6'],
  ],
])('%s', (_case, duration, steps, expected) => {
  expect(watch(duration, steps)).toEqual(expected);
});

// Sixty seconds want 500 / 60, rounded to 8, and 10 is the nearest size on offer.
test.each([
  [20, 25],
  [60, 10],
  [300, 2],
  [7200, 1],
])('a film of %i seconds is cut into milestones of %i per cent', (duration, size) => {
  const recorder = new InsightsRecorder({ locale: 'en_US', mediumUrl: 'film' });
  recorder.setDuration(duration);
  // One position past five seconds is needed, or take() would answer undefined.
  recorder.progress(6);
  expect(recorder.take()?.milestoneSizeInPercent).toBe(size);
});
