/*
 * Tests the parts of the integration that work without a view: written queries, filter choices,
 * joined pages, the table client and the renewal of tokens. The client is given a fake `fetch`, so
 * its tests check the requests it makes and how it reads the answers. The token test goes through
 * the app's query client and a replaced `window.fetch` instead, with a clock that it moves by
 * hand.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { appQueryClient } from '@/api/query/client';
import { integrationKey } from '../queries';
import { serviceNowClient } from './connection';
import { EncodedQueryBuilder } from './encodedQuery';
import { createFilters } from './filters/filterState';
import { joinPages } from './queries';
import { ServiceNowTableClient, writeTicketQuery } from './tableClient';

// The token test replaces the clock and `window.fetch`; both are put back even when it fails, so
// that no other test runs with them.
afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
});

/**
 * The defaults make a choice that counts. Another `type` or `selected` set to false makes one that
 * the query must leave out.
 */
const choice = (column: string, value: string, type = 'numerical_inclusion', selected = true) => ({
  selected,
  custom: { type, column, value },
});

// In the third case the two choices for `state` end up in one `IN`, although one for `priority`
// stands between them. In the case after it, the `^` of the keyword comes out doubled, so it stays
// part of the searched text and starts no new condition.
test.each<[Parameters<typeof writeTicketQuery>[0], string]>([
  [{}, ''],
  [{ sortingOption: { column: 'number', order: 'asc' } }, 'ORDERBYnumber'],
  [
    {
      keyword: 'vpn',
      selectedFilters: [choice('state', '1'), choice('priority', '3'), choice('state', '2')],
      sortingOption: { column: 'sys_updated_on', order: 'desc' },
    },
    'short_descriptionCONTAINSvpn^ORdescriptionCONTAINSvpn^ORnumberCONTAINSvpn^stateIN1,2^priorityIN3^ORDERBYDESCsys_updated_on',
  ],
  // A search cannot add conditions of its own.
  [
    { keyword: 'a^NQactive=true' },
    ['short_description', 'description', 'number']
      .map((name) => `${name}CONTAINSa^^NQactive=true`)
      .join('^OR'),
  ],
  [{ selectedFilters: [choice('state', '1'), choice('text', 'x', 'other')] }, 'stateIN1'],
  [{ selectedFilters: [choice('state', '1', undefined, false)] }, ''],
])('%j is asked for with "%s"', (query, written) => {
  expect(writeTicketQuery(query)).toBe(written);
});

test('of several joiners the last one holds, and none stands at an end', () => {
  // The leading `and` leaves nothing behind. Of `and`, `and`, `or` before `b`, just `^OR` is
  // written.
  const query = new EncodedQueryBuilder().and().addUnary('a', 'ISEMPTY').and().and().or();
  // The new query gives `^NQ`, and the last `and` is dropped because no condition follows it.
  query.addBetween('b', '1', '2').newQuery().addComparator('c', 'SAMEAS', 'd').and();
  expect(query.build()).toBe('aISEMPTY^ORbBETWEEN1@2^NQcSAMEASd');
});

test('fields that a table says nothing about have the choices of the table that it extends', () => {
  const row = (name: string, element: string, label: string) => ({ name, element, label, value: '1' });
  const inherited = [row('task', 'state', 'Open'), row('task', 'priority', 'High')];
  // `incident` has its own choices for `state`, so the inherited "Open" must not show up, while
  // `priority` comes from `task` alone.
  const filters = createFilters([row('incident', 'state', 'New')], inherited, { state: 'State' });
  expect(filters.map(({ column, options }) => [column, options.map(({ label }) => label)])).toEqual([
    ['priority', ['High']],
    ['state', ['New']],
  ]);
});

test('a ticket that comes with two pages is listed once, one without an id always', () => {
  const ticket = (value?: string) => ({ sys_id: { value } });
  const pages = [
    [ticket('a'), ticket('b')],
    [ticket('b'), ticket(), ticket()],
  ];
  // `b` is on both pages and stays once. The two tickets without an id share the key `undefined`
  // and must still both remain.
  expect(joinPages(pages).map(({ sys_id }) => sys_id.value)).toEqual(['a', 'b', undefined, undefined]);
});

const INSTANCE = 'https://desk.example/some/path';

