/*
 * Tests the sources that pickers load people and groups from, and the reading of a subscription
 * block into form values. Requests go to the sandbox server under a real session, except where
 * getUsers is mocked to fix the people found or to fail.
 */
import { objectId } from '@sandbox/ids';
import { beforeAll, expect, test, vi } from 'vitest';
import { api } from '@/api/legacy/operations';
import { RequestBuilder, setRequestBuilder } from '@/api/service/request-builder';
import { AppApiClient } from '@/api/typed/client';
import { AuthMgr } from '@/auth/session/AuthMgr';
import { parseInert } from '@/core/util/dom';
import type { EntityOption } from './entitySources';
import { publicGroupsSource } from './groupEntitySources';
import { prepareGroupSubscriptionValues } from './groupSubscriptionUtils';
import { userEntitySource } from './userEntitySource';

// The order matters: signing in creates the session, discover reads it, and only then is there a
// CSRF token for the request builder.
beforeAll(async () => {
  await fetch('/sandbox/sign-in?as=editor', { method: 'POST' });
  AuthMgr.setSessionInfo(await AppApiClient.auth.discover());
  const csrfToken = AuthMgr.getCsrfToken();
  setRequestBuilder(new RequestBuilder({ baseUrl: location.origin, corvantelApp: 'test', csrfToken }));
});

const people = [
  { id: '1', firstName: 'Ann', lastName: 'Berg' },
  { id: '2', firstName: 'Bo', lastName: null },
  { id: '3', firstName: 'Cleo', lastName: 'van Ann' },
];

// One matching word is enough, and case does not count. Only the start of the first or last name
// counts, so "an" misses "van Ann". With two spaces "a  c" finds Bo as well, though neither letter
// begins his name.
test.each([
  ['an', ['1']],
  ['x BER', ['1']],
  ['b', ['1', '2']],
  ['a  c', ['1', '2', '3']],
  ['', ['1', '2', '3']],
])('"%s" finds people by the beginning of a name', async (query, expected) => {
  const request = vi.spyOn(api, 'getUsers').mockResolvedValue({ data: people, total: 25, limit: 10 });
  // Two of the three chosen are users, so the limit asked for is 10 + 2 = 12; the group does not
  // add to it.
  const selected = [{ type: 'user' }, { type: 'group' }, { type: 'user' }] as EntityOption[];
  const { options, moreOptionsAvailable } = await userEntitySource().loadOptions(query, selected);
  expect([options.map(({ value }) => value), moreOptionsAvailable]).toEqual([expected, true]);
  expect(request.mock.lastCall?.[0]).toMatchObject({ limit: 12, query: query.toLowerCase() });
});

test('groups come ten at a time, and a source that fails has none', async () => {
  // Not mocked: the sandbox has to hold more than ten groups for this.
  const found = await publicGroupsSource().loadOptions('');
  expect([found.options.length, found.moreOptionsAvailable]).toEqual([10, true]);
  const failed = vi.spyOn(api, 'getUsers').mockRejectedValue(new Error('offline'));
  // The rejection does not reach the caller, who gets an empty list that offers no more.
  expect(await userEntitySource().loadOptions('a')).toEqual({ options: [], moreOptionsAvailable: false });
  expect(failed).toHaveBeenCalled();
});

test('the form of a subscription starts with what the block says', async () => {
  const block = parseInert(
    `<group-subscription-block group-id="${objectId('group', 2)}" join-label="Come" device-visibility="mobile"></group-subscription-block>`,
  ).firstElementChild;
  // The label of the group is not in the block, so it is looked up by the id. Mobile visibility
  // switches the web off, and attributes the block lacks give "all", an empty list and an empty
  // title.
  expect(await prepareGroupSubscriptionValues(block)).toEqual({
    group: { value: objectId('group', 2), label: 'Cycling to work', type: 'group' },
    joinLabel: 'Come',
    webVisibility: false,
    mobileVisibility: true,
    groupVisibilityType: 'all',
    groupVisibility: [],
    widgetTitle: '',
  });
});
