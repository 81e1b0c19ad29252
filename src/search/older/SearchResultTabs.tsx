/*
 * Turns the result sets of a search into a bar of tabs and the content of the selected one. The
 * list of tabs comes from the discovery query and the connected integrations. The active type, the
 * filters and the sort orders are held in this component's state, while the result sets stay in
 * the search object that the parent passes in. A choice of filters goes to that state, to the
 * parent and to the search object; a sort order skips the parent. The numbers in the labels and in
 * the announcement come from one helper, so they agree.
 */
import { useQuery } from '@tanstack/react-query';
import { useEffect, useState } from 'react';
import { type I18nAdapter, useTexts } from '@/core/adapters';
import { FlagMgr } from '@/core/flags';
import { LoaderComponent } from '@/design/legacy/LoaderComponent';
import { Announcement } from '@/design/shared/Announcement';
import { LegacyTabBar } from '@/design/shared/controls/LegacyTabBar';
import { cx } from '@/design/system';
import { isIntegrationSignedIn, searchDiscoveryQuery } from '../definitions/queries';
import { AllResultsTab } from './AllResultsTab';
import type { Filters, SearchState } from './address';
import { isMs365SearchAvailable } from './integrations';
import { desktopTabs, PAGE_LENGTH, type ResultTab } from './kinds';
import { countHits, hasFailed, ResultList } from './ResultList';
import type { SortOrder } from './resultSets';
import { SearchBlank } from './SearchBlank';
import { SystemTab } from './SystemTab';
import { TabToolbar } from './TabToolbar';
import type { SearchResultSets } from './useSearchResults';

interface SearchResultTabsProps {
  search: SearchResultSets;
  /** What the page began with. */
  start: SearchState;
  onTypeChange: (type?: string) => void;
  onFiltersChange: (type: string | undefined, filters: Filters) => void;
}

/** What is chosen in the tabs, by their search types. */
type ByType<Value> = Record<string, Value | undefined>;

/** One tab for each kind of result. What is chosen in them lasts as long as the page. */
export function SearchResultTabs({ search, start, onTypeChange, onFiltersChange }: SearchResultTabsProps) {
  const texts = useTexts();
  const { data: discovery, isPending } = useQuery(searchDiscoveryQuery);
  const tabs = desktopTabs({ discovery, integrations: search.integrations });
  const [activeType, setActiveType] = useState(start.type);
  // The key falls back in the same way as the tab's type does below, so filters from a start
  // without a type are found again by a tab that has none.
  const [filters, setFilters] = useState<ByType<Filters>>({ [start.type ?? '']: start.filters });
  const [sorting, setSorting] = useState<ByType<SortOrder>>({});
  // This hook has to run before the early return, since React needs the same hooks in the same
  // order on each render.
  useHiddenSearchExtension(isMs365SearchAvailable(search.integrations));
  if (isPending) return <LoaderComponent asRelative />;

  // Connected systems come later than the others, and some may not come at all.
  const position = Math.max(
    0,
    tabs.findIndex(({ type }) => type === activeType),
  );
  // A type that is not among the tabs gives -1, which becomes 0, so the first tab is shown. The
  // active type is kept meanwhile: if its tab turns up later at index 4, the position becomes 4
  // without a click. The cast relies on there being at least one tab.
  const tab = tabs[position] as ResultTab;
  const { type = '' } = tab;
  const open = (index: number) => {
    setActiveType(tabs[index]?.type);
    onTypeChange(tabs[index]?.type);
  };
  // The new filters replace all earlier ones of this tab, and those of the other tabs are kept.
  const filter = (next: Filters) => {
    setFilters({ ...filters, [type]: next });
    onFiltersChange(type, next);
    void search.filterTab(tab.key, next);
  };
  // The order is not reported to the parent, so it is lost when this component unmounts.
  const sort = (order: SortOrder) => {
    setSorting({ ...sorting, [type]: order });
    void search.sortTab(tab.key, order);
  };
  const count = countOf(search, tab);
  // Tabs that belong to no connected system count as signed in, so the toolbar depends on a
  // sign-in for system tabs only.
  const isSignedIn = !tab.isSystem || isIntegrationSignedIn(search.integrations, tab.key);
  // The toolbar is keyed by its tab: changing tabs mounts it anew, and a filter box left open does
  // not carry over.
  return (
    <div className="tabs">
      <Announcement>
        {search.status === 'fulfilled' && count !== null ? texts.get('search.result', count) : ''}
      </Announcement>
      <LegacyTabBar
        selectedIndex={position}
        onTabSelect={open}
        tabs={tabs.map((each) => ({
          renderTabContent: () => <TabLabel texts={texts} search={search} tab={each} />,
        }))}
      />
      <div className={cx('tab-content', search.status === 'pending' && 'pending')}>
        {tab.type && isSignedIn && search.query && (
          <TabToolbar
            key={tab.key}
            search={search}
            tab={tab}
            filterKeys={discovery?.types?.find(({ id }) => id === tab.type)?.filters ?? []}
            filters={filters[type] ?? {}}
            onFilter={filter}
            sorting={sorting[type]}
            onSort={sort}
          />
        )}
        <TabContent search={search} tab={tab} onShowPeople={() => setActiveType('user')} />
      </div>
    </div>
  );
}

