/*
 * Checks the helpers behind the older results pages: the requests and tabs for each kind, the
 * result sets, the page address, the filters and the stored days. Flags are global, so they are
 * reset before each test and a test sets its own. The result sets are driven in two ways:
 * openPlatform replaces the search method and lets a test answer in whatever order it likes, while
 * answerWith supplies ready JSON and lets the request bodies be read. Both follow the state
 * through the callback given to createResultSets.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { answerWith, json } from '@/api/test-surroundings';
import { FlagMgr } from '@/core/flags';
import { AnalyticsMgr } from '@/core/tracking';
import { SearchApi } from '../SearchApi';
import type { SearchRequest } from '../types';
import { SearchState } from './address';
import { fromStoredDay, toStoredDay, updateSelectedFilters } from './filters';
import { buildSectionRequests, desktopTabs, phoneTabs } from './kinds';
import { createResultSets, NOTHING_FOUND } from './resultSets';

/**
 * Adds to the flags that an earlier call in the same test has set; only the reset before each test
 * takes them away.
 */
function setFlags(...names: string[]): void {
  FlagMgr.useDeployedFlags = false;
  for (const name of names) FlagMgr.addUserFlag(name);
}

// Restoring has to come before the spy on tracking, or it would undo that spy at once.
beforeEach(() => {
  FlagMgr.reset();
  vi.restoreAllMocks();
  vi.spyOn(AnalyticsMgr, 'trackActivity').mockReturnValue();
});

test('each kind is asked for by itself, and offered where it can be found', () => {
  setFlags();
  expect(Object.values(buildSectionRequests()).map(({ types }) => types?.join('&'))).toEqual([
    'launchpadApp',
    'installation',
    'post',
    'user',
    'content&launchpadApp',
  ]);
  // The discovery knows files, but their flag is not set yet, so isOffered drops the tab.
  expect(phoneTabs({ discovery: { types: [{ id: 'files' }] }, integrations: [] })).toHaveLength(1);
  setFlags('FILES_IN_SEARCH_RESULTS', 'GOOGLE_INTEGRATION', 'USERS_IN_SEARCH_RESULTS');
  // The first four keys are apps, installations, posts and users, which need no flag.
  expect(Object.keys(buildSectionRequests()).slice(4)).toEqual(['topResults', 'files', 'googleWorkspace']);

  const types = ['installation', 'post', 'user', 'files', 'ms365.site'].map((id) => ({ id }));
  // The ms365 tab follows from this integration, although MICROSOFT_INTEGRATION is not set;
  // googleWorkspace has its flag but no integration, and so gets no tab.
  const integrations = [{ id: '1', target: 'ms365', features: ['search'] }];
  const known = { discovery: { types }, integrations };
  const keysOf = (tabs: Array<{ key: string }>) => tabs.map(({ key }) => key);
  expect(keysOf(phoneTabs(known))).toEqual([
    'topResults',
    'installations',
    'posts',
    'users',
    'files',
    'ms365',
  ]);
  // Files rank at 2.5, between posts at 2 and users at 3.
  expect(keysOf(desktopTabs(known)).slice(3)).toEqual(['files', 'users', 'ms365']);
  expect(keysOf(phoneTabs({ integrations }))).toEqual(['topResults']);
});

/** A platform whose answers come when the test says so. */
function openPlatform() {
  // Holds the calls in the order they were made and is never emptied, so an index names the same
  // call throughout a test.
  const waiting: Array<{ request: SearchRequest; answer: (total: number, cursor?: string) => void }> = [];
  vi.spyOn(SearchApi.prototype, 'search').mockImplementation(
    (request) =>
      new Promise((resolve) => {
        const answer = (total: number, cursor?: string) =>
          resolve({
            entries: [{ id: `${request.q}${total}`, type: 'post', title: '' }],
            total,
            cursor,
            request,
          });
        waiting.push({ request, answer });
      }),
  );
  return waiting;
}

// Two kinds make two calls for each full search. The sort arrives while 'old' is unanswered, so
// both kinds are asked again, which makes four calls.
test('only the newest search has a say, and a choice made meanwhile counts for it', async () => {
  setFlags();
  const waiting = openPlatform();
  let state = NOTHING_FOUND;
  const sets = createResultSets({ posts: { types: ['post'] }, users: { types: ['user'] } }, (next) => {
    state = next;
  });
  void sets.fetchAllResults('old');
  await vi.waitFor(() => expect(waiting).toHaveLength(2));
  void sets.sortTab('posts', { type: 'recent', asc: false });
  await vi.waitFor(() => expect(waiting).toHaveLength(4));
  // These belong to the first search, whose number is no longer the newest, so their total of 1
  // must not show up and answers counts one search, not two.
  for (const { answer } of waiting.slice(0, 2)) answer(1);
  for (const { answer } of waiting.slice(2)) answer(2, 'next');
  await vi.waitFor(() => expect(state.status).toBe('fulfilled'));
  expect([state.data.posts?.total, state.data.users?.total, state.answers]).toEqual([2, 2, 1]);
  expect(waiting[2]?.request.sort).toEqual([{ type: 'recent', asc: false }]);

  // Nothing is open now, so only posts is asked again: one call more, with the text from the state
  // and the sort chosen before.
  void sets.filterTab('posts', { author: ['u1'] });
  await vi.waitFor(() => expect(waiting).toHaveLength(5));
  expect(waiting[4]?.request).toMatchObject({
    q: 'old',
    filters: { author: ['u1'] },
    sort: [{ type: 'recent' }],
  });
  // Another kind's choice takes the unanswered one along, and no page follows what is about to go.
  void sets.sortTab('users', { type: 'alphabetical', asc: true });
  // The state is pending, so this returns without a call; otherwise there would be eight calls
  // instead of seven.
  await sets.showMore('posts')?.();
  await vi.waitFor(() => expect(waiting).toHaveLength(7));
  expect(waiting.slice(5).map(({ request }) => request.types)).toEqual([['post'], ['user']]);
  // An emptied field waits for nothing.
  void sets.fetchAllResults('');
  // The empty search has made these outdated, so the 9 is dropped and the earlier total of 2
  // stays.
  for (const { answer } of waiting.slice(4)) answer(9);
  await Promise.resolve();
  expect([state.status, state.data.posts?.total]).toEqual(['idle', 2]);
});

