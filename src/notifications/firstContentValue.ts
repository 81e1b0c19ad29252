import type { ContentMap } from './NotificationsApi';

/** The value under the first key of a part of an entry's content. */
export function firstContentValue<Value>(map?: ContentMap<Value>): Value | undefined {
  return Object.values(map ?? {})[0] || undefined;
}
