import { queryOptions } from '@tanstack/react-query';
import { api } from '@/api/legacy/client';
import { AuthMgr } from '@/auth/session/AuthMgr';
import { FlagMgr } from '@/core/flags';

export interface ChatInstallation {
  id: string;
  /** Whether the company has read receipts at all. */
  readReceiptsEnabled?: boolean;
}

/** How a person takes part in a chat: the settings change what the chat shows. */
export const participantSettingsQueryKey = (...installationId: string[]) =>
  ['chat/participant-settings', ...installationId] as const;

export const hasChat = (): boolean => FlagMgr.has('CHAT') && AuthMgr.hasPlugin('chat') !== false;

/** The company's chat; null where there is none. */
export const chatInstallationQuery = queryOptions({
  queryKey: ['chat', 'installations'],
  queryFn: async () => {
    const { data } = await api.getPluginInstallations<{ data?: ChatInstallation[] }>('chat');
    return data?.[0] ?? null;
  },
});
