import { type ReactNode, useEffect, useImperativeHandle } from 'react';
import { type UnreadMarker, UnreadsMgr } from '@/auth/unreads';
import { App } from '@/core/app';
import { i18n } from '@/core/i18n';
import { PostReferrerSource } from '@/core/referrer';
import { flattenPages } from '@/core/util/lists';
import { LoaderComponent } from '@/design/legacy/LoaderComponent';
import { FeedErrorDetail } from '@/navigation/pages/FeedErrorDetail';
import { PageContent } from '@/navigation/pages/PageContent';
import { usePageContext } from '@/navigation/pages/PageContext';
import type { FeedQuery } from '../data/pagedQuery';
import { FeedDisplayContext, feedDisplayDefaults } from '../feed/contexts';
import { FeedList } from '../feed/FeedList';
import type { FeedEntry } from '../model/records';
import { TrackingContext } from '../TrackingContext';
import type { FeedType } from './feedType';
import './feed.css';

interface FeedTabPanelProps {
  query: FeedQuery;
  /** For the record that the posts belong to, when the reader pulls the page down. */
  refreshOwner: () => unknown;
  unreadMarker?: UnreadMarker | null;
  tabs?: ReactNode;
  type: FeedType;
}

const TRACKING = { utm_medium: PostReferrerSource.FEED };

/** The body of every page that is a feed. Who sees it has read it. */
export function FeedTabPanel({ query, refreshOwner, unreadMarker, tabs, type }: FeedTabPanelProps) {
  const { isLoading, isLoadingError, refetch } = query;
  const pages = query.data?.pages;
  useEffect(() => {
    if (unreadMarker && pages) UnreadsMgr.markAsRead(unreadMarker);
  }, [unreadMarker, pages]);
  useImperativeHandle(usePageContext().refreshRef, () => ({ refresh: () => refetch() }), [refetch]);
  const refreshAll = async () => {
    await refreshOwner();
    await refetch();
  };

  const frame = {
    onPullToRefresh: refreshAll,
    tabs,
    scrollerClassName: 'news-feed',
  };
  // Whoever has changed to this feed can change back before it has come.
  if (isLoading || isLoadingError || !pages) {
    return (
      <PageContent {...frame}>
        {isLoading && <LoaderComponent />}
        {isLoadingError && <FeedErrorDetail onReloadClick={refreshAll} />}
      </PageContent>
    );
  }
  const role = App.isMobile ? 'tabpanel' : 'none';
  const entries = flattenPages(pages) ?? [];
  const isEmpty = !query.hasNextPage && !entries.some(hasPosts);
  return (
    <PageContent {...frame}>
      <FeedDisplayContext value={feedDisplayDefaults}>
        <TrackingContext value={TRACKING}>
          <div id={type === 'posts' ? 'dashboard' : 'posts'} role={role} hidden />
          <div id={type} role={role}>
            {isEmpty ? (
              <p className="feed-without-posts">{i18n.get('contentlist.blank-slate.posts')}</p>
            ) : (
              <FeedList data={entries} total={pages[0]?.total ?? 0} query={query} />
            )}
          </div>
        </TrackingContext>
      </FeedDisplayContext>
    </PageContent>
  );
}

/** Channels stand in a feed with their first posts, and do not show without any. */
const hasPosts = (entry: FeedEntry): boolean =>
  entry.entityType === 'post' || ('articles' in entry && Boolean(entry.articles?.data?.length));
