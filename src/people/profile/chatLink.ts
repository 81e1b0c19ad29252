import { queryOptions } from '@tanstack/react-query';
import { api } from '@/api/legacy/client';
import { segment } from '@/api/path';
import { RestApiBase } from '@/api/service/rest-api-base';
import { AuthMgr } from '@/auth/session/AuthMgr';
import type { User } from '@/auth/session/types';
import { FlagMgr } from '@/core/flags';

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
    queryFn: async ({ signal }) => {
      const { data } = await api.getPluginInstallations<{ data?: Array<{ id: string }> }>('chat');
      if (!data?.[0]) return null;
      const participant = await new ChatParticipantsApi().getParticipant(data[0].id, id, signal);
      return participant.conversationLink ?? null;
    },
    enabled: status === 'activated' && FlagMgr.has('CHAT') && AuthMgr.hasPlugin('chat') !== false,
    retry: false,
  });