interface TabContentProps {
  search: SearchResultSets;
  tab: ResultTab;
  onShowPeople: () => void;
}

function TabContent({ search, tab: { key, isSystem }, onShowPeople }: TabContentProps) {
  // System tabs pass even without a query, because they have a view of their own for that case,
  // which can also depend on the sign-in.
  if (!search.query && !isSystem) return <SearchBlank />;
  if (key === 'topResults') return <AllResultsTab search={search} onShowPeople={onShowPeople} />;
  if (key === 'ms365' || key === 'googleWorkspace' || key === 'serviceNow') {
    return <SystemTab search={search} target={key} layout="result-page" />;
  }
  return <ResultList search={search} kind={key} layout="result-page" />;
}

function TabLabel({ texts, search, tab }: { texts: I18nAdapter; search: SearchResultSets; tab: ResultTab }) {
  // The label compares with null, not for truthiness, so that a count of 0 still appears as "(0)".
  const count = countOf(search, tab);
  return (
    <>
      {texts.get(tab.title)} {count !== null && <span className="count">({count})</span>}
    </>
  );
}

/** Null where nothing can be said about a number. */
function countOf(
  { data, integrations }: SearchResultSets,
  { key, isSystem }: ResultTab,
): number | string | null {
  // A failed set has no number to show, so this comes before anything that counts.
  if (hasFailed(data[key])) return null;
  if (key === 'topResults') {
    // People are added only under the flag. With 12 top results and 3 users the tab says 15 with
    // the flag and 12 without it.
    const people = FlagMgr.has('USERS_IN_SEARCH_RESULTS') ? countHits(data.users) : 0;
    return countHits(data.topResults) + people;
  }
  const set = data[key];
  // A system tab without a sign-in or without entries shows no number at all, whereas an ordinary
  // empty tab shows 0.
  if (isSystem && (!isIntegrationSignedIn(integrations, key) || !set?.entries.length)) return null;
  // This system does not count its hits.
  if (key === 'googleWorkspace') return set?.cursor ? `${PAGE_LENGTH}+` : (set?.entries.length ?? 0);
  return countHits(set);
}

/**
 * Both spellings are looked for anywhere in a script's address, so its folder and any query behind
 * the name do not matter.
 */
const EXTENSIONS = ['search-extension.min.js', 'searchextension.min.js'];
const LOOKING_INTERVAL = 100;

/** Some tenants have a script that adds the same system by itself: its part gives way. */
function useHiddenSearchExtension(isOffered: boolean): void {
  // The scripts are looked through once each time the effect runs, but the element may be added
  // later, so it is polled for every 100 milliseconds. The timer ends once the element has been
  // hidden, or through the cleanup when the component unmounts or the offer changes.
  useEffect(() => {
    const hasExtension = [...document.scripts].some(({ src }) =>
      EXTENSIONS.some((name) => src.includes(name)),
    );
    if (!isOffered || !hasExtension) return;
    const timer = setInterval(() => {
      const part = document.getElementById('ms365-search');
      if (!part) return;
      part.style.display = 'none';
      clearInterval(timer);
    }, LOOKING_INTERVAL);
    return () => clearInterval(timer);
  }, [isOffered]);
}
