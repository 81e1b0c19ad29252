/*
 * Walks a browser page through three stays in the app: choosing and leaving groups on a phone,
 * reading the legal documents before signing in, and changing and then deleting an account. The
 * steps of a test build on one another, so the group that is left was joined earlier in the same
 * stay. Most steps are waits for something to show or vanish, which makes them the assertions as
 * well as the pace of the test.
 */
import type { Page } from 'playwright';
import { expect, test } from 'vitest';
import { goBack, openApp } from './app';

/**
 * A name given as a string matches part of the accessible name and ignores case, so the verb is
 * passed along with the group: "Join Book club" and "Leave Book club" tell the two states of one
 * group apart.
 */
const group = (page: Page, name: string) => page.getByRole('button', { name });

test('a newcomer with a phone chooses groups, leaves one again and signs out', async () => {
  const page = await openApp({ size: 'phone', flags: ['-modern_my_groups'] });
  await page.getByLabel('User name').first().fill('hannah.vogt');
  await page.getByLabel('Password').first().fill('employee-2027');
  // Without exact, a button whose longer name contains these words would match too, and a click on
  // two matches throws.
  await page.getByRole('button', { name: 'Sign in', exact: true }).click();
  await page.getByRole('button', { name: 'Not now' }).click();
  await page.getByRole('heading', { name: 'Choose your groups' }).waitFor();
  await page.getByText('Book club').click();
  await page.getByText('Your groups have been saved').waitFor();
  await page.getByRole('button', { name: 'Continue' }).click();

  await page.locator('.bottom-bar').getByText('Menu').click();
  await page.getByRole('link', { name: 'My groups' }).click();
  await page.getByPlaceholder('Search groups').fill('book');
  // "Canteen Kassel" does not contain "book", so its button has to go once the filter works.
  await group(page, 'Join Canteen Kassel').waitFor({ state: 'detached' });
  await group(page, 'Leave Book club').click();
  await group(page, 'Join Book club').waitFor();
  await page.getByRole('button', { name: 'Back' }).last().click();

  await page.getByRole('link', { name: 'Settings' }).click();
  await page.getByRole('button', { name: 'Sign out' }).click();
  // The next person begins with the news, not where this one has been.
  await page.getByLabel('User name').first().fill('daniel.okafor');
  await page.getByLabel('Password').first().fill('editor-2027');
  await page.getByRole('button', { name: 'Sign in', exact: true }).click();
  await page.getByText('Our Kassel plant now heats itself').first().waitFor();
});

test('the sign-in page of a phone leads to the legal documents and back', async () => {
  const page = await openApp({ size: 'phone', locale: 'de_DE' });
  await page.getByRole('link', { name: 'Datenschutz' }).click();
  await page.getByTestId('legalPage').getByRole('link', { name: 'Nutzungsbedingungen' }).click();
  await page.getByText('Probieren Sie alles aus').waitFor();
  // The documents were opened in the opposite order, so the one on top is closed first. Waiting
  // until it is detached keeps the next click from meeting an overlay that is still there.
  for (const name of ['Nutzungsbedingungen', 'Datenschutz']) {
    const overlay = page.getByRole('dialog', { name });
    await overlay.getByRole('button', { name: 'Zurück' }).click();
    await overlay.waitFor({ state: 'detached' });
  }
  expect(await page.getByLabel('Passwort').first().isVisible()).toBe(true);
});

test('an employee joins a group, changes the e-mail address and deletes the account', async () => {
  const page = await openApp({ as: 'employee', path: '/mygroups' });
  await page.getByRole('article', { name: 'Gardening' }).getByRole('button', { name: 'Join' }).click();
  // The new heading shows that joining has worked before the next step leaves the page.
  await page.getByRole('heading', { name: 'Your groups (6)' }).waitFor();

  await page.goto('/settings');
  await page.getByRole('link', { name: 'Account' }).click();
  await page.getByRole('link', { name: 'Change e-mail address' }).click();
  await page.getByLabel('New address').fill('lena@halvern.example');
  // Holding the answer back for 1000 ms gives the test time to move into the search field while
  // the change is still under way.
  const slow = { request: 'PUT /api/users/me', delay: 1000, times: 1 };
  await page.context().request.post('/sandbox/fail', { data: slow });
  await page.getByRole('button', { name: 'Change address' }).click();
  // Whoever goes on elsewhere in the meantime stays there.
  const search = page.getByRole('searchbox');
  await search.click();
  await page.getByText('Your e-mail address has been changed').waitFor();
  await page.getByRole('button', { name: 'Change address' }).waitFor();
  // The form has come back by now, and it must not have pulled the focus out of the search field.
  expect(await search.evaluate((field) => field === document.activeElement)).toBe(true);
  await goBack(page);
  await page.getByText('lena@halvern.example', { exact: true }).waitFor();

  const place = () => page.evaluate(() => [location.pathname, history.state.index]);
  const [, entry] = await place();
  await page.getByRole('button', { name: 'Delete account' }).click();
  await page.getByRole('dialog').getByRole('textbox').fill('DELETE');
  // The page beneath has a button of the same name, hence the search within the dialog.
  await page.getByRole('dialog').getByRole('button', { name: 'Delete account' }).click();
  await page.getByLabel('Password').first().waitFor();
  // The address changes while the history index stays: from index 3 the result is ['/', 3],
  // whereas a pushed entry would give 4. So the entry of the deleted account's page does not
  // remain behind the sign-in page.
  await expect.poll(place).toEqual(['/', entry]);
});
