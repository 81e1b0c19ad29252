/*
 * Follows one list of uploads through its whole life, from the first file added to the emptied
 * list, and checks the summary on the way.
 */
import { expect, test } from 'vitest';
import { summarize, withEnd, withProgress, withUpload } from './uploadBatch';

test('several files count as one upload, until the last of them has ended', () => {
  let list = withUpload(withUpload([], 'small', 10), 'large', 30);
  list = withProgress(list, 'small', { progress: 50, processing: false, total: 10, loaded: 5 });
  list = withProgress(list, 'large', { progress: 50, processing: false, total: 30, loaded: 15 });
  // Weighted by size: 5 + 15 of 10 + 30 bytes make 50 percent.
  expect(summarize(list)).toEqual({ isUploading: true, isProcessing: false, progress: 50 });
  // It fails before its first part has arrived: the other one goes on.
  list = withEnd(withUpload(list, 'failed', 40), 'failed');
  list = withProgress(list, 'small', { progress: 100, processing: true, total: 10, loaded: 10 });
  // The small file is processing but the large one is not, and all that still run must be.
  expect(summarize(list)).toMatchObject({ isUploading: true, isProcessing: false });
  list = withEnd(list, 'small');
  list = withProgress(list, 'large', { progress: 100, processing: true, total: 30, loaded: 30 });
  expect(summarize(list)).toEqual({ isUploading: true, isProcessing: true, progress: 100 });
  expect(withEnd(list, 'large')).toEqual([]);
  // An empty total is replaced by 1, which avoids 0 / 0.
  expect(summarize([])).toEqual({ isUploading: false, isProcessing: false, progress: 0 });
});
