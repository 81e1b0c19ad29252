import { useQuery } from '@tanstack/react-query';
import { useMemo } from 'react';
import { userQueryKeys } from '@/api/query/users';
import { useChatNavigation } from './ChatRouter';
import { type ChatApi, useChatApi } from './data/ChatApi';
import { conversationQuery, directConversationQuery } from './data/queries';
import { type ChatUser, type Conversation, NEW_CONVERSATION_ID } from './data/types';
import { getFullName } from './format/people';

/** The conversation that is open: nothing while it is loading, null when there is none. */
export function useRouteConversation(): Conversation | null | undefined {
  const chatApi = useChatApi();
  const { kind, id } = useChatNavigation().route;
  const userId = kind === 'direct' && id !== NEW_CONVERSATION_ID ? id : undefined;
  const byId = useQuery(conversationQuery(chatApi, kind === 'conversation' ? id : undefined));
  const direct = useQuery(directConversationQuery(chatApi, userId));
  const user = useQuery({
    queryKey: userQueryKeys.user(userId),
    queryFn: ({ signal }) => chatApi.getUser(userId ?? '', signal),
    enabled: Boolean(userId) && direct.data === null,
  });
  const draft = useMemo(() => user.data && draftConversation(user.data, chatApi), [user.data, chatApi]);
  // It is asked for again for as long as that fails.
  if (kind === 'conversation') return byId.data;
  // What cannot be loaded was reported.
  if ([direct, user].some(({ isLoadingError }) => isLoadingError)) return null;
  if (!userId) return null;
  return direct.data === null ? draft : direct.data;
}

/** Stands for a conversation until its first message is sent. */
function draftConversation(user: ChatUser, { userId }: ChatApi): Conversation {
  const { id, firstName, lastName, status, chatOptOut, avatar } = user;
  return {
    id: NEW_CONVERSATION_ID,
    type: 'direct',
    partner: { id, entityType: 'user', firstName, lastName, status, chatOptOut, avatar },
    participantIDs: [id, userId],
    meta: { title: getFullName(user, '') || undefined },
    lastChangeAt: Date.now(),
    status: { archived: false, muted: false },
  };
}
