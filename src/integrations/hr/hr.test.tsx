/*
 * Checks the account lookup with its gate, the marking of personal queries, and the editing and
 * parsing of policy mappings. The tests that fetch share one spy on `fetch` and one query client,
 * both emptied after each test so that no reply or cached list reaches the next.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { cleanup, render } from 'vitest-browser-react';
import { AppQueryProvider, appQueryClient } from '@/api/query/client';
import { json } from '@/api/test-surroundings';
import { myAccountsQuery } from './accounts';
import { LinkedAccountGate } from './LinkedAccountGate';
import { payslipDetailQuery, payslipListQuery } from './payslips/queries';
import {
  moveMapping,
  type PolicyMappings,
  parsePolicyMappings,
  putMapping,
  removeMapping,
  repairPolicyMappings,
} from './policyMappings';
import {
  relevantTimeOffHistoryQuery,
  timeOffBalancesQuery,
  timeOffDetailsQuery,
  upcomingTimeOffRequestsQuery,
} from './time-off/queries';

const asked = vi.spyOn(window, 'fetch');
const addresses = () =>
  asked.mock.calls.map(([input]) => {
    // The API client calls `fetch` with a `Request`, so the address is read from that.
    const { pathname, search } = new URL((input as Request).url);
    return pathname + search;
  });

afterEach(async () => {
  // Unmounts first, so that no component still watches the cache when it is cleared.
  await cleanup();
  appQueryClient.clear();
  asked.mockReset();
});

test('no copy on the device tells what people earn and why they are away', () => {
  const queries = [
    payslipListQuery('a'),
    payslipDetailQuery('a', '1'),
    timeOffBalancesQuery('a'),
    upcomingTimeOffRequestsQuery('a'),
    relevantTimeOffHistoryQuery('a'),
    timeOffDetailsQuery('a', '1'),
  ];
  // Comparing the offenders with an empty list makes a failure show which query lacks the mark.
  expect(queries.filter(({ meta }) => !meta?.staysInPage)).toEqual([]);
});

test('accounts are those that have the feature switched on', async () => {
  const account = (accountId: string, enabled: boolean) => ({
    accountId,
    supportedFeatures: [{ name: 'Payroll', enabled }],
  });
  // Three cases: switched on, switched off, and no list of features at all, which counts as off.
  asked.mockResolvedValue(
    json({ entries: [account('on', true), account('off', false), { accountId: 'x' }] }),
  );
  const accounts = await appQueryClient.fetchQuery(myAccountsQuery('Payroll'));
  expect(accounts.map(({ accountId }) => accountId)).toEqual(['on']);
  expect(addresses()).toEqual(['/api/merge-dev/accounts/discover?category=hris']);
});

test('who has two accounts chooses the one that shows, also for the next time', async () => {
  const supportedFeatures = [{ name: 'Payroll', enabled: true }];
  const entries = ['one', 'two'].map((name) => ({
    accountId: name,
    name,
    integration: '',
    supportedFeatures,
  }));
  // Builds a new reply for every call, since the body of a response can be read only once.
  asked.mockImplementation(async () => json({ entries }));
  const gate = <LinkedAccountGate feature="Payroll">{(id) => <p>Account {id}</p>}</LinkedAccountGate>;
  const page = await render(gate, { wrapper: AppQueryProvider });
  await expect.element(page.getByText('Account one')).toBeVisible();
  await page.getByRole('button').click();
  await page.getByText('two', { exact: true }).click();
  await expect.element(page.getByText('Account two')).toBeVisible();
  // Mounting anew throws away the chosen id in the state, so "two" can only come back from the
  // stored preference.
  await cleanup();
  const later = await render(gate, { wrapper: AppQueryProvider });
  await expect.element(later.getByText('Account two')).toBeVisible();
});

const mapping = (position: number) => ({ icon: 'sick' as const, label: '', description: '', position });
/**
 * Every row below starts from this object while the table is being built, so the functions must
 * return new mappings and leave it unchanged.
 */
const four: PolicyMappings = { a: mapping(1), b: mapping(2), c: mapping(3), d: mapping(4) };

// Positions passed as 0 are replaced: a new mapping goes to the end as 5, a changed one keeps its
// 2. Removing `b` turns 1, 3, 4 into 1, 2, 3. The name `constructor` is inherited by plain objects
// and must still count as new.
test.each<[string, PolicyMappings, string]>([
  ['moved up', moveMapping(four, 'c', -1), 'acbd'],
  ['moved down', moveMapping(four, 'a', 1), 'bacd'],
  ['moved beyond the start', moveMapping(four, 'a', -1), 'abcd'],
  ['removed', removeMapping(four, 'b'), 'acd'],
  ['added', putMapping(four, 'constructor', mapping(0)), 'abcdconstructor'],
  ['changed', putMapping(four, 'b', mapping(0)), 'abcd'],
])('a mapping that was %s leaves no gap', (_name, mappings, order) => {
  const sorted = Object.entries(mappings).sort(([, a], [, b]) => a.position - b.position);
  expect(sorted.map(([value]) => value).join('')).toBe(order);
  expect(sorted.map(([, { position }]) => position)).toEqual(sorted.map((_, index) => index + 1));
  expect(parsePolicyMappings(JSON.stringify(mappings))).toEqual(mappings);
});

test('who edits mappings keeps them, whatever icon one of them has', () => {
  const text = JSON.stringify({ a: mapping(1), b: { ...mapping(2), icon: 'unknown' } });
  // Only the unknown icon is exchanged; label, description and position stay.
  expect(repairPolicyMappings(text)).toEqual({ a: mapping(1), b: { ...mapping(2), icon: 'defaultIcon' } });
});

// Parsing is stricter than repairing: one entry with an unknown icon or missing fields empties the
// whole result, even beside a valid one.
test.each([
  'no JSON',
  JSON.stringify({ a: { ...mapping(1), icon: 'unknown' } }),
  JSON.stringify({ a: mapping(1), b: { icon: 'sick' } }),
])('%s holds no mappings', (text) => {
  expect(parsePolicyMappings(text)).toEqual({});
});
