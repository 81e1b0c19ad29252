/*
 * Takes comments through their life on an article: drafting, sending, answering, hiding, approving
 * and deleting, and being found by their address. Most steps go through `form`, where a comment is
 * written, `comment`, which finds one by its text, and `choose`, which works its menu. Where the
 * connection or the role matters, the test steps in between page and server, by cutting answers or
 * by signing the same browser in as somebody else. Positions are measured in pixels and polled,
 * because the page goes on moving while it is drawn.
 */
import type { ElementHandle, Page } from 'playwright';
import { expect, test } from 'vitest';
import { openApp } from './app';

const POST = '/content/news/article/706f73740000000000000001';

/**
 * A picture made in memory, so that the file chooser can be answered without a file on the disk.
 */
const PICTURE = {
  name: 'pump.svg',
  mimeType: 'image/svg+xml',
  buffer: Buffer.from('<svg xmlns="http://www.w3.org/2000/svg" width="9" height="9"/>'),
};

const form = (page: Page) => page.getByTestId('comment-creation-form');
/**
 * Any part of the text will do, but it has to fit a single comment wherever one is pressed, since
 * Playwright refuses to act on several matches.
 */
const comment = (page: Page, text: string) => page.getByTestId('comment-item').filter({ hasText: text });

/** Opens a comment's menu and chooses from it with the keyboard. */
async function choose(page: Page, text: string, entry: string): Promise<void> {
  await comment(page, text).getByTestId('comment-actions-button').press('Enter');
  // The menu takes the focus when it stands there, which a busy machine does late.
  await page.getByRole('option').and(page.locator(':focus')).waitFor();
  // `exact` keeps 'Delete' apart from 'Delete for good', which begins with the same word.
  await page.getByRole('option', { name: entry, exact: true }).press('Enter');
}

test('a comment outlives the way back on a phone; it is sent, answered and deleted', async () => {
  const page = await openApp({ as: 'employee', size: 'phone' });
  await page.getByRole('button', { name: 'Comment', exact: true }).first().tap();
  await form(page).getByRole('textbox').fill('Does it hum?');
  await page.getByRole('button', { name: 'Back' }).tap();
  // The old form must be gone first. Otherwise its text could be read below and taken for the
  // restored draft.
  await form(page).waitFor({ state: 'detached' });
  await page.getByRole('button', { name: 'Comment', exact: true }).first().tap();
  await expect.poll(() => form(page).getByRole('textbox').inputValue()).toBe('Does it hum?');

  await form(page).getByRole('button', { name: 'Send' }).tap();
  await comment(page, 'Does it hum?').getByRole('button', { name: 'Reply' }).tap();
  const answer = page.getByTestId('comment-reply-form');
  // The keys go to whatever holds the focus, so this works only if Reply has put it into the field
  // of the answer.
  await page.keyboard.type('Very quietly.');
  await answer.getByRole('button', { name: 'Send' }).tap();
  await comment(page, 'Very quietly.').waitFor();

  await choose(page, 'Very quietly.', 'Delete');
  await page.getByRole('button', { name: 'Delete for good' }).tap();
  await comment(page, 'Very quietly.').waitFor({ state: 'detached' });
  // The next answer can be written in its place.
  await answer.waitFor();
});

test('a comment whose answer is lost on the way stands there once, with what was added since', async () => {
  const page = await openApp({ as: 'employee', size: 'phone', path: POST });
  let isCut = false;
  // The POST reaches the server, but its answer is dropped, and from then on every request for
  // these comments fails until `isCut` is set back. Another POST later on would lose its answer in
  // the same way.
  await page.route(/articles\/\w+\/comments/, async (route) => {
    if (route.request().method() === 'POST') {
      await route.fetch();
      isCut = true;
    }
    return isCut ? route.abort() : route.continue();
  });
  await page.getByRole('button', { name: 'Comment', exact: true }).first().tap();
  await form(page).getByRole('textbox').fill('The pump hums');
  await form(page).getByRole('button', { name: 'Send' }).tap();
  await page.getByText('Your comment could not be sent').waitFor();
  isCut = false;
  await page.getByRole('button', { name: 'Back' }).tap();
  await form(page).waitFor({ state: 'detached' });
  await page.getByRole('button', { name: 'Comment', exact: true }).first().tap();
  // The wait for the file chooser begins before the tap that opens it; awaiting it first would
  // block the test forever.
  const choice = page.waitForEvent('filechooser');
  await form(page).getByLabel('Add a picture').tap();
  await (await choice).setFiles(PICTURE);
  // `disabled: false` finds the button only once it can be pressed, so the tap waits for that.
  await form(page).getByRole('button', { name: 'Send', disabled: false }).tap();
  await comment(page, 'The pump hums').getByTestId('comment-image').waitFor();
  expect(await comment(page, 'The pump hums').count()).toBe(1);
});

