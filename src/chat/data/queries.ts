import { infiniteQueryOptions, queryOptions, useQuery } from '@tanstack/react-query';
import { appQueryClient } from '@/api/query/client';
import { getDirectPartnerId, isNewConversation } from '../format/conversations';
import { type ChatApi, type ConversationListParams, isGone, useChatApi } from './ChatApi';
import { type MessagePageParam, newerThan, olderThan, PAGE_SIZE } from './pages';
import type { Conversation } from './types';

export const conversationQueryKeys = {
  lists: ['conversation', 'list'] as const,
  list: (archived: boolean) => ['conversation', 'list', archived ? 'archived' : 'nonarchived'] as const,
  conversation: (id?: string) => [['conversation', 'detail'], 'conversation', id] as const,
  direct: (userId?: string) => [['conversation', 'detail'], 'direct', userId] as const,
};
export const participantQueryKeys = {
  list: (conversationId: string) => ['participant', 'list', conversationId] as const,
};
export const chatMessageQueryKeys = {
  lists: ['chatMessage', 'list'] as const,
  list: (conversationId: string) => ['chatMessage', 'list', conversationId] as const,
  message: (id: string) => ['messages', id] as const,
};
export const readReceiptQueryKey = (conversationId: string) => ['read-receipts', conversationId] as const;

const SECOND = 1000;
/** In seconds. */
const POLL = { baseInterval: 5, baseAttempts: 10, limitInterval: 30 };
const RETRY_INTERVAL = 5 * SECOND;

/** The longer a list is looked at, the more rarely it is asked for, in ms. */
export function pollingInterval(pollingAttempts: number): number {
  const { baseInterval, baseAttempts, limitInterval } = POLL;
  const steps = Math.max(pollingAttempts - baseAttempts + 1, 0);
  return Math.min(baseInterval * (1 + steps), limitInterval) * SECOND;
}

/** What could not be loaded is asked for again, until the platform or the line is back. */
export const whileFailing = ({ state }: { state: { status: string } }): number | false =>
  state.status === 'error' && RETRY_INTERVAL;

/** For what is in sight: without the socket nobody tells of changes. */
const whileWatched = (poll: boolean) => (poll ? POLL.baseInterval * SECOND : whileFailing);

/** The inbox or the archive, with what changed last at the top. */
export const conversationListQuery = (chatApi: ChatApi, archived: boolean, poll: boolean) =>
  infiniteQueryOptions({
    queryKey: conversationQueryKeys.list(archived),
    initialPageParam: { limit: PAGE_SIZE, archived } as ConversationListParams,
    async queryFn({ pageParam, signal }) {
      const page = await chatApi.getConversations(pageParam, signal);
      for (const conversation of page.data ?? []) if (conversation) keepConversation(conversation);
      return page;
    },
    getNextPageParam({ data = [] }): ConversationListParams | undefined {
      const last = data.at(-1);
      if (!last?.lastChangeAt) return undefined;
      return { limit: PAGE_SIZE, archived, before: new Date(last.lastChangeAt).toISOString() };
    },
    select: ({ pages }) => pages.flatMap(({ data }) => data ?? []).filter(Boolean),
    refetchInterval: (query) => (poll ? pollingInterval(query.state.dataUpdateCount) : whileFailing(query)),
    refetchOnMount: 'always',
  });

/** Where screens look for a single conversation: by its partner or, groups, by its own id. */
export function keepConversation(conversation: Conversation): void {
  const { id, type, partner } = conversation;
  const byId = conversationQueryKeys.conversation(id);
  if (type === 'direct' && partner) {
    appQueryClient.setQueryData(conversationQueryKeys.direct(partner.id), conversation);
    // Links may name it by its own id, too.
    if (!appQueryClient.getQueryData(byId)) return;
  }
  appQueryClient.setQueryData(byId, conversation);
}

