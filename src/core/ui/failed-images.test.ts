/*
 * Makes requests for pictures fail through the sandbox addresses and checks that
 * reloadFailedImages brings the pictures back, once with the online event and once without it.
 */
import { expect, test, vi } from 'vitest';
import { optimizeImages } from './content-images';
import { reloadFailedImages } from './failed-images';

test('pictures that failed without a connection come with it', async () => {
  await fetch('/sandbox/visit', { method: 'POST' });
  await fetch('/sandbox/fail', { method: 'POST', body: JSON.stringify({ request: 'GET /api/media/' }) });
  const address = `${location.origin}/api/media/halvern/image/upload/v1700000000/table.jpg`;
  const text = document.createElement('div');
  // One picture is plain and one optimised, because they return by different ways: the first has
  // its src set again, the second goes through loadImages.
  text.innerHTML = `<img src="${address}">${optimizeImages(`<img src="${address}">`)}`;
  document.body.append(text);
  // The placeholder is limited to 10 pixels, so only a greater width proves that the real picture
  // has come.
  const widths = () => [...text.querySelectorAll('img')].map(({ naturalWidth }) => naturalWidth > 10);
  await vi.waitFor(() =>
    expect([...text.querySelectorAll('img')].every(({ complete }) => complete)).toBe(true),
  );
  expect(widths()).toEqual([false, false]);

  // Called after the failures, so its error listener has missed them and the online event has to
  // do the work.
  reloadFailedImages();
  await fetch('/sandbox/fail', { method: 'DELETE' });
  window.dispatchEvent(new Event('online'));
  await vi.waitFor(() => expect(widths()).toEqual([true, true]));
  text.remove();
});

test('a picture whose answer alone got lost is asked for again, a missing one no more than that', async () => {
  await fetch('/sandbox/visit', { method: 'POST' });
  const lost = { request: 'GET /api/media/', times: 1 };
  await fetch('/sandbox/fail', { method: 'POST', body: JSON.stringify(lost) });
  reloadFailedImages();
  const [picture, missing] = [new Image(), new Image()];
  const failures = vi.fn();
  missing.addEventListener('error', failures);
  document.body.append(picture, missing);
  picture.src = '/api/media/halvern/image/upload/v1700000000/chair.jpg';
  await vi.waitFor(() => expect(picture.naturalWidth).toBeGreaterThan(10));
  missing.src = '/api/media/none';
  await vi.waitFor(() => expect(failures).toHaveBeenCalledTimes(2));
  picture.remove();
  missing.remove();
});
