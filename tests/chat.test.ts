/*
 * Drives the chat in browser pages the way people use it: writing to each other, founding and
 * leaving groups, archiving, and going Back. A test starts with openChat or openApp, and the
 * locators `row` and `log` then tell which conversations are listed and whether one is open. A
 * second person joins through `colleague`, which takes the first one's page. Trouble is staged on
 * two sides: `page.route` holds, drops or replaces answers within one browser, while requests to
 * `/sandbox` addresses go to the server. Much of the checking lies in `waitFor`, which throws when
 * its state does not come.
 */
import type { Page } from 'playwright';
import { expect, test } from 'vitest';
import { goBack, openApp } from './app';

const CHAT = '/content/chat/6d656e750000000000000049';
/**
 * The text may stand anywhere in the previews, so a conversation is found by its name or by its
 * last message, as with 'Are you there?'. Without `first()`, a text that occurs twice would make a
 * click fail.
 */
const row = (page: Page, name: string) => page.getByTestId('conversation-previews').getByText(name).first();
/**
 * Serves to read messages and also to tell whether a conversation is open at all: tests wait for
 * it to be detached after going Back.
 */
const log = (page: Page) => page.getByTestId('messages-log');

/**
 * Takes the options of openApp and goes on into the chat. On a phone the link stands behind the
 * menu. The name is matched by its beginning only, so whatever follows the word does no harm.
 */
async function openChat(options: Parameters<typeof openApp>[0]): Promise<Page> {
  const page = await openApp(options);
  if (options?.size !== 'phone') {
    await page.getByRole('link', { name: /^Chat/ }).click();
    return page;
  }
  await page.getByRole('link', { name: 'Menu' }).click();
  await page.getByRole('link', { name: /^Chat/ }).click();
  return page;
}

/**
 * Needs an open conversation, and returns after the click without waiting for delivery; callers
 * wait for the text themselves. `exact` matters because a label is otherwise matched in part, and
 * 'Send' would also find 'Send again'.
 */
async function write(page: Page, text: string): Promise<void> {
  await page.getByLabel('Write a message').fill(text);
  await page.getByLabel('Send', { exact: true }).click();
}

test('colleagues write to each other, one at a desk and one on a phone', async () => {
  const lena = await openChat({ as: 'employee' });
  const daniel = await openChat({ as: 'editor', size: 'phone', colleague: lena });
  await row(lena, 'Daniel Okafor').click();
  await write(lena, 'Are you there?');
  await row(daniel, 'Are you there?').click();
  // The mark may be a text or only a title, so either will do; `first()` covers the case that both
  // are there.
  await log(lena).getByText('read').or(log(lena).getByTitle('read')).first().waitFor();
  // Nobody wanders into the inbox beneath the conversation.
  await daniel.locator('[inert]').getByLabel('New conversation').waitFor();
  await write(daniel, 'On my way');
  await log(lena).getByText('On my way').waitFor();

  // What happens while the line is cut is there when it stands again.
  await lena.request.post('/sandbox/line?state=cut');
  await write(daniel, 'In a tunnel');
  // The failure has to show before the line is opened again. Otherwise the message might still get
  // through, and there would be nothing to send again.
  await log(daniel).getByText('Not sent').waitFor();
  await lena.request.post('/sandbox/line?state=open');
  await write(daniel, 'Out again');
  await log(lena).getByText('Out again').waitFor();
  // `count()` does not wait. It means something here because the later message has already
  // arrived: the failed one was not sent along with it, and goes out only when its button is
  // pressed.
  expect(await log(lena).getByText('In a tunnel').count()).toBe(0);
  await log(daniel).getByRole('button', { name: 'Send again' }).click();
  await log(lena).getByText('In a tunnel').waitFor();

  // Back leads through the chat, and the address names where one is. To press the open conversation is no step.
  await row(lena, 'Daniel Okafor').click();
  await goBack(lena);
  await lena.getByTestId('conversation-header').getByText('Daniel Okafor').waitFor({ state: 'detached' });
  // Forward brings the address of the conversation back, and the reload then leaves the app
  // nothing but that address to open it from.
  await lena.goForward();
  await lena.reload();
  await log(lena).getByText('Out again').waitFor();
});

