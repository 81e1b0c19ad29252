/*
 * Draws the posts of a channel or a news page and reports the state of the loading to the owner.
 * FeedWidget sets up the display and tracking contexts and picks a component by the type of the
 * source. That component runs its own query, controls the unread marker and passes the query to
 * FeedWidgetBody, which shows a loader, an error, nothing or the list. The remaining props, ref
 * included, travel down unchanged, so a refresh called from outside reaches the query that is in
 * use.
 */
import { type Ref, useEffect, useImperativeHandle } from 'react';
import styled from 'styled-components';
import { App } from '@/core/app';
import { PostReferrerSource } from '@/core/referrer';
import { flattenPages } from '@/core/util/lists';
import LoaderComponent from '@/design/legacy/LoaderComponent';
import { useLatest } from '@/design/shared/hooks';
import { cx } from '@/design/system';
import type { FeedSource } from '@/pages/legacy-widgets/feedSource';
import type { FeedQuery } from '../data/pagedQuery';
import { useChannelPosts, useNewsPageDashboard, useNewsPageRecent } from '../data/posts';
import { FeedDisplayContext, feedDisplayDefaults } from '../feed/contexts';
import { FeedList } from '../feed/FeedList';
import { useChannelUnreadMarker, useNewsPageUnreadMarker } from '../feed/readMarks';
import type { FeedEntry } from '../model/records';
import { TrackingContext } from '../TrackingContext';

/**
 * Lets code outside React load the feed again; the promise settles when the query's refetch does.
 */
export interface FeedWidgetHandle {
  refresh(): Promise<unknown>;
}

interface FeedProps {
  /** How many posts; of a dashboard, how many of each channel. */
  limit: number;
  offset: number;
  /**
   * When set, the list shows all loaded entries and gets the query itself, and the link to all
   * posts is left out.
   */
  endlessScrolling: boolean;
  errorMessage: string;
  /**
   * Called from an effect, so after the first render and again whenever one of the three values
   * changes. hasData is also false while loading and after a failed load.
   */
  onStatusChange: (isError: boolean, isLoading: boolean, hasData: boolean) => void;
  ref?: Ref<FeedWidgetHandle>;
}

interface FeedWidgetProps extends FeedProps {
  source: FeedSource;
  /**
   * Spread over the defaults: a key that is left out keeps its default, but a key present with
   * undefined replaces it.
   */
  display: Partial<typeof feedDisplayDefaults>;
  /** Names the link to all posts; without a name there is none. */
  showAllLinkTitle: string;
}

/**
 * Kept outside the component so that the context value stays the same object and a render of
 * FeedWidget alone does not update its consumers.
 */
const TRACKING = { utm_medium: PostReferrerSource.FEED_WIDGET };

/**
 * Each type of source has its own component because each calls different hooks, and hooks cannot
 * be called conditionally within one component.
 */
export function FeedWidget({ source, display, showAllLinkTitle, ...feed }: FeedWidgetProps) {
  return (
    <FeedDisplayContext value={{ ...feedDisplayDefaults, ...display }}>
      <TrackingContext value={TRACKING}>
        <FeedWidgetWrapper className="news-feed scroller">
          {source.type === 'Channel' && <FeedWidgetChannel channelId={source.channelId} {...feed} />}
          {source.type === 'NewsPageRecent' && (
            <FeedWidgetRecentNewsPage newsPageId={source.newsPageId} {...feed} />
          )}
          {source.type === 'NewsPageDashboard' && (
            <FeedWidgetDashboardNewsPage newsPageId={source.newsPageId} {...feed} />
          )}
        </FeedWidgetWrapper>
        {!feed.endlessScrolling && showAllLinkTitle && (
          <a
            className={cx('read-more internal-link', App.isTouchDevice && 'clickable')}
            href={
              source.type === 'Channel'
                ? `/content/news/channel/${source.channelId}/posts/0`
                : `/content/news/${source.newsPageId}`
            }
          >
            {showAllLinkTitle}
          </a>
        )}
      </TrackingContext>
    </FeedDisplayContext>
  );
}

function FeedWidgetChannel({ channelId, ...feed }: FeedProps & { channelId: string }) {
  const query = useChannelPosts(channelId, feed.limit, feed.offset);
  // The flag is true only once posts have loaded and the feed begins with the first one. With an
  // offset of 3 the first three posts are not in this feed, so it stays false.
  useChannelUnreadMarker(channelId, query.isSuccess && feed.offset === 0);
  return <FeedWidgetBody query={query} total={feed.limit} {...feed} />;
}

function FeedWidgetRecentNewsPage({ newsPageId, ...feed }: FeedProps & { newsPageId: string }) {
  const query = useNewsPageRecent(newsPageId, feed.limit, feed.offset);
  useNewsPageUnreadMarker(newsPageId, query.isSuccess && feed.offset === 0);
  return <FeedWidgetBody query={query} total={feed.limit} {...feed} />;
}

function FeedWidgetDashboardNewsPage({ newsPageId, ...feed }: FeedProps & { newsPageId: string }) {
  // The limit counts per channel here and the offset plays no part. No total is passed on either:
  // with a limit of 5 and three channels, up to 15 entries may belong in the list, and cutting at
  // 5 would lose whole channels.
  const query = useNewsPageDashboard(newsPageId, feed.limit);
  useNewsPageUnreadMarker(newsPageId, query.isSuccess);
  return <FeedWidgetBody query={query} {...feed} />;
}

interface FeedWidgetBodyProps extends FeedProps {
  query: FeedQuery;
  /** The length of a limited feed; absent when it shows all that has been loaded. */
  total?: number;
}

function FeedWidgetBody({ query, total, ...props }: FeedWidgetBodyProps) {
  const { endlessScrolling, errorMessage, onStatusChange, ref } = props;
  // A page that fails later takes nothing away from those that are there.
  const { isLoading, isLoadingError: isError } = query;
  const pages = query.data?.pages;
  useImperativeHandle(ref, () => ({ refresh: () => query.refetch() }), [query.refetch]);
  // Judged by the first page alone: if that is empty, nothing is drawn.
  const hasData = !isError && Boolean(pages?.[0]?.data?.length);
  // Holds the newest callback without making it a dependency. An owner that passes a new function
  // on each render would otherwise get the same status reported again.
  const report = useLatest(onStatusChange);
  // Must stay above the early returns: hooks have to run on every render, and loading and errors
  // are reported too.
  useEffect(() => report.current(isError, isLoading, hasData), [report, isError, isLoading, hasData]);

  if (isLoading) return <LoaderComponent />;
  if (isError) return <div className="blank-slate">{errorMessage}</div>;
  if (!hasData) return null;
  const entries = flattenPages<FeedEntry>(pages) ?? [];
  // A limited feed is cut, so 8 loaded entries with a total of 5 show the first 5. Without a
  // total, slice keeps everything.
  return (
    <FeedList
      data={endlessScrolling ? entries : entries.slice(0, total)}
      total={endlessScrolling ? entries.length : (total ?? 0)}
      query={endlessScrolling ? query : undefined}
    />
  );
}

/** The shadows of the cards reach into the margins. */
const FeedWidgetWrapper = styled.div`
  margin-inline: -5px;

  .compact & {
    margin-inline: 0;
  }

  a {
    hyphens: auto;
  }
`;