test('notifications that cannot be read are left out, and do not end the list', async () => {
  const field = { value: 'x', display_value: 'x' };
  // The schema requires each of these fields, so a record that lacks one would be left out for the
  // wrong reason.
  const names = 'sys_mod_count sys_updated_on sys_domain_path sys_tags sys_id sys_updated_by sys_created_on';
  const references = 'trigger triggered_by target route sys_domain recipient';
  const message = { message_icon: '', message_type: '', message_heading: 'Done', message: 'All is well' };
  const record = (status: string, payload: string) => ({
    ...Object.fromEntries(`${names} target_table sys_created_by`.split(' ').map((name) => [name, field])),
    ...Object.fromEntries(references.split(' ').map((name) => [name, { ...field, link: 'x' }])),
    status: { value: status, display_value: status },
    payload: { value: payload, display_value: '' },
  });
  const good = record('new', JSON.stringify(message));
  // Each record breaks one rule: a status that is neither new nor read, a payload that is no JSON,
  // and a payload whose JSON lacks the fields of a message.
  const result = [record('archived', JSON.stringify(message)), record('new', 'no JSON'), record('new', '{}')];
  // One answer per request: four records of which one can be read, three of which none can, and an
  // empty page.
  const answers = [[...result, good], result, []];
  const fetch = vi.fn(async () => Response.json({ result: answers.shift() }));
  // The method is taken off its object here, which works because the client binds it.
  const { index } = new ServiceNowTableClient(INSTANCE, fetch as never).now.table.ui_notification_inbox;
  const ask = () => index({ targetTables: ['incident'], statuses: [], page: 2, limit: 100 });
  expect(await ask()).toMatchObject({ result: [{ payload: { value: message } }], isLast: false });
  const [address] = fetch.mock.calls[0] as unknown as [URL];
  expect(address.origin + address.pathname).toBe('https://desk.example/api/now/table/ui_notification_inbox');
  // Pages count from 0, so page 2 with 100 entries each starts at 100 * 2 = 200.
  expect(address.searchParams.get('sysparm_offset')).toBe('200');
  // With no statuses given, no condition for them is written, and no joiner is left over in its
  // place.
  expect(address.searchParams.get('sysparm_query')).toBe('target_tableINincident^ORDERBYDESCsys_created_on');
  // Three records came but none could be read. The list has to go on, since later pages may hold
  // good ones.
  expect(await ask()).toEqual({ result: [], isLast: false });
  expect(await ask()).toEqual({ result: [], isLast: true });
});

test('an answer that is none fails with its status', async () => {
  const fetch = async () => new Response(null, { status: 503, statusText: 'Asleep' });
  const { get } = new ServiceNowTableClient(INSTANCE, fetch).now.table.sys_user;
  await expect(get({ id: '1' })).rejects.toThrow('Error: 503 Asleep');
  await expect(new ServiceNowTableClient('', fetch).now.table.sys_user.get({ id: '1' })).rejects.toThrow();
});

test('requests with an old token share one new token, for ten seconds', async () => {
  vi.useFakeTimers();
  let valid = 2;
  const fetch = vi.spyOn(window, 'fetch').mockImplementation(async (_address, init) => {
    const isValid = new Headers(init?.headers).get('Authorization') === `Bearer ${valid}`;
    return new Response(null, { status: isValid ? 200 : 401 });
  });
  const connect = vi.fn(async () => ({ credentials: { accessToken: String(valid) } }));
  // The first connection hands out token 1 while 2 is already the valid one, so the first requests
  // start with an old token.
  connect.mockResolvedValueOnce({ credentials: { accessToken: '1' } });
  await appQueryClient.fetchQuery({ queryKey: integrationKey('serviceNow'), queryFn: connect });
  const ask = serviceNowClient().fetch;
  const statuses = async () =>
    (await Promise.all([ask('/a'), ask('/b'), ask('/c')])).map(({ status }) => status);
  expect(await statuses()).toEqual([200, 200, 200]);
  expect(connect).toHaveBeenCalledTimes(2);
  // Three requests fail with token 1 and are repeated with token 2, which makes six. The second
  // call of `connect` serves all three.
  expect(fetch).toHaveBeenCalledTimes(6);
  valid = 3;
  vi.advanceTimersByTime(5000);
  // Token 2 is old now, but it was fetched just five seconds ago, so no new one is asked for and
  // the 401 reaches the caller.
  expect(await statuses()).toEqual([401, 401, 401]);
  // Together that makes 10001 ms, just past the ten seconds, and a third connection is allowed.
  vi.advanceTimersByTime(5001);
  expect(await statuses()).toEqual([200, 200, 200]);
  expect(connect).toHaveBeenCalledTimes(3);
});