test('what an editor hides, others no longer read until it is approved', async () => {
  const page = await openApp({ as: 'editor', path: `${POST}/comments` });
  // They stand in one row, also before somebody writes, which brings the editor.
  const send = await form(page).getByRole('button', { name: 'Send' }).elementHandle();
  // True when the button begins above the lower edge of the picture control. With the control from
  // 100 to 140, a button at 110 passes and one at 150, in the next row, does not. A missing button
  // counts as Infinity and fails.
  const isInRow = await form(page)
    .locator('.comment-image-upload')
    .evaluate(
      (picture, button) =>
        (button?.getBoundingClientRect().top ?? Infinity) < picture.getBoundingClientRect().bottom,
      send as ElementHandle<HTMLElement>,
    );
  expect(isInRow).toBe(true);
  const text = 'This is what it looks like from the gallery.';
  await choose(page, text, 'Hide and check');
  await page.getByRole('button', { name: 'Hide', exact: true }).click();
  await comment(page, 'This comment is being checked')
    .getByRole('button', { name: 'Show comment' })
    .press('Enter');
  await comment(page, text).waitFor();

  const [session] = await page.context().cookies();
  // The request shares the cookies of the page, so the same browser goes on in another role. The
  // page itself learns of it only by the reload that follows each call.
  const signIn = (role: string) =>
    page.context().request.post(`/sandbox/sign-in?as=${role}&with=${session?.value}`);
  await signIn('employee');
  await page.reload();
  await comment(page, 'This comment is being checked').waitFor();
  // The notice in its place has already been drawn, so a count of zero means that the text is
  // withheld and not merely late.
  expect(await comment(page, text).count()).toBe(0);

  await signIn('editor');
  await page.reload();
  await choose(page, 'This comment is being checked', 'Approve and restore');
  await page.getByRole('button', { name: 'Approve' }).click();
  await comment(page, text).getByText('Approved').waitFor();

  // Nothing is left to do with it: its menu goes, and the keyboard goes on at a comment beside it.
  await choose(page, 'deleted by its author', 'Delete for good');
  await page.getByRole('button', { name: 'Delete', exact: true }).press('Enter');
  await page.locator('.comment:focus').waitFor();
});

// The path is the end of the address: '01/comments/…' completes the id of the article and names
// the comment in it. The first entry only fills the title of the test.
test.each([
  ['an old comment', '01/comments/636f6d6d656e740000000001', 'Wann kommt das nach Leeds?'],
  ['an answer', '02/comments/636f6d6d656e740000000006', 'Finally!'],
])('the address of %s leads to it, however many came later', async (_, path, text) => {
  const page = await openApp({
    as: 'employee',
    size: 'phone',
    path: `/content/news/article/706f737400000000000000${path}`,
  });
  const named = comment(page, text).first();
  // The upper edge has to come to rest between 44 and 700 pixels. While the comment is not drawn
  // there is no box, the comparison fails, and the poll tries again.
  await expect.poll(async () => (await named.boundingBox())?.y, { timeout: 15_000 }).toBeGreaterThan(44);
  await expect.poll(async () => (await named.boundingBox())?.y).toBeLessThan(700);
});

test('whoever names a colleague before the editor has come still gets to choose', async () => {
  const page = await openApp({
    as: 'employee',
    size: 'phone',
    // The bar at the bottom gives way to the keyboard, and must not move the button under the finger.
    flags: ['mobile_toolbar_visibility'],
    path: `${POST}/comments`,
  });
  await form(page).getByRole('textbox').tap();
  // Typed right after the tap, without waiting for the editor. The letters after the @ must not
  // get lost on the way, or the name would not be offered.
  await page.keyboard.type('Ask @ing');
  await page.locator('.mentions-name', { hasText: 'Ingrid Solberg' }).tap();
  await page.keyboard.type('about it.');
  await form(page).getByRole('button', { name: 'Send' }).tap();
  await comment(page, 'about it.').getByRole('link', { name: '@Ingrid Solberg' }).waitFor();
});

