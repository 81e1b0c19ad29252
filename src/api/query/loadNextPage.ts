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

/** Goes on with a list for somebody who asks for more. What is there stays when that fails, which is told. */
export async function loadNextPage<Result extends { isFetchNextPageError: boolean; error: unknown }>(
  list: GrowingList<Result>,
): Promise<Result> {
  const next = await fetchNextPage(list);
  if (next.isFetchNextPageError) defaultOnError(next.error);
  return next;
}
