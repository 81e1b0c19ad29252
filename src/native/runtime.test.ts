/*
 * Tests the browser's answers to file requests, action sheets and confirmations, in a real page.
 * All tests share one runtime, which keeps its latest file input between them, while the document
 * is emptied after each test. The picker tests silence the input's click, so no system dialog
 * opens, and then play the user's choice by hand. The dialog tests press real buttons and await
 * the promise that the runtime returned.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import type { FileHandle } from './files';
import { type FileRequest, getRuntimeAdapter } from './runtime';

const runtime = getRuntimeAdapter();

const inputs = () => [...document.querySelectorAll<HTMLInputElement>('input[type=file]')];
const lastInput = () => inputs().at(-1) as HTMLInputElement;

/**
 * A FileList has no constructor, so a DataTransfer builds one. Assigning it to the input fires no
 * event, hence the change event sent by hand, which runs the listener of the runtime.
 */
function choose(...names: string[]): void {
  const files = new DataTransfer();
  for (const name of names) files.items.add(new File(['x'], name));
  lastInput().files = files.files;
  lastInput().dispatchEvent(new Event('change'));
}

// A picker that was never answered leaves its input in the page, which would spoil the counts of
// later tests.
afterEach(() => {
  vi.restoreAllMocks();
  document.body.replaceChildren();
});

// Without a type, the lists for image, video and other are joined in that order, so audio comes
// from the last of them.
test.each<[FileRequest, string]>([
  [{ type: 'image' }, 'image/*,.heic'],
  [{ type: 'video', videoAccept: 'video/mp4' }, 'video/mp4'],
  [{ type: 'custom', customAccept: '.pdf' }, '.pdf'],
  [
    {},
    'image/*,.heic,video/*,audio/*,application/*,text/*,.pdf,.doc,.docx,.xls,.xlsx,.ppt,.pptx,.ics,.txt,.csv',
  ],
])('the picker for %o offers %s', (request, accepted) => {
  vi.spyOn(HTMLInputElement.prototype, 'click').mockImplementation(() => {});
  runtime.requestFile(request, () => {});
  expect(lastInput().accept).toBe(accepted);
});

test('the picked files reach the callback, a cancelled picker leaves no trace', async () => {
  vi.spyOn(HTMLInputElement.prototype, 'click').mockImplementation(() => {});
  const onFile = vi.fn();
  runtime.requestFile({}, onFile);
  const names: Array<string | null> = [];
  runtime.requestFiles({}, (files: FileHandle[]) => names.push(...files.map((file) => file.fileName())));
  // The second request has removed the input of the first, whose callback therefore hears nothing
  // of the files chosen below.
  expect(inputs()).toHaveLength(1);
  expect(lastInput().multiple).toBe(true);
  choose('a.txt', 'b.txt');
  expect(names).toEqual(['a.txt', 'b.txt']);
  expect(onFile).not.toHaveBeenCalled();
  // The names arrive while the event is dispatched, but the input goes only after the callback's
  // result has been awaited, so this has to wait.
  await vi.waitFor(() => expect(inputs()).toHaveLength(0));
});

test('a callback that fails is reported', async () => {
  vi.spyOn(HTMLInputElement.prototype, 'click').mockImplementation(() => {});
  const failure = new Error('Too large');
  const reported = vi.spyOn(window, 'reportError').mockImplementation(() => {});
  runtime.requestFile({}, () => Promise.reject(failure));
  choose('a.txt');
  await vi.waitFor(() => expect(reported).toHaveBeenCalledWith(failure));
  expect(inputs()).toHaveLength(0);
});

const sheet = (run: () => unknown = () => 'first') =>
  runtime.showActions({
    title: 'Choose',
    actions: [
      { title: 'First', action: run },
      { title: 'Second', action: async () => 'second' },
    ],
  });

test('the action sheet answers what the chosen action answers, and goes', async () => {
  const result = sheet();
  await expect.element(page.getByRole('dialog', { name: 'Choose' })).toBeVisible();
  await page.getByRole('button', { name: 'Second' }).click();
  expect(await result).toBe('second');
  await vi.waitFor(() => expect(document.querySelector('dialog')).toBeNull());
});

test.each([
  ['the backdrop', () => page.getByTestId('actionsheet-backdrop').click({ position: { x: 5, y: 5 } })],
  ['the cancel button', () => page.getByRole('button', { name: 'cancel' }).click()],
  ['Escape', () => userEvent.keyboard('{Escape}')],
])('%s closes the action sheet without an action', async (_name, close) => {
  const run = vi.fn();
  const result = sheet(run);
  await expect.element(page.getByRole('dialog')).toBeVisible();
  await close();
  expect(await result).toBeNull();
  expect(run).not.toHaveBeenCalled();
});

test('a failing action fails the sheet’s result', async () => {
  const result = sheet(() => {
    throw new Error('No');
  });
  // The handler is attached before the click, since a rejection without one would count as an
  // unhandled error and fail the run.
  const caught = result.catch((error) => error.message);
  await page.getByRole('button', { name: 'First' }).click();
  expect(await caught).toBe('No');
});

test('a second sheet takes the place of the first', async () => {
  void sheet();
  await expect.element(page.getByRole('dialog')).toBeVisible();
  const second = sheet();
  await vi.waitFor(() => expect(document.querySelectorAll('dialog')).toHaveLength(1));
  await page.getByRole('button', { name: 'First' }).click();
  expect(await second).toBe('first');
});

test.each([
  ['Delete', true],
  ['Keep', false],
])('a confirmation answered with "%s"', async (button, expected) => {
  const result = runtime.confirm({
    title: 'Delete the post?',
    message: 'It cannot be restored.',
    confirmButtonTitle: 'Delete',
    cancelButtonTitle: 'Keep',
  });
  // The dialogs are imported on demand, and the click waits until the button exists. The role
  // matters too, as the title also holds the word "Delete".
  await page.getByRole('button', { name: button }).click();
  expect(await result).toBe(expected);
  await vi.waitFor(() => expect(document.querySelector('[role=dialog]')).toBeNull());
});
