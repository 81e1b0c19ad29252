import { useInfiniteQuery } from '@tanstack/react-query';
import { useEffect, useMemo, useState } from 'react';
import { AuthMgr } from '@/auth/session/AuthMgr';
import { App } from '@/core/app';
import { type FeedType, FeedTypeContext } from '@/design/shared/hooks';
import { useCreatePostHeaderButtons } from '@/frame/header/createPostButtons';
import { PageHeader } from '@/frame/header/PageHeader';
import { MenuItem, type MenuNodeRecord } from '@/frame/menu/MenuItem';
import { useMenuItem } from '@/frame/menu/menuQueries';
import { usePageDisplaySettings } from '@/navigation/pageDisplaySettings';
import { NotFoundPage } from '@/navigation/pages/NotFoundPage';
import { usePageContext } from '@/navigation/pages/PageContext';
import { useRouteParameters } from '@/navigation/pages/PageHostRouter';
import { PageLoadingContent } from '@/navigation/pages/PageLoadingContent';
import { FeedTabPanel, useFeed } from './FeedTabPanel';
import { FeedTypeSwitchBar } from './FeedTypeSwitchBar';
import { dashboardOf, getInitialFeedType, isNewsPage, recentPostsOf } from './feedType';

/** A news page of the menu: its channels with their latest posts, or the latest posts of all of them. */
export function NewsPage() {
  const { id = '' } = useRouteParameters<'id'>();
  const { data, error, isPending, refetch } = useMenuItem(id);
  const newsPage = useMemo(() => {
    const record = data ?? (isPending ? knownRecord(id) : undefined);
    return record && isNewsPage(record) ? MenuItem.fromResponseItem(record) : undefined;
  }, [data, isPending, id]);
  const [chosenType, setChosenType] = useState<FeedType>();
  const feedType = chosenType ?? (newsPage && getInitialFeedType(newsPage));
  const { left, right = [] } = useCreatePostHeaderButtons({ id, type: 'newspage' });
  usePageIdentity(id, newsPage);

  if (!newsPage && !isPending) return <NotFoundPage refresh={() => refetch()} error={error} />;

  const setFeedType = (type: FeedType) => {
    if (newsPage) AuthMgr.setFeedTypePreference(newsPage.id, type);
    setChosenType(type);
    if (App.isWeb && type !== feedType) window.scrollTo(0, 0);
  };
  const offersBoth = newsPage?.feedTypes.length === 2;
  const hasSwitch = !App.isMobile && offersBoth && feedType !== undefined;
  const Feed = feedType && FEEDS[feedType];
  return (
    <FeedTypeContext value={{ feedType, setFeedType }}>
      <PageHeader
        title={newsPage?.title}
        left={left}
        right={
          hasSwitch
            ? [<FeedTypeSwitchBar key="type" currentType={feedType} onSwitch={setFeedType} />, ...right]
            : right
        }
      />
      {!newsPage && <PageLoadingContent />}
      {newsPage && Feed && (
        <Feed menuItem={newsPage} refresh={refetch} showFeedTypeSwitch={offersBoth} type={feedType} />
      )}
    </FeedTypeContext>
  );
}

/**
 * The menu may have told enough of the page: its feed then need not wait for the page's own record, which alone says
 * what is unread.
 */
function knownRecord(id: string): MenuNodeRecord | undefined {
  const record = AuthMgr.getMenuItem(id);
  return record?.feedTypes ? { ...record, unreadMarker: null } : undefined;
}

interface FeedProps {
  menuItem: MenuItem;
  refresh: () => unknown;
  showFeedTypeSwitch: boolean;
  type: FeedType;
}

function DashboardFeed({ menuItem, refresh, ...panel }: FeedProps) {
  const query = useInfiniteQuery(dashboardOf(menuItem));
  return <FeedTabPanel {...useFeed(query, refresh)} {...panel} unreadMarker={menuItem.unreadMarker} />;
}

function RecentPostsFeed({ menuItem, refresh, ...panel }: FeedProps) {
  const query = useInfiniteQuery(recentPostsOf(menuItem));
  return <FeedTabPanel {...useFeed(query, refresh)} {...panel} unreadMarker={menuItem.unreadMarker} />;
}

const FEEDS = { dashboard: DashboardFeed, posts: RecentPostsFeed };

/** Tells the host, and through it menus and style sheets, which news page this is. */
function usePageIdentity(id: string, newsPage?: MenuItem): void {
  const { setPageProperty, setClassName, setAttribute, updatePageIdentifierInfo } = usePageContext();
  const displayClasses = usePageDisplaySettings(null, newsPage?.raw).join(' ');

  useEffect(() => {
    setPageProperty('id', 'feed');
    setPageProperty('menuItemID', id);
  }, [id, setPageProperty]);

  useEffect(() => {
    const classes = ['new-feed', 'feed', newsPage && `feed-${newsPage.id}`, displayClasses];
    setClassName(classes.filter((name): name is string => Boolean(name)));
    setAttribute('data-menu-id', newsPage?.id);
    setAttribute('data-space-id', newsPage?.spaceId);
    setPageProperty('menuItemData', newsPage?.raw);
    updatePageIdentifierInfo();
  }, [newsPage, displayClasses, setClassName, setAttribute, setPageProperty, updatePageIdentifierInfo]);
}