test('a comment that the address names stays in view while the others around it are drawn', async () => {
  const page = await openApp({ as: 'employee' });
  await page.request.post('/sandbox/sign-in?as=employee&entries=300');
  // Asks the server for a comment with 60 others before it, so that the page cannot simply show it
  // by starting at the top.
  const reply = await page.request.get(`/api/articles/${POST.split('/').at(-1)}/comments?offset=60&limit=5`);
  const { data } = (await reply.json()) as { data: Array<{ id: string }> };
  const id = data[0]?.id;
  await page.goto(`${POST}/comments/${id}`);
  const named = page.locator(`[data-comment-id="${id}"]`);
  await expect.poll(() => named.evaluate((element) => element === document.activeElement)).toBe(true);
  // The middle of the comment, counted from the top of the window: y 400 and height 80 give 440, a
  // distance of 0. Without a box it is 0, which is 440 away and keeps the poll going.
  const middle = async () => {
    const { y = 0, height = 0 } = (await named.boundingBox()) ?? {};
    return y + height / 2;
  };
  // Below the header, which covers the first 80 pixels.
  await expect.poll(async () => Math.abs((await middle()) - 440)).toBeLessThan(100);
  const drawn = page.locator('.comments-section.sort-asc > .comments-list > div[style*="flow-root"]');
  await expect.poll(() => drawn.count()).toBeGreaterThan(8);
  // Measured once, without polling: by now more than 8 comments are drawn, and the named one must
  // not have been pushed away by them.
  expect(Math.abs((await middle()) - 440)).toBeLessThan(100);
});

test('what somebody puts into a comment by other means does nothing to the next reader', async () => {
  const attacker = await openApp({ as: 'employee' });
  const evil = 'https://evil.example';
  const texts = [
    `<p>Signed out <a href="${evil}" style="position:fixed;inset:0;background:url(${evil}/a) #fff">sign in</a></p>`,
    `<p>Two <image-block src="/api/slo"></image-block><img src="/api/slo"></p>`,
    `<p>Look</p><embedded-block url="${evil}" style="position:fixed;inset:0"></embedded-block><p></p>`,
    `<p>Deep</p>${'<static-content-block>'.repeat(300)}a${'</static-content-block>'.repeat(300)}`,
  ];
  const { csrfToken } = await (await attacker.request.get('/auth/discover')).json();
  // Sent straight to the server, past the form. Each one has to be accepted, as the test is about
  // what the next reader's page makes of it.
  for (const text of texts) {
    const reply = await attacker.request.post(
      `${POST.replace('/content/news/article', '/api/articles')}/comments`,
      {
        headers: { 'X-Csrf-Token': csrfToken },
        data: { text, image: { original: { url: `${evil}/a.png`, width: 400, height: 300 } } },
      },
    );
    expect(reply.ok()).toBe(true);
  }
  const reader = await openApp({ as: 'editor', colleague: attacker });
  const asked: string[] = [];
  // Listens from before the page is opened, so that no request made while the comments are drawn
  // is missed.
  reader.on('request', (request) => asked.push(request.url()));
  await reader.goto(`${POST}/comments`);
  await comment(reader, 'Deep').waitFor();
  expect(asked.filter((address) => /slo$|evil/.test(address))).toEqual([]);
  expect(await comment(reader, 'Look').locator('iframe').count()).toBe(0);
  // The page is still the reader's own, and so is the session.
  await comment(reader, 'Signed out').getByRole('button', { name: 'Like' }).click();
  await comment(reader, 'Signed out').getByText('1', { exact: true }).waitFor();
});

test('who likes a comment leads to a profile, which nothing covers', async () => {
  const page = await openApp({ as: 'employee', path: `${POST}/comments` });
  await page.getByTestId('comment-like-count').first().press('Enter');
  const list = page.getByRole('dialog', { name: 'Who likes this comment' });
  await list.getByRole('link').first().press('Enter');
  await page.waitForURL('**/profile/*');
  // Arriving at the profile is not enough: the dialog from which the link was pressed has to close
  // as well.
  await list.waitFor({ state: 'detached' });
});
