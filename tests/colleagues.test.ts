/*
 * Follows people through the directory and the profile: filtering and searching for colleagues,
 * stepping back out of the filters, saving a telephone number, and looking at a profile whose
 * picture names unusual addresses. The first two tests read the result from the counter, as in '1
 * of 48'. The last two look at the requests themselves, which tell what was sent and what was
 * never asked for.
 */
import { expect, test } from 'vitest';
import { goBack, openApp } from './app';
import { pathOf } from './pathOf';

test('people find a colleague by department and name, and come back to their search', async () => {
  const page = await openApp({ as: 'employee' });
  await page.getByText('People', { exact: true }).first().hover();
  await page.getByRole('menuitem', { name: 'Who is who' }).click();
  await page.getByRole('button', { name: /^Filters/ }).click();
  await page.getByRole('button', { name: 'Department' }).click();
  await page.getByRole('checkbox', { name: 'Engineering' }).click();
  const search = page.getByRole('searchbox', { name: 'Search', exact: true });
  await search.click();
  await search.fill('priya');
  await page.getByText('1 of 48').waitFor();
  await page.getByTestId('user-link').click();
  await page.getByRole('link', { name: '+49 561 5550 106' }).waitFor();
  await goBack(page);
  await page.getByText('1 of 48').waitFor();
  // The department and the name together left one person. Both the counter and the typed text must
  // survive the visit to the profile.
  expect(await search.inputValue()).toBe('priya');
});

test('on a phone one gets back from the filters, step by step', async () => {
  const page = await openApp({ as: 'employee', size: 'phone' });
  await page.goto(await pathOf(page, 'Who is who'));
  await page.getByRole('button', { name: /^Filters/ }).tap();
  await page.getByRole('button', { name: 'Location' }).tap();
  const locations = page.getByRole('dialog', { name: 'Location' });
  await locations.getByText('Leeds').tap();
  await locations.getByRole('button', { name: 'Back' }).tap();
  await page.getByRole('dialog', { name: 'Filters' }).getByRole('button', { name: 'Back' }).tap();
  // The filter counts as soon as it is chosen: both dialogs are left with Back, and the number is
  // still narrowed.
  await page.getByText('31 of 48').waitFor();
});

test('a new telephone number changes nothing else in the profile, and is not lost on the way back', async () => {
  const page = await openApp({ as: 'employee', size: 'phone', path: '/profile' });
  // Starts listening before anything is typed, so the first PUT is caught even if going back were
  // to save too early.
  const saving = page.waitForRequest((request) => request.method() === 'PUT');
  await page.getByLabel('Telephone').fill('+49 561 1');
  await page.getByText('Back', { exact: true }).click();
  await page.getByRole('button', { name: 'Keep editing' }).click();
  await page.getByRole('button', { name: 'Save' }).click();
  // The whole body is compared, so one more field, even an unchanged one, fails the test.
  expect((await saving).postDataJSON()).toEqual({ profile: { phone: '+49 561 1' } });
  await page.getByText('Your profile has been saved.').waitFor();
});

test('whoever names an address of their own as their picture signs nobody out, and learns of no reader', async () => {
  const lena = await openApp({ as: 'employee' });
  const { csrfToken, user } = await (await lena.request.get('/auth/discover')).json();
  const reply = await lena.request.put('/api/users/me', {
    headers: { 'X-Csrf-Token': csrfToken },
    data: { avatar: { icon: { url: '/api/slo' }, thumb: { url: 'https://evil.example/slo' } } },
  });
  expect(reply.ok()).toBe(true);
  const reader = await openApp({ as: 'editor', colleague: lena });
  const asked: string[] = [];
  // Attached before the profile is opened, so requests made during loading are counted as well.
  // The initials 'LH' then show that the picture has been settled without them.
  reader.on('request', (request) => asked.push(request.url()));
  await reader.goto(`/profile/${user.id}`);
  await reader.locator(`.user-pic[data-user-id="${user.id}"]`, { hasText: 'LH' }).first().waitFor();
  expect(asked.filter((address) => address.endsWith('/slo'))).toEqual([]);
});
