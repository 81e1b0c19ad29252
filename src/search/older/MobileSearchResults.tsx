/*
 * Shows the phone's search results in tabs, for the query and the tab that the client store holds.
 * Each change of the query starts a new fetch for all kinds; the tabs then mark who has hits, and
 * the open one chooses between waiting, the blank state, a sign-in and the results. Tabs are
 * remembered by their key, since their positions depend on the discovery data and the
 * integrations.
 */
import { useQuery } from '@tanstack/react-query';
import { useEffect, useRef } from 'react';
import {
  clientStore,
  selectMobileSearchActiveTab,
  selectMobileSearchQuery,
  setMobileSearchActiveTab,
  setMobileSearchQuery,
  useClientStore,
} from '@/api/store';
import { useTexts } from '@/core/adapters';
import { scrollToPageTop } from '@/core/ui/scroll';
import { LoaderComponent } from '@/design/legacy/LoaderComponent';
import { LegacyTabBar } from '@/design/shared/controls/LegacyTabBar';
import { cx } from '@/design/system';
import { isIntegrationSignedIn, searchDiscoveryQuery } from '../definitions/queries';
import { SearchFailure } from '../parts/SearchFailure';
import { SearchMoreButton } from './entries/SearchMoreButton';
import { ResultsOrNotFound } from './entries/SearchNotFound';
import { buildSectionRequests, phoneTabs, type ResultKey, type ResultTab } from './kinds';
import { countHits, hasFailed, MoreOf, ResultEntries, ResultList } from './ResultList';
import { SearchBlank } from './SearchBlank';
import { SystemTab } from './SystemTab';
import { type SearchResultSets, useSearchResults } from './useSearchResults';

/** So many people show beside the other hits. */
const PREVIEW_COUNT = 3;

/**
 * The store is the only place that knows the open tab, so the tab bar and the button for all
 * people both go through here.
 */
const selectTab = (key: string) => clientStore.dispatch(setMobileSearchActiveTab(key));

/** The tabs with what has been found for the text in the page's field. */
export function MobileSearchResults() {
  const texts = useTexts();
  const query = useClientStore(selectMobileSearchQuery);
  const storedTab = useClientStore(selectMobileSearchActiveTab);
  const { data: discovery, isPending } = useQuery(searchDiscoveryQuery);
  const search = useSearchResults(buildSectionRequests);
  const { fetchAllResults } = search;
  const bar = useRef<HTMLDivElement>(null);

  // Runs for an empty query as well, and takes the page back to its top, as the former scroll
  // position belongs to other results.
  useEffect(() => {
    void fetchAllResults(query);
    void scrollToPageTop();
  }, [fetchAllResults, query]);
  // The next opening begins without a text, and with the same tab.
  useEffect(() => () => void clientStore.dispatch(setMobileSearchQuery('')), []);
  // biome-ignore lint/correctness/useExhaustiveDependencies: whichever tab is open shall be seen
  useEffect(() => {
    // The bar is missing while the discovery data is loading, so `isPending` has to run this again
    // once it is there.
    bar.current
      ?.querySelector('[aria-selected="true"]')
      ?.scrollIntoView({ block: 'nearest', inline: 'nearest' });
  }, [storedTab, isPending, query]);

  // This has to stay below all the hooks, which must run in the same order in every render.
  if (isPending) return <LoaderComponent />;
  const tabs = phoneTabs({ discovery, integrations: search.integrations });
  // What was open last time need not be there any longer.
  const position = Math.max(
    0,
    tabs.findIndex(({ key }) => key === storedTab),
  );
  // A tab that has gone gives -1, which becomes 0 and opens the first one. The cast relies on
  // `phoneTabs` giving at least one tab.
  const active = tabs[position] as ResultTab;
  // The bar knows only positions, so the index is turned into the key that is stored.
  const open = (index: number) => {
    selectTab(tabs[index]?.key ?? '');
    void scrollToPageTop();
  };
  return (
    <>
      <div ref={bar} className="tab-bar">
        <LegacyTabBar
          selectedIndex={position}
          onTabSelect={open}
          tabs={tabs.map((tab) => ({
            renderTabContent: () => (
              <span className={cx(query && (hasHits(search, tab) ? 'with-results' : 'without-results'))}>
                {texts.get(tab.title)}
              </span>
            ),
          }))}
        />
      </div>
      <TabContent search={search} tab={active} query={query} />
    </>
  );
}

