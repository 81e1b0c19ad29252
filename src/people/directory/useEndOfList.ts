import { useEffect } from 'react';
import { useLazyInView } from '@/core/react/useLazyInView';

interface List {
  data?: { pages: unknown[] };
  hasNextPage: boolean;
  fetchNextPage: (options: { cancelRefetch: boolean }) => unknown;
}

/**
 * Loads on while the end of a list is near the visible part: attach the result to what stands below the list. After a
 * failure the list waits until its end comes into view again.
 */
export function useEndOfList(
  { data, hasNextPage, fetchNextPage }: List,
  distance: number,
  root?: Element | null,
) {
  const { inView, setRef } = useLazyInView({
    triggerOnce: false,
    rootMargin: `${distance}px`,
    ...(root && { root }),
  });
  const pageCount = data?.pages.length;
  // biome-ignore lint/correctness/useExhaustiveDependencies: a short page leaves the end where it is
  useEffect(() => {
    if (inView && hasNextPage) fetchNextPage({ cancelRefetch: false });
  }, [inView, hasNextPage, pageCount, fetchNextPage]);
  return setRef;
}
