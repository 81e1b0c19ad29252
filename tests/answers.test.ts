/*
 * Drives the assistant and the AI search as a reader would, first in a desktop window, then mostly
 * on a phone. Each test opens a page of its own through openApp and shares nothing with the
 * others. The tests wait for a text or a state before they read a count or a visibility, because
 * such a read tells only of that one moment. The later ones check that the assistant's button
 * keeps clear of what lies below it.
 */
import { expect, test } from 'vitest';
import { goBack, openApp } from './app';

test('the assistant answers with the company’s own words and says plainly when it has none', async () => {
  const page = await openApp({ as: 'employee' });
  await page.getByRole('button', { name: 'Ask Quillmate' }).press('Enter');
  // With `:focus` in the selector the field is found only while it has the focus. So the first
  // fill, and the last wait after reopening, also prove that the assistant puts the cursor there.
  const field = page.locator('#quillmate-search-input:focus');
  await field.fill('What does the canteen cook with less salt?');
  await field.press('Enter');
  const log = page.getByRole('log');
  await log.getByText('And with more herbs').waitFor();
  await field.fill('Where is the amber room?');
  await field.press('Enter');
  await log.getByText('I found no answer').waitFor();
  await log.getByRole('link', { name: 'The canteen cooks with less salt' }).click();
  await page.waitForURL('**/content/news/**');
  // The conversation stays beside the page until somebody closes it.
  await page.keyboard.press('Escape');
  // A count does not wait: the log has to have left the document, not just be hidden, once the key
  // press returns.
  expect(await log.count()).toBe(0);
  await page.getByRole('button', { name: 'Ask Quillmate' }).click();
  await field.waitFor();
});

test('the AI search shows what it was found in, and nothing that nobody wrote', async () => {
  // The query is encoded twice. One decoding turns `%2520` into `%20`, and the second turns that
  // into the space between the words.
  const page = await openApp({ as: 'employee', path: '/search?q=canteen%2520salt&s=semantic' });
  const results = page.getByTestId('search-container');
  await results.getByRole('heading', { name: 'AI Summary' }).waitFor();
  await results.getByRole('link', { name: 'The canteen cooks with less salt' }).waitFor();
  await page.goto('/search?q=amber%2520room&s=semantic');
  await results.getByText('No results for “amber room”').waitFor();
  // Read only after the message about no results, since a heading is missing before the answer
  // comes, too.
  expect(await results.getByRole('heading', { name: 'AI Summary' }).count()).toBe(0);
});

test('phones type their question above the results, in plain words', async () => {
  const page = await openApp({ as: 'employee', size: 'phone', path: '/search' });
  await page.getByText('What are you looking for?').waitFor();
  const field = page.getByRole('searchbox');
  await field.fill('How do I lease a bike?');
  await field.press('Enter');
  await page.getByRole('link', { name: 'Bike leasing' }).first().waitFor();
  await page.getByRole('button', { name: 'AI Search' }).tap();
  await page.getByText('Choose a bicycle in any shop').first().waitFor();
  // The switch to the AI search must leave the question as it was typed.
  expect(await field.inputValue()).toBe('How do I lease a bike?');
});

test('a long conversation with the assistant scrolls below its header', async () => {
  const page = await openApp({ as: 'employee', size: 'phone', path: '/quillmatesearch' });
  await page.setViewportSize({ width: 390, height: 400 });
  const field = page.locator('#quillmate-search-input');
  const answers = page.getByRole('log').getByText('And with more herbs');
  // The same question twice gives the same answer twice. Waiting for the answer at index `count`
  // keeps the second round from being content with the first answer.
  for (const count of [0, 1]) {
    await field.fill('What does the canteen cook with less salt?');
    await field.press('Enter');
    await answers.nth(count).waitFor();
  }
  // What is higher than the overlay's own box: content of 900 in a box of 400 would give 500. At 0
  // the overlay itself has nothing to scroll, and its header cannot be scrolled away with it.
  const hidden = await page.locator('.page.overlay').evaluate((it) => it.scrollHeight - it.clientHeight);
  expect(hidden).toBe(0);
});

