import { useInfiniteQuery } from '@tanstack/react-query';
import { useEffect, useMemo, useState } from 'react';
import { appQueryClient } from '@/api/query/client';
import { useLatest } from '@/design/shared/hooks';
import { useChatApi } from '../data/ChatApi';
import { type MessagePages, PAGE_SIZE } from '../data/pages';
import { chatMessageQueryKeys, messageListQuery } from '../data/queries';
import type { Conversation } from '../data/types';
import { getOldestUnreadMessageId, isNewConversation } from '../format/conversations';
import { getIdTimestamp, sortMessagesByCreated } from '../format/messages';
import { useChatSettings } from '../store';
import { usePendingMessages } from '../unsent';
import { shareMessages } from './shareMessages';

/** More pages than these do not stay: the log lets go of those at its far end. */
const MOST_PAGES = 40;
/** What a closed conversation keeps, to show something at once when it opens again. */
const KEPT_PAGES = 2;

/** The loaded messages of a conversation, the oldest first, and the ways to more of them. */
export function useMessageList(conversation: Conversation) {
  const chatApi = useChatApi();
  const { websocketsActive } = useChatSettings();
  const { id, lastMessage } = conversation;
  const { data, isFetching, isError, hasNextPage, hasPreviousPage, ...query } = useInfiniteQuery({
    ...messageListQuery(chatApi, conversation, !websocketsActive),
    maxPages: MOST_PAGES,
    structuralSharing: shareMessages,
    refetchOnReconnect: 'always',
  });
  const { fetchNextPage, fetchPreviousPage } = query;
  const messages = useMemo(
    () => sortMessagesByCreated(data?.pages.flatMap((page) => page.data ?? []).filter(Boolean) ?? []),
    [data],
  );
  const newestId = lastMessage?.id;
  const newestLoaded = messages.at(-1);
  // The record of the conversation may be a little behind.
  const isNewestLoaded =
    !newestId || (newestLoaded !== undefined && getIdTimestamp(newestLoaded.id) >= getIdTimestamp(newestId));

  // Whoever has something to read or to send gets all that lies before it. What has failed waits for the next poll.
  const pendingMessages = usePendingMessages(conversation, messages);
  const hasUnreads = getOldestUnreadMessageId(conversation) !== undefined;
  const isFull = (data?.pages.length ?? 0) >= MOST_PAGES;
  const catchesUp = (hasUnreads || pendingMessages.length > 0) && !isFull;
  const [isSkipping, setIsSkipping] = useState(false);
  const isBusy = isFetching || isSkipping;
  useEffect(() => {
    if (catchesUp && hasNextPage && !isBusy && !isError) void fetchNextPage();
  }, [catchesUp, hasNextPage, isBusy, isError, fetchNextPage]);

  const isAtEnd = useLatest(isNewestLoaded);
  useEffect(() => () => shorten(id, isAtEnd.current), [id, isAtEnd]);

  const skipTo = async (messageId = newestId) => {
    if (!messageId || isSkipping) return;
    const queryKey = chatMessageQueryKeys.list(id);
    const param = { after: messageId, limit: PAGE_SIZE, inclusive: true };
    setIsSkipping(true);
    try {
      await appQueryClient.cancelQueries({ queryKey });
      const page = await chatApi.getMessages(id, param);
      const list: MessagePages = {
        pages: [page],
        pageParams: [{ ...param, isLatest: messageId === newestId }],
      };
      appQueryClient.setQueryData(queryKey, list);
    } catch {
      // The user was told, and may press again.
    } finally {
      setIsSkipping(false);
    }
  };

  const isLoading = !data && !isNewConversation(conversation);
  return {
    messages,
    pendingMessages,
    isLoading,
    isBusy,
    isError,
    isFetchingOlder: query.isFetchingPreviousPage,
    isNewestLoaded,
    /** No further messages will come by themselves. */
    isSettled: !isBusy && !isLoading && (!hasNextPage || !catchesUp || isError),
    loadOlder() {
      if (hasPreviousPage && !isBusy && hasOlder(data)) void fetchPreviousPage();
    },
    loadNewer() {
      if (hasNextPage && !isBusy) void fetchNextPage();
    },
    /** Begins anew at a message, or at the newest one, instead of loading all that lies before it. */
    skipTo,
  };
}

/** An empty page at the beginning would end the list when it is fetched again. */
function hasOlder(list?: MessagePages): boolean {
  const [page, param] = [list?.pages[0], list?.pageParams[0]];
  return Boolean(param?.before) || (page?.total ?? 0) > (page?.data?.length ?? 0);
}

/** All pages of a list are fetched again when it shows again. */
function shorten(conversationId: string, isAtEnd: boolean): void {
  const queryKey = chatMessageQueryKeys.list(conversationId);
  if (!isAtEnd) {
    // To remove it would cut off the next log, which may hold it already.
    void appQueryClient.resetQueries({ queryKey });
    return;
  }
  appQueryClient.setQueryData<MessagePages>(
    queryKey,
    (list) =>
      list && { pages: list.pages.slice(-KEPT_PAGES), pageParams: list.pageParams.slice(-KEPT_PAGES) },
  );
}
