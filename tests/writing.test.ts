/*
 * Drives the post editor in a browser as an editor or a contributor would, on a desktop and on a
 * phone, and checks what becomes of the text. A test calls openApp, reaches the editor through a
 * channel or an existing article, and works it by labels and roles. Two means disturb it: requests
 * to /sandbox/ change how the server behaves, while page.route holds, replaces or drops answers on
 * their way to the page. Either must be in place before the press that is to meet it.
 */
import type { Locator, Page, Route } from 'playwright';
import { expect, test } from 'vitest';
import { goBack, openApp } from './app';
import { pathOf } from './pathOf';

const PICTURE = Buffer.from(
  'iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mNk+M9QDwADhgGAWjR9awAAAABJRU5ErkJggg==',
  'base64',
);

/** Begins a post in a channel of the first news page. */
async function write(page: Page, channel: string): Promise<void> {
  // Needs the first news page on screen. It returns after the click on the channel without waiting
  // for the editor, so callers rely on their next locator to wait.
  await page.getByTestId('header-button-create-post-newspage').click();
  await page.getByTestId('select-channel-dialog-item').filter({ hasText: channel }).click();
}

/**
 * The text lives in a frame of its own, which locators of the page do not enter. The locator is
 * looked up anew for each action, so it may be made before the frame exists.
 */
const text = (page: Page) => page.frameLocator('.form.editor iframe').locator('body');
/**
 * Without exact, a name also matches as a part of others: "Publish" would find "Publish and
 * notify" too, and a press on two matches fails.
 */
const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true });

