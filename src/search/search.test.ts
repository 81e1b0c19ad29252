/*
 * Calls the functions behind the search directly, without rendering a component, and compares what
 * they return with worked examples. Where a function fetches, `answerWith` has to put the replies
 * in place before the call. The tests run in a real browser, whose timezone `cdp` can move, so
 * timezone and spies are put back after each test.
 */
import type { SyntheticEvent } from 'react';
import { afterEach, expect, test, vi } from 'vitest';
import { cdp } from 'vitest/browser';
import { answerWith, json, session } from '@/api/test-surroundings';
import { AuthMgr } from '@/auth/session/AuthMgr';
import { App } from '@/core/app';
import { NavigationMgr } from '@/navigation/NavigationMgr';
import { applyFilterParsers, FILTER_PARSERS } from './definitions/filters';
import { createSections, type SearchSection } from './definitions/sections';
import { formatPlaceholders, searchText } from './definitions/texts';
import { openHitOfKind } from './openHit';
import { fetchSearchSectionPage } from './parts/useSectionResults';
import { namedOptions, plainTitle, toResultRecord } from './records';
import { redirectAddress } from './redirect';
import { DATE_RANGES, toDateRange, toDateRangeOption } from './results/dateRanges';
import { SearchApi } from './SearchApi';
import { readAddress, searchAddress } from './state/address';
import { type SearchResults, type SectionResultsData, summarise, sumOf } from './state/totals';

// The timezone belongs to the browser page, so restoring the mocks alone would leave it in force
// for the next test.
afterEach(async () => {
  vi.restoreAllMocks();
  await cdp().send('Emulation.setTimezoneOverride', { timezoneId: '' });
});

const queryOf = (address: string) => address.slice(address.indexOf('?'));

// The text is encoded twice: `%41` stands in the address as `%252541`, and URLSearchParams undoes
// one layer and `readQuery` the other. If the writer dropped a layer, it would come back as `A`.
test.each([
  ['50% off #1 & more=less+', 'all', {}],
  ['Müller/Köln', 'news', { author: ['u1', 'u2'], updatedAt: { from: '2027-03-01', to: '2027-03-09' } }],
  ['%41', 'files', {}],
])('the address gives back what it was written for: %s', (query, section, filters) => {
  expect(readAddress(queryOf(searchAddress(query, section, filters)))).toEqual({ query, section, filters });
});

// A lone `%` must come through instead of throwing. `foo` is no filter key and `updatedAt_` names
// neither `from` nor `to`, so `readFilters` passes over both. Without `s` the filters are not
// read.
test.each([
  ['?q=50%', { query: '50%' }],
  ['?s=news&author=u1&foo=1&updatedAt_=x', { query: null, section: 'news', filters: { author: ['u1'] } }],
  ['?q=x&author=u1', { section: 'all', filters: {} }],
])('an address that somebody typed is read as far as it makes sense: %s', (search, expected) => {
  expect(readAddress(search)).toMatchObject(expected);
});

test('a day begins at the midnight of the reader, and what is no day limits nothing', async () => {
  await cdp().send('Emulation.setTimezoneOverride', { timezoneId: 'Asia/Tokyo' });
  // `author` has no parser and passes through unchanged. Tokyo is nine hours ahead, so its
  // midnight on 1 March is 15:00 UTC the day before.
  const definitions = { updatedAt: { id: '', title: {}, parser: FILTER_PARSERS.updatedAt } };
  const values = { author: ['u1'], hashtag: null, updatedAt: { from: '2027-03-01', to: 'soon' } };
  expect(applyFilterParsers(values, definitions)).toEqual({
    author: ['u1'],
    updatedAt: { from: '2027-02-28T15:00:00.000Z', to: undefined },
  });
  expect(applyFilterParsers({ updatedAt: { from: 'soon' } }, definitions)).toEqual({});
});

test('periods count days by the calendar, also when the clocks change', async () => {
  await cdp().send('Emulation.setTimezoneOverride', { timezoneId: 'Europe/Berlin' });
  // This is 30 March, two days after Berlin loses an hour. Seven times 24 hours earlier would be
  // 22 March at 23:30, a day before the expected 23 March.
  const today = new Date(2027, 2, 30, 0, 30);
  for (const option of DATE_RANGES) expect(toDateRangeOption(toDateRange(option, today))).toBe(option);
  expect(toDateRange(DATE_RANGES[2], today)).toEqual({ from: '2027-03-23', to: '2027-03-31' });
  expect(toDateRangeOption({ from: '2027-03-01', to: 'soon' }).id).toBe('all');
});