test('on a phone Back closes what is open in the chat, one after the other', async () => {
  const page = await openChat({ as: 'employee', size: 'phone' });
  await row(page, 'Heat pump pilots').click();
  await page.getByLabel('Group info').click();
  await page.getByTestId('participant-list-item').filter({ hasText: 'Mira Santos' }).click();
  const profile = page.locator('.page.profile');
  await profile.waitFor();
  await goBack(page);
  // Each step back is seen through before the next one starts, so that every Back is shown to
  // close one thing: first the profile, then the group info.
  await profile.waitFor({ state: 'detached' });
  await goBack(page);
  await page.getByLabel('Name of the group').waitFor({ state: 'detached' });
  await page.reload();
  await page.getByRole('button', { name: 'Back' }).click();
  await log(page).waitFor({ state: 'detached' });
  await row(page, 'Daniel Okafor').click();
  // The next reload shall find this one.
  await page.waitForURL(`**${CHAT}/direct/*`);
  await goBack(page);
  await log(page).waitFor({ state: 'detached' });
  await row(page, 'Daniel Okafor').waitFor();
  await goBack(page);
  await page.getByText('Our Kassel plant now heats itself').first().waitFor();
});

test('a group gets its people and its name, is muted, and is left', async () => {
  const lena = await openChat({ as: 'employee' });
  const daniel = await openChat({ as: 'editor', colleague: lena });
  await lena.getByLabel('New conversation').click();
  await lena.getByText('New group').click();
  await lena.getByLabel('Search contacts').fill('Okafor');
  await lena.getByRole('checkbox', { name: 'Choose Daniel Okafor' }).click();
  // The group is there, its answer is not: the next press leads into it.
  const created: string[] = [];
  // `route.fetch()` lets the request reach the server, which creates the group; `abort()` then
  // keeps the answer from the page. The `$` leaves out addresses that go on after the word, such
  // as those with a query.
  await lena.route(/\/conversations$/, async (route) => {
    created.push(route.request().method());
    await route.fetch();
    await route.abort();
  });
  await lena.getByLabel('Create group').click();
  await lena.getByText('There is no connection').waitFor();
  await lena.getByLabel('Create group').click();
  await lena.getByLabel('Group info').click();
  // The button was pressed twice, yet only one request went out. A second group would show here as
  // ['POST', 'POST'].
  expect(created).toEqual(['POST']);
  await lena.getByLabel('Name of the group').fill('  Night <early> shift ');
  await lena.getByRole('button', { name: 'Save' }).click();
  // The name was typed with spaces around it and is confirmed without them. The angle brackets
  // have to come out as plain text, here and in the list.
  await lena.getByText('The group is now called “Night <early> shift”.').waitFor();
  await row(lena, 'Night <early> shift').waitFor();
  await lena.getByRole('button', { name: 'Back' }).click();
  await write(lena, 'Who brings the coffee?');

  // Daniel opens this conversation first so that there is something for Back to lead to once the
  // group is left.
  await row(daniel, 'Lena Hofmann').click();
  await row(daniel, 'Night <early> shift').click();
  await daniel.getByLabel('Group info').click();
  await daniel.getByRole('button', { name: 'Mute notifications' }).click();
  await daniel.getByRole('button', { name: 'Unmute notifications' }).waitFor();
  // The name can be edited by Lena, who created the group, but not by Daniel. The count is taken
  // once the mute button has answered, when the group info is certainly drawn.
  expect(await daniel.getByLabel('Name of the group').count()).toBe(0);
  await daniel.getByRole('button', { name: 'Leave' }).click();
  await daniel.getByRole('dialog').getByRole('button', { name: 'Leave' }).click();
  await row(daniel, 'Night <early> shift').waitFor({ state: 'detached' });
  // After leaving, the address ends with the chat itself and names no conversation. Back must then
  // pass over the group and open the one with Lena.
  expect(new URL(daniel.url()).pathname).toMatch(/^\/content\/chat\/\w+\/?$/);
  await goBack(daniel);
  await daniel.getByTestId('conversation-header').getByText('Lena Hofmann').waitFor();
});