test('on phones a conversation goes on above the page of its source, and no button lies on its field', async () => {
  const page = await openApp({ as: 'employee', size: 'phone', path: '/quillmatesearch' });
  const assistant = page.locator('#quillmate-search-toggle');
  // Looked up anew at each use, so it means the overlay that is last at that moment, also after
  // the source has opened and the assistant has come back.
  const shown = page.locator('.page.overlay').last();
  // A button that does not exist yet would count as not visible as well.
  await assistant.waitFor({ state: 'attached' });
  expect(await assistant.isVisible()).toBe(false);
  await shown.locator('#quillmate-search-input').fill('What does the canteen cook with less salt?');
  await shown.getByRole('button', { name: 'Send' }).tap();
  await shown.getByRole('link', { name: 'The canteen cooks with less salt' }).tap();
  await assistant.tap();
  await shown.getByRole('log').getByText('And with more herbs').waitFor();
});

test('on phones "Send" below a comment is pressed where the assistant had its button', async () => {
  const path = '/content/news/article/706f73740000000000000001/comments';
  const page = await openApp({ as: 'employee', size: 'phone', path });
  const assistant = page.locator('#quillmate-search-root');
  await assistant.locator('button').waitFor();
  const form = page.getByTestId('comment-creation-form');
  await form.getByRole('textbox').tap();
  await page.keyboard.type('Does it hum?');
  const send = form.getByRole('button', { name: 'Send' });
  const corner = await assistant.evaluate((it) => it.getBoundingClientRect().top);
  // The padding gives the page room to scroll, and the scrolling brings the top of "Send" to the
  // top of the assistant. With "Send" at 700 and the corner at 600, scrollTop grows by 100.
  await send.evaluate((it, top) => {
    const scroller = it.closest('.scrolling') as HTMLElement;
    scroller.style.paddingBottom = '100vh';
    scroller.scrollTop += it.getBoundingClientRect().top - top;
  }, corner);
  // The keyboard of the phone is put away.
  await form.getByRole('textbox').blur();
  // The button may move once the field loses the focus; the tap has to come after that movement.
  await assistant
    .locator('button')
    .evaluate((it) => Promise.all(it.getAnimations().map(({ finished }) => finished)));
  // A tap at the button itself would first look for a better place.
  const { x = 0, y = 0, width = 0, height = 0 } = (await send.boundingBox()) ?? {};
  // The tap goes to whatever lies on top at this point, so the comment appears only if that is
  // "Send".
  await page.touchscreen.tap(x + width / 2, y + height / 2);
  await page.getByTestId('comment-item').getByText('Does it hum?').waitFor();
});

test('on phones the assistant stays out of the chat, also when a page above it closes', async () => {
  const path = '/content/chat/6d656e750000000000000049';
  const page = await openApp({ as: 'employee', size: 'phone', path });
  const assistant = page.locator('#quillmate-search-toggle');
  await assistant.waitFor({ state: 'attached' });
  await page.getByText('Heat pump pilots').tap();
  await page.getByRole('button', { name: 'Daniel Okafor, View profile' }).tap();
  // Above the profile the button has to show itself, or its hiding at the end would prove nothing.
  await assistant.waitFor();
  await page.locator('.user-profile, .profile').getByRole('button', { name: 'Back' }).tap();
  await page.getByText('Internal communications').waitFor({ state: 'detached' });
  await assistant.waitFor({ state: 'hidden' });
});

test('on phones the assistant stays out of the editor, also when its languages close', async () => {
  const page = await openApp({ as: 'editor', size: 'phone' });
  const assistant = page.locator('#quillmate-search-toggle');
  await assistant.waitFor();
  await page.getByRole('button', { name: 'Create post' }).tap();
  await page.getByRole('dialog').getByRole('button', { name: 'Company' }).tap();
  await page.getByRole('button', { name: 'Add languages' }).tap();
  const languages = page.getByText('Languages to add');
  await languages.waitFor();
  // Waits until the history has settled, then goes back, which has to close the languages and
  // leave the editor open.
  await goBack(page);
  await languages.waitFor({ state: 'detached' });
  expect(await assistant.isVisible()).toBe(false);
});
