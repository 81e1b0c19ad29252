import { useInfiniteQuery } from '@tanstack/react-query';
import { useRef, useState } from 'react';
import { flattenPages } from '@/core/util/lists';
import type { GrowingQuery } from '@/design/shared/EndOfList';
import { type RecipientListParams, useChatApi } from '../data/ChatApi';
import { whileFailing } from '../data/queries';
import type { ChatListReply, ChatRecipient, ChatUser, ChatUserGroup } from '../data/types';

const PAGE_SIZE = 32;

/** People or user groups that one can write to, as far as they are loaded, and the search for them. */
export interface Recipients<Recipient> extends GrowingQuery {
  entries: Recipient[];
  /** There is nobody to show since the request has failed; also while it is sent again. */
  isMissing: boolean;
  query: string;
  search: (query: string) => void;
}

/** Everybody but oneself and those who have left the chat. */
export function useUsers(): Recipients<ChatUser> {
  const { userId, getUsers } = useChatApi();
  const { entries, ...users } = useRecipients('users', getUsers);
  return { ...users, entries: entries.filter(({ id, chatOptOut }) => id !== userId && !chatOptOut) };
}

export const useUserGroups = (): Recipients<ChatUserGroup> =>
  useRecipients('groups', useChatApi().getUserGroups);

function useRecipients<Recipient extends ChatRecipient>(
  kind: 'users' | 'groups',
  fetchPage: (params: RecipientListParams, signal: AbortSignal) => Promise<ChatListReply<Recipient>>,
): Recipients<Recipient> {
  const { installationId } = useChatApi();
  const [query, search] = useState('');
  const { data, ...list } = useInfiniteQuery({
    queryKey: ['chat/recipients', installationId, kind, query],
    initialPageParam: 0,
    queryFn: ({ pageParam: offset, signal }) => fetchPage({ limit: PAGE_SIZE, offset, query }, signal),
    getNextPageParam(lastPage, pages) {
      const loaded = pages.reduce((sum, page) => sum + (page.data?.length ?? 0), 0);
      return lastPage.data?.length && loaded < lastPage.total ? loaded : undefined;
    },
    select: ({ pages }) => flattenPages(pages),
    staleTime: 0,
    refetchInterval: whileFailing,
  });
  // What was found last stays until the next search has an answer, and when it has none.
  const known = useRef<Recipient[]>([]);
  if (data) known.current = data;
  const isMissing = !data && known.current.length === 0 && list.errorUpdateCount > 0;
  return { ...list, entries: known.current, isMissing, query, search };
}
