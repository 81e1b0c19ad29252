import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { createUploadProgressHandler, type UploadProgress } from './upload-progress';

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

/** A file of 2 MiB and a little more goes up in two parts, which arrive after the given times. */
test.each([
  ['soon', [1000, 900], ['51', '100']],
  ['late', [1000, 1100], ['51', 'processing']],
])('the last part counts as processing when it comes %s', (_case, times, expected) => {
  const total = 4_100_000;
  const shown: string[] = [];
  const report = createUploadProgressHandler(({ progress, processing }: UploadProgress) =>
    shown.push(processing ? 'processing' : String(progress)),
  );
  for (const [index, time] of times.entries()) {
    vi.advanceTimersByTime(time);
    report({ chunkSize: 2_097_152, loaded: index === 0 ? 2_097_152 : total, total });
  }
  vi.advanceTimersByTime(5000);
  expect(shown).toEqual(expected);
});
