import type { UseInfiniteQueryResult } from '@tanstack/react-query';
import { type ReactNode, type RefObject, useCallback, useEffect, useRef, useState } from 'react';
import styled from 'styled-components';
import { fetchNextPage } from '@/api/query/loadNextPage';
import { useTexts } from '@/core/adapters';
import { CONTROLS } from '@/core/ui/controls';
import { retryFocus } from '@/core/ui/retryFocus';
import { LoaderComponent } from '@/design/legacy/LoaderComponent';
import { scrollerOf } from './scrollerOf';

/** What has to be known of a list that comes in pages. */
export interface GrowingQuery
  extends Pick<
    UseInfiniteQueryResult,
    'hasNextPage' | 'isFetching' | 'isError' | 'isFetchNextPageError' | 'isRefetching' | 'dataUpdatedAt'
  > {
  refetch(options?: { cancelRefetch: false }): Promise<unknown>;
  fetchNextPage(options?: { cancelRefetch: false }): Promise<unknown>;
}

interface EndOfListProps {
  /** The infinite query of the list above. */
  query: GrowingQuery;
  /** How near (px) the reader has to come. */
  distance?: number;
  testId?: string;
  /** Stands for what is on its way. */
  loader?: ReactNode;
  /** Draws a button for those who come here otherwise than by scrolling. */
  button?: (load: () => void) => ReactNode;
}

const SPINNER = <LoaderComponent asRelative />;

/** Stands below a list and gets its next page while it is near. After a failure it says so, and waits to be pressed. */
export function EndOfList({
  query,
  distance = 300,
  testId = 'end-of-list',
  loader = SPINNER,
  button,
}: EndOfListProps) {
  const { hasNextPage, isFetching } = query;
  const row = useRef<HTMLDivElement>(null);
  const hasFailed = useNextPage(query, row, distance);
  const load = useLoadByHand(query, row);
  const place = useCallback((element: HTMLDivElement | null) => {
    row.current = element;
    // The keyboard may stand here after another try, when the last page takes the row away.
    return retryFocus(element);
  }, []);
  if (!hasNextPage) return null;
  return (
    <End ref={place} data-testid={testId}>
      {hasFailed && <FailedPage isTrying={isFetching} retry={load} />}
      {!hasFailed && (isFetching ? loader : button?.(load))}
    </End>
  );
}

/** Gets the next page while the last row of a list is near. Answers whether it failed, and so has to be asked for. */
export function useNextPage(query: GrowingQuery, row: RefObject<HTMLElement | null>, distance = 0): boolean {
  const { hasNextPage, isFetching, dataUpdatedAt } = query;
  const [isMissing, setIsMissing] = useState(false);
  // A refresh that fails as well does not bring the page.
  const hasFailed = query.isFetchNextPageError || (isMissing && query.isError);
  if (hasFailed !== isMissing) setIsMissing(hasFailed);
  const isWaiting = hasNextPage && !isFetching && !hasFailed;
  // biome-ignore lint/correctness/useExhaustiveDependencies: the query is a new object each time
  useEffect(() => {
    if (!isWaiting || !row.current) return;
    // A new one after each page: the last one has not heard yet that the end has moved.
    const observer = new IntersectionObserver(
      (changes) => {
        if (changes.some(({ isIntersecting }) => isIntersecting)) void fetchNextPage(query);
      },
      { root: scrollerOf(row.current), rootMargin: `${distance}px 0px` },
    );
    observer.observe(row.current);
    return () => observer.disconnect();
  }, [isWaiting, dataUpdatedAt, distance]);
  return hasFailed;
}

function controlBeside(control: Element | null, step: 1 | -1): HTMLElement | undefined {
  const controls = [...document.querySelectorAll<HTMLElement>(CONTROLS)];
  return controls[controls.indexOf(control as HTMLElement) + step];
}

/** For a button in the row. It goes, and the keyboard then goes on at what has come, which stands before the row. */
function useLoadByHand(query: GrowingQuery, row: RefObject<HTMLElement | null>) {
  const former = useRef<Element>(undefined);
  useEffect(() => {
    if (query.isFetching || !former.current?.isConnected) return;
    const next = controlBeside(former.current, 1);
    // Nothing has come yet.
    if (next && row.current?.contains(next)) return;
    former.current = undefined;
    const { activeElement } = document;
    if (next && (activeElement === row.current || activeElement?.contains(next)))
      next.focus({ preventScroll: true });
  });
  return () => {
    former.current = controlBeside(document.activeElement, -1);
    void fetchNextPage(query);
  };
}

interface FailedPageProps {
  isTrying?: boolean;
  retry: () => unknown;
}

/** The last row of a list whose next page did not come. */
export function FailedPage({ isTrying = false, retry }: FailedPageProps) {
  const texts = useTexts();
  return (
    <Failure>
      <p role="alert">{texts.get('list.more.failed')}</p>
      <button ref={retryFocus} type="button" className="default" aria-busy={isTrying} onClick={retry}>
        {texts.get('feed.error.reload')}
      </button>
    </Failure>
  );
}

const End = styled.div`
  flex: none;
  min-height: 60px;
  padding: 5px 16px;
`;

const Failure = styled.div`
  text-align: center;

  > p {
    margin: 16px 0;
  }

  > button {
    max-width: 300px;
    margin: 0 auto 16px;
  }

  /* Switched off it would lose the focus. */
  > button[aria-busy='true'] {
    opacity: 0.5;
    cursor: progress;
  }
`;
