/*
 * Checks how long the browser keeps a chosen file and when another window may show it. attach
 * returns before the file is stored, so the tests poll; a file that is not there reads as an empty
 * one of size 0.
 */
import { expect, test, vi } from 'vitest';
import { WebFileHandle } from '@/native/files';
import { changeChosenFiles, followUnsent, unsent } from '../unsent';
import { attach, findFile, toKeptFile, UNSENT } from './keptFiles';

test('a file waits for as long as it is to be sent; one that nobody knows goes after a day', async () => {
  const choose = () => attach(new WebFileHandle(new Blob(['x']), 'plan.pdf'));
  const chooseLongAgo = () => {
    // Only the id gets this 0, which dates the file to 1970. Later calls read the true time, so
    // the file counts as older than a day.
    vi.spyOn(Date, 'now').mockReturnValueOnce(0);
    return choose();
  };
  const sizeOf = async (file: Awaited<ReturnType<typeof choose>>) =>
    (await findFile(toKeptFile(file))).file.fileSize();
  const awaited = await chooseLongAgo();
  changeChosenFiles('ana', () => [awaited]);
  const forgotten = await chooseLongAgo();
  await expect.poll(() => sizeOf(forgotten)).toBe(1);
  // Each attach clears out old files before it stores its own. The forgotten one is named in no
  // draft and goes; the awaited one is, and stays.
  await choose();
  await expect.poll(() => sizeOf(forgotten)).toBe(0);
  expect(await sizeOf(awaited)).toBe(1);
});

test('a window beside shows a chosen file once all of it is kept, and until it is sent', async () => {
  const film = new WebFileHandle(new Blob(['x']), 'film.mp4');
  const isCopied = Promise.withResolvers<Blob>();
  vi.spyOn(film, 'toBlob').mockReturnValue(isCopied.promise);
  const chosen = await attach(film);
  changeChosenFiles('ben', () => [chosen]);
  // Empties the memory but not the drafts, which leaves things as a second window finds them.
  unsent.set({ messages: {}, files: {}, recordings: {} });
  const stop = followUnsent();
  expect((await findFile(toKeptFile(chosen))).file.fileSize()).toBe(0);
  isCopied.resolve(new Blob(['x']));
  await expect.poll(() => unsent.get().files.ben?.[0]?.file.fileSize()).toBe(1);

  const key = Object.keys(localStorage).find((name) => name.endsWith(chosen.id)) ?? '';
  expect(key).toContain(UNSENT);
  localStorage.removeItem(key);
  // Browsers send this event only to other windows, so the test has to raise it by hand.
  dispatchEvent(new StorageEvent('storage', { key }));
  expect(unsent.get().files.ben).toEqual([]);
  stop();
});
