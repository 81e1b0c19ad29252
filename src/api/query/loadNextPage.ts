import type { UseInfiniteQueryResult } from '@tanstack/react-query';
import { defaultOnError } from '@/core/ui/forms';

/** Goes on with a list, if it goes on. What is there stays when that fails, which is told. */
export async function loadNextPage(
  list: Pick<UseInfiniteQueryResult, 'hasNextPage' | 'isFetchingNextPage' | 'fetchNextPage'>,
): Promise<void> {
  if (!list.hasNextPage || list.isFetchingNextPage) return;
  const { isFetchNextPageError, error } = await list.fetchNextPage();
  if (isFetchNextPageError) defaultOnError(error);
}