test('a group whose answer was lost makes room for the one with other people', async () => {
  const page = await openChat({ as: 'employee' });
  await page.getByLabel('New conversation').click();
  await page.getByText('New group').click();
  await page.getByRole('checkbox', { name: 'Choose Femi Adeyemi' }).click();
  // Only the first answer is lost: with `times: 1` the route is used up, and the second attempt
  // goes through undisturbed.
  await page.route(/\/conversations$/, (route) => route.fetch().then(() => route.abort()), { times: 1 });
  await page.getByLabel('Create group').click();
  await page.getByText('There is no connection').waitFor();
  // The second click on the same box takes Femi out again, so the next attempt has other people
  // than the group that the server already holds.
  await page.getByRole('checkbox', { name: 'Choose Femi Adeyemi' }).click();
  await page.getByRole('checkbox', { name: 'Choose Violet Ashby' }).click();
  await page.getByLabel('Name of the group').fill('Night shift');
  await page.getByLabel('Create group').click();
  await row(page, 'Night shift').waitFor();
  expect(await page.getByTestId('conversation-previews').getByText('Group', { exact: true }).count()).toBe(0);
});

test('Back passes over a group that was left after a visit elsewhere', async () => {
  const page = await openChat({ as: 'employee' });
  const group = page.getByRole('listitem').filter({ hasText: 'Heat pump pilots' });
  await group.click();
  await log(page).waitFor();
  await page.getByRole('link', { name: /^News/ }).first().click();
  const news = page.getByText('Our Kassel plant now heats itself').first();
  await news.waitFor();
  await page.getByRole('link', { name: /^Chat/ }).first().click();
  await group.hover();
  await group.getByRole('button', { name: /options/i }).click();
  await page.getByRole('button', { name: 'Leave' }).click();
  await page.getByRole('dialog').getByRole('button', { name: 'Leave' }).click();
  await group.waitFor({ state: 'detached' });
  // The steps so far were chat, group, news, chat. The first Back leads to the news; the second
  // would land on the group, which is gone, and must end at the bare address of the chat.
  await goBack(page);
  await news.waitFor();
  await goBack(page);
  await row(page, 'Daniel Okafor').waitFor();
  expect(new URL(page.url()).pathname).toBe(CHAT);
});

test('recipients who did not come are asked for again', async () => {
  const page = await openChat({ as: 'employee' });
  await page.route(/participants\?.*type=users/, (route) => route.fulfill({ status: 500 }), { times: 1 });
  await page.getByLabel('New conversation').click();
  await page.getByRole('button', { name: 'Try again' }).click();
  await page
    .getByTestId(/^user-/)
    .first()
    .waitFor();
});

test('whoever was taken out of a group learns it from its settings', async () => {
  const page = await openChat({ as: 'employee' });
  await row(page, 'Canteen Kassel').click();
  await log(page).waitFor();
  const id = page.url().split('/').at(-1);
  const { csrfToken } = await (await page.request.get('/auth/discover')).json();
  const headers = { 'X-Csrf-Token': csrfToken };
  // `page.request` shares the cookies of the page, so this acts for the same person while the app
  // in the page knows nothing of it. It finds out when the group info is opened.
  await page.request.delete(`/api/conversations/${id}/participants/me`, { headers });
  await page.getByLabel('Group info').click();
  await page.getByText('This conversation is gone').waitFor();
  await row(page, 'Canteen Kassel').waitFor({ state: 'detached' });
});