/** Null when the platform knows none. */
export const conversationQuery = (chatApi: ChatApi, id?: string) =>
  queryOptions({
    queryKey: conversationQueryKeys.conversation(id),
    queryFn: ({ signal }) => chatApi.getConversation(id ?? '', signal),
    enabled: Boolean(id),
    refetchInterval: whileFailing,
  });

export const directConversationQuery = (chatApi: ChatApi, userId?: string) =>
  queryOptions({
    queryKey: conversationQueryKeys.direct(userId),
    queryFn: ({ signal }) => chatApi.getDirectConversation(userId ?? '', signal),
    enabled: Boolean(userId),
    refetchInterval: whileFailing,
  });

export const participantsQuery = (chatApi: ChatApi, conversationId = '') =>
  queryOptions({
    queryKey: participantQueryKeys.list(conversationId),
    queryFn: async ({ signal }) => {
      const options = { offset: 0, allParticipants: true, signal };
      const list = await chatApi.getParticipants(conversationId, options).catch((error) => {
        if (isGone(error)) refreshConversation(conversationId);
        throw error;
      });
      return list.data ?? [];
    },
    enabled: Boolean(conversationId),
    refetchInterval: whileFailing,
  });

/** One may have been taken out of the group: its screens and the inbox learn of it. */
function refreshConversation(id: string): void {
  for (const queryKey of [conversationQueryKeys.conversation(id), conversationQueryKeys.lists])
    void appQueryClient.invalidateQueries({ queryKey });
}

/**
 * The messages around the oldest unread one, or up to the last one. The "previous" page holds older messages, the
 * "next" one newer ones. An empty page is an end: only fetching it again shows whether it still is.
 */
export function messageListQuery(chatApi: ChatApi, conversation: Conversation, poll: boolean) {
  const { id, status, lastMessage } = conversation;
  const anchor = status?.oldestUnreadMessageId || lastMessage?.id;
  return infiniteQueryOptions({
    queryKey: chatMessageQueryKeys.list(id),
    initialPageParam: {
      after: anchor,
      limit: PAGE_SIZE,
      inclusive: true,
      isLatest: anchor === lastMessage?.id,
    } as MessagePageParam,
    queryFn: ({ pageParam: { isLatest, ...params }, signal }) => chatApi.getMessages(id, params, signal),
    getPreviousPageParam({ data = [], total }, _pages, param): MessagePageParam | undefined {
      const oldest = data.at(-1);
      const isFirst = param.after !== undefined && total <= PAGE_SIZE;
      return !oldest || isFirst || oldest.id === param.after ? undefined : olderThan(oldest.id);
    },
    getNextPageParam({ data = [], total }, _pages, param): MessagePageParam | undefined {
      const [newest] = data;
      // Nothing older was left: what follows begins with the message that was known.
      if (!newest && param.after && !param.inclusive) return { ...newerThan(param.after), inclusive: true };
      const isLast = param.before !== undefined && total <= PAGE_SIZE;
      return !newest || isLast || newest.id === param.before ? undefined : newerThan(newest.id);
    },
    enabled: !isNewConversation(conversation),
    refetchInterval: whileWatched(poll),
    refetchOnMount: 'always',
  });
}

/** One message, such as the one that a reply quotes. */
export const useMessageQuery = ({
  conversationId,
  messageId,
}: {
  conversationId: string;
  messageId: string;
}) => {
  const chatApi = useChatApi();
  return useQuery({
    queryKey: chatMessageQueryKeys.message(messageId),
    queryFn: ({ signal }) => chatApi.getMessage(conversationId, messageId, signal),
  });
};

/** The messages that the partner has read last. Groups do not tell. */
export const readReceiptsQuery = (chatApi: ChatApi, conversation: Conversation, poll: boolean) =>
  queryOptions({
    queryKey: readReceiptQueryKey(conversation.id),
    queryFn: ({ signal }) => chatApi.getReadReceipts(conversation.id, signal),
    enabled: Boolean(getDirectPartnerId(conversation, chatApi.userId)) && !isNewConversation(conversation),
    select: (receipts) => receipts.map(({ messageId }) => messageId),
    refetchInterval: whileWatched(poll),
  });