test('who presses twice to try again waits for one search', async () => {
  setFlags();
  const waiting = openPlatform();
  const sets = createResultSets({ posts: { types: ['post'] } }, () => {});
  const first = sets.fetchAllResults('pump');
  await vi.waitFor(() => expect(waiting).toHaveLength(1));
  waiting[0]?.answer(0);
  await first;
  // The first press sets the open query before it waits for anything, so the second finds it set
  // and does nothing.
  void sets.retry();
  void sets.retry();
  await vi.waitFor(() => expect(waiting.length).toBeGreaterThan(1));
  expect(waiting).toHaveLength(2);
});

test('the next page of a kind goes on where the last one ended', async () => {
  setFlags();
  // The second page repeats hit 1, which must appear once in the joined list.
  const sent = answerWith(
    json({ entries: [{ id: '1' }], total: 3, cursor: 'a' }),
    json({ entries: [{ id: '1' }, { id: '2' }], total: 3, cursor: 'b' }),
    json({ entries: [{ id: '3' }], total: 3 }),
  );
  let state = NOTHING_FOUND;
  // The limit of 5 holds for the first page alone; later pages ask for PAGE_LENGTH, which is 31.
  const sets = createResultSets({ posts: { types: ['post'], limit: 5 } }, (next) => {
    state = next;
  });
  await sets.fetchAllResults('pump');
  await sets.showMore('posts')?.();
  await sets.showMore('posts')?.();
  expect(state.data.posts?.entries.map(({ id }) => id)).toEqual(['1', '2', '3']);
  const asked = sent.mock.calls.map(([, options]) => JSON.parse(String(options?.body)));
  expect(asked.slice(1)).toEqual(
    ['a', 'b'].map((cursor) => ({ q: 'pump', types: ['post'], limit: 31, cursor })),
  );
});

test('the address of the older results page is read and written', () => {
  const address = 'https://app.example/search/caf%C3%A9?type=post&author=a,b&updatedAt.from=x&other.y=z';
  const state = SearchState.fromUrl(address);
  expect({ ...state }).toEqual({
    searchTerm: 'café',
    type: 'post',
    filters: { author: ['a', 'b'], updatedAt: { from: 'x' } },
  });
  // The same type gives back the same object with its filters; another type drops them.
  expect(state.replaceType('post')).toBe(state);
  expect(state.replaceType('user').filters).toEqual({});
  const written = new SearchState('a,b c', undefined, { author: ['u1', 'u2'] }).toUrl('https://app.example');
  expect(written).toBe('https://app.example/search/a,b%20c?author=u1,u2');
  // A lone percent sign is no valid escape, so the text has to be taken as it stands.
  expect(SearchState.fromUrl('https://app.example/search/50%').searchTerm).toBe('50%');
});

// Choosing a listed value again removes it, and an empty end of a range goes likewise. A filter
// with nothing left loses its key.
test.each([
  [{}, 'author', 'a', { author: ['a'] }],
  [{ author: ['a'] }, 'author', 'b', { author: ['a', 'b'] }],
  [{ author: ['a'], hashtag: ['x'] }, 'author', 'a', { hashtag: ['x'] }],
  [{ updatedAt: { from: '1' } }, 'updatedAt', { to: '2' }, { updatedAt: { from: '1', to: '2' } }],
  [{ updatedAt: { from: '1', to: '2' } }, 'updatedAt', { from: '' }, { updatedAt: { to: '2' } }],
  [{ updatedAt: { to: '2' } }, 'updatedAt', { to: '' }, {}],
])('of the filters %o the choice %s %o leaves %o', (filters, key, change, left) => {
  expect(updateSelectedFilters(filters, key, change)).toEqual(left);
});

// Local midnight is stored as midnight UTC of the same date. Converted directly, two hours east of
// UTC, it would become 22:00 on 3 January.
test('a picked day stays that day wherever it is read', () => {
  const day = new Date(2027, 0, 4);
  expect(toStoredDay(day)).toBe('2027-01-04T00:00:00.000Z');
  expect(fromStoredDay(toStoredDay(day))).toEqual(day);
});
