import { useMemo } from 'react';
import { useTexts } from '@/core/adapters';
import type { RuntimeFormData } from '@/native/files';
import { useChatApi } from '../data/ChatApi';
import { updateConversationQueryData } from '../data/cache';
import type { ChatParticipant, Conversation, ConversationMeta } from '../data/types';
import { getConversationTitle } from '../format/conversations';
import { useSuccessNotice } from './useSuccessNotice';

/** Who leads a group, and what they can change about it. */
export function useGroupAdministration(conversation: Conversation) {
  const chatApi = useChatApi();
  const texts = useTexts();
  const tell = useSuccessNotice();
  return useMemo(() => {
    const { id, adminIDs = [] } = conversation;
    const save = (meta: ConversationMeta, text: string) => {
      updateConversationQueryData(conversation, { meta });
      tell(text);
    };
    const isUserAdmin = (userId: string) => adminIDs.includes(userId);
    const isLoggedInUserAdmin = isUserAdmin(chatApi.userId);
    return {
      isUserAdmin,
      isLoggedInUserAdmin,
      isUserLoneAdmin: isLoggedInUserAdmin && adminIDs.length === 1,
      /** Admins see it by what they may do to the others. */
      isParticipantAdmin(participant: ChatParticipant): boolean {
        const isOther = participant.id !== chatApi.userId;
        if (isOther && isLoggedInUserAdmin) return participant.rights?.includes('DEMOTE') ?? false;
        return isUserAdmin(participant.id);
      },
      async updateGroupTitle(title: string): Promise<void> {
        if (!title) return;
        const meta = await chatApi.updateConversationTitle(id, title);
        save(meta, texts.get('conversation.group.name.saved', meta.title));
      },
      async updateGroupImage(body: RuntimeFormData, signal?: AbortSignal): Promise<void> {
        const image = await chatApi.uploadImage(body, signal);
        const meta = await chatApi.updateConversationImage(id, image);
        save(meta, texts.get('conversation.group.image.saved', getConversationTitle(conversation, texts)));
      },
    };
  }, [conversation, chatApi, texts, tell]);
}
