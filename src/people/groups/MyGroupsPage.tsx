/*
 * Shows the groups of the overview in two lists, joined and available, under a search field and a
 * choice of order. The search text reaches the query after a delay and the order at once, and both
 * go into the request rather than being applied here. The reply is then filtered and split by the
 * group ids of the user. `renderGroups` picks what stands below the top row: skeletons, an error,
 * one of two empty states or the lists.
 */
import { useQuery } from '@tanstack/react-query';
import { type ReactNode, useEffect, useState } from 'react';
import { useUser } from '@/api/query/users';
import { AuthMgr } from '@/auth/session/AuthMgr';
import { useTexts } from '@/core/adapters';
import { isInterfaceRtl } from '@/core/i18n';
import { onDemand } from '@/core/react/onDemand';
import { retryFocus } from '@/core/ui/retryFocus';
import { useDebounce } from '@/design/shared/hooks';
import { Button, SearchInput } from '@/design/system';
import { PageContent } from '@/navigation/pages/PageContent';
import { usePageContext } from '@/navigation/pages/PageContext';
import { PageHeader } from '@/navigation/pages/PageHeader';
import { NoResultDrawing, PeopleDrawing } from './drawings';
import type { GroupCardListProps } from './GroupCardList';
import { groupListQuery } from './groupMembershipQueries';
import { MyGroupsSkeleton } from './MyGroupsSkeleton';
import { type GroupSorting, MyGroupsSorting } from './MyGroupsSorting';
import './myGroups.css';

const SEARCH_DELAY = 300;
/**
 * The limit goes into the request, before the filter for the overview. If 400 groups arrive and 30
 * of them lack `showInOverview`, 370 remain.
 */
const MOST_GROUPS = 400;

/**
 * The module is loaded by a dynamic import, and the file's other import from it brings in just a
 * type, which adds no code. The skeleton gets the same props, so that the joined list also
 * reserves room for its button.
 */
const GroupCardList = onDemand<GroupCardListProps>(
  async () => (await import('./GroupCardList')).GroupCardList,
  ({ isJoined }) => <MyGroupsSkeleton withButton={isJoined} />,
);

/** The groups that one belongs to, and those that one may join. */
export function MyGroupsPage() {
  const texts = useTexts();
  const { identify } = usePageContext();
  const [search, setSearch] = useState('');
  // The field follows `search` at once, while the request and the empty states go by this later
  // value.
  const query = useDebounce(search, SEARCH_DELAY);
  const [sorting, setSorting] = useState<GroupSorting>('name_ASC');
  const list = useQuery(groupListQuery({ query, sort: sorting, limit: MOST_GROUPS }));
  // Until the record is there, the session knows the groups.
  const { data: user = AuthMgr.getUser() } = useUser(AuthMgr.getUserId());

  useEffect(() => identify({ properties: { id: 'my-groups' } }), [identify]);

  // A group without `config` is left out. Before there is data the list is empty, so
  // `renderGroups` has to check for loading and failure before it looks at the length.
  const groups = list.data?.data?.filter(({ config }) => config?.showInOverview) ?? [];
  // A missing user or missing `groupIDs` gives false, not undefined. Each group then lands among
  // the available ones, and none is lost or shown twice.
  const isJoined = ({ id }: { id: string }) => user?.groupIDs?.includes(id) === true;
  const joined = groups.filter(isJoined);
  const available = groups.filter((group) => !isJoined(group));

  const renderGroups = () => {
    if (list.isPending) {
      return (
        <>
          <MyGroupsSkeleton withButton />
          <MyGroupsSkeleton />
        </>
      );
    }
    // A failed refetch keeps the data of the last success. In that case the cards stay, and the
    // error takes their place only when there is nothing to show.
    if (list.isError && !list.data) {
      return (
        <EmptyState drawing={<PeopleDrawing />} title={texts.get('feed.error')}>
          <Button ref={retryFocus} type="button" variant="secondary" onClick={() => void list.refetch()}>
            {texts.get('feed.error.reload')}
          </Button>
        </EmptyState>
      );
    }
    // Must come before the general check for an empty list, which would otherwise also answer a
    // search without matches.
    if (groups.length === 0 && query) {
      return (
        <EmptyState drawing={<NoResultDrawing />} title={texts.get('my-groups.no-results-found')}>
          {texts.get('my-groups.try-again')}
        </EmptyState>
      );
    }
    if (groups.length === 0) {
      return (
        <EmptyState drawing={<PeopleDrawing />} title={texts.get('my-groups.no-groups-found')}>
          {texts.get('my-groups.check-back')}
        </EmptyState>
      );
    }
    return (
      <>
        {joined.length > 0 && (
          <GroupCardList title={texts.get('my-groups.my-groups')} groups={joined} isJoined />
        )}
        {available.length > 0 && (
          <GroupCardList title={texts.get('my-groups.available-groups')} groups={available} />
        )}
      </>
    );
  };

  return (
    <>
      <PageHeader title={texts.get('my-groups.title')} />
      <PageContent>
        <div className="my-groups" dir={isInterfaceRtl() ? 'rtl' : undefined} aria-busy={list.isPending}>
          <div className="top-row">
            <h1>{texts.get('my-groups.title')}</h1>
            <SearchInput
              value={search}
              placeholder={texts.get('my-groups.search.placeholder')}
              aria-label={texts.get('my-groups.search.placeholder')}
              cancelButtonTitle={texts.get('search-clear-button')}
              width="100%"
              onChange={({ target }) => setSearch(target.value)}
              onClear={() => setSearch('')}
            />
            <MyGroupsSorting sorting={sorting} onChange={setSorting} />
          </div>
          {renderGroups()}
        </div>
      </PageContent>
    </>
  );
}

interface EmptyStateProps {
  drawing: ReactNode;
  title: string;
  children: ReactNode;
}

const EmptyState = ({ drawing, title, children }: EmptyStateProps) => (
  <div className="empty-state">
    {drawing}
    <h3>{title}</h3>
    {children}
  </div>
);
