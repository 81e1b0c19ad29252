/*
 * Tries the buttons beneath a post: reactions, bookmark and share, by keyboard, by touch and with
 * the Back button of Android. What is done on a card in the feed must show on the post's own page,
 * and the cards must not change their height when the buttons arrive late. That second check holds
 * back scripts by a list which the test setup provides under firstPage.
 */
import { expect, inject, test } from 'vitest';
import { openApp } from './app';

const CARD = '.news-feed-post';

test('what the keyboard does in the feed stands on the post’s own page', async () => {
  const page = await openApp({ as: 'employee' });
  const card = page.locator(CARD).first();
  await card.getByRole('button', { name: 'Like' }).press('Enter');
  // The arrow moves on from "Like", and Enter then picks "Celebrate", which the post's own page
  // has to show as pressed further down.
  await page.getByRole('menuitem', { name: 'Like' }).press('ArrowRight');
  await page.keyboard.press('Enter');
  await card.getByRole('link', { name: '46 reactions' }).waitFor();
  await card.getByRole('button', { name: 'Bookmark' }).press('Enter');
  await card.getByRole('button', { name: 'Bookmark', pressed: true }).waitFor();
  // The menu takes the focus, and the page stays where it is.
  const offset = await page.evaluate('scrollY');
  await card.getByRole('button', { name: 'Share' }).press('Enter');
  await page.getByRole('menuitem', { name: 'Copy link' }).and(page.locator(':focus')).waitFor();
  expect(await page.evaluate('scrollY')).toBe(offset);
  await page.keyboard.press('Escape');

  await card.getByRole('link', { name: 'Our Kassel plant now heats itself' }).last().click();
  const post = page.locator('.feed-post-page');
  await post.getByRole('button', { name: 'Celebrate', pressed: true }).scrollIntoViewIfNeeded();
  await post.getByRole('button', { name: 'Bookmark', pressed: true }).waitFor();
});

test.each(['desktop', 'phone'] as const)(
  'on the %s cards keep their places when their buttons come',
  async (size) => {
    const page = await openApp({ size });
    // A placeholder until the promise below is created. Its executor runs at once, so answer is
    // the real resolver before a request can come in.
    let answer = () => {};
    const isAwaited = new Promise<void>((done) => {
      answer = done;
    });
    await page.route('**/assets/*.js', async (route) => {
      const file = new URL(route.request().url()).pathname.slice(1);
      // Scripts in the list for this size pass; the others wait for answer(). The leading slash is
      // cut off because the keys have none, as in "assets/x.js".
      if (!(file in inject('firstPage')[size])) await isAwaited;
      await route.continue();
    });
    // Signing in by request leaves the loading of the feed to goto, when the route is already in
    // place.
    await page.request.post('/sandbox/sign-in?as=employee');
    await page.goto('/');
    await page.locator(CARD).first().waitFor();
    const heights = () =>
      page
        .locator(CARD)
        .evaluateAll((cards) => cards.slice(0, 2).map((card) => card.getBoundingClientRect().height));
    const before = await heights();
    // Proves that the heights were taken without the buttons. Had they come already, both
    // measurements would agree for no reason.
    expect(await page.getByRole('button', { name: 'Comment' }).count()).toBe(0);
    answer();
    await page.getByRole('button', { name: 'Bookmark' }).first().waitFor();
    expect(await heights()).toEqual(before);
  },
);

test('the Back button of Android closes the reactions and the ways to share, and leaves the app open', async () => {
  const page = await openApp({ as: 'employee', size: 'phone', shell: 'android' });
  const card = page.locator(CARD).first();
  for (const [button, layer] of [
    ['Like', 'reaction-picker'],
    ['Share', 'share-post-button-sheet'],
  ] as const) {
    await card.getByRole('button', { name: button }).tap();
    // One layer may be marked by its class and the other by its id, so the selector accepts
    // either.
    await page.locator(`.${layer}, #${layer}`).waitFor();
    await page.evaluate("nativeShell.fire('App', 'backButton')");
    await page.locator(`.${layer}, #${layer}`).waitFor({ state: 'detached' });
  }
  // A Toast.show among the recorded calls would mean that a press did something other than close
  // the layer.
  expect(await page.evaluate("nativeShell.calls.some(({ name }) => name === 'Toast.show')")).toBe(false);
});
