/*
 * Follows an employee through personal records: payslips that are uncovered by touch on a phone,
 * and a task that is finished by keyboard on the desktop. Both tests ask pathOf for the address of
 * a menu page and go on from there. The first also checks what stays in the browser afterwards.
 */
import { expect, test } from 'vitest';
import { goBack, openApp } from './app';
import { pathOf } from './pathOf';

test('on a phone somebody uncovers a payslip, reads it, and finds earlier ones', async () => {
  const page = await openApp({ as: 'employee', size: 'phone' });
  await page.goto(await pathOf(page, 'Pension'));
  const widget = page.locator('user-payslips-block');
  const rows = widget.getByRole('listitem');
  await widget.getByRole('button', { name: 'Show my payslips' }).tap();
  await rows.filter({ hasText: '€2,608.78' }).getByRole('button').tap();
  const details = page.getByRole('dialog', { name: 'Payslip' });
  await details.getByText('Income tax').waitFor();
  await details.getByRole('button', { name: 'Close' }).tap();
  await details.waitFor({ state: 'hidden' });

  const months = widget.getByRole('tab');
  // Counted before more months are loaded, the old number is the index of the first new tab: with
  // 12 tabs, nth(12) is the thirteenth. That one must receive the focus.
  const count = await months.count();
  await widget.getByRole('button', { name: 'Earlier months' }).tap();
  await months.nth(count).and(page.locator(':focus')).waitFor();
  await widget.getByRole('button', { name: 'Hide' }).tap();
  await expect.poll(() => rows.count()).toBe(0);
  // Content that sticks out to the side would raise scrollWidth above 390.
  expect(await page.evaluate(() => document.documentElement.scrollWidth)).toBe(390);
  // Spreading turns both storages into plain objects, so that keys and values end up in one string
  // to search.
  const kept = await page.evaluate(() => JSON.stringify([{ ...localStorage }, { ...sessionStorage }]));
  expect(kept).not.toContain('netPay');
});

test('a task is finished by keyboard, on its page and in the list', async () => {
  const page = await openApp({ as: 'employee' });
  await page.goto(await pathOf(page, 'Quality'));
  await page.getByRole('link', { name: 'Replace the seal of press 4' }).press('Enter');
  await page.getByRole('button', { name: 'Change status', exact: true }).press('Enter');
  await page.getByRole('dialog').getByRole('button', { name: 'Done' }).press('Enter');
  await page.getByRole('dialog').waitFor({ state: 'hidden' });
  // The dialog had a "Done" button as well. Once it is hidden, a match can only be the status
  // shown on the page.
  await page.getByRole('button', { name: 'Done' }).waitFor();
  await goBack(page);
  await page.getByRole('tab', { name: 'Done' }).press('Space');
  await page.getByRole('tabpanel').getByText('Replace the seal of press 4').waitFor();
});
