/*
 * Checks when a loaded picture goes to the share dialog and when it becomes a download, by
 * replacing the browser's share functions and counting clicks on links.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { saveFile } from './save-file';

const PICTURE = `data:image/svg+xml,${encodeURIComponent('<svg xmlns="http://www.w3.org/2000/svg"/>')}`;
const canShare = (answer: boolean) =>
  Object.defineProperty(navigator, 'canShare', { value: () => answer, configurable: true });

afterEach(() => vi.restoreAllMocks());

// The columns are the answer of canShare, the error of share and the expected downloads. An
// AbortError counts as handled, giving 0; a NotAllowedError falls back to the download, giving 1.
test.each([
  ['shared', true, undefined, 0],
  ['not shared after all', true, new DOMException('', 'AbortError'), 0],
  ['shared too late', true, new DOMException('', 'NotAllowedError'), 1],
  ['on a device that shares nothing', false, undefined, 1],
])('a picture %s', async (_, isAble, failure, downloads) => {
  canShare(isAble);
  const share = vi.fn(async (_data: ShareData) => {
    if (failure) throw failure;
  });
  Object.defineProperty(navigator, 'share', { value: share, configurable: true });
  const click = vi.spyOn(HTMLAnchorElement.prototype, 'click').mockImplementation(() => {});
  await saveFile(PICTURE);
  expect(share.mock.calls[0]?.[0].files?.[0]?.type).toBe(isAble ? 'image/svg+xml' : undefined);
  expect(click).toHaveBeenCalledTimes(downloads);
});