/**
 * Only decides how a tab is marked; a tab without hits can still be opened.
 */
function hasHits({ data, integrations }: SearchResultSets, { key }: ResultTab): boolean {
  const isFound = (kind: ResultKey) => countHits(data[kind]) > 0;
  // This tab shows people too, so they are enough to mark it.
  if (key === 'topResults') return isFound('users') || isFound('topResults');
  // This system does not count its hits.
  if (key === 'googleWorkspace') {
    // Only a list known to be empty counts as without hits. While there is no data the comparison
    // is with undefined, and the tab is marked as having some.
    return isIntegrationSignedIn(integrations, key) && data[key]?.entries.length !== 0;
  }
  return isFound(key);
}

/**
 * The order of the checks matters: waiting comes first, then the blank state, and only then the
 * contents of the single tabs.
 */
function TabContent({ search, tab, query }: { search: SearchResultSets; tab: ResultTab; query: string }) {
  const { status, integrations } = search;
  const { key, isSystem } = tab;
  // A fulfilled status may still belong to the former text, as the fetch begins only after the
  // render with the new one. Comparing the queries keeps old hits from showing under it.
  if (query && (status !== 'fulfilled' || search.query !== query)) return <LoaderComponent />;
  // A system without a sign-in shows its tab even without a query, so that the invitation can be
  // seen before anything is typed.
  const isForeign = isSystem && !isIntegrationSignedIn(integrations, key);
  if (!query && !isForeign) return <SearchBlank />;
  if (key === 'topResults') return <MobileAllResultsTab search={search} />;
  // Naming the three keys also narrows the type to the targets that `SystemTab` takes.
  if (key === 'ms365' || key === 'googleWorkspace' || key === 'serviceNow') {
    return <SystemTab search={search} target={key} layout="mobile" />;
  }
  return (
    <article data-testid="mobile-section">
      <ResultList search={search} kind={key} layout="mobile" />
    </article>
  );
}

/** The first people, then the best hits of all kinds. */
function MobileAllResultsTab({ search }: { search: SearchResultSets }) {
  const texts = useTexts();
  const { users, topResults } = search.data;
  const people = users?.entries ?? [];
  const hits = topResults?.entries ?? [];
  // False unless the top results failed, so it can stand in the markup as it is.
  const failure = hasFailed(topResults) && <SearchFailure onRetry={search.retry} />;
  // With nothing else to show, the failure takes the whole tab; otherwise the empty list would be
  // reported as not found. People who were found stay, with the failure below them.
  if (hits.length === 0 && people.length === 0 && failure) return failure;
  // Five people show three and the button for the rest; exactly three show no button.
  const preview = people.slice(0, PREVIEW_COUNT);
  const label = texts.get('search.result.view-all-users-results');
  return (
    <article id="all">
      <ResultsOrNotFound query={search.query} entries={[...people, ...hits]}>
        {people.length > 0 && (
          <section>
            <Heading title={texts.get('search.users-section')} count={countHits(users)} />
            <ResultEntries search={search} kind="users" layout="mobile" entries={preview} />
            {people.length > preview.length && (
              <SearchMoreButton
                type="button"
                layout="mobile"
                char={'\uE804'}
                text={label}
                onClick={() => selectTab('users')}
              />
            )}
          </section>
        )}
        {failure}
        {hits.length > 0 && (
          <section>
            <Heading title={texts.get('search.top-results')} count={countHits(topResults)} />
            <ResultEntries search={search} kind="topResults" layout="mobile" before={people.length} />
            <MoreOf search={search} kind="topResults" layout="mobile" />
          </section>
        )}
      </ResultsOrNotFound>
    </article>
  );
}

/**
 * Only a count of 1 takes the singular text; 0 uses the other one, like any larger number.
 */
function Heading({ title, count }: { title: string; count: number }) {
  const texts = useTexts();
  return (
    <h2>
      {title} <span>{texts.get(count === 1 ? 'search.result.single' : 'search.result', count)}</span>
    </h2>
  );
}
