/*
 * Opens several tabs in one browser context, which share cookies and storage, and checks what
 * becomes of a begun comment or post when somebody else signs in or another tab sends the same
 * text. `signInElsewhere` changes the user beneath the first tab without touching that tab, so
 * whatever it shows next is its own reaction.
 */
import type { Page } from 'playwright';
import { expect, test } from 'vitest';
import { openApp } from './app';

const POST = '/content/news/article/706f73740000000000000001/comments';

const comment = (page: Page) => page.getByTestId('comment-creation-form').getByRole('textbox');

/** In another tab, which shows the same company. */
async function signInElsewhere(page: Page, role: string): Promise<Page> {
  const context = page.context();
  const session = (await context.cookies()).find(({ name }) => /_session_/.test(name));
  // `context.request` shares its cookies with the tabs, so the new session holds for the first tab
  // as well.
  await context.request.post(`/sandbox/sign-in?as=${role}&locale=en_US&with=${session?.value}`);
  const other = await context.newPage();
  await other.goto(POST);
  await comment(other).waitFor();
  return other;
}

test('a comment that was begun waits for its writer while others use the browser', async () => {
  const page = await openApp({ as: 'employee', path: POST });
  await comment(page).fill('Does it hum?');
  // It goes by itself, perhaps before the other tab is ready.
  const notice = page.getByText('Somebody else has signed in');
  const [other] = await Promise.all([signInElsewhere(page, 'editor'), notice.waitFor()]);
  // What the employee has written must not show up for the editor, neither in the new tab nor,
  // below, in the first one once it is loaded anew.
  expect(await comment(other).inputValue()).toBe('');
  await page.goto(POST);
  expect(await comment(page).inputValue()).toBe('');

  await Promise.all([signInElsewhere(page, 'employee'), notice.waitFor()]);
  await page.goto(POST);
  await expect.poll(() => comment(page).inputValue()).toBe('Does it hum?');
});

test('a comment that is sent in two tabs stands there once, also when the first one ends before its answer', async () => {
  const page = await openApp({ as: 'employee', path: POST });
  await comment(page).fill('Does it hum?');
  const other = await page.context().newPage();
  await other.goto(POST);
  await expect.poll(() => comment(other).inputValue()).toBe('Does it hum?');
  // What is held back outside the page goes on its way when the page is closed.
  await page.evaluate(() => {
    // Keeps the real function; the replacement would otherwise call itself.
    const { fetch } = window;
    window.fetch = async (...request) => {
      const reply = await fetch(...request);
      // Checked after the reply has come, so the server has already dealt with the comment when
      // the title changes.
      if (!/articles\/\w+\/comments$/.test(reply.url)) return reply;
      document.title = 'Stored';
      // Never settles: this tab does not learn that its comment was accepted.
      return new Promise(() => {});
    };
  });
  const send = (tab: Page) =>
    tab.getByTestId('comment-creation-form').getByRole('button', { name: 'Send' }).click();
  await send(page);
  await expect.poll(() => page.title()).toBe('Stored');
  // The first tab still counts its comment as unanswered, and the same text is sent again from
  // here. The count of 1 after the reload shows that both became one.
  await send(other);
  await page.close();
  await expect.poll(() => comment(other).inputValue()).toBe('');
  await other.reload();
  await other.getByText('Does it hum?').first().waitFor();
  expect(await other.getByText('Does it hum?').count()).toBe(1);
  // Nor is it offered a second time.
  await comment(other).fill('And at night?');
  const third = await other.context().newPage();
  await third.goto(POST);
  await expect.poll(() => comment(third).inputValue()).toBe('And at night?');
  await send(other);
  await expect.poll(() => comment(third).inputValue()).toBe('');
});

test('a post is saved by its writer alone, however often others have signed in meanwhile', async () => {
  const page = await openApp({ as: 'editor' });
  // `exact` keeps `Publish` apart from `Publish and notify`.
  const button = (name: string) => page.getByRole('button', { name, exact: true });
  await page.getByTestId('header-button-create-post-newspage').click();
  await page.getByTestId('select-channel-dialog-item').filter({ hasText: 'Company news' }).click();
  await page.getByLabel('Title').fill('Night shift');
  const publish = async () => {
    await button('Publish').click();
    await page.locator('.dialog.show').getByText('Publish and notify').click();
  };
  await signInElsewhere(page, 'admin');
  // Each answer that brings somebody else says so, in place of the one before.
  await page.getByText('Somebody else has signed in').last().waitFor();
  await publish();
  await page.getByText('Not saved, because your session has changed').waitFor();
  // Same role as at the beginning, though a new session: the post that was refused above must now
  // go through from the tab that was open all along.
  await signInElsewhere(page, 'editor');
  await publish();
  await page.getByText('Published.').waitFor();
});
