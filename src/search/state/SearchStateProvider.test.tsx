/*
 * Renders the state provider around a small component and follows it from one address to the next.
 * The definitions are put into the query cache beforehand; the first address comes from
 * PageContext, the second from a push to the history. Device, address and cache outlast a test, so
 * they are reset after it.
 */
import { afterEach, expect, test } from 'vitest';
import { render } from 'vitest-browser-react';
import { AppQueryProvider, appQueryClient } from '@/api/query/client';
import { we } from '@/core/device';
import { browserHistory } from '@/navigation/history';
import { PageContext, type PageContextValue } from '@/navigation/pages/PageContext';
import { searchDiscoveryQuery, searchIntegrationsQuery, searchSettingsQuery } from '../definitions/queries';
import { SearchDefinitionsProvider } from '../definitions/SearchDefinitionsProvider';
import type { SearchSection } from '../definitions/sections';
import { SearchStateProvider, useSearchState } from './SearchStateProvider';
import { totalOf } from './totals';

const start = location.pathname;

afterEach(() => {
  we.mobile = false;
  history.replaceState(null, '', start);
  appQueryClient.clear();
});

const section = (id: string) => ({
  id,
  enabled: true,
  title: { en_US: id },
  metaTypes: [id],
  orderId: 1,
  displayType: 'standard' as const,
  pageSize: 10,
});

function Sections() {
  const state = useSearchState();
  const count = (id: string) => `${id}: ${totalOf(state, id)?.displayText ?? '?'}`;
  // Without a `filter` the given total counts, so an id and an empty page are enough.
  const found = (id: string, total: number) => () =>
    state.report({ id } as SearchSection, { pages: [{ results: [], total }] });
  return (
    <>
      <h1>{state.section}</h1>
      <button type="button" onClick={found('news', 7)}>
        {count('news')}
      </button>
      <button type="button" onClick={found('pages', 3)}>
        {count('pages')}
      </button>
      <p>{count('all')}</p>
    </>
  );
}

test('a link to a section that is gone shows all, and each text has counts of its own', async () => {
  // Their address is not written anew.
  we.mobile = true;
  appQueryClient.setQueryData(searchSettingsQuery.queryKey, {
    internalSections: [section('news'), section('pages')],
  });
  appQueryClient.setQueryData(searchDiscoveryQuery.queryKey, { types: [] });
  appQueryClient.setQueryData(searchIntegrationsQuery.queryKey, { data: [] });
  const { getByRole, getByText } = await render(
    <AppQueryProvider>
      <PageContext value={{ locationSearch: '?q=pump&s=forms' } as PageContextValue}>
        <SearchDefinitionsProvider>
          <SearchStateProvider>
            <Sections />
          </SearchStateProvider>
        </SearchDefinitionsProvider>
      </PageContext>
    </AppQueryProvider>,
  );
  // `forms` is not among the sections, so the provider turns to `all`.
  await expect.element(getByRole('heading', { name: 'all' })).toBeVisible();
  await getByRole('button', { name: 'news' }).click();
  await getByRole('button', { name: 'pages' }).click();
  // The sum of 7 + 3 appears once both sections have a total.
  await expect.element(getByText('all: 10')).toBeVisible();

  browserHistory.push('/search?q=valve');
  // The name `news: ?` makes the click wait until the counts of `pump` are gone; earlier, the
  // report would still go to the old text.
  await getByRole('button', { name: 'news: ?' }).click();
  await expect.element(getByRole('button', { name: 'news: 7' })).toBeVisible();
  // The 3 found for `pump` must not return: `report` starts from nothing when the text is new, so
  // one total is missing and there is no sum.
  await expect.element(getByRole('button', { name: 'pages: ?' })).toBeVisible();
  await expect.element(getByText('all: ?')).toBeVisible();
});
