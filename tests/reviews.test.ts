/*
 * Follows the work on a post among colleagues: comments and replies, approval, and statistics.
 * Several tests open a second page for a colleague next to the first, so that what one does can be
 * checked on the other's screen. Failures are arranged in two ways, by asking the sandbox for an
 * error or by catching the request in the browser. The common rule is that written text outlasts
 * errors, navigation and changes made by others.
 */
import type { Page, Route } from 'playwright';
import { expect, test } from 'vitest';
import { openApp } from './app';

const DRAFT = '/content/news/article/706f73740000000000000010';
const WAITING = '/content/news/article/706f73740000000000000016';

/**
 * The request is given as a method and a pattern for the path. With times at 1 the first match
 * gets the status 500 and a second try goes through, so this has to be called right before the
 * step that should fail.
 */
const failOnce = (page: Page, request: string) =>
  page.context().request.post('/sandbox/fail', { data: { request, status: 500, times: 1 } });
const classes = (page: Page) => page.evaluate(() => document.documentElement.className);

test('a colleague is asked, gets access, and answers; nothing that was written is lost', async () => {
  const page = await openApp({ as: 'editor', path: `${DRAFT}/reviews` });
  const form = page.locator('#textarea-form');
  const field = form.getByRole('textbox');
  await field.click();
  await page.keyboard.type('Is the night shift in it, @lena h');
  // Enter picks a suggestion, so the list must show the colleague before the key is pressed.
  await page.getByTestId('suggestion-list').getByRole('button', { name: 'Lena' }).waitFor();
  await page.keyboard.press('Enter');
  await page.keyboard.press('Backspace');
  await page.keyboard.type('? So asks @marek');
  await page.getByTestId('suggestion-list').getByRole('button', { name: 'Marek' }).waitFor();
  await page.keyboard.press('Enter');

  await page.getByRole('button', { name: 'Give access' }).click();
  const dialog = page.getByRole('dialog', { name: 'Give access' });
  await dialog.getByRole('button', { name: 'Invite', exact: true }).click();
  await dialog.getByRole('listitem').filter({ hasText: 'Marek Nowak' }).waitFor();
  await page.keyboard.press('Escape');
  await dialog.waitFor({ state: 'detached' });
  // The mention is still in the form after the dialog has closed, so giving access did not cost
  // the unsent text.
  await form.locator('.designer-mention--other-user', { hasText: 'Marek' }).waitFor();

  // The window gets narrow, and the first try fails.
  await page.setViewportSize({ width: 800, height: 900 });
  await failOnce(page, 'POST /api/review/POST/.*/comments');
  await page.getByTestId('save-button').click();
  await page.getByText('Your text is still there').waitFor();
  // The next one arrives, its answer does not: the comment stands there once.
  const lose = async (route: Route) => {
    // Sends the request on for real, so the server handles the comment although the page does not
    // learn of it.
    await route.fetch();
    // To the page this looks like a lost connection.
    await route.abort();
  };
  // Just one request loses its answer; a further one gets through to the server normally.
  await page.route(/review\/POST\/\w+\/comments$/, lose, { times: 1 });
  // A double click on top of the lost answer gives two chances to store the comment twice.
  await page.getByTestId('save-button').dblclick();
  const card = page.locator('.review-card').filter({ hasText: 'So asks @Marek Nowak' });
  // Waiting on a locator that matches two elements throws, so this also checks that the comment
  // stands there once.
  await card.waitFor();
  await expect.poll(() => field.textContent()).toBe('');
  // Being attached is enough here, since a message for screen readers need not be visible.
  await page.getByRole('status').getByText('Your comment has been sent').waitFor({ state: 'attached' });
  await page.getByText('Your text is still there').waitFor({ state: 'detached', timeout: 1000 });

  const lena = await openApp({
    as: 'employee',
    colleague: page,
    locale: 'de_DE',
    path: `${DRAFT}/reviews`,
  });
  const answered = lena.locator('.review-card').filter({ hasText: 'So asks' });
  // The German wording for a time that has passed, such as "vor 1 Minute", shows that dates follow
  // the reader's language.
  expect(await answered.locator('time').textContent()).toMatch(/^vor /);
  await answered.getByRole('button', { name: 'Antwort' }).focus();
  await lena.keyboard.press('Enter');
  // The keys go to whatever has the focus, and the focus moves a moment after the field appears.
  // Typing earlier would lose letters.
  await expect
    .poll(() => answered.getByRole('textbox').evaluate((element) => element.matches(':focus')))
    .toBe(true);
  await lena.keyboard.type('It is');
  await lena.keyboard.press('Escape');
  await answered.getByRole('textbox').waitFor({ state: 'hidden' });
  // Nothing sets the focus in between, so Escape must have given it back to the reply button for
  // Enter to open the field again. The draft "It is" has to be there still, and becomes "It is
  // now".
  await lena.keyboard.press('Enter');
  await lena.keyboard.type(' now');
  await lena.getByTestId('reply-button').click();
  await answered.locator('.reply', { hasText: 'It is now' }).waitFor();

  // The first page was not reloaded, so the reply has to reach it by itself.
  await card.getByText('1 Reply').waitFor();
  await page.setViewportSize({ width: 1280, height: 800 });
  expect(await classes(page)).toMatch(/with-review-sidebar/);
  await page.getByRole('link', { name: 'Company news' }).first().click();
  await page.locator('.review-sidebar').waitFor({ state: 'detached' });
  // The class sits on the root element, which outlives the page of the post, so leaving has to
  // remove it.
  expect(await classes(page)).not.toMatch(/with-review-sidebar/);
  expect(await classes(page)).toMatch(/without-sidebar/);
});

