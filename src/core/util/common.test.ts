/*
 * Checks the shared helpers for plain data, Base64 JSON, byte sizes, debouncing and data
 * addresses. The table's results are computed while it is built, so a helper that throws there
 * stops the file from loading instead of failing one row. The burst test replaces the clock, which
 * the hook after each test puts back.
 */
import { afterEach, expect, test, vi } from 'vitest';
import {
  decodeBase64Json,
  encodeBase64Json,
  fromBase64JsonDataUrl,
  toBase64JsonDataUrl,
} from './base64-json';
import { formatBytes, getMaxAttachmentUploadSize, unformatBytes } from './bytes';
import * as used from './common';
import * as scripts from './script-common';

const common = { ...used, ...scripts };

afterEach(() => {
  vi.useRealTimers();
});

// The hash of "abc" is 97 * 31 + 98 = 3105, then 3105 * 31 + 99 = 96354. `diffArrays` gives 1 and
// 3 before b because objects list integer names first.
test.each<[string, unknown, unknown]>([
  ['copy', common.copy({ at: new Date(0), no: undefined }), { at: '1970-01-01T00:00:00.000Z' }],
  ['diffArrays', common.diffArrays([2, 'b', 1, 1], [2, 3]), ['1', '3', 'b']],
  ['mergeArrays', common.mergeArrays([1, 2], [2, 3]), [1, 2, 3]],
  ['isArrayContentEqual', common.isArrayContentEqual([2, 1], [1, 2]), true],
  ['isEqualArray', common.isEqualArray([1, [2]], [1, [3]]), false],
  ['extend', common.extend({ a: 1, b: 1 }, { b: 2 }), { a: 1, b: 2 }],
  ['mergeObjects', common.mergeObjects({}, { a: 1 }), { a: 1 }],
  ['moveArrayItem', common.moveArrayItem(['a', 'b'], 0, 3), ['b', undefined, undefined, 'a']],
  ['removeNoneValues', common.removeNoneValues({ a: null, b: '', c: 0, d: false }), { c: 0, d: false }],
  ['isSupportedTargetUrl', common.isSupportedTargetUrl('embed', 'mailto:a@b.de'), false],
  ['isSupportedTargetUrl', common.isSupportedTargetUrl('link', 'mailto:a@b.de'), true],
  ['strToHash', common.strToHash('abc'), 96354],
  ['strToHash', common.strToHash('Aa'.repeat(20)), -1_681_472_256],
  [
    'roundTo',
    [common.roundTo(101), common.roundTo(100), common.roundTo(-1), common.roundTo(Number.NaN)],
    [200, 100, 0, 0],
  ],
  ['urlSearchString2Object', common.urlSearchString2Object('?a=b=c&d'), { a: 'b=c', d: undefined }],
  ['formatBytes', [0, 1023, 1024, 26_214_400].map(formatBytes), [undefined, '1023 B', '1.0 KB', '25.0 MB']],
  ['unformatBytes', ['1.5 kb', '25MB', '7 B'].map(unformatBytes), [1536, undefined, 7]],
  ['getMaxAttachmentUploadSize', getMaxAttachmentUploadSize(), 2_147_483_648],
])('%s', (_name, result, expected) => {
  expect(result).toEqual(expected);
});

test('a burst of calls runs the action once, after the last of them', () => {
  vi.useFakeTimers();
  const action = vi.fn();
  const deferred = vi.fn();
  const run = common.debounce(action, 300, deferred);
  run(1);
  vi.advanceTimersByTime(100);
  run(2);
  vi.advanceTimersByTime(100);
  run(3);
  // The first timer fires at 300 ms, finds only 200 ms gone since the call at 100... the last
  // call, at 200, leaves 200 ms to wait, so a second timer is due at 500. This step ends at 499.
  vi.advanceTimersByTime(299);
  expect(action).not.toHaveBeenCalled();
  vi.advanceTimersByTime(1);
  expect(action.mock.calls).toEqual([[3]]);
  expect(deferred).toHaveBeenCalledOnce();

  // A device may find out that its clock was a day ahead.
  run(4);
  // Timers go on counting, but at the check the clock reads 86,399,700 ms before the call. Taken
  // with its sign, that would mean a further wait of 86,400,000 ms.
  vi.setSystemTime(Date.now() - 86_400_000);
  vi.advanceTimersByTime(300);
  expect(action).toHaveBeenLastCalledWith(4);
});

test('values in attributes come back unchanged, also those of older content', () => {
  const value = { text: 'Grüße 👋', list: [1, null] };
  expect(decodeBase64Json(encodeBase64Json(value))).toEqual(value);
  // `btoa` writes ü as the single byte FC, which UTF-8 never contains, so the decoder must read
  // both encodings.
  expect(decodeBase64Json(btoa('"Grüße"'))).toBe('Grüße');
  expect(fromBase64JsonDataUrl(toBase64JsonDataUrl(value))).toEqual(value);
  expect(fromBase64JsonDataUrl('plain')).toBe('plain');
});

test('data addresses become blobs', async () => {
  const blob = common.dataURItoBlob('data:text/plain;charset=x,a%20%E4');
  // %E4 alone is no complete UTF-8 character, yet has to become the byte 228.
  expect([blob.type, [...(await blob.bytes())]]).toEqual(['text/plain', [97, 32, 228]]);
  expect(common.dataURItoBlob('data:image/png;base64,AAA=').size).toBe(2);
});
