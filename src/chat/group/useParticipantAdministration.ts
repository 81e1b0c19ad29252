/*
 * Carries out changes to a group's participants and admins, and brings the cached data into line.
 * Each method waits for the request first, so a rejected one leaves the method before the cache is
 * written or success is announced. Granting and revoking then write the new admin list at once,
 * ahead of the refresh.
 */
import { useMemo } from 'react';
import { useTexts } from '@/core/adapters';
import { useSuccessNotice } from '../actions/useSuccessNotice';
import { useChatApi } from '../data/ChatApi';
import { refreshConversationLists, refreshParticipants, updateConversationQueryData } from '../data/cache';
import type { ChatParticipant, ChatUser, Conversation } from '../data/types';
import { getConversationTitle } from '../format/conversations';
import { getDisplayName, getUserGroupName, isUserEntity } from '../format/people';

/** What admins change about who takes part in a group. Failures are reported and fail. */
export function useParticipantAdministration(conversation: Conversation) {
  const chatApi = useChatApi();
  const texts = useTexts();
  const tell = useSuccessNotice();
  return useMemo(() => {
    // A missing list counts as empty: granting then writes a list with just the new admin.
    const { id, adminIDs = [] } = conversation;
    // The conversation lists are refreshed in passing, but the participants are waited for, so a
    // caller's promise settles only after their refresh.
    const refresh = async (text: string) => {
      tell(text);
      void refreshConversationLists();
      await refreshParticipants(id);
    };
    const title = getConversationTitle(conversation, texts);
    return {
      async grantAdminRights(user: ChatUser): Promise<void> {
        await chatApi.grantAdminRights(id, user.id);
        updateConversationQueryData(conversation, { adminIDs: [...adminIDs, user.id] });
        const name = getDisplayName(user, texts);
        await refresh(texts.get('conversation.participant.grant.admin.growl', name, title));
      },
      async revokeAdminRights(user: ChatUser): Promise<void> {
        await chatApi.revokeAdminRights(id, user.id);
        // With admins a and b, revoking b writes a list with only a.
        updateConversationQueryData(conversation, {
          adminIDs: adminIDs.filter((adminId) => adminId !== user.id),
        });
        const name = getDisplayName(user, texts);
        await refresh(texts.get('conversation.participant.revoke.admin.growl', name, title));
      },
      // Accepts user groups as well as people, which take their names from different helpers.
      async removeParticipant(participant: ChatParticipant): Promise<void> {
        await chatApi.removeParticipant(id, participant.id);
        const name = isUserEntity(participant)
          ? getDisplayName(participant, texts)
          : getUserGroupName(participant, texts);
        await refresh(texts.get('conversation.participant.remove.growl', name));
      },
    };
  }, [conversation, chatApi, texts, tell]);
}