test('an answer that somebody writes outlasts the comment above it', async () => {
  const page = await openApp({ as: 'editor', path: `${DRAFT}/reviews` });
  const lena = await openApp({ as: 'employee', colleague: page, path: `${DRAFT}/reviews` });
  const cardOf = (reader: Page) => reader.locator('.review-card[aria-label="Lena Hofmann"]').first();
  await cardOf(page).getByRole('button', { name: 'Reply' }).press('Enter');
  const field = cardOf(page).getByRole('textbox');
  await expect.poll(() => field.evaluate((element) => element.matches(':focus'))).toBe(true);
  // With the keyboard on it the button shows, and is gone with the press on the field.
  await page.keyboard.press('Shift+Tab');
  await field.click();
  await page.keyboard.type('A long');

  await cardOf(lena).getByTestId('action-menu-button').press('Enter');
  await lena.getByTestId('delete').press('Enter');
  await lena.getByRole('button', { name: 'Delete', exact: true }).press('Enter');
  await cardOf(lena).locator('.deleted-comment-text').waitFor();
  // The button that was pressed goes away with the comment. The focus has to land on the card
  // rather than be lost.
  await expect.poll(() => cardOf(lena).evaluate((card) => card.matches(':focus'))).toBe(true);

  await cardOf(page).getByText('This comment was deleted').waitFor();
  // Typed without another click: the field must have kept both its focus and its text while the
  // comment above it was replaced.
  await page.keyboard.type(' answer');
  expect(await field.textContent()).toBe('A long answer');
  // The text is kept, but there is no longer a comment that it could be sent to.
  expect(await page.getByTestId('reply-button').isDisabled()).toBe(true);
});

test('a late answer empties the field that was opened meanwhile, and leaves whoever writes elsewhere there', async () => {
  const page = await openApp({ as: 'editor', path: `${DRAFT}/reviews` });
  const field = page.locator('#textarea-form').getByRole('textbox');
  await field.click();
  await page.keyboard.type('Looks good');
  // The handler is the promise's own resolver, so the promise delivers the caught request. It
  // stays unanswered until the test lets it continue.
  const heldBack = new Promise<Route>((hold) => {
    void page.route(/review\/POST\/\w+\/comments$/, hold, { times: 1 });
  });
  await page.getByTestId('save-button').click();
  await page.getByRole('link', { name: 'Company news' }).first().click();
  await field.waitFor({ state: 'detached' });
  await page.goBack();
  // The comment is still on its way, so the form that is opened anew has to show the text until
  // the answer is known.
  await expect.poll(() => field.textContent()).toBe('Looks good');

  const card = page.locator('.review-card').filter({ hasText: 'The kitchen opens in May' });
  await card.getByRole('button', { name: 'Reply' }).press('Enter');
  const reply = card.getByRole('textbox');
  await expect.poll(() => reply.evaluate((element) => element.matches(':focus'))).toBe(true);
  await page.keyboard.type('Half an');
  // Now the comment goes out. Its success has to empty a form other than the one it was sent from,
  // while the focus is in a reply.
  await (await heldBack).continue();
  await expect.poll(() => field.textContent()).toBe('');
  await page.keyboard.type(' answer');
  // If the late success had moved the focus, " answer" would have ended up somewhere else.
  expect(await reply.textContent()).toBe('Half an answer');
});

