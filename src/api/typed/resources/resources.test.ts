/*
 * Checks what the bound tree asks for, without a network. A table pairs an expected method and
 * path with a call and the settings it should produce, and one shared body runs the call and
 * inspects the latest request recorded by a mock. Further tests cover a call that must fail before
 * it sends anything, the top-level names of the tree, and the e-mail service, which goes through
 * `window.fetch` instead of the mock. Client and mock are shared by all tests, so recorded calls
 * and e-mail credentials last from one to the next unless a test clears them.
 */
import { expect, test, vi } from 'vitest';
import { bindResource } from '../resource';
import { resources } from '.';

/**
 * In lower case, because `Headers` gives its names back that way.
 */
const V2 = { 'accept-version': '2.0' };

/**
 * Builds a new `Response` for each call, since a body can be read only once. It has both a JSON
 * body and a `Location` header, so it can serve rows that read either. The unused parameter gives
 * the recorded calls their type.
 */
const request = vi.fn(async (..._call: [path: unknown, init?: RequestInit & { query?: object }]) =>
  Response.json({}, { headers: { Location: '/new' } }),
);
/**
 * Only `request` is supplied, and the cast gets this partial client past the compiler. An
 * operation that used another member of the client would not find it here.
 */
const client = bindResource({ request } as never, resources);
/**
 * The space in the name is deliberate: the upload row expects `team%20photo.jpg` in the header.
 * The type is where `image/jpeg` comes from.
 */
const file = new File(['x'], 'team photo.jpg', { type: 'image/jpeg' });
/**
 * Reduces a form to its field names in order, so an import with a file and a flag becomes
 * `['file', 'replace']`; the values are not compared. JSON texts, files and missing bodies pass
 * through unchanged.
 */
const entries = (body: unknown) => (body instanceof FormData ? [...body].map(([name]) => name) : body);

/** Operations that do more than their row says: what is called, and what it sends. */
test.each<[string, () => Promise<unknown>, object]>([
  [
    'GET /api/newspages/n/shorts',
    () => client.shorts.list({ newspageId: 'n' }, { limit: 1 }),
    { query: { limit: 1 } },
  ],
  [
    'GET /api/channels/c/shorts/rights',
    () => client.shorts.getRights({ channelId: 'c', newspageId: 'n' }),
    {},
  ],
  [
    'POST /api/sanitization/sanitize',
    () => client.sanitization.sanitize({ a: 1 }),
    { query: { preset: 'flat' }, body: '{"a":1}', headers: {} },
  ],
  ['POST /api/domain-association/ios', () => client.wellknown.update({ a: 1 }, 'ios'), { body: '{"a":1}' }],
  [
    'POST /api/push/installation/deactivate',
    () => client.pushNotifications.deactivate({ token: 't' }),
    { body: undefined, headers: { 'corvantel-warbler-token': 't' } },
  ],
  [
    'GET /api/search',
    () =>
      client.search.get({
        types: ['a', 'b'],
        sort: [
          { type: 'x', asc: true },
          { type: 'y', asc: false },
        ],
        query: 'q',
      }),
    { query: { types: 'a,b', sort: 'x,y_desc', query: 'q' } },
  ],
  ['GET /api/menu', () => client.menu.root(), { query: undefined }],
  ['GET /api/quicklinks', () => client.quicklinks.get({ limit: 1 }), { usePublicAreaToken: false }],
  [
    'PUT /api/plugins/maps/i/markers/m',
    () => client.plugins.maps.markers.update('i', { id: 'm' }),
    { body: '{"id":"m"}', headers: {} },
  ],
  [
    'GET /api/users/search',
    () =>
      client.users.search({
        filter: { userType: ['emails', 'code'], status: 'active', count: 1, tags: [] },
        limit: 1,
      }),
    {
      query: {
        filter:
          '(emails pr and password pr) and (not (emails pr) and not (userName pr) and password pr) and status eq "active"',
        limit: 1,
      },
    },
  ],
  ['GET /api/users/search', () => client.users.search({ filter: { status: '' } }), { query: {} }],
  [
    'POST /api/tolvane/groups/g/members/import',
    () => client.tolvane.groups.createMembersImport('g', file, false),
    { body: ['file', 'replace'], headers: {} },
  ],
  [
    'GET /api/branch/analytics/search/rankings',
    () => client.analytics.search.getSearchRankingCSV({ limit: 5 }),
    { query: { format: 'csv', limit: 5, offset: 0 }, headers: V2 },
  ],
  [
    'GET /api/branch/analytics/posts/rankings',
    () => client.branch.analytics.posts.rankings({ filter: { a: undefined }, groupBy: ['x', 'y'], limit: 1 }),
    { query: { filter: '', groupBy: 'x,y', limit: 1 } },
  ],
  [
    'GET /api/community-insights/campaigns/c/comments/sentiment-data',
    () => client.sentiment.getSentimentRanking({ campaignId: 'c', limit: 1 }),
    { query: { limit: 1 } },
  ],
  [
    'GET /api/theming/discover',
    () => client.theming.discover('MOBILE'),
    { headers: { accept: 'application/vnd.corvantel.theming.theme.mobile+json' } },
  ],
  [
    'PUT /api/branch/ds/slideshows/s',
    () => client.screens.slideshows.update('s', { name: 'A', createdAt: 1, updatedAt: 2 }),
    { body: '{"name":"A"}' },
  ],
  ['GET /api/approval/POST/42/requests/current', () => client.approvals.getCurrent('42'), {}],
  [
    'PUT /api/approval/PAGE/42/requests/current',
    () => client.approvals.updateCurrent('42', {}, 'PAGE'),
    { body: '{}' },
  ],
  [
    'GET /api/campaigns/c/references',
    () => client.campaigns.getReferences({ campaignId: 'c', sourceTypes: ['a', 'b'], x: 1 }, { limit: 1 }),
    { query: { sourceTypes: 'a,b', x: 1, limit: 1 } },
  ],
  [
    'PUT /api/campaigns/c/references',
    () => client.campaigns.upsertReference('c', { sourceType: 't', sourceId: 'i', more: 1 } as never),
    { body: '{"sourceType":"t","sourceId":"i"}' },
  ],
  [
    'POST /api/media',
    () => client.media.upload(file),
    {
      body: file,
      headers: {
        'content-type': 'image/jpeg',
        'corvantel-media-meta': '{"type":"image","fileName":"team%20photo.jpg"}',
      },
    },
  ],
  ['PUT /api/media/m', () => client.media.updateMedia('m', { file, note: 'n' }), { body: ['file', 'note'] }],
])('%s', async (expected, act, more) => {
  // Has to finish first, because some operations are async and the latest recorded call must be
  // the one made here.
  await act();
  // The defaults let a missing call fail at the next comparison with a readable message instead of
  // an error while unpacking. Whatever is not named, such as `usePublicAreaToken`, is gathered in
  // `settings`.
  const [path, { method, headers, body, query, ...settings } = {}] = request.mock.lastCall ?? [];
  expect(`${method} ${path}`).toBe(expected);
  // `Headers` keeps its entries out of reach of a property comparison, so they are copied into a
  // plain object. `query` and `body` are set even when undefined, which lets a row demand that
  // there be none.
  const sent = { ...settings, query, body: entries(body), headers: Object.fromEntries(headers as Headers) };
  // A partial match: a row lists only what matters to it, and further settings do not make it
  // fail.
  expect(sent).toMatchObject(more);
  // Headers, once listed, must match in full. `headers: {}` therefore proves that an untyped body
  // or a form goes out with no content type set here, which the partial match above would let
  // through.
  if ('headers' in more) expect(sent.headers).toEqual(more.headers);
});