const setting = (id: string, metaType: string, more = {}) => ({
  id,
  enabled: true,
  title: { en_US: id.toUpperCase() },
  metaTypes: [metaType],
  orderId: 1,
  displayType: 'standard',
  pageSize: 10,
  ...more,
});

test('the sections come from the settings, their filters and sign-ins from elsewhere', () => {
  // `forms` is disabled and `box` not searchable, so both drop out. `docs` finds its filters under
  // `integration.ms365` and its sign-in by the target; `wiki` has neither, yet stays as not signed
  // in. `plugins` is no key of SearchFilterKey and is not offered.
  const sections = createSections(
    {
      internalSections: [
        setting('news', 'post'),
        setting('forms', 'form', { enabled: false }),
        setting('pages', 'x'),
      ],
      integrationSections: [
        setting('docs', 'ms365', { searchable: true, integration: 'ms365' }),
        setting('wiki', 'confluence', { searchable: true, integration: 'atlassian' }),
        setting('box', 'box', { searchable: false, integration: 'box' }),
      ],
    },
    {
      types: [
        { id: 'post', filters: ['author', 'plugins'] },
        { id: 'integration.ms365', filters: ['updatedAt'] },
      ],
    },
    [{ id: '1', target: 'ms365', credentials: { accessToken: 'x' } }],
  );
  expect(
    sections.map(({ id, availableFilters, isAuthenticated }) => [id, availableFilters, isAuthenticated]),
  ).toEqual([
    ['news', ['author'], true],
    ['pages', [], true],
    ['docs', ['updatedAt'], true],
    ['wiki', [], false],
  ]);
  expect(sections[1]?.filters?.excludePlugins).toContain('chat');
});

const page = (count: number, total: number | null, cursor?: string) => ({
  results: Array.from({ length: count }),
  total,
  cursor,
});

test('totals are counted, estimated or missing, and add up once all are known', () => {
  const news = setting('news', 'post') as unknown as SearchSection;
  // Having a `filter` at all makes `countResults` go by what is loaded; what the filter returns
  // plays no part here.
  const apps = setting('apps', 'app', { filter: () => true }) as unknown as SearchSection;
  const report = (section: SearchSection, ...pages: SectionResultsData['pages']): SearchResults => ({
    [section.id]: summarise(section, pages.length > 0 ? { pages } : undefined),
  });
  const texts = (results: SearchResults) => [
    ...[apps, news].map(({ id }) => results[id]?.total?.displayText),
    sumOf(results, [apps, news])?.displayText,
  ];

  // Loaded are 10 + 7 = 17, and the cursor of the last page adds the plus. There is no sum yet, as
  // `news` has not reported.
  const first = report(apps, page(10, 10, 'a'), page(7, 7, 'b'));
  expect(texts(first)).toEqual(['17+', undefined, undefined]);
  // The platform's 1200 is taken as it is, but shows as `999+`. The sum keeps its exact value, 17
  // + 1200 = 1217.
  const second = { ...first, ...report(news, page(10, 1200, 'a')) };
  expect(texts(second)).toEqual(['17+', '999+', '999+']);
  expect(sumOf(second, [apps, news])?.value).toBe(1217);
  // A total of null falls back to the 5 loaded, without a plus as no cursor follows. The sum, 17 +
  // 5 = 22, takes its plus from `apps`.
  expect(texts({ ...second, ...report(news, page(5, null)) })).toEqual(['17+', '5', '22+']);
  // Reported without pages, `news` counts as failed: it has no total, and so there is no sum.
  expect(texts({ ...second, ...report(news) })).toEqual(['17+', undefined, undefined]);
});

test('hits arrive as markup and leave as text, without addresses that run', () => {
  expect(plainTitle('R&amp;D&nbsp; <b>plan</b>\n 2027')).toBe('R&D plan 2027');
  const values = [
    { id: '1', title: 'R&amp;D &lt;b&gt;' },
    { id: '2', title: '' },
  ];
  // Escaped markup is text: `&lt;b&gt;` becomes `<b>` and must not be stripped as a tag
  // afterwards.
  expect(namedOptions('author', values).map(({ title }) => title)).toEqual(['R&D <b>', 'someone']);
  // Browsers recognise a scheme in spite of capitals or a leading space, so both links have to end
  // as `#`.
  const record = toResultRecord({
    id: '1',
    type: 'post',
    title: 'x',
    link: 'javascript:alert(1)',
    updatedAt: 'soon',
    breadcrumbs: [{ title: '<i>A</i>', link: ' JavaScript:x' }],
  });
  expect(record).toMatchObject({ url: '#', updatedAt: undefined, breadcrumbs: [{ title: 'A', url: '#' }] });
});

