import { Fragment, useDeferredValue, useRef } from 'react';
import styled from 'styled-components';
import { i18n, isInterfaceRtl } from '@/core/i18n';
import { EndOfList, type GrowingQuery } from '@/design/shared/EndOfList';
import { EntryBoundary } from '@/design/shared/EntryBoundary';
import type { FeedEntry } from '../model/records';
import { LoadMoreButton } from './LoadMoreButton';
import { NewsFeedItem } from './NewsFeedItem';
import { isLongFeed, useDrawnEntries } from './useDrawnEntries';

interface FeedListProps {
  data: FeedEntry[];
  /** The length of the whole feed, loaded or not. */
  total: number;
  /** Where the entries come from, for a feed that grows while the reader comes near its end. */
  query?: GrowingQuery;
}

/** A feed that grows while the reader comes near its end. */
export function FeedList({ data, total, query }: FeedListProps) {
  // The first entry shows at once. The others, and later new ones, are drawn in the pauses of the reader's doing; the
  // next ones have to wait for that. Of a long feed little is drawn anyway.
  const entries = useDeferredValue(data, isLongFeed(data) ? data : data.slice(0, 1));
  const isDrawing = entries.length !== data.length;
  const feed = useRef<HTMLDivElement>(null);
  const { rows, isLong } = useDrawnEntries(feed, entries);
  return (
    <>
      <StyledFeed ref={feed} className="news-feed-list" role="feed" $isRtl={isInterfaceRtl()}>
        {rows.map(({ entry, position, gap }) => (
          <Fragment key={entry.id}>
            {gap > 0 && <div style={{ height: gap }} />}
            <EntryBoundary>
              <NewsFeedItem
                data={entry}
                idx={position}
                isFirst={position === 0}
                isLast={position === total - 1}
                setSize={isLong ? Math.max(total, entries.length) : undefined}
              />
            </EntryBoundary>
          </Fragment>
        ))}
      </StyledFeed>
      {query && (
        <EndOfList
          query={{ ...query, isFetching: query.isFetching || isDrawing }}
          distance={Math.min(entries.length * AHEAD_PER_ENTRY, FURTHEST)}
          button={(load) => (
            <LoadMoreButton label={i18n.get('feed.load-more')} onClick={load} testId="feed-load-more" />
          )}
        />
      )}
    </>
  );
}

/** Of a long feed the next posts are asked for early (px): those who scroll fast on a poor line need not stop. */
const FURTHEST = 2500;
const AHEAD_PER_ENTRY = 150;

/** The cards keep 6 px to each side: they fill the column of 720 px. */
const StyledFeed = styled.div.withConfig({ displayName: 'StyledFeed' })<{ $isRtl: boolean }>`
  max-width: 732px;
  margin: 0 auto;
  direction: ${({ $isRtl }) => ($isRtl ? 'rtl' : 'inherit')};

  /* In a text they are as wide as that. */
  .news-feed-widget & {
    max-width: none;
  }
`;