test('short videos need a place', async () => {
  // Forgets the calls of the table but keeps the fake answer. Otherwise the last check would see
  // those earlier requests.
  request.mockClear();
  // Expects a rejection, not a synchronous throw, and so relies on the wrapper of `shorts.list`
  // being async.
  await expect(client.shorts.list({})).rejects.toThrow('no resource id given');
  expect(request).not.toHaveBeenCalled();
});

test('the tree has the members that scripts of tenants know', () => {
  // The odd spelling `commmentModeration` is the real key and must match the tree letter for
  // letter.
  const names =
    'auth analytics approvals branch broadcast branchGroups briefings calendarPosts client discovery editorialCalendar campaigns channels shorts radio commmentModeration communityManagement comments domainManagement email emailPerformance groups installations launchpad media medialibrary menu notifications pages passkeys plugins posts pushNotifications reactionsCount sanitization search screens sentiment sessions spaces oldUsers users profiles tolvane surveys tags theming tokens translations integrations chunkedMedia trash recoveries quillmateSearch mergeDev planning teamsNotifications templates tracking quicklinks reactions wellknown ipRanges events ssoConfigs';
  // Sorting makes the order irrelevant, but the sets must be equal: a new top-level member fails
  // the test just as a lost one does, until it is listed above.
  expect(Object.keys(client).sort()).toEqual(names.split(' ').sort());
});

test('the e-mail service is asked with its own token only', async () => {
  // No credentials have been set so far, so the call is refused.
  await expect(client.email.userInfo()).rejects.toThrow('Email not authenticated!');
  // The same `Response` object answers each call to this spy, and its body can be read once, so
  // the test makes just one successful request.
  const fetched = vi.spyOn(window, 'fetch').mockResolvedValue(Response.json({ id: 1 }));
  client.email.authInfo = { appServiceUrl: 'https://mail.example', token: 'secret' };
  expect(await client.email.emails({ resultSize: 5, sort: { by: 'date' } })).toEqual({ id: 1 });
  const sent = fetched.mock.lastCall?.[0] as Request;
  // A number goes into the address as text, while the `sort` object is written as JSON and then
  // escaped: `{"by":"date"}` becomes `%7B%22by%22%3A%22date%22%7D`.
  expect(sent.url).toBe('https://mail.example/emails?resultSize=5&sort=%7B%22by%22%3A%22date%22%7D');
  // Compares in full, so a header added from elsewhere, such as one of the platform's own, would
  // fail the test.
  expect(Object.fromEntries(sent.headers)).toEqual({ authorization: 'Bearer secret' });
  // Taking the credentials away must bring back the first refusal, and it also leaves the shared
  // client without them.
  client.email.authInfo = null;
  await expect(client.email.userInfo()).rejects.toThrow('Email not authenticated!');
});
