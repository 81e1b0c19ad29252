/*
 * Checks the payslip code from its sums up to the whole widget. `groupByMonth` and
 * `totalsByCurrency` are called directly and `PayslipDetails` gets a literal payslip, while the
 * page and the widget run on the app's query client with `fetch` replaced by a spy. Interface
 * texts are looked up by parts of their keys, such as `not-found`.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { render } from 'vitest-browser-react';
import { AppQueryProvider, appQueryClient } from '@/api/query/client';
import { json } from '@/api/test-surroundings';
import { AnalyticsMgr } from '@/core/tracking';
import { RouteParameters } from '@/navigation/pages/PageHostRouter';
import { groupByMonth, totalsByCurrency } from './months';
import { PayslipDetails } from './PayslipDetails';
import { PayslipPage } from './PayslipPage';
import { UserPayslips } from './UserPayslips';

/**
 * Tests that lead to requests must give this spy its answer before they render.
 */
const asked = vi.spyOn(window, 'fetch');
vi.spyOn(AnalyticsMgr, 'trackSimpleEvent').mockReturnValue();

// The query client and `localStorage` outlive a single test. The cases for `PayslipPage` all ask
// for the same account and payslip, so a cached result of one could decide what the next one
// shows.
afterEach(() => {
  appQueryClient.clear();
  asked.mockReset();
  localStorage.clear();
});

test('payslips stand in the month in which they end, newest first; without a date they stand nowhere', () => {
  // The ids are the positions in this list. Entry 5 ends at 23:30 two hours behind UTC, which is
  // 01:30 on 1 February in UTC: it belongs to February and comes before entry 0, which ends at
  // midnight that day. Entries 2 and 4 have no date that can be parsed and drop out.
  const ends = ['2026-02-01', '2025-03-31', undefined, '2026-02-28', 'soon', '2026-01-31T23:30:00-02:00'];
  const months = groupByMonth(ends.map((endDate, index) => ({ id: String(index), endDate })));
  expect(months.map(({ id, payslips }) => [id, payslips.map((payslip) => payslip.id)])).toEqual([
    ['2026-02', ['3', '5', '0']],
    ['2025-03', ['1']],
  ]);
});

// In the first case `eur` and `EUR` form one group; the missing net pay makes net and deductions
// null, while gross is still 2 + 3 = 5. In the second, 0.1 + 0.2 gives 0.30000000000000004, so
// unrounded deductions would be a little above 0 and `PayStats` would draw them.
test.each([
  [
    'one that is missing makes the sum unknown',
    [
      { netPay: 1, grossPay: 2, currency: 'eur' },
      { grossPay: 3, currency: 'EUR' },
    ],
    [{ currency: 'EUR', net: null, gross: 5, deductions: null }],
  ],
  [
    'each currency counts by itself, and fractions leave no crumbs',
    [
      { netPay: 0.3, grossPay: 0.1, currency: 'USD' },
      { netPay: 5, grossPay: 6, currency: '' },
      { netPay: 0, grossPay: 0.2, currency: 'USD' },
    ],
    [
      { currency: 'USD', net: 0.3, gross: 0.3, deductions: 0 },
      { currency: undefined, net: 5, gross: 6, deductions: 1 },
    ],
  ],
])('totals: %s', (_name, payslips, totals) => {
  expect(totalsByCurrency(payslips)).toEqual(totals);
});

test('the details list each share where it belongs, in plain numbers', async () => {
  const page = await render(
    <PayslipDetails
      payslip={{
        endDate: '2026-03-31',
        currency: 'EUR',
        netPay: 1500,
        deductions: [
          { name: 'Pension', employeeDeduction: 30, companyDeduction: 40 },
          { name: 'Club', employeeDeduction: null },
        ],
        taxes: [{ name: 'Income', amount: 12.5 }],
      }}
    />,
  );
  // Three sections give seven rows; earnings and employer taxes have no entries and so no rows.
  // Club is listed with 0.00 because its employee share is null, but not among the company
  // deductions, where the share is undefined. Total rows are matched by their end only, as they
  // begin with a text key.
  const rows = [...page.container.querySelectorAll('tr:not(.ext-table-heading-row)')];
  expect(rows.map(({ children }) => [...children].map(({ textContent }) => textContent).join(' '))).toEqual([
    'Pension 30.00',
    'Club 0.00',
    expect.stringMatching(/ 30\.00$/),
    'Income 12.50',
    expect.stringMatching(/ 12\.50$/),
    'Pension 40.00',
    expect.stringMatching(/ 40\.00$/),
  ]);
  await expect.element(page.getByText('€1,500.00')).toBeVisible();
});

// One request, three answers, each for another branch of `PayslipDetailsLoader`: a 404, a
// different failure, and a success without a payslip.
test.each([
  ['a missing payslip', () => new Response('{}', { status: 404, statusText: 'Not Found' }), 'not-found'],
  ['a failing account', () => json({}, 500), 'error'],
  ['an account that gives nothing away', () => new Response(null, { status: 204 }), 'not-configured-state'],
])('%s is named', async (_name, answer, text) => {
  asked.mockImplementation(async () => answer());
  const page = await render(
    <AppQueryProvider>
      <RouteParameters value={{ linkedAccountId: 'a', id: '1' }}>
        <PayslipPage />
      </RouteParameters>
    </AppQueryProvider>,
  );
  await expect.element(page.getByText(text).first()).toBeVisible();
});

test('payslips are covered until asked for; those of another account are remembered as the choice', async () => {
  // The integration is named like the account, which lets the test pick the button `second`
  // further down.
  const account = (accountId: string) => ({
    accountId,
    integration: accountId,
    supportedFeatures: [{ name: 'Payroll', enabled: true }],
  });
  // One handler plays both endpoints: `/discover` lists the accounts, and any other request counts
  // as one for payslips. The amounts 111 and 222 tell which account was asked.
  asked.mockImplementation(async (input) => {
    const { url, cache } = input as Request;
    if (url.includes('/discover')) return json({ entries: [account('first'), account('second')] });
    // With `no-store` the browser keeps the payslips out of its HTTP cache.
    expect(cache).toBe('no-store');
    const isFirst = url.includes('/first/');
    return json({ entries: [{ id: '1', endDate: '2026-03-31', netPay: isFirst ? 111 : 222 }] });
  });
  const show = () => render(<UserPayslips isInEditor={false} />, { wrapper: AppQueryProvider });
  const page = await show();
  // The amount is already in the DOM, yet no list item is found by its role, because covered
  // content is hidden from the accessibility tree.
  await expect.element(page.getByText('111.00').first()).toBeInTheDocument();
  await expect.element(page.getByRole('listitem')).not.toBeInTheDocument();

  await page.getByRole('button', { name: /tap-to-show-payslips/ }).click();
  await expect.element(page.getByRole('listitem')).toHaveTextContent('111.00');
  await page.getByRole('button', { name: /select-data-source/ }).click();
  await page.getByRole('button', { name: 'second' }).click();
  await expect.element(page.getByText('222.00').first()).toBeVisible();

  // A new mount must begin with the second account without another choice. It is covered again, so
  // the amount is checked for presence, not for being visible.
  await page.unmount();
  const next = await show();
  await expect.element(next.getByText('222.00').first()).toBeInTheDocument();
});
