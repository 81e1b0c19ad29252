/*
 * Drives the widget through the DOM, with only the media library call and the tracking replaced.
 * Before each test a fresh widget is attached to the body, and its callbacks write into one shared
 * list, so that a test can check which of them ran and in what order. Uploads end asynchronously,
 * so the tests poll for the outcome instead of reading it at once.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { tracking } from '@/api/legacy/operations/tracking';
import { i18n } from '@/core/i18n';
import { mediaLibraryApi } from '../MediaLibraryApi';
import type { MediaUploadResult } from '../values';
import { FileUploadWidget } from './FileUploadWidget';

const result = { resourceInfo: { url: 'uploaded.png' } } as MediaUploadResult;
const upload = vi.spyOn(mediaLibraryApi, 'uploadAndRegister');
/**
 * Emptied in place before each test, because the callbacks of the widget hold on to this very
 * array.
 */
const heard: string[] = [];
let widget: FileUploadWidget;

beforeEach(() => {
  heard.length = 0;
  upload.mockReset().mockResolvedValue(result);
  vi.spyOn(tracking, 'trackFileUpload').mockReturnValue();
  i18n.set('error.FileUpload.too-big', 'Larger than {0}');
  i18n.set('error.FileUpload.wrong-type', 'Wrong type');
  i18n.set('error.FileUpload.MalwareFoundException', 'Malware');
  i18n.set('error.req-abort-bad-connection', 'No connection');
  i18n.set('error.unknown-error', 'Try again');
  widget = new FileUploadWidget({
    parent: document.body,
    accepts: 'image/*',
    useMediaAPI: true,
    resultProperty: 'resourceInfo',
    onBeforeUpload: () => heard.push('before'),
    onUploadDone: (address) => heard.push(`done ${address}`),
    onAfterUpload: () => heard.push('after'),
  });
});

afterEach(() => {
  widget.dispose();
  document.body.replaceChildren();
});

function drop(...files: File[]): void {
  const dataTransfer = new DataTransfer();
  for (const file of files) dataTransfer.items.add(file);
  widget.elements.dropZone.dispatchEvent(new DragEvent('drop', { dataTransfer, cancelable: true }));
}
const picture = (size = 10, type = 'image/png') => new File([new Uint8Array(size)], 'a', { type });
/**
 * Empty text counts as not there yet: the rejection makes waitFor try again until a message stands
 * in the page.
 */
const notice = () => vi.waitFor(() => document.querySelector('.growl')?.textContent || Promise.reject());

test('one of the dropped files arrives, shows, and can be removed', async () => {
  drop(picture(), picture(), picture());
  await vi.waitFor(() => expect(heard).toEqual(['before', 'done uploaded.png', 'after']));
  expect(upload).toHaveBeenCalledOnce();
  expect(widget.getValue()).toBe('uploaded.png');
  expect(widget.elements.container.className).toBe('file-upload has-file');
  // No confirmation is configured, so the click removes at once, but only after an awaited step;
  // hence the polling. The class changes before the value, so it is settled once the value is
  // null.
  widget.elements.container.querySelector<HTMLElement>('.remove-image')?.click();
  await vi.waitFor(() => expect(widget.getValue()).toBeNull());
  expect(widget.elements.container.className).toBe('file-upload');
});

test('a widget without a preview takes one file after the other', async () => {
  widget.dispose();
  widget = new FileUploadWidget({ useMediaAPI: true, resultProperty: 'resourceInfo', showPreview: false });
  drop(picture());
  await vi.waitFor(() => expect(widget.getValue()).toBe('uploaded.png'));
  expect(widget.elements.container.classList).not.toContain('has-file');
});

// The first two files are refused before anything is sent, so their error is not used; the size is
// 25 * 1024 * 1024 + 1 bytes, one too many. The other three fail in the upload call.
test.each<[string, File, unknown, string]>([
  ['too large', picture(26_214_401), null, 'Larger than 25.0 MB'],
  ['of another type', picture(10, 'application/pdf'), null, 'Wrong type'],
  ['infected', picture(), { message: 'The anti-malware check failed' }, 'Malware'],
  ['lost on its way', picture(), { originalRequest: {}, originalResponse: null }, 'No connection'],
  ['stored, but not entered into the library', picture(), { type: 'unknown-error' }, 'Try again'],
])('a file that is %s leaves everything as it was, and says so', async (_case, file, error, text) => {
  widget.setValue('before.png');
  upload.mockRejectedValue(error);
  drop(file);
  expect(await notice()).toBe(text);
  expect(heard).toEqual(['before', 'after']);
  expect([widget.getValue(), widget.elements.container.className]).toEqual([
    'before.png',
    'file-upload has-file',
  ]);
});

test('a cancelled upload frees its field, a widget that is gone tells nobody', async () => {
  // This promise never settles, so only the cancelling can end the attempt.
  upload.mockReturnValue(new Promise(() => {}));
  drop(picture());
  widget.cancelCalls();
  await vi.waitFor(() => expect(heard).toEqual(['before', 'after']));
  upload.mockResolvedValue(result);
  drop(picture());
  widget.dispose();
  // That something does not happen cannot be polled for: a timer lets the pending promise steps
  // run out first.
  await new Promise((done) => setTimeout(done));
  expect(heard).toEqual(['before', 'after', 'before']);
});