test('fields without a value take no section away', async () => {
  const [apps] = createSections(
    { internalSections: [setting('apps', 'app', { icon: null, sortingOptions: null })] },
    { types: [] },
    [],
  ) as [SearchSection];
  expect([apps.sortingOptions, Boolean(apps.icon)]).toEqual([undefined, true]);

  const empty = { title: null, content: null, link: null, breadcrumbs: null };
  const types = ['launchpadApp', 'post'];
  // The platform counts 2, but the section keeps just the app. Null fields become empty values, so
  // a bare hit does not fail the page.
  answerWith(json({ entries: types.map((type) => ({ id: type, type, ...empty })), total: 2 }));
  const { signal } = new AbortController();
  const { results } = await fetchSearchSectionPage(apps, 'pump', { filters: {}, signal });
  expect(results).toMatchObject([{ id: 'launchpadApp', title: '', breadcrumbs: [] }]);
});

test('the excerpt of a page names the reader, as the page does', () => {
  AuthMgr.setSessionInfo({ user: { id: 'u1', profile: { firstName: 'Ada & Co' } } });
  // Highlighting can split a placeholder with tags, and it must still be found. The name is
  // escaped because the content is markup; an unknown placeholder stays.
  const content = 'Hi {{user.<em>firstName</em>}}, <em>{{name}}</em>';
  const excerptOf = (type: string) => toResultRecord({ id: '1', type, title: 'x', content }).content;
  expect(excerptOf('installation')).toBe('Hi Ada &amp; Co, <em>{{name}}</em>');
  expect(excerptOf('post')).toBe(content);
  AuthMgr.setSessionInfo(null);
});

test('a tenant’s own search gets the text as it was typed, on phones at their address', () => {
  // Encoded, `$&` arrives as `%24%26`; raw, a string replacement would read it as the matched
  // text. Just the first `{query}` is filled.
  const settings = { redirectUrl: 'https://a.example/?q={query}&r={query}', redirectUrlMobile: '' };
  expect(redirectAddress(settings, '50% $& R&D')).toBe(
    'https://a.example/?q=50%25%20%24%26%20R%26D&r={query}',
  );
  vi.spyOn(App, 'isMobile', 'get').mockReturnValue(true);
  expect(redirectAddress(settings, 'a')).toBeUndefined();
});

test('a placeholder without a value stays', () => {
  expect(formatPlaceholders('All of {0}, {1}', 'News')).toBe('All of News, {1}');
});

test('parts of the search that the tenant has not named still have a name', () => {
  // An empty text is kept as the tenant's choice; a missing key falls back.
  const localizations = { en_US: { allResults: 'Everything', searchBy: '' } };
  const names = ['allResults', 'searchBy', 'flyoutShowAll'] as const;
  expect(names.map((name) => searchText(localizations, name))).toEqual([
    'Everything',
    '',
    'search.more-results',
  ]);
});

test('of several searches one may fail, and each knows its next page', async () => {
  const request = { types: ['post'], limit: 5 };
  answerWith(json({ entries: [{ id: '1' }], total: 9, cursor: 'b', request: { ...request, cursor: 'a' } }));
  const api = new SearchApi();
  expect((await api.search(request)).nextRequest).toEqual({ ...request, cursor: 'b' });

  // The first reply fails, yet `searchMulti` resolves: an error result takes that search's place,
  // so the results keep the order of the requests.
  answerWith(json({ type: 'x', identifier: 1 }, 500), json({ entries: [{ id: '2', link: null }], total: 1 }));
  const [failed, found] = await api.searchMulti('x', [request, request]);
  expect(failed).toMatchObject({ entries: [], total: 0, error: { identifier: 1 }, request: { q: 'x' } });
  expect(found?.entries).toEqual([{ id: '2', title: '' }]);
});

test.each([
  ['news', '/content/news/post/1', [1, 0]],
  ['files', 'https://files.example/1', [0, 1]],
])('a hit of the kind %s at %s opens once', (kind, link, [inClient, outside]) => {
  Object.assign(session, { getWebURL: () => undefined });
  const goTo = vi.spyOn(NavigationMgr, 'goTo').mockReturnValue();
  const open = vi.spyOn(window, 'open').mockReturnValue(null);
  // Without `cancelable`, `preventDefault` would have no effect and the last check would fail.
  const event = new MouseEvent('click', { cancelable: true });
  openHitOfKind({ kind, link, query: 'pump' }, event as unknown as SyntheticEvent);
  expect([goTo.mock.calls.length, open.mock.calls.length]).toEqual([inClient, outside]);
  // The browser would follow the link as well.
  expect(event.defaultPrevented).toBe(true);
});
