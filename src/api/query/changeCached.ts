import type { QueryKey } from '@tanstack/react-query';
import { appQueryClient } from './client';

/**
 * Changes what is cached. The change can be made twice: an answer that is on its way may not know of it and would
 * take it back.
 */
export function changeCached<Data>(queryKey: QueryKey, change: (data: Data) => Data): void {
  const write = () => void appQueryClient.setQueryData<Data>(queryKey, (data) => data && change(data));
  write();
  const query = appQueryClient.getQueryCache().find({ queryKey });
  if (query?.state.fetchStatus === 'fetching') query.promise?.then(write, () => {});
}

/** Whether something has changed here since the platform was asked: its answer may not know of that. */
export function hasChangedSince(queryKey: QueryKey, askedAt: number): boolean {
  const { dataUpdatedAt = 0 } = appQueryClient.getQueryState(queryKey) ?? {};
  // The device may have put back its clock.
  return dataUpdatedAt > askedAt && dataUpdatedAt <= Date.now();
}
