import { expect, test, vi } from 'vitest';
import { WebFileHandle } from '@/native/files';
import { changeChosenFiles } from '../unsent';
import { attach, findFile, toKeptFile } from './keptFiles';

test('a file waits for as long as it is to be sent; one that nobody knows goes after a day', async () => {
  const choose = () => attach(new WebFileHandle(new Blob(['x']), 'plan.pdf'));
  const chooseLongAgo = () => {
    vi.spyOn(Date, 'now').mockReturnValueOnce(0);
    return choose();
  };
  const sizeOf = async (file: Awaited<ReturnType<typeof choose>>) =>
    (await findFile(toKeptFile(file))).file.fileSize();
  const awaited = await chooseLongAgo();
  changeChosenFiles('ana', () => [awaited]);
  const forgotten = await chooseLongAgo();
  await expect.poll(() => sizeOf(forgotten)).toBe(1);
  await choose();
  await expect.poll(() => sizeOf(forgotten)).toBe(0);
  expect(await sizeOf(awaited)).toBe(1);
});