test('a group opens only for those who still wait for it, and Back does not lead into one that was left', async () => {
  const page = await openChat({ as: 'employee', size: 'phone' });
  const create = async () => {
    await page.getByLabel('New conversation').click();
    await page.getByText('New group').click();
    await page
      .getByRole('checkbox', { name: /^Choose/ })
      .first()
      .click();
    await page.getByLabel('Create group').last().click();
  };
  // Holds back the answer until the test calls `answer()`. The promise stays resolved afterwards,
  // so the second group further down is created without a delay.
  let answer = () => {};
  const isAnswered = new Promise<void>((resolve) => {
    answer = resolve;
  });
  await page.route(/\/conversations$/, async (route) => {
    await isAnswered;
    await route.continue();
  });
  await create();
  await page.getByRole('button', { name: 'Back' }).last().click();
  await page.getByText('New group').waitFor();
  await page.getByRole('button', { name: 'Back' }).last().click();
  await row(page, 'Aylin Demir').click();
  await page.getByLabel('Write a message').fill('Dear Aylin');
  // Listening starts before the answer is let go, or the response could slip by unnoticed.
  const created = page.waitForResponse(/\/conversations$/);
  answer();
  await created;
  await page.getByRole('button', { name: 'Back' }).last().click();
  // One Back from Aylin's conversation must leave none open. Had the late group pushed itself in
  // front, its log would still be here.
  await log(page).waitFor({ state: 'detached' });
  await create();
  await page.getByLabel('Group info').click();
  await page.getByRole('button', { name: 'Leave' }).click();
  await page.getByTestId('confirm').click();
  await log(page).waitFor({ state: 'detached' });
  await goBack(page);
  // Where the chat was opened.
  await page.getByRole('link', { name: /^Chat/ }).waitFor();
});

test('a phone that is loaded anew does not show a group that one has left', async () => {
  const path = `${CHAT}/conversation/74616c6b0000000000000007`;
  const page = await openApp({ as: 'employee', size: 'phone', path });
  await page.getByLabel('Group info').click();
  await page.getByRole('button', { name: 'Leave' }).click();
  await page.getByTestId('confirm').click();
  await page.getByText('You have left').waitFor();
  await page.reload();
  await row(page, 'Daniel Okafor').click();
  await log(page).waitFor();
});

test('a conversation that is deleted late takes nobody back into the chat', async () => {
  const page = await openApp({ as: 'employee' });
  await page.getByText('Our Kassel plant now heats itself').first().waitFor();
  const news = page.url();
  // Passed as a string because NavigationMgr lives in the page and is unknown to the types of this
  // test.
  await page.evaluate(`NavigationMgr.goTo('${CHAT}/direct/757365720000000000000002')`);
  let answer = () => {};
  const isAnswered = new Promise<void>((resolve) => {
    answer = resolve;
  });
  await page.route(/\/api\/conversations\/\w+$/, async (route) => {
    await isAnswered;
    await route.continue();
  });
  await page.getByTestId('conversation-header').getByRole('button', { name: 'Options' }).click();
  await page.getByRole('menu').getByText('Delete').click();
  await page.getByTestId('confirm').click();
  // As a notification does that somebody opens.
  await page.evaluate(`NavigationMgr.goTo('${new URL(news).pathname}')`);
  // The conversation has to be out of sight before the deletion is answered; only then does the
  // unchanged address at the end show that the late answer moved nobody.
  await log(page).waitFor({ state: 'detached' });
  answer();
  await page.getByText('has been deleted').waitFor();
  expect(page.url()).toBe(news);
});

