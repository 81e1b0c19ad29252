import { Fragment, useDeferredValue, useEffect, useRef, useState } from 'react';
import styled from 'styled-components';
import { i18n, isInterfaceRtl } from '@/core/i18n';
import { LoaderComponent } from '@/design/legacy/LoaderComponent';
import { EntryBoundary } from '@/design/shared/EntryBoundary';
import { useInfiniteScroll } from '@/design/shared/hooks';
import type { FeedEntry } from '../model/records';
import { LoadMoreButton } from './LoadMoreButton';
import { NewsFeedItem } from './NewsFeedItem';
import { isLongFeed, useDrawnEntries } from './useDrawnEntries';

interface FeedListProps {
  data?: FeedEntry[];
  /** The length of the whole feed, loaded or not. */
  total?: number;
  hasMore?: boolean;
  /** Answers whether to go on by itself; the button stays as long as there is more. */
  loadMore: () => Promise<boolean>;
  /** What scrolls the feed; the window when absent. */
  scrollEl?: HTMLElement | null;
}

/** A feed that grows while the reader comes near its end. */
export function FeedList({ data, total, hasMore, loadMore, scrollEl }: FeedListProps) {
  // The first entry shows at once. The others, and later new ones, are drawn in the pauses of the reader's doing; the
  // next ones have to wait for that. Of a long feed little is drawn anyway.
  const entries = useDeferredValue(data, isLongFeed(data) ? data : data?.slice(0, 1));
  const isDrawing = entries?.length !== data?.length;
  const feed = useRef<HTMLDivElement>(null);
  const { rows, isLong } = useDrawnEntries(feed, entries, scrollEl);
  const [isLoading, setIsLoading] = useState(false);
  const running = useRef<Promise<boolean>>(null);
  const button = useRef<HTMLButtonElement>(null);
  /** While the button that has the focus is away. */
  const lastCard = useRef<Element>(null);

  /** The end of the list and the button may both ask for the same page. */
  const load = async () => {
    if (!hasMore) return false;
    if (isDrawing) return true;
    if (button.current?.contains(document.activeElement))
      lastCard.current = feed.current?.lastElementChild ?? null;
    setIsLoading(true);
    try {
      running.current ??= loadMore();
      const goesOn = await running.current;
      // The new posts reach the list in the next task; a scroll event before it would ask for the page after them.
      await new Promise((resolve) => setTimeout(resolve));
      return goesOn;
    } finally {
      running.current = null;
      setIsLoading(false);
    }
  };
  const { onScroll, setShouldLoadMore } = useInfiniteScroll({
    onBottomReached: load,
    // A third of what scrolls; in a long feed that would be hundreds of posts ahead of the reader. Read while scrolling:
    // each rendering would have to wait for the layout of the page.
    get threshold() {
      const { innerHeight } = window;
      return Math.min((scrollEl?.scrollHeight || innerHeight) / 3, 3 * innerHeight);
    },
  });

  useEffect(() => {
    if (hasMore) setShouldLoadMore(true);
  }, [hasMore, setShouldLoadMore]);

  const drawnCount = useRef(entries?.length);
  useEffect(() => {
    const measure = () => onScroll({ target: scrollEl ?? windowScroll() });
    // Whoever has reached the end in the meantime stays there, and scrolls no more.
    if (drawnCount.current !== entries?.length) measure();
    drawnCount.current = entries?.length;
    const scroller = scrollEl ?? window;
    scroller.addEventListener('scroll', measure, { passive: true });
    return () => scroller.removeEventListener('scroll', measure);
  }, [scrollEl, onScroll, entries?.length]);

  const loadByHand = async () => setShouldLoadMore(await load());
  // The button goes, pressed or not. The keyboard goes on at the first new post once it is drawn, or at the button again.
  useEffect(() => {
    const next = lastCard.current && (lastCard.current.nextElementSibling ?? button.current);
    if (!next || isLoading || isDrawing) return;
    const control = next.matches('button') ? next : next.querySelector('a, button');
    if (!control) return;
    lastCard.current = null;
    if (document.activeElement === document.body) (control as HTMLElement).focus({ preventScroll: true });
  });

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
                isLast={position === (total ?? 0) - 1}
                setSize={isLong ? Math.max(total ?? 0, entries?.length ?? 0) : undefined}
              />
            </EntryBoundary>
          </Fragment>
        ))}
      </StyledFeed>
      {isLoading || isDrawing ? (
        <StyledLoaderComponent asRelative />
      ) : (
        hasMore && (
          <LoadMoreButton
            ref={button}
            label={i18n.get('feed.load-more')}
            onClick={loadByHand}
            testId="feed-load-more"
          />
        )
      )}
    </>
  );
}

const windowScroll = () => ({
  scrollHeight: document.body.scrollHeight,
  offsetHeight: window.innerHeight,
  scrollTop: window.scrollY,
});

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

const StyledLoaderComponent = styled(LoaderComponent).withConfig({ displayName: 'StyledLoaderComponent' })`
  position: relative;
  top: -10px;
  width: 100%;
  height: 40px;
`;
