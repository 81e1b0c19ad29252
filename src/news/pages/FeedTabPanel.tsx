import { type ReactNode, useEffect, useImperativeHandle, useState } from 'react';
import { type UnreadMarker, UnreadsMgr } from '@/auth/unreads';
import { App } from '@/core/app';
import { i18n } from '@/core/i18n';
import { PostReferrerSource } from '@/core/referrer';
import { flattenPages } from '@/core/util/lists';
import { LoaderComponent } from '@/design/legacy/LoaderComponent';
import { FeedErrorDetail } from '@/navigation/pages/FeedErrorDetail';
import { PageContent } from '@/navigation/pages/PageContent';
import { usePageContext } from '@/navigation/pages/PageContext';
import { FeedDisplayContext, feedDisplayDefaults } from '../feed/contexts';
import { FeedList } from '../feed/FeedList';
import type { FeedEntry } from '../model/records';
import { TrackingContext } from '../TrackingContext';
import { type FeedState, getFeedState, type PagedQueryResult } from './feedState';
import type { FeedType } from './feedType';
import './feed.css';

interface Feed extends FeedState {
  onRefresh: () => Promise<unknown>;
}

interface FeedTabPanelProps extends Feed {
  unreadMarker?: UnreadMarker | null;
  tabs?: ReactNode;
  type: FeedType;
}

const TRACKING = { utm_medium: PostReferrerSource.FEED };

/** The body of every page that is a feed. Who sees it has read it. */
export function FeedTabPanel(props: FeedTabPanelProps) {
  const { isLoading, isError, pages, hasMore, onLoadMore, onRefresh, unreadMarker, type } = props;
  const [scroller, setScroller] = useState<HTMLElement | null>(null);
  useEffect(() => {
    if (unreadMarker && pages) UnreadsMgr.markAsRead(unreadMarker);
  }, [unreadMarker, pages]);

  const frame = {
    setScrollerRef: setScroller,
    onPullToRefresh: onRefresh,
    tabs: props.tabs,
    scrollerClassName: 'news-feed',
  };
  // Whoever has changed to this feed can change back before it has come.
  if (isLoading || isError || !pages) {
    return (
      <PageContent {...frame}>
        {isLoading && <LoaderComponent />}
        {isError && <FeedErrorDetail onReloadClick={() => onRefresh()} />}
      </PageContent>
    );
  }
  const role = App.isMobile ? 'tabpanel' : 'none';
  const entries = flattenPages(pages);
  const isEmpty = !hasMore && !entries?.some(hasPosts);
  return (
    <PageContent {...frame}>
      <FeedDisplayContext value={feedDisplayDefaults}>
        <TrackingContext value={TRACKING}>
          <div id={type === 'posts' ? 'dashboard' : 'posts'} role={role} hidden />
          <div id={type} role={role}>
            {isEmpty ? (
              <p className="feed-without-posts">{i18n.get('contentlist.blank-slate.posts')}</p>
            ) : (
              <FeedList
                data={entries}
                total={pages[0]?.total ?? 0}
                scrollEl={App.isMobile ? scroller : undefined}
                loadMore={onLoadMore}
                hasMore={hasMore}
              />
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

/** What the panel needs of a query. The host refreshes the posts, a pull also the record that they belong to. */
export function useFeed(query: PagedQueryResult, refreshOwner: () => unknown): Feed {
  const { refetch } = query;
  useImperativeHandle(usePageContext().refreshRef, () => ({ refresh: () => refetch() }), [refetch]);
  return {
    ...getFeedState(query),
    onRefresh: async () => {
      await refreshOwner();
      await refetch();
    },
  };
}
