/*
 * Covers the questions that stand between a person and the app: terms, tracking and the offer of a
 * faster sign-in. The tests answer, decline or try to evade them, and then check that the person
 * arrives where they were heading. For people who are signed in already, a request to the sandbox
 * brings the terms up at a chosen moment.
 */
import { expect, test } from 'vitest';
import { goBack, openApp } from './app';

test('whoever signs in for the first time agrees to the terms and decides about tracking', async () => {
  const page = await openApp();
  await page.getByLabel('User name').fill('samuel.osei');
  await page.getByLabel('Password').first().fill('employee-2027');
  await page.getByRole('button', { name: 'Sign in', exact: true }).click();
  // The questions lie above the offer, which waits for their answers.
  await page.getByText('Sign in faster next time').waitFor();
  await page.getByRole('button', { name: 'I agree', exact: true }).click();
  await page.getByRole('heading', { name: 'Help us improve' }).waitFor();
  await page.getByRole('button', { name: 'No, thank you' }).click();
  await page.getByRole('button', { name: 'Not now' }).click();
  await page.getByText('Our Kassel plant now heats itself').first().waitFor();
  await page.reload();
  await page.getByText('Our Kassel plant now heats itself').first().waitFor();
  // count() does not wait, so the news has to be there first. No dialog after the reload means
  // that the answers were kept.
  expect(await page.getByRole('dialog').count()).toBe(0);
});

test('whoever declines the terms and thinks again still gets to what they came for', async () => {
  const path = '/content/news/article/706f73740000000000000001';
  const page = await openApp({ flags: ['-passkeys'], path });
  // The first round declines and ends at the sign-in form again, the second signs in as the same
  // person and agrees. The address asked for at the start has to survive both.
  for (const answer of ['Decline and sign out', 'I agree']) {
    await page.getByLabel('User name').fill('samuel.osei');
    await page.getByLabel('Password').first().fill('employee-2027');
    await page.getByRole('button', { name: 'Sign in', exact: true }).click();
    await page.getByRole('button', { name: answer, exact: true }).click();
  }
  await page.getByRole('button', { name: 'No, thank you' }).click();
  await page.waitForURL(`**${path}`);
});

test('the terms wait for their buttons, whatever is pressed meanwhile', async () => {
  const page = await openApp({ as: 'employee', path: '/settings' });
  const link = page.getByRole('link', { name: 'Safety' }).first();
  await link.waitFor();
  // Asked for while the settings are already open, so the terms meet somebody who is in the middle
  // of using the app.
  await page.request.post('/sandbox/ask?for=terms');
  await link.click();
  const question = page.getByRole('dialog').filter({ hasText: 'Please confirm to continue' });
  await question.waitFor();
  // Going back twice shows that the question returns to its address after a repeated attempt, too.
  for (const _press of [1, 2]) {
    await goBack(page);
    await page.waitForURL('**/confirm-dialog');
  }
  await page.keyboard.press('Escape');
  // Escape must have left the question open, or there would be no button to press here.
  await question.getByRole('button', { name: 'I agree' }).click();
  await question.waitFor({ state: 'detached' });
  // The link was clicked before the terms were agreed to, and its page still has to come up
  // afterwards.
  await page.getByText('In an emergency').first().waitFor();
  expect(page.url()).not.toContain('dialog');
});

test('on a phone the terms are read before they are agreed to', async () => {
  // Starting at /build.json allows the terms to be requested before the start page is loaded.
  const page = await openApp({ as: 'employee', size: 'phone', path: '/build.json' });
  await page.request.post('/sandbox/ask?for=terms');
  await page.goto('/');
  const link = page.getByRole('link', { name: 'Terms of use' });
  // The question comes before any page, and has its looks all the same.
  expect(await link.evaluate((link) => getComputedStyle(link.closest('.dialog')!).position)).toBe('fixed');
  // document.fonts lists declared faces whether they are loaded or not, so this tells that the
  // styles which declare the font are in place.
  expect(await page.evaluate(() => [...document.fonts].some(({ family }) => family === 'Inter'))).toBe(true);
  await link.tap();
  const terms = page.getByTestId('legalPage');
  await terms.getByText('Be kind').waitFor();
  // The company's news are open to visitors, who would be asked to sign in.
  expect(await terms.getByRole('button', { name: 'Sign in' }).count()).toBe(0);
  // The question beneath holds the keyboard only while it is seen.
  await page.locator('.legalPage:focus').waitFor();
  await page.getByRole('button', { name: 'Back' }).press('Enter');
  await page.getByRole('button', { name: 'I agree' }).tap();
  await page.getByText('Our Kassel plant now heats itself').first().waitFor();
});