test('a comment that cannot be changed keeps the change for another try', async () => {
  const page = await openApp({ as: 'editor', path: `${DRAFT}/reviews` });
  const card = page.locator('.review-card').filter({ hasText: 'The kitchen opens in May' });
  // Opens the comment for editing and waits for the focus, because the tests type through the
  // page's keyboard and not into a particular field.
  const edit = async () => {
    await card.getByTestId('action-menu-button').click();
    await page.getByTestId('edit').click();
    await expect
      .poll(() => card.getByRole('textbox').evaluate((element) => element.matches(':focus')))
      .toBe(true);
  };
  await failOnce(page, 'PUT /api/review/POST');
  await edit();
  await page.keyboard.type(' Or June.');
  await page.getByTestId('edit-button').click();
  await page.getByText('The change could not be saved').waitFor();
  // The card must go on showing the saved wording as long as the change has not been accepted.
  expect(await card.textContent()).not.toContain('June');
  // Also in another visit.
  await page.reload();
  await edit();
  // Nothing was typed since the reload, so "Or June." can only come from the change that was kept.
  await page.getByTestId('edit-button').click();
  await card.getByText('not in April. Or June.').waitFor();
});

test('a post is approved by the one who was asked, and its requester sees it', async () => {
  const page = await openApp({ as: 'editor', path: `${WAITING}/approval` });
  const lena = await openApp({ as: 'employee', colleague: page, size: 'phone', path: `${WAITING}/approval` });
  // The requester is offered to cancel, the one who was asked gets the buttons to approve and
  // reject.
  await lena.getByRole('button', { name: 'Cancel the request' }).waitFor();
  await page.getByRole('navigation', { name: 'Breadcrumb' }).getByText('People').waitFor();
  await page.getByRole('tab', { name: 'German' }).click();
  await page.getByRole('button', { name: 'Reject' }).click();
  const dialog = page.getByRole('dialog');
  // The dialog takes its title from the language chosen by tab, here the German one.
  expect(await dialog.getByLabel('Post').inputValue()).toBe('Vierzig Jahre, eine Werkstatt');
  // Pressed without a reason on purpose: the dialog has to stay open and ask for one.
  await dialog.getByRole('button', { name: 'Reject' }).click();
  await dialog.getByText('Please say what has to change').waitFor();
  await dialog.getByRole('button', { name: 'Cancel' }).click();

  await page.getByRole('button', { name: 'Approve' }).click();
  // The field comes a moment after the title, which is a text box, too.
  await dialog.locator('[contenteditable="true"]').click();
  await page.keyboard.type('With pleasure');
  await failOnce(page, 'PUT /api/approval');
  await dialog.getByRole('button', { name: 'Approve' }).click();
  await page.getByText('could not be approved').waitFor();
  // The second try follows without typing again, so the dialog has to stay open with its text
  // after the failure.
  await dialog.getByRole('button', { name: 'Approve' }).click();
  await page.locator('.approval-card').getByText('With pleasure').waitFor();
  expect(await page.getByRole('button', { name: 'Approve' }).count()).toBe(0);

  // Loads the page anew, so the decision is read from the server.
  await lena.goto(`${WAITING}/approval`);
  await lena.getByText('Has approved the post').waitFor();
});

test('the statistics of a post are read, refreshed and outlast a failure', async () => {
  const page = await openApp({ as: 'editor', path: '/content/news/article/706f73740000000000000007' });
  // The double click must open one panel and be counted as one opening, which the list of events
  // at the end confirms.
  await page.getByRole('button', { name: 'Statistics' }).dblclick();
  const panel = page.getByRole('dialog', { name: 'Statistics' });
  await panel.getByText('Film started in all').waitFor();
  const visits = panel.getByTestId('post-statistics-traffic-chart-total-visits');
  // Remembered to compare with the number after the failed refresh, which must leave the old
  // figures standing.
  const before = await visits.textContent();
  await panel.getByTestId('post-statistics-traffic-chart-bar-mobile').click();
  // Choosing the bar for mobile narrows the figures, so the entry for the desktop disappears.
  await panel.getByRole('button', { name: 'Desktop' }).waitFor({ state: 'hidden' });

  await failOnce(page, 'GET /api/branch/analytics/post/.*/visits');
  await panel.getByRole('button', { name: 'Refresh' }).click();
  await page.getByText('could not be loaded').waitFor();
  expect(await visits.textContent()).toBe(before);
  await page.keyboard.press('Escape');
  await panel.waitFor({ state: 'detached' });
  const events = await (await page.context().request.get('/sandbox/events')).json();
  // Other events are recorded as well, so the list is cut down to those about statistics.
  const names = events
    .map(({ event }: { event: string }) => event)
    .filter((name: string) => /Statistics/.test(name));
  // Order and number both count: one opening despite two clicks, a reload although it failed, and
  // a closing that was caused by Escape.
  expect(names).toEqual([
    'PostStatisticsOpen',
    'PostStatisticsPlatformClickMobile',
    'PostStatisticsReload',
    'PostStatisticsClose',
  ]);
});
