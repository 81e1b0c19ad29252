/*
 * Turns a menu record into a news page and shows one of its feeds. The record comes from the
 * page's own request or, while that is pending, from the menu already in the session. The feed
 * type is the one chosen on this page, else the initial one from the stored preference. It decides
 * which query Feed runs, and FeedTabPanel shows the result. Readers with two feeds get a switch,
 * in the header or as tabs above the feed.
 */
import { useInfiniteQuery } from '@tanstack/react-query';
import { type ReactNode, useEffect, useMemo, useState } from 'react';
import { AuthMgr } from '@/auth/session/AuthMgr';
import { App } from '@/core/app';
import { useCreatePostHeaderButtons } from '@/editor/entrances/createPostButtons';
import { PageHeader } from '@/frame/header/PageHeader';
import { MenuItem, type MenuNodeRecord } from '@/frame/menu/MenuItem';
import { useMenuItem } from '@/frame/menu/menuQueries';
import { usePageDisplaySettings } from '@/navigation/pageDisplaySettings';
import { NotFoundPage } from '@/navigation/pages/NotFoundPage';
import { usePageContext } from '@/navigation/pages/PageContext';
import { useRouteParameters } from '@/navigation/pages/PageHostRouter';
import { PageLoadingContent } from '@/navigation/pages/PageLoadingContent';
import { FeedTabPanel } from './FeedTabPanel';
import { FeedTypeSwitchBar } from './FeedTypeSwitchBar';
import { FeedTypeTabs } from './FeedTypeTabs';
import { type FeedType, feedOf, getInitialFeedType, isNewsPage } from './feedType';

/** A news page of the menu: its channels with their latest posts, or the latest posts of all of them. */
export function NewsPage() {
  const { id = '' } = useRouteParameters<'id'>();
  const { data, error, isPending, refetch } = useMenuItem(id);
  // Memoized because the effect in usePageIdentity depends on this object: a new one on each
  // render would announce the page each time. Once the request has failed without data, the known
  // record no longer counts and NotFoundPage follows. A record that is no news page ends there
  // too.
  const newsPage = useMemo(() => {
    const record = data ?? (isPending ? knownRecord(id) : undefined);
    return record && isNewsPage(record) ? MenuItem.fromResponseItem(record) : undefined;
  }, [data, isPending, id]);
  const [chosenType, setChosenType] = useState<FeedType>();
  // Stays undefined until there is a news page, and no feed is drawn until then.
  const feedType = chosenType ?? (newsPage && getInitialFeedType(newsPage));
  const { left, right = [] } = useCreatePostHeaderButtons({ id, type: 'newspage' });
  usePageIdentity(id, newsPage);

  if (!newsPage && !isPending) return <NotFoundPage refresh={() => refetch()} error={error} />;

  // The comparison still sees the type of this render, as setChosenType takes effect with the next
  // one. Pressing the current type therefore stores the preference but leaves the scroll position
  // alone.
  const setFeedType = (type: FeedType) => {
    if (newsPage) AuthMgr.setFeedTypePreference(newsPage.id, type);
    setChosenType(type);
    if (App.isWeb && type !== feedType) window.scrollTo(0, 0);
  };
  // With a single feed, such as ['posts'], this is false, and neither the bar nor the tabs appear.
  const choice = newsPage?.feedTypes.length === 2 &&
    feedType && { currentType: feedType, onSwitch: setFeedType };
  // The key gives each feed type its own Feed, so a switch mounts a new panel with new tabs.
  // FeedTypeTabs restores the focus for that reason.
  return (
    <>
      <PageHeader
        title={newsPage?.title}
        left={left}
        right={choice && !App.isMobile ? [<FeedTypeSwitchBar key="type" {...choice} />, ...right] : right}
      />
      {!newsPage && <PageLoadingContent />}
      {newsPage && feedType && (
        <Feed
          key={feedType}
          menuItem={newsPage}
          refreshOwner={refetch}
          tabs={choice && App.isMobile && <FeedTypeTabs {...choice} />}
          type={feedType}
        />
      )}
    </>
  );
}

/**
 * The menu may have told enough of the page: its feed then need not wait for the page's own record, which alone says
 * what is unread.
 */
function knownRecord(id: string): MenuNodeRecord | undefined {
  const record = AuthMgr.getMenuItem(id);
  // The null marker keeps FeedTabPanel from marking anything as read on old knowledge; its effect
  // runs again when the page's own record brings the real marker.
  return record?.feedTypes ? { ...record, unreadMarker: null } : undefined;
}

interface FeedProps {
  menuItem: MenuItem;
  refreshOwner: () => unknown;
  tabs: ReactNode;
  type: FeedType;
}

function Feed({ menuItem, ...panel }: FeedProps) {
  // This is the query that prefetchFeed builds for the initial type, so a feed fetched ahead is
  // found in the cache.
  const query = useInfiniteQuery(feedOf(menuItem, panel.type));
  return <FeedTabPanel query={query} unreadMarker={menuItem.unreadMarker} {...panel} />;
}

/** Tells the host, and through it menus and style sheets, which news page this is. */
function usePageIdentity(id: string, newsPage?: MenuItem): void {
  const { identify } = usePageContext();
  // Joined into a string, which the effect compares by value; an array made anew would set it off
  // on each render.
  const displayClasses = usePageDisplaySettings(null, newsPage?.raw).join(' ');

  useEffect(() => {
    identify({
      classes: ['new-feed', 'feed', newsPage && `feed-${newsPage.id}`, displayClasses],
      attributes: { 'data-menu-id': newsPage?.id, 'data-space-id': newsPage?.spaceId },
      properties: { id: 'feed', menuItemID: id, menuItemData: newsPage?.raw },
    });
  }, [identify, id, newsPage, displayClasses]);
}