test('a post is written in three languages, with a picture, and survives a bad line', async () => {
  const page = await openApp({ as: 'editor' });
  // These requests share the cookies of the page, so the server sees the same session, but
  // handlers set with page.route do not catch them.
  const requests = page.context().request;
  // It must stand before the editor opens and asks for the installations. No number of times is
  // given, so it is lifted by hand further down.
  await requests.post('/sandbox/fail', { data: { request: 'GET /api/installations', status: 500 } });
  await write(page, 'Company news');
  const retry = page.locator('.editor-dialog').getByRole('button', { name: 'Try again' });
  // Seeing the button proves that the failure has been met. Only then may it be lifted, and only
  // after that is a retry worth a press.
  await retry.waitFor();
  await requests.delete('/sandbox/fail');
  await retry.click();
  await page.getByLabel('Title').fill('The turbine stands');
  await page.locator('.form.editor input[type=file]').first().setInputFiles({
    name: 'turbine.png',
    mimeType: 'image/png',
    buffer: PICTURE,
  });
  await text(page).click();
  await page.keyboard.type('It turns, too.');
  // Back means the editor, which asks first; the menu goes.
  await button(page, 'Table').click();
  const menu = page.locator('.tox-menu');
  await menu.waitFor();
  await goBack(page);
  // One step back has to do both: take the menu away and raise the question that the next press
  // answers.
  await menu.waitFor({ state: 'detached' });
  await button(page, 'Keep editing').click();

  await page.getByTitle('Add languages').click();
  await page.getByRole('combobox', { name: 'Languages to add' }).click();
  await page.getByText('French (France)').click();
  await page.getByText('German', { exact: true }).click();
  await button(page, 'Done').click();
  await page.getByText('A translation', { exact: true }).click();
  await page.getByRole('dialog', { name: 'Add languages' }).getByRole('button', { name: 'Add' }).click();
  // The translation comes from the server some time after the dialog is done, hence the polling.
  // The title field now shows the German text, so what is filled in next changes German alone.
  await expect.poll(() => page.getByLabel('Title').inputValue()).toBe('[de] The turbine stands');
  await page.getByLabel('Title').fill('Das Windrad steht');

  // One handler for each try that is to fail, in the order of the tries.
  const failures: Array<(route: Route) => Promise<void>> = [
    (route) => route.fulfill({ status: 500 }),
    // The sign-in of a guest network.
    (route) => route.fulfill({ contentType: 'text/html', body: '<!doctype html><p>Welcome</p>' }),
    // The post arrives, its answer does not: nobody hears of it a second time.
    async (route) => {
      // The request is really carried out, so the server has the post; dropping the answer
      // afterwards makes the page see a broken connection.
      await route.fetch();
      await route.abort();
    },
  ];
  let sent = 0;
  // Tries take handlers 0, 1 and 2. A fourth request would find none, stay unanswered and raise
  // the count to 4, so the last round has to reach "Published." without posting again.
  await page.route('**/api/channels/*/posts', (route) => failures[sent++]?.(route));
  // The messages follow the handlers by position: the 500 and the foreign page both read
  // "Something went wrong", the lost answer "cannot be reached", and the fourth press succeeds.
  for (const ending of ['Something went wrong', 'Something went wrong', 'cannot be reached', 'Published.']) {
    await button(page, 'Publish').click();
    await page.locator('.dialog.show').getByText('Publish and notify').click();
    await page.getByText(ending).waitFor();
  }
  expect(sent).toBe(failures.length);
  await page.getByRole('link', { name: 'See the post' }).click();
  await page.waitForURL(/\/article\//);
  await goBack(page);
  await page.locator('.editor-dialog').waitFor({ state: 'detached' });

  await page.getByText('The turbine stands').first().click();
  await page.waitForURL(/\/article\//);
  // The id is the last part of the address: "/content/news/article/12" gives "12".
  const reply = await requests.get(`/api/articles/${page.url().split('/').at(-1)}`);
  const { contents, notificationChannels } = await reply.json();
  const picture = { original: { url: expect.any(String) } };
  // Fields not named here are ignored. French keeps its machine title, while German has the title
  // typed by hand above a text that is still the machine's, so a correction touches only its own
  // field.
  expect(contents).toMatchObject({
    en_US: { title: 'The turbine stands', content: '<p>It turns, too.</p>', image: picture },
    fr_FR: { title: '[fr] The turbine stands', image: picture },
    de_DE: { title: 'Das Windrad steht', content: '<p>[de] It turns, too.</p>', image: picture },
  });
  expect(notificationChannels).toEqual(['push']);
});

test('whoever saves what a colleague has changed meanwhile chooses between the two', async () => {
  const id = '706f73740000000000000001';
  const page = await openApp({ as: 'editor', path: `/content/news/article/${id}` });
  await page.getByRole('button', { name: 'Edit', exact: true }).click();
  const title = page.getByLabel('Title');
  await title.fill('Mine');
  // The server's copy changes after the editor has loaded its own, so the save that follows starts
  // from an outdated version.
  await page.context().request.post(`/sandbox/colleague-edits/${id}?title=Theirs`);
  await button(page, 'Save').click();
  await page.getByText('Load the new version', { exact: true }).click();
  await expect.poll(() => title.inputValue()).toBe('Theirs');

  // What is typed while the first save is on its way would be lost.
  await title.fill('Ours');
  // The delay of half a second leaves time to type while the save is under way, and a single
  // failure lets the later save through.
  await page.context().request.post('/sandbox/fail', {
    data: { request: 'POST /api/articles', status: 500, delay: 500, times: 1 },
  });
  await button(page, 'Save').click();
  await page.keyboard.type('gone');
  await page.getByText('Something went wrong').waitFor();
  expect(await title.inputValue()).toBe('Ours');
  await page.keyboard.press('Escape');
  await button(page, 'Keep editing').click();

  // Counts the saves as the page sends them. The listener only watches; the handler below is what
  // holds them up.
  const saved: string[] = [];
  page.on('request', (request) => {
    if (request.method() === 'POST' && /\/api\/articles/.test(request.url())) saved.push(request.url());
  });
  await page.route('**/api/articles/*', async (route) => {
    // Whoever wants to leave meanwhile is asked until the save has arrived.
    if (route.request().method() === 'POST') {
      // The save is held here until the question has been raised and answered, so leaving is tried
      // while the save is certainly unfinished. Reading requests pass at once.
      await page.keyboard.press('Escape');
      await button(page, 'Keep editing').waitFor();
    }
    await route.continue();
  });
  // The second click of the pair must not send a second save, which the count at the end checks.
  await button(page, 'Save').dblclick();
  await page.getByRole('heading', { name: 'Ours', exact: true }).waitFor();
  await page.locator('.dialog').first().waitFor({ state: 'detached' });
  expect(saved).toHaveLength(1);
});

test('what an editor takes back after an answer was lost is taken back for everybody', async () => {
  const path = '/content/news/article/706f73740000000000000001';
  const page = await openApp({ as: 'editor', path, flags: ['-outdated_content_warning'] });
  await page.getByRole('button', { name: 'Edit', exact: true }).click();
  const title = page.getByLabel('Title');
  // Read from the field instead of written down here, so the test does not depend on the title the
  // post has at the start.
  const former = await title.inputValue();
  // Lets the server act on a press but hides the answer. The handler serves one request of
  // whatever method, so it is set right before the press, and later requests get through.
  const pressWithoutAnswer = async (name: string) => {
    await page.route(
      '**/api/articles/*',
      async (route) => {
        await route.fetch();
        await route.abort();
      },
      { times: 1 },
    );
    await button(page, name).click();
    await page.getByText('cannot be reached').waitFor();
  };
  await title.fill('Wrong');
  await pressWithoutAnswer('Save');
  // The field is back at the title the editor opened with, yet the server already holds "Wrong".
  // The save must go out all the same, and the reload shows whether it did.
  await title.fill(former);
  await button(page, 'Save').click();
  await page.getByText('Saved.').waitFor();
  // Its entry leaves the history, which would call off the reload.
  await page.locator('.editor-dialog').waitFor({ state: 'detached' });
  await page.reload();
  await page.getByRole('heading', { name: former, exact: true }).waitFor();

  // Whoever gives up sees what everybody reads.
  await page.getByRole('button', { name: 'Edit', exact: true }).click();
  await title.fill('Wrong');
  await pressWithoutAnswer('Save');
  await button(page, 'Cancel').click();
  await button(page, 'Discard').click();
  // Discarding drops what the editor holds, but the save had arrived, so the article has to show
  // "Wrong" and not the former title.
  await page.getByRole('heading', { name: 'Wrong', exact: true }).waitFor();
  await page.locator('.editor-dialog').waitFor({ state: 'detached' });
  await page.getByRole('button', { name: 'Edit', exact: true }).click();
  await page.getByText('Settings', { exact: true }).click();
  await page.getByText('Delete the post').click();
  await pressWithoutAnswer('Delete');
  // Two buttons are called "Cancel" now, one of the question and one of the editor behind it; the
  // last is the question's.
  await button(page, 'Cancel').last().click();
  await page.getByText('Delete the post?').waitFor({ state: 'detached' });
  await button(page, 'Cancel').click();
  await page.getByText('This post has been deleted.').waitFor();
});

test('on a phone somebody who only contributes writes an update, and deletes it', async () => {
  const page = await openApp({ as: 'employee', size: 'phone' });
  // Signs in anew with another right. The page loaded before that, so it has to be reloaded to
  // take it up.
  await page.context().request.post('/sandbox/sign-in?as=employee&right=CONTRIBUTE');
  await page.reload();
  await write(page, 'From the plants');
  // Until the text can be written nothing can be published.
  await page.getByRole('button', { name: 'Publish', disabled: false }).waitFor();
  // Nothing is written yet, so this press must leave the editor open: the text is typed into it
  // right afterwards.
  await button(page, 'Publish').tap();
  await text(page).tap();
  await page.keyboard.type('The crane has come');
  await button(page, 'Publish').tap();
  await page.getByText('Published.').waitFor();
  await page.locator('.post-editor-overlay').waitFor({ state: 'detached' });

  await page.getByText('The crane has come').first().tap();
  await page.getByRole('button', { name: 'Edit', exact: true }).tap();
  await page.getByText('Delete the post').tap();
  await page.context().request.post('/sandbox/fail', {
    data: { request: 'DELETE /api/articles', status: 500, times: 1 },
  });
  await button(page, 'Delete').tap();
  await page.getByText('Something went wrong').waitFor();
  // Now it is gone, but for an answer.
  await page.route('**/api/articles/*', async (route) => {
    // Other methods go on to the network untouched. Only the first deletion loses its answer,
    // since the handler then removes itself and the next press hears from the server that the post
    // is gone.
    if (route.request().method() !== 'DELETE') return route.fallback();
    await route.fetch();
    await route.abort();
    await page.unroute('**/api/articles/*');
  });
  await button(page, 'Delete').tap();
  await page.getByText('No answer has come').waitFor();
  await button(page, 'Delete').tap();
  await page.getByText('Deleted.', { exact: true }).waitFor();
  await page.locator('.post-editor-overlay').waitFor({ state: 'detached' });
  await page.getByText('This post has been deleted.').waitFor();
  // Counting does not wait, so it has to come after the notice of the deletion.
  expect(await page.getByText('The crane has come').count()).toBe(0);
});

test('on a phone Back asks before a text is lost, and once more takes the question back', async () => {
  const page = await openApp({ as: 'editor', size: 'phone' });
  await write(page, 'Company news');
  await page.getByLabel('Title').fill('Night shift');
  await goBack(page);
  await button(page, 'Keep editing').waitFor();
  // The steps alternate: the first raises the question, this one takes it back with the title
  // intact, and the third raises it again to be answered with "Discard".
  await goBack(page);
  await button(page, 'Keep editing').waitFor({ state: 'detached' });
  expect(await page.getByLabel('Title').inputValue()).toBe('Night shift');
  await goBack(page);
  await button(page, 'Discard').tap();
  await page.locator('.post-editor-overlay').waitFor({ state: 'detached' });
  await expect.poll(() => page.getByRole('dialog').count()).toBe(0);
});

test('on a phone a slow step back, as a closed window takes one, leaves the editor open', async () => {
  // Hides the navigation interface of the browser and lets each call of go take effect 1.5 seconds
  // late. Calls of back and forward are not delayed.
  const before = `Object.defineProperty(window, 'navigation', { value: undefined });
    const { go } = History.prototype;
    History.prototype.go = function (steps) { setTimeout(() => go.call(this, steps), 1500); };`;
  const page = await openApp({ as: 'editor', size: 'phone', before });
  await write(page, 'Company news');
  // Behind all steps that are on their way.
  await page.evaluate('NavigationMgr.historyInstance.go(0)');
  await page.getByLabel('Title').fill('Night shift');
  // This is Playwright's own step, not the goBack helper of the other tests. The browser takes it
  // directly, so the delay above does not apply.
  await page.goBack();
  await button(page, 'Keep editing').waitFor();
});

test('on a phone one sees which translations are awaited, until they are there', async () => {
  const page = await openApp({ as: 'editor', size: 'phone' });
  await write(page, 'Company news');
  await page.getByLabel('Title').fill('Night shift');
  // Does nothing until the request has come; then it releases it. It is therefore called only
  // after the notice is seen, as a call before the request would leave that waiting for good.
  let answer = () => {};
  await page.route('**/api/translations', (route) => {
    answer = () => route.continue();
  });
  await page.getByTitle('Add languages').tap();
  await page.getByRole('combobox', { name: 'Languages to add' }).tap();
  await page.getByText('German', { exact: true }).tap();
  await button(page, 'Done').tap();
  await page.getByText('A translation', { exact: true }).tap();
  await button(page, 'Add').tap();
  await page.locator('.add-remove-language-overlay').waitFor({ state: 'detached' });
  const notice = page.getByText('Translating: German');
  await notice.waitFor();
  answer();
  await expect.poll(() => page.getByLabel('Title').inputValue()).toBe('[de] Night shift');
  await notice.waitFor({ state: 'detached' });
});

test('on a phone a text in all languages outlives its session', async () => {
  const page = await openApp({ as: 'editor', size: 'phone' });
  const context = page.context();
  await write(page, 'Company news');
  await page.getByLabel('Title').fill('Night shift');
  await page.getByTitle('Add languages').tap();
  await page.getByRole('combobox', { name: 'Languages to add' }).tap();
  await page.getByText('All languages').tap();
  await button(page, 'Done').tap();
  await page.getByText('A copy', { exact: true }).tap();
  await button(page, 'Add').tap();
  await expect.poll(() => page.getByRole('tab').count()).toBe(4);

  // Kept before they are cleared, so that the same session can be put back later in place of a
  // real sign-in.
  const session = await context.cookies();
  await context.clearCookies();
  const publish = async () => {
    await button(page, 'Publish').tap();
    await page.locator('.dialog.show').getByText('Publish and notify').tap();
  };
  await publish();
  // Each refused request says so, in place of the one before.
  const tab = page.context().waitForEvent('page');
  await page.getByText('Your session has ended').last().getByRole('link', { name: 'Sign in' }).tap();
  await (await tab).getByLabel('User name').waitFor();
  // They sign in again there.
  await context.addCookies(session);
  // The post arrives without an answer, and is corrected before the next try: there is still one.
  const lose = async (route: Route) => {
    await route.fetch();
    await route.abort();
  };
  await page.route('**/api/channels/*/posts', lose, { times: 1 });
  await publish();
  await page.getByText('No answer has come').waitFor();
  await page.getByLabel('Title').fill('Late shift');
  await publish();
  await page.getByText('Published.').waitFor();
  await page.locator('.post-editor-overlay').waitFor({ state: 'detached' });
  await expect.poll(() => page.getByText('Night shift').count()).toBe(1);
});

test('files of the library become the picture of a post, and stand in its text', async () => {
  const page = await openApp({ as: 'editor', flags: ['preview_toolbar_media_rework'] });
  await write(page, 'Company news');
  const choose = async () => {
    await page.getByText('My files', { exact: true }).click();
    // Several dialogs can be open at once, and the last that matches is the one on top.
    const library = page.getByRole('dialog').filter({ hasText: 'Collections' }).last();
    await library.getByRole('checkbox').first().press('Space');
    await library.getByRole('button', { name: 'Add', exact: true }).click();
  };
  const add = page.locator('[data-item-slug=primaryMedia]').getByRole('button', { name: 'Add' });
  await add.click();
  // Writing on closes the menu, also from within the frame of the text.
  await page.getByText('My files', { exact: true }).waitFor();
  await text(page).click();
  await page.getByText('My files', { exact: true }).waitFor({ state: 'detached' });
  await add.click();
  await choose();
  await page
    .locator('[data-item-slug=primaryMedia]')
    .getByRole('button', { name: /delete|remove/i })
    .waitFor();
  await text(page).click();
  await page.keyboard.type('Above');
  await page.getByRole('button', { name: 'Pictures, films and files' }).click();
  await choose();
  await text(page).locator('img').waitFor();
  // While the caret is in the text, the page itself names the frame as its active element. Without
  // this wait the next keys could go elsewhere.
  await expect.poll(() => page.evaluate(() => document.activeElement?.localName)).toBe('iframe');
  await page.keyboard.type('Below');
  expect(await text(page).innerText()).toMatch(/Above\s+Below/);
});

test('far down in a long page the toolbar and its menus stay below the press', async () => {
  const page = await openApp({ as: 'editor' });
  await page.goto(await pathOf(page, 'Safety'));
  await button(page, 'Edit').click();
  await text(page).getByText('Near misses').click();
  await page.keyboard.press('End');
  // Playwright's own press would scroll first.
  const press = async (selector: string) => {
    // Measures without scrolling and presses nine pixels in from the corner. An element without a
    // box counts as 0, 0, so the press lands at 9, 9 and misses it.
    const { x = 0, y = 0 } = (await page.locator(selector).boundingBox()) ?? {};
    await page.mouse.click(x + 9, y + 9);
  };
  await press('[data-mce-name="forecolor"]');
  await page.keyboard.type('black');
  await press('[data-mce-name="forecolor"] .tox-split-button__chevron');
  await press('.tox-swatch[data-mce-name="Red"]');
  await page.keyboard.type('red');
  expect((await text(page).innerText()).replaceAll('\uFEFF', '')).toContain('saw.blackred');
});

test('the assistant comes where somebody writes, by pointer and by keyboard, and gives the text back', async () => {
  const page = await openApp({ as: 'editor', flags: ['quillmate_editor'] });
  await page.getByTestId('header-button-create-post-newspage').waitFor();
  // The administration alone offers it.
  await page.evaluate('we.component = "admin"');
  await write(page, 'Company news');
  await text(page).click();
  // It stands where somebody writes, also in an empty line.
  await page.keyboard.type('Line\n'.repeat(12));
  await button(page, 'Writing assistant').click();
  const place = async (part: Locator) => (await part.boundingBox())?.y ?? 0;
  // Both heights are measured from the top of the window, even for the paragraph in the frame, so
  // they can be subtracted: an entry at 440 and a line at 400 give 40, which is within the limits.
  const distance =
    (await place(page.getByRole('menuitem').first())) - (await place(text(page).locator('p').last()));
  expect(distance).toBeGreaterThan(0);
  expect(distance).toBeLessThan(60);
  await page.keyboard.press('Escape');
  // Twelve typed lines and the empty one after the last break make 13.
  expect(await text(page).locator('p').count(), 'closing it takes nothing away').toBe(13);

  // Quick writers press the next key before the last one is up.
  for (const key of ['/', 'a']) await page.keyboard.down(key);
  for (const key of ['/', 'a']) await page.keyboard.up(key);
  await page.getByRole('menuitem', { name: 'Ask for something' }).click();
  await page.keyboard.type('a poem');
  expect(await page.getByLabel('What should be written?').inputValue()).toBe('a poem');

  // All by keyboard, which then belongs to the text again.
  await page.keyboard.press('Enter');
  await page.getByTestId('in-editor-ai-response-container').waitFor();
  // The first Enter sent the request; this one takes the answer into the text.
  await page.keyboard.press('Enter');
  await text(page).getByText('A text by a machine.').waitFor();
  await page.keyboard.type(' And by me.');
  // The end of the pattern is fixed, so the typed words must stand right behind the machine's
  // text, where the caret was left.
  expect(await text(page).innerText()).toMatch(/In two lines\. And by me\.$/);
});
