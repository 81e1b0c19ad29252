/*
 * Covers the widgets inside pages of the intranet: older ones are read by an employee and looked
 * at in the editor, others are inserted through the editor's toolbar and filled in. pathOf gives
 * the address of a page by its title, and openApp sets the role and the flags. The editor keeps
 * the page in an iframe, so widgets are sought there through frameLocator, while their settings
 * open as dialogs of the outer page.
 */
import { expect, test } from 'vitest';
import { openApp } from './app';
import { pathOf } from './pathOf';

test.each(['desktop', 'phone'] as const)(
  'an employee reads a page of older widgets, and misses only what is gone: %s',
  async (size) => {
    const page = await openApp({ as: 'employee', size, flags: ['external_script_widget'] });
    await page.goto(await pathOf(page, 'Sports club'));
    const text = page.locator('.rich-text', { hasText: '640 members' });
    await text.getByRole('heading', { name: 'What we offer' }).waitFor();
    // Widgets inside others come with them.
    await text.getByRole('link', { name: 'Our Kassel plant now heats itself' }).first().waitFor();
    await text.getByRole('link', { name: 'Daniel Okafor' }).waitFor();
    await text.getByRole('button', { name: 'May I bring my children?' }).click();
    await text.getByText('Yes, they may even win.').waitFor();
    await text.getByText('Kassel 3, Leeds 3').waitFor();
    // In a page being read no such element may be left; this comes after the waits above because
    // count() does not wait.
    expect(await text.locator('[data-widget-src]').count()).toBe(0);
    expect(await text.getByRole('heading', { name: 'Vote' }).filter({ visible: true }).count()).toBe(1);
    // Anything wider than the window would raise scrollWidth above 390 or 1280 and make the page
    // scroll sideways.
    expect(await page.evaluate(() => document.documentElement.scrollWidth)).toBe(
      size === 'phone' ? 390 : 1280,
    );

    await text.getByRole('link', { name: 'Places' }).first().click();
    await page.getByText('Visitors', { exact: true }).first().waitFor();
  },
);

test('an editor sees the older widgets of a page, also those that only some readers get', async () => {
  const page = await openApp({ as: 'admin', company: 'untidy' });
  await page.goto(await pathOf(page, 'Every older widget'));
  await page.getByRole('button', { name: 'Edit', exact: true }).click();
  const widgets = page.frameLocator('.form.editor iframe').locator('body > [data-widget-src]');
  await widgets.first().waitFor();
  // A widget hidden in the editor would lower only the first number, say 11 against 12. The wait
  // above rules out that both are 0.
  expect(await widgets.filter({ visible: true }).count()).toBe(await widgets.count());
});

test('an editor puts a button into a page, and finds its settings again', async () => {
  const page = await openApp({ as: 'editor', flags: ['intranet_content_widgets'] });
  await page.goto(await pathOf(page, 'Safety'));
  const edit = () => page.getByRole('button', { name: 'Edit', exact: true }).click();
  await edit();
  await page.locator('[data-mce-name="reactwidgets-widgets-button"]').click();
  await page.getByRole('dialog').getByRole('button', { name: 'Button', exact: true }).click();
  // Found by its Target field, since the list from which the widget was chosen is a dialog as
  // well.
  const form = page.getByRole('dialog').filter({ has: page.getByLabel('Target') });
  const confirm = () => form.getByRole('button', { name: 'OK', exact: true }).click();
  // The ampersand has a meaning in HTML: it has to come back unchanged in the saved link and in
  // the settings field.
  await form.getByRole('textbox', { name: 'Label' }).fill('Report R&D');
  await page.keyboard.press('Escape');
  await page.getByRole('button', { name: 'Keep editing' }).click();
  // Target is still empty, so this must keep the form open with a message. The value given next
  // lacks a scheme, and the saved link has https in front of it.
  await confirm();
  await form.getByText('Target is required.').waitFor();
  await form.getByRole('textbox', { name: 'Target' }).fill('reports.example');
  await confirm();
  await page.getByRole('button', { name: 'Save', exact: true }).click();
  const link = page.locator('.rich-text').getByRole('link', { name: 'Report R&D' });
  await link.waitFor();
  expect(await link.getAttribute('href')).toBe('https://reports.example');

  await edit();
  await page.frameLocator('.form.editor iframe').getByText('Report R&D').dblclick();
  expect(await form.getByRole('textbox', { name: 'Label' }).inputValue()).toBe('Report R&D');
  await confirm();
  await form.waitFor({ state: 'detached' });
  // Nothing has changed: it closes without a question.
  await page.getByRole('button', { name: 'Cancel', exact: true }).click();
  await page.locator('.editor-dialog').waitFor({ state: 'detached' });
});

test('an editor writes in a text widget that is new', async () => {
  const page = await openApp({ as: 'editor', flags: ['intranet_content_widgets'] });
  await page.goto(await pathOf(page, 'Safety'));
  await page.getByRole('button', { name: 'Edit', exact: true }).click();
  await page.locator('[data-mce-name="reactwidgets-widgets-button"]').click();
  await page.getByRole('dialog').getByRole('button', { name: 'Text', exact: true }).click();
  const form = page.getByRole('dialog').filter({ hasText: 'Device visibility' });
  await form.getByRole('button', { name: 'OK', exact: true }).click();
  await form.waitFor({ state: 'detached' });
  // While the focus is inside the editor, the outer document names the iframe as its active
  // element. Polled, because the focus may move only after the dialog has gone.
  await expect.poll(() => page.evaluate(() => document.activeElement?.localName)).toBe('iframe');
  const widget = page.frameLocator('.form.editor iframe').locator('static-content-block').first();
  // Typing goes to whatever has the focus, so the click has to put the cursor into the widget's
  // own editable part first.
  await widget.locator('[contenteditable=true]').click();
  await page.keyboard.type('Helmets are by the door');
  await page.getByRole('button', { name: 'Save', exact: true }).click();
  await page.locator('.rich-text static-content-block', { hasText: 'Helmets are by the door' }).waitFor();
});

test('a widget is not set up before its settings are complete', async () => {
  const page = await openApp({ as: 'editor', flags: ['intranet_content_widgets'] });
  await page.goto(await pathOf(page, 'Safety'));
  await page.getByRole('button', { name: 'Edit', exact: true }).click();
  await page.locator('[data-mce-name="reactwidgets-widgets-button"]').click();
  await page.getByRole('dialog').getByRole('button', { name: 'Tasks', exact: true }).click();
  const form = page.getByRole('dialog').filter({ hasText: 'Linked account' });
  // Confirmed without touching the form, so the required field is still empty and the alert has to
  // appear inside the dialog.
  await form.getByRole('button', { name: 'OK', exact: true }).click();
  await form.getByRole('alert').getByText('Please fill in this field.').waitFor();
});
