import { measureElement, useVirtualizer, type Virtualizer } from '@tanstack/react-virtual';
import {
  type CSSProperties,
  type KeyboardEvent,
  type RefObject,
  useCallback,
  useEffect,
  useRef,
  useState,
} from 'react';
import { useTexts } from '@/core/adapters';
import { useWindowWidth } from '@/core/react/useWindowWidth';
import { LoaderComponent } from '@/design/legacy/LoaderComponent';
import { EndOfList, type GrowingQuery } from '@/design/shared/EndOfList';
import { useLatest } from '@/design/shared/hooks';
import type { NotificationEntry } from '../NotificationsApi';
import { notificationsMgr } from '../notificationsMgr';
import { NotificationCenterEntry } from './NotificationCenterEntry';

const ROW_HEIGHT = 90;
/** Rows that are drawn before and after those in sight. */
const OVERSCAN = 10;

interface EntryListProps {
  entries: NotificationEntry[];
  hasMore: boolean;
  isLoading: boolean;
  /** What scrolls in place of the list. */
  scrollEl?: HTMLElement;
  onClick?: () => void;
}

/** Draws the entries in sight and those around them, however fast the list is scrolled. */
export function EntryList({ entries, hasMore, isLoading, scrollEl, onClick }: EntryListProps) {
  const texts = useTexts();
  const list = useRef<HTMLUListElement>(null);
  const width = useWindowWidth();
  const keyOf = useCallback((index: number) => entries[index]?.id ?? '', [entries]);
  const virtualizer = useVirtualizer({
    count: entries.length,
    getScrollElement: () => scrollEl ?? list.current,
    getItemKey: keyOf,
    estimateSize: (index) => notificationsMgr.rowHeightCache.get(keyOf(index)) ?? ROW_HEIGHT,
    measureElement: measureAndKeep,
    overscan: OVERSCAN,
  });
  const { startIndex = 0, endIndex = 0 } = virtualizer.range ?? {};
  const olderEntries = useOlderEntries(entries.length, hasMore, isLoading);
  const moveFocus = useRowFocus(list, virtualizer, entries.length);

  return (
    <ul
      ref={list}
      id="notificationList"
      tabIndex={-1}
      aria-label={texts.get('notifications.title')}
      style={{ '--all-rows': `${virtualizer.getTotalSize()}px` } as CSSProperties}
    >
      {virtualizer.getVirtualItems().map(({ key, index, start }) => {
        const entry = entries[index];
        return (
          entry && (
            <NotificationCenterEntry
              key={key}
              {...{ entry, index, start, width, moveFocus, onClick }}
              measure={virtualizer.measureElement}
              inboxSize={entries.length}
              isVisible={startIndex <= index && index <= endIndex}
            />
          )
        );
      })}
      {hasMore && (
        <li>
          <EndOfList query={olderEntries} loader={<LoadingEntry />} />
        </li>
      )}
    </ul>
  );
}

/** The next time that the list opens, its rows stand where they will stay. Rows in sight are followed as they change. */
function measureAndKeep(
  row: HTMLElement,
  change: ResizeObserverEntry | undefined,
  virtualizer: Virtualizer<HTMLElement, HTMLElement>,
): number {
  const height = measureElement(row, change, virtualizer);
  const key = virtualizer.options.getItemKey(virtualizer.indexFromElement(row));
  notificationsMgr.rowHeightCache.set(String(key), height);
  return height;
}

/** The store behind the list, as the end of a list knows it. */
function useOlderEntries(count: number, hasNextPage: boolean, isFetching: boolean): GrowingQuery {
  /** How long the list was when its next page did not come. */
  const [failedAt, setFailedAt] = useState<number>();
  const hasFailed = failedAt === count;
  return {
    hasNextPage,
    isFetching,
    isError: hasFailed,
    isFetchNextPageError: hasFailed,
    isRefetching: false,
    dataUpdatedAt: count,
    refetch: () => notificationsMgr.refreshUpdates(),
    fetchNextPage: async () => setFailedAt((await notificationsMgr.loadMore()) ? undefined : count),
  };
}

/** Moves the focus between the entries. One that is not drawn yet gets it as soon as it has been scrolled to. */
function useRowFocus(
  list: RefObject<HTMLElement | null>,
  virtualizer: Virtualizer<HTMLElement, HTMLElement>,
  count: number,
) {
  const pending = useRef<number>(undefined);
  const focus = (index: number) => {
    const link = list.current?.querySelector<HTMLElement>(`[data-index="${index}"] > a`);
    link?.focus();
    return Boolean(link);
  };
  useEffect(() => {
    if (pending.current !== undefined && focus(pending.current)) pending.current = undefined;
  });
  const move = useLatest((event: KeyboardEvent, index: number) => {
    const target = targetOf(event, index, count - 1);
    if (target === index || target < 0 || target >= count) return;
    event.preventDefault();
    if (focus(target) || pending.current !== undefined) return;
    pending.current = target;
    virtualizer.scrollToIndex(target);
  });
  return useCallback((event: KeyboardEvent, index: number) => move.current(event, index), [move]);
}

function targetOf({ key, ctrlKey, metaKey }: KeyboardEvent, index: number, last: number): number {
  if (['Up', 'ArrowUp', 'PageUp'].includes(key)) return index - 1;
  if (['Down', 'ArrowDown', 'PageDown'].includes(key)) return index + 1;
  if (key === 'Home' && (ctrlKey || metaKey)) return 0;
  return key === 'End' && (ctrlKey || metaKey) ? last : index;
}

const LoadingEntry = () => (
  // biome-ignore lint/a11y/useValidAnchor: it stands where an entry's link will be
  <a className="notifications__entry loading" data-testid="loading-entry">
    <span className="picture">
      <LoaderComponent />
    </span>
    <span className="bars">
      <span />
      <span />
      <span />
    </span>
  </a>
);
