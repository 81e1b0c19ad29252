/*
 * Tells who leads a group and carries out what an admin may change: title, picture, admin rights
 * and participants. Every change waits for the platform before it touches the cache or shows a
 * notice, so a refused call leaves both as they were and fails for the caller. Title and picture
 * go through `save`, which puts the returned meta into the cached conversation; changes to people
 * end in `refresh`, which has the lists and the participants loaded anew.
 */
import { useTexts } from '@/core/adapters';
import type { RuntimeFormData } from '@/native/files';
import { useChatApi } from '../data/ChatApi';
import { refreshConversationLists, refreshParticipants, updateConversationQueryData } from '../data/cache';
import type { ChatParticipant, ChatUser, Conversation, ConversationMeta } from '../data/types';
import { getConversationTitle } from '../format/conversations';
import { getDisplayName, getUserGroupName, isUserEntity } from '../format/people';
import { showSuccess } from './showSuccess';

/** Who leads a group, and what they can change about it and its people. Failures are reported and fail. */
export function useGroupAdministration(conversation: Conversation) {
  const chatApi = useChatApi();
  const texts = useTexts();
  // A conversation that names no admins counts as having none, so `isUserAdmin` is false for
  // everybody.
  const { id, adminIDs = [] } = conversation;
  const save = (meta: ConversationMeta, text: string) => {
    updateConversationQueryData(conversation, { meta });
    showSuccess(text);
  };
  const refresh = async (text: string) => {
    showSuccess(text);
    // Not awaited: the caller waits for the participants only, and a slow list does not hold it
    // up.
    void refreshConversationLists();
    await refreshParticipants(id);
  };
  const groupTitle = getConversationTitle(conversation, texts);
  const isUserAdmin = (userId: string) => adminIDs.includes(userId);
  const isLoggedInUserAdmin = isUserAdmin(chatApi.userId);
  return {
    isUserAdmin,
    isLoggedInUserAdmin,
    isUserLoneAdmin: isLoggedInUserAdmin && adminIDs.length === 1,
    /** Admins see it by what they may do to the others. */
    isParticipantAdmin(participant: ChatParticipant): boolean {
      // When an admin looks at somebody else, the right to demote decides and `adminIDs` is not
      // asked; missing rights mean no admin. For oneself, and for viewers who are no admins,
      // `adminIDs` decides.
      const isOther = participant.id !== chatApi.userId;
      if (isOther && isLoggedInUserAdmin) return participant.rights?.includes('DEMOTE') ?? false;
      return isUserAdmin(participant.id);
    },
    async updateGroupTitle(title: string): Promise<void> {
      // An empty title ends here without a call or a notice, and the promise still resolves.
      if (!title) return;
      const meta = await chatApi.updateConversationTitle(id, title);
      // Names the title that the platform answered with, which need not be the one typed.
      save(meta, texts.get('conversation.group.name.saved', meta.title));
    },
    async updateGroupImage(body: RuntimeFormData, signal?: AbortSignal): Promise<void> {
      // The signal reaches the upload only; once the picture is stored, aborting no longer keeps
      // it from being set.
      const image = await chatApi.uploadImage(body, signal);
      const meta = await chatApi.updateConversationImage(id, image);
      save(meta, texts.get('conversation.group.image.saved', groupTitle));
    },
    async grantAdminRights(user: ChatUser): Promise<void> {
      await chatApi.grantAdminRights(id, user.id);
      // A new array, so that the list of the conversation at hand stays unchanged: ['a'] and user
      // 'b' give ['a', 'b'].
      updateConversationQueryData(conversation, { adminIDs: [...adminIDs, user.id] });
      const name = getDisplayName(user, texts);
      await refresh(texts.get('conversation.participant.grant.admin.growl', name, groupTitle));
    },
    async revokeAdminRights(user: ChatUser): Promise<void> {
      await chatApi.revokeAdminRights(id, user.id);
      updateConversationQueryData(conversation, {
        adminIDs: adminIDs.filter((adminId) => adminId !== user.id),
      });
      const name = getDisplayName(user, texts);
      await refresh(texts.get('conversation.participant.revoke.admin.growl', name, groupTitle));
    },
    async removeParticipant(participant: ChatParticipant): Promise<void> {
      await chatApi.removeParticipant(id, participant.id);
      // A participant may also be a user group, whose name is made differently.
      const name = isUserEntity(participant)
        ? getDisplayName(participant, texts)
        : getUserGroupName(participant, texts);
      await refresh(texts.get('conversation.participant.remove.growl', name));
    },
  };
}
