import type { UseInfiniteQueryResult } from '@tanstack/react-query';
import { defaultOnError } from '@/core/ui/forms';

interface GrowingList<Result> {
  isRefetching: boolean;
  refetch(options: { cancelRefetch: false }): Promise<unknown>;
  fetchNextPage(options: { cancelRefetch: false }): Promise<Result>;
}

/** A refresh that is on its way comes first: the next page would end it, and what is new would not show. */
export async function fetchNextPage<Result>(list: GrowingList<Result>): Promise<Result> {
  if (list.isRefetching) await list.refetch({ cancelRefetch: false });
  return list.fetchNextPage({ cancelRefetch: false });
}

/** Goes on with a list, if it goes on. What is there stays when that fails, which is told. */
export async function loadNextPage(
  list: Pick<UseInfiniteQueryResult, 'hasNextPage' | 'isFetchingNextPage' | keyof GrowingList<unknown>>,
): Promise<void> {
  if (!list.hasNextPage || list.isFetchingNextPage) return;
  const { isFetchNextPageError, error } = await fetchNextPage(list);
  if (isFetchNextPageError) defaultOnError(error);
}
