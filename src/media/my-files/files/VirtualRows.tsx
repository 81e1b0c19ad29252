import { useVirtualizer, type VirtualItem, type Virtualizer } from '@tanstack/react-virtual';
import {
  type CSSProperties,
  createContext,
  type ReactNode,
  useContext,
  useDeferredValue,
  useEffect,
  useEffectEvent,
  useLayoutEffect,
  useRef,
  useState,
} from 'react';
import { Button, LoadingSpinner } from '@/design/system';
import type { PagesQuery } from '../data/queries';
import { t } from '../texts';
import { walkGrid } from './gridKeys';

const OVERSCAN = 3;
const ROOM_ABOVE = 16;
/** The footer never covers the last row. */
const ROOM_BELOW = 100;

const ScrollAreaContext = createContext<HTMLElement | null>(null);

/** Closes what hangs on a tile before the tile scrolls away. */
export function useCloseOnScroll(isOpen: boolean, close: () => void): void {
  const area = useContext(ScrollAreaContext);
  const closeNow = useEffectEvent(close);
  useEffect(() => {
    if (!isOpen || !area) return;
    const onScroll = () => closeNow();
    area.addEventListener('scroll', onScroll, { passive: true });
    return () => area.removeEventListener('scroll', onScroll);
  }, [isOpen, area]);
}

interface VirtualRowsProps {
  itemCount: number;
  /** The least width of an item. Absent: one item a row. */
  itemWidth?: number;
  gap?: number;
  padding: number;
  rowHeight: number;
  /** Its next page is asked for as soon as the last row comes near. */
  query: Pick<PagesQuery<unknown>, 'hasNextPage' | 'isFetching' | 'isFetchNextPageError' | 'fetchNextPage'>;
  label: string;
  /** Draws the items from `start` to `end`. */
  renderRow: (start: number, end: number, columns: number) => ReactNode;
}

/** Draws only the rows that are seen, and a few around them. */
export function VirtualRows({
  itemCount,
  itemWidth,
  gap = 0,
  padding,
  rowHeight,
  ...props
}: VirtualRowsProps) {
  const { query, label, renderRow } = props;
  const [area, setArea] = useState<HTMLElement | null>(null);
  const { width, scrollbar } = useScrollArea(area);
  const columns = itemWidth ? Math.max(1, Math.floor((width + gap - 2 * padding) / (itemWidth + gap))) : 1;
  const rowCount = Math.ceil(itemCount / columns);
  const virtualizer = useVirtualizer({
    count: rowCount + (query.hasNextPage ? 1 : 0),
    getScrollElement: () => area,
    estimateSize: () => rowHeight,
    overscan: OVERSCAN,
    paddingStart: ROOM_ABOVE,
    paddingEnd: ROOM_BELOW,
  });
  const wanted = virtualizer.getVirtualItems();
  // New rows wait below the edge: they are drawn between the frames of the scrolling, not within one.
  const prepared = useDeferredValue(wanted).filter(({ index }) => index < virtualizer.options.count);
  // Slow devices find no time between the frames, and what is seen must not wait for it.
  const rows = holds(prepared, virtualizer.range) ? prepared : wanted;
  const template: CSSProperties = {
    columnGap: gap,
    gridTemplateColumns: `repeat(${columns}, minmax(0, 1fr))`,
  };
  return (
    <div
      ref={setArea}
      className="my-files-scroll-area"
      // The scroll bar takes its room from the padding: both sides look alike.
      style={{ paddingInlineStart: padding, paddingInlineEnd: Math.max(0, padding - scrollbar) }}
    >
      <ScrollAreaContext value={area}>
        {/* biome-ignore lint/a11y/useSemanticElements: only some of its rows are there */}
        <div
          role="grid"
          aria-label={label}
          aria-rowcount={query.hasNextPage ? -1 : rowCount}
          className="my-files-rows"
          style={{ height: virtualizer.getTotalSize() }}
          onKeyDown={(event) => walkGrid(event, columns)}
        >
          {rows.map(({ index, key, start, size }) => (
            // biome-ignore lint/a11y/useSemanticElements: as above
            // biome-ignore lint/a11y/useFocusableInteractive: its items are
            <div
              key={key}
              role="row"
              aria-rowindex={index + 1}
              className="my-files-row"
              style={{ ...template, height: size, top: start }}
            >
              {index < rowCount ? (
                renderRow(index * columns, Math.min(itemCount, (index + 1) * columns), columns)
              ) : (
                <NextPage {...query} />
              )}
            </div>
          ))}
        </div>
      </ScrollAreaContext>
    </div>
  );
}

/** Whether rows that follow each other reach from one end of a range to the other. */
function holds(rows: VirtualItem[], range: Virtualizer<HTMLElement, Element>['range']): boolean {
  const [first, last] = [rows.at(0), rows.at(-1)];
  if (!first || !last || !range) return false;
  return first.index <= range.startIndex && last.index >= range.endIndex;
}

/** The width of an area that scrolls, and how much of it the scroll bar takes. */
function useScrollArea(area: HTMLElement | null) {
  const [size, setSize] = useState({ width: 800, scrollbar: 0 });
  useLayoutEffect(() => {
    if (!area) return;
    const measure = () => {
      const { offsetWidth: width, clientWidth } = area;
      if (width > 0) setSize({ width, scrollbar: width - clientWidth });
    };
    measure();
    const observer = new ResizeObserver(measure);
    observer.observe(area);
    return () => observer.disconnect();
  }, [area]);
  return size;
}

/** Asks whenever it comes into view, and goes on while it stays there. After a failure it waits to be asked. */
function NextPage({ isFetching, isFetchNextPageError, fetchNextPage }: VirtualRowsProps['query']) {
  const isNew = useRef(true);
  const ask = useEffectEvent(() => {
    if (isNew.current || !isFetchNextPageError) void fetchNextPage();
    isNew.current = false;
  });
  useEffect(() => {
    if (!isFetching) ask();
  }, [isFetching]);
  return (
    // biome-ignore lint/a11y/useSemanticElements: it stands in a row of the grid
    // biome-ignore lint/a11y/useFocusableInteractive: there is nothing to do with it
    <div role="gridcell" className="my-files-next-page">
      {isFetchNextPageError && !isFetching ? (
        <Button type="button" variant="secondary" onClick={() => void fetchNextPage()}>
          {t('file-view.upload.try-again')}
        </Button>
      ) : (
        <LoadingSpinner sizing="24px" a11yDescription={t('file-view.loading-more')} />
      )}
    </div>
  );
}
