import type { Page } from 'playwright';
import { expect, test } from 'vitest';
import { goBack, openApp } from './app';

/** As somebody who uses no mouse: by name, and only where the keyboard can go. */
async function press(
  page: Page,
  role: 'link' | 'tab' | 'listitem' | 'button' | 'img',
  name: string | RegExp,
) {
  const control = page.getByRole(role, { name }).filter({ visible: true }).last();
  await control.waitFor();
  await page.keyboard.press('Tab');
  await control.press('Enter');
  return control;
}
const hasFocus = (page: Page, name: string | RegExp) =>
  expect
    .poll(() =>
      page.evaluate(
        'document.activeElement.ariaLabel || document.activeElement.textContent || document.activeElement.alt',
      ),
    )
    .toMatch(name);

test('on a phone the keyboard goes on where it has been', async () => {
  const page = await openApp({ as: 'employee', size: 'phone' });
  // The other feed brings tabs of its own.
  await press(page, 'tab', 'Latest posts');
  await hasFocus(page, /^Latest posts$/);
  await press(page, 'tab', 'Channels');
  // Until then the posts of the other feed stand there.
  await page.getByRole('link', { name: 'Older articles' }).first().waitFor();
  await page.getByRole('button', { name: 'Ask Quillmate' }).waitFor();
  await press(page, 'link', 'New rules for working on roofs');
  // It makes room for the form of a comment, and is the next stop all the same.
  await page.getByRole('button', { name: 'Send' }).last().focus();
  await page.keyboard.press('Tab');
  await hasFocus(page, /^Ask Quillmate$/);
  await press(page, 'button', 'Back');
  await hasFocus(page, /^New rules for working on roofs$/);

  await page.goto('/content/chat/6d656e750000000000000049');
  // A conversation that has ended has no field to write in.
  await press(page, 'listitem', /^Ticket system/);
  await hasFocus(page, /^Back$/);
  await page.keyboard.press('Enter');
  await hasFocus(page, /^Ticket system/);
});

test('Back leads the keyboard to the link that it followed, a choice among results to what it brings', async () => {
  const page = await openApp({ as: 'employee' });
  await press(page, 'link', 'New rules for working on roofs');
  await page.getByRole('heading', { name: 'New rules for working on roofs', level: 1 }).waitFor();
  await goBack(page);
  await hasFocus(page, /^New rules for working on roofs$/);

  await page.goto('/search?q=pump');
  await press(page, 'button', /^News/);
  await hasFocus(page, /pump/);
  await press(page, 'button', /^Confluence/);
  await hasFocus(page, /^Confluence$/);
});

test('what goes when it is pressed leaves the keyboard beside it', async () => {
  const page = await openApp({
    as: 'employee',
    path: '/content/news/archive/6368616e6e656c0000000001/articles/0',
  });
  await press(page, 'button', 'Show more');
  await page.locator('article a:focus').waitFor();

  await page.goto('/content/page/6d656e750000000000000025');
  const picture = 'The exhibition grounds in the evening';
  await press(page, 'img', picture);
  // Nothing beside what fills the screen takes the focus.
  await press(page, 'button', 'Enter fullscreen');
  await press(page, 'button', /^Close$/);
  await hasFocus(page, new RegExp(picture));
});
