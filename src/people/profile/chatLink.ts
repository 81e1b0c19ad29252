/*
 * Finds the path of the direct conversation with a person in two steps: first the chat
 * installation, then that person as its participant. Requests start only for activated users where
 * hasChat() holds, and a failure is not retried.
 */
import { queryOptions } from '@tanstack/react-query';
import { segment } from '@/api/path';
import { RestApiBase } from '@/api/service/rest-api-base';
import type { User } from '@/auth/session/types';
import { chatInstallationQuery, hasChat } from '../chatInstallation';

class ChatParticipantsApi extends RestApiBase {
  constructor() {
    super({ pathPrefix: '/api/chat' });
  }

  getParticipant(installationId: string, userId: string, signal?: AbortSignal) {
    return this.get<{ conversationLink?: string }>({
      endpoint: `/${segment(installationId)}/participants/user/${segment(userId)}`,
      signal,
      disableDefaultErrorHandling: true,
    });
  }
}

/** The path of the conversation with somebody; null where there is no chat. */
export const chatLinkQuery = ({ id, status }: User) =>
  queryOptions({
    queryKey: ['chat', 'conversation', id],
    // The installation goes through the query client, so its cached result can serve several
    // people. A missing installation or link becomes null, because undefined is not valid query
    // data.
    queryFn: async ({ signal, client }) => {
      const chat = await client.fetchQuery(chatInstallationQuery);
      if (!chat) return null;
      const participant = await new ChatParticipantsApi().getParticipant(chat.id, id, signal);
      return participant.conversationLink ?? null;
    },
    enabled: status === 'activated' && hasChat(),
    retry: false,
  });
