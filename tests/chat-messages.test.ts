/*
 * Plays chats on a phone, with a second person's browser in the first test to see what arrives.
 * The helpers find messages by their text, open a conversation and hold a message down until its
 * menu is there. Sheets have to close before the next step, as the tests look for roles and names
 * that another sheet may share.
 */
import type { Locator, Page } from 'playwright';
import { expect, test } from 'vitest';
import { openApp } from './app';
import type { NativeShell } from './native-shell';

const CHAT = '/content/chat/6d656e750000000000000049';
const log = (page: Page) => page.getByTestId('messages-log');
/**
 * `hasText` also fits a part of the text, so several messages may match; the last of them in the
 * log is taken.
 */
const message = (page: Page, text: string) => page.getByTestId('message').filter({ hasText: text }).last();

async function open(page: Page, conversation: string): Promise<void> {
  await page.getByTestId('conversation-previews').getByText(conversation).first().click();
  await log(page).getByTestId('message').last().waitFor();
}

/**
 * A tap lifts the finger at once, so the touch is sent through the DevTools protocol, and ends
 * only when the menu has opened. A bubble at 100, 300 is touched at 120, 315, just inside its
 * corner.
 */
async function holdDown(target: Locator): Promise<void> {
  const bubble = target.getByRole('group').first();
  // The log may still be moving: what a finger goes for stands still.
  await bubble.tap({ trial: true });
  const box = await bubble.boundingBox();
  if (!box) throw new Error('Nothing to press');
  const finger = await target.page().context().newCDPSession(target.page());
  const touchPoints = [{ x: box.x + 20, y: box.y + 15 }];
  await finger.send('Input.dispatchTouchEvent', { type: 'touchStart', touchPoints });
  await target.page().getByRole('menu').waitFor();
  await finger.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] });
}

test('on a phone a long press leads to reactions and to everything one can do to a message', async () => {
  const lena = await openApp({ as: 'employee', size: 'phone', shell: 'ios', path: CHAT });
  // With `colleague` both browsers see the same company, so what Lena does reaches Daniel.
  const daniel = await openApp({ as: 'editor', colleague: lena, path: CHAT });
  await open(lena, 'Daniel Okafor');
  await open(daniel, 'Lena Hofmann');
  // The bar at the lower edge, which the keyboard covers.
  await lena.addStyleTag({ content: ':root { --safe-area-inset-bottom: 34px !important }' });

  await holdDown(message(lena, 'may I interview you'));
  await lena.getByRole('button', { name: 'More reactions' }).tap();
  await lena.getByRole('button', { name: 'rocket' }).tap();
  await lena.getByRole('menu').waitFor({ state: 'detached' });
  await message(daniel, 'may I interview you').getByRole('button', { name: 'rocket 1' }).waitFor();

  await holdDown(message(lena, 'may I interview you'));
  await lena.getByRole('menuitem', { name: 'Reply' }).tap();
  await lena.getByLabel('Write a message').fill('See www.halvern.com first');
  await lena.getByLabel('Send', { exact: true }).tap();
  await message(daniel, 'See www.halvern.com first').getByText('Daniel Okafor').waitFor();

  await message(lena, 'See www.halvern.com').getByRole('link').tap();
  // The tap leads to a call of the native shell, which may come a moment later. The message names
  // no scheme, yet the shell has to get a full address.
  await expect
    .poll(() =>
      lena.evaluate(() => {
        const { calls } = (window as unknown as { nativeShell: NativeShell }).nativeShell;
        return calls.findLast(({ name }) => name === 'CorvantelTabs.open')?.options.url;
      }),
    )
    .toBe('http://www.halvern.com');

  await holdDown(message(lena, 'See www.halvern.com'));
  await lena.getByRole('menuitem', { name: 'Delete' }).tap();
  await lena.getByRole('dialog').getByRole('button', { name: 'Delete' }).tap();
  await log(daniel).getByText('This message was deleted.').waitFor();
});

test('a chat above another one on a phone has its own sheets, and leaves the lower one its rights', async () => {
  const page = await openApp({ as: 'employee', size: 'phone', path: CHAT });
  const chats = page.getByTestId('chat-container');
  await open(page, 'Daniel Okafor');
  await page.evaluate("NavigationMgr.goTo('/profile/757365720000000000000005')");
  await page.locator('.page.profile').waitFor();
  const path = `${CHAT}/direct/757365720000000000000005`;
  // The third layer: the first chat, the profile above it, and on top the same conversation in a
  // second container, which `nth(1)` finds.
  await page.evaluate(`NavigationMgr.goTo('${path}', { forceOverlay: true })`);
  const upper = chats.nth(1);
  await upper.getByTestId('conversation-header').getByLabel('Options').tap();
  await upper.getByRole('menuitem', { name: 'Cancel' }).tap();
  await upper.getByRole('menu').waitFor({ state: 'detached' });
  // To the inbox, to the profile, and to the first chat.
  for (const left of [upper.getByTestId('conversation-header'), upper, page.locator('.page.profile')]) {
    await page.getByRole('button', { name: 'Back' }).last().tap();
    await left.waitFor({ state: 'detached' });
  }
  await holdDown(message(page, 'Sure, any time'));
  // The lower chat still offers to edit one's own message after the upper one has closed.
  await page.getByRole('menuitem', { name: 'Edit' }).waitFor();
});
