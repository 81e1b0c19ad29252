/*
 * Checks the notifications in a wide window by keyboard and on a phone by touch. Swiping and
 * pulling are sent as raw touch events through a browser session. The order of steps matters,
 * since later ones rely on which entries have been read by then.
 */
import { expect, test } from 'vitest';
import { openApp } from './app';

test('the bell tells of what is new and leads to it', async () => {
  const page = await openApp({ as: 'employee' });
  const badge = page.getByTestId('notification-bubble');
  await expect.poll(() => badge.textContent()).toBe('3');
  await page.getByRole('button', { name: 'Notifications' }).focus();
  await page.keyboard.press('Enter');
  await badge.waitFor({ state: 'detached' });

  // Locators are looked up anew at every use. With A, B and C unread, second is B; once B is read,
  // first still means A, and ArrowDown from there leads to B. Had A been marked instead, second
  // would have come to mean C.
  const [first, second] = [0, 1].map((index) =>
    page.getByRole('listitem').and(page.locator('.unread')).nth(index),
  );
  await second?.getByRole('button', { name: 'Mark as read' }).click();
  await page.locator('.notifications__entry.read', { hasText: 'New rules for working on roofs' }).waitFor();
  await first?.getByRole('link').focus();
  await page.keyboard.press('ArrowDown');
  await page.keyboard.press('Enter');
  await page.getByRole('heading', { name: 'New rules for working on roofs' }).waitFor();
  expect(await page.getByTestId('notifications_inbox').count()).toBe(0);
});

test('on phones a tap opens an entry, Back leads to the list, a swipe makes it unread again, and pulling brings news', async () => {
  const page = await openApp({ as: 'employee', size: 'phone', path: '/notifications' });
  const entry = page.locator('.notifications__entry', { hasText: 'New rules for working on roofs' });
  const article = page.getByRole('heading', { name: 'Article', exact: true });
  await entry.tap();
  await article.waitFor();
  await page.getByRole('button', { name: 'Back' }).last().tap();
  await article.waitFor({ state: 'detached' });
  await entry.and(page.locator('.read')).waitFor();

  const { y = 0 } = (await entry.boundingBox()) ?? {};
  const finger = await page.context().newCDPSession(page);
  const send = (type: 'touchStart' | 'touchMove' | 'touchEnd', x?: number) =>
    finger.send('Input.dispatchTouchEvent', { type, touchPoints: x ? [{ x, y: y + 40 }] : [] });
  await send('touchStart', 50);
  for (let x = 70; x <= 250; x += 20) await send('touchMove', x);
  await send('touchEnd');
  await entry.and(page.locator('.unread')).waitFor();
  // A swipe that also counted as a tap would have opened the article.
  expect(await article.count()).toBe(0);

  await page.request.post('/sandbox/notify', { data: { caption: 'The gate is open' } });
  // Distance 0 is falsy and so becomes the touchStart; 20 to 120 are six moves of the same finger,
  // which stays down until loading shows.
  const pull = (distance: number) =>
    finger.send('Input.dispatchTouchEvent', {
      type: distance ? 'touchMove' : 'touchStart',
      touchPoints: [{ x: 200, y: 200 + distance }],
    });
  for (let distance = 0; distance <= 120; distance += 20) await pull(distance);
  await page.locator('.pull-to-refresh.loading').waitFor();
  await send('touchEnd');
  await page.locator('.notifications__entry', { hasText: 'The gate is open' }).waitFor();
});