test('whoever has left the chat comes back to it from the settings above it', async () => {
  const page = await openApp({ as: 'employee', size: 'phone', path: '/settings/account' });
  const choice = page.getByRole('switch', { name: 'Take part in chat' });
  await choice.click();
  await page.getByRole('dialog').getByRole('button', { name: 'Switch off' }).click();
  await page.getByText('Your chat settings have been saved').waitFor();
  await page.getByRole('link', { name: 'Menu' }).click();
  await page.getByRole('link', { name: /^Chat/ }).click();
  await page.getByRole('link', { name: 'Go to settings' }).click();
  await choice.click();
  await expect.poll(() => choice.getAttribute('aria-checked')).toBe('true');
  await page.getByRole('button', { name: 'Back' }).last().click();
  await row(page, 'Aylin Demir').waitFor();
});

test('the archive knows what was put away on another device', async () => {
  const page = await openChat({ as: 'employee' });
  await page.getByRole('button', { name: 'Archive' }).click();
  // The archive is opened and closed once before anything is put away. What it showed then must
  // not be shown again when it is opened the second time.
  await page.getByTestId('archived-header').getByRole('button', { name: 'Back' }).click();
  const other = await openChat({ as: 'employee', colleague: page });
  await row(other, 'Daniel Okafor').click();
  await other.getByTestId('conversation-header').getByRole('button', { name: 'Options' }).click();
  await other.getByRole('menu').getByText('Archive').click();
  await row(other, 'Daniel Okafor').waitFor({ state: 'detached' });
  await page.getByRole('button', { name: 'Archive' }).click();
  await row(page, 'Daniel Okafor').waitFor();
});

test('whoever answers far down in the inbox goes on from there', async () => {
  const page = await openChat({ as: 'employee' });
  await page.request.post('/sandbox/sign-in?as=employee&entries=60');
  await page.reload();
  const inbox = page.getByTestId('conversation-previews');
  await inbox.getByRole('listitem').first().waitFor();
  await expect
    .poll(async () => {
      // `isVisible` answers at once, so the poll does the waiting: each round scrolls 400 pixels
      // further and looks again until the row has been drawn.
      await inbox.evaluate((list) => list.scrollBy(0, 400));
      return row(page, 'Project no. 30').isVisible();
    })
    .toBe(true);
  await row(page, 'Project no. 30').click();
  // Measured after the click, which may itself scroll the list. The same number is expected after
  // sending, although the conversation has moved away.
  const place = await inbox.evaluate((list) => list.scrollTop);
  await write(page, 'Thanks');
  await log(page).getByText('Thanks').waitFor();
  // The conversation has gone to the top.
  await expect.poll(() => inbox.getByText('Project no. 30').isVisible()).toBe(false);
  expect(await inbox.evaluate((list) => list.scrollTop)).toBe(place);
});

test('whoever asks again for conversations that did not come stays on the button until they are there', async () => {
  const page = await openApp({ as: 'employee' });
  const request = 'GET /api/installations/.*/conversations';
  await page.request.post('/sandbox/fail', { data: { request, status: 500 } });
  await page.getByRole('link', { name: /^Chat/ }).click();
  const again = page.getByTestId('conversation-previews').getByRole('button', { name: 'Try again' });
  const asked = page.waitForResponse(/\/conversations\?/);
  await again.press('Enter');
  await asked;
  await expect.poll(() => again.getAttribute('aria-busy')).toBe('false');
  // If the button were taken out of the page while loading, the focus would fall back to the body
  // and the keyboard would have lost its place.
  expect(await again.evaluate((button) => button === document.activeElement)).toBe(true);
  await page.request.delete('/sandbox/fail');
  await again.press('Enter');
  await row(page, 'Aylin Demir').waitFor();
});

test('a chat that has been taken away says so, and asks nobody to try again', async () => {
  const page = await openApp({ as: 'employee', path: '/content/chat/6d656e750000000000000999' });
  await page.getByRole('heading', { name: 'The chat is not available' }).waitFor();
  // The heading is awaited first, since a count on a page still loading would be zero in any case.
  expect(await page.getByRole('button', { name: 'Try again' }).count()).toBe(0);
});
