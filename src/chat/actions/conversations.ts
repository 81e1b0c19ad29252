/*
 * Gives components the actions on a conversation, each of which calls the platform first and then
 * brings the cache, the lists and the navigation into line before it reports success. Nothing is
 * changed ahead of the answer, so a failed call needs no undoing. All actions pass through
 * `unlessGone`, which treats a conversation that the platform no longer knows as removed and
 * passes other errors on to the caller.
 */
import { useTexts } from '@/core/adapters';
import { forgetConversation, useChatNavigation } from '../ChatRouter';
import { isGone, useChatApi } from '../data/ChatApi';
import {
  refreshConversationLists,
  refreshParticipants,
  removeConversationQueryData,
  updateConversationQueryData,
} from '../data/cache';
import type { Conversation } from '../data/types';
import { getConversationTitle } from '../format/conversations';
import { forgetUnsent } from '../unsent';
import { showSuccess } from './showSuccess';

/**
 * Derived from the hook, so an action added there appears here by itself.
 */
export type ConversationActions = ReturnType<typeof useConversationActions>;

/** What one can do to a conversation, wherever it is offered. Failures are reported and fail. */
export function useConversationActions() {
  const chatApi = useChatApi();
  const texts = useTexts();
  const { close } = useChatNavigation();
  const title = (conversation: Conversation) => getConversationTitle(conversation, texts);
  const changeArchive = async (conversation: Conversation, archived: boolean) => {
    const { id, type } = conversation;
    const status = await (archived ? chatApi.archiveConversation(id) : chatApi.unarchiveConversation(id));
    // The status from the answer goes into the cache at once. The lists are fetched again without
    // waiting, so the success message is not held up.
    updateConversationQueryData(conversation, { status });
    void refreshConversationLists();
    showSuccess(
      texts.get(`conversation.${archived ? 'archive' : 'unarchive'}.${type}.growl`, title(conversation)),
    );
  };
  // Marks the id so that Back skips its entries, drops the cached data, then fetches the lists
  // again.
  const forget = (conversation: Conversation) => {
    forgetConversation(conversation);
    removeConversationQueryData(conversation);
    void refreshConversationLists();
  };
  /** What the platform no longer knows leaves the lists; its answer has been reported. */
  const unlessGone = (act: (conversation: Conversation) => Promise<void>) => (conversation: Conversation) =>
    act(conversation).catch((error) => {
      // A swallowed error makes the action resolve, but without a success message, because the
      // rest of the action was skipped.
      if (!isGone(error)) throw error;
      // Leaves the open conversation before its data is removed, so the screen does not lose the
      // data while it still shows it. When another conversation is open, `close` does nothing.
      close(conversation);
      forget(conversation);
    });
  return {
    mute: unlessGone(async (conversation) => {
      const status = await chatApi.muteConversation(conversation.id);
      updateConversationQueryData(conversation, { status });
      // A group with a missing or empty title gets the general word for a group.
      const name =
        conversation.type === 'group'
          ? conversation.meta?.title || texts.get('conversation.group')
          : title(conversation);
      showSuccess(texts.get(`conversation.mute.${conversation.type}.growl`, name));
    }),
    unmute: unlessGone(async (conversation) => {
      const status = await chatApi.unmuteConversation(conversation.id);
      updateConversationQueryData(conversation, { status });
      showSuccess(texts.get(`conversation.unmute.${conversation.type}.growl`, title(conversation)));
    }),
    archive: unlessGone((conversation) => changeArchive(conversation, true)),
    restore: unlessGone((conversation) => changeArchive(conversation, false)),
    leave: unlessGone(async (conversation) => {
      await chatApi.leaveConversation(conversation.id);
      close(conversation);
      // Leaving does not always end the participation, so the platform is asked again. The
      // conversation has been closed by then in either case.
      const remaining = await chatApi.getConversation(conversation.id);
      if (remaining) {
        // One still takes part through a user group, and cannot leave again.
        updateConversationQueryData(remaining);
        void refreshParticipants(conversation.id);
        showSuccess(texts.get('conversation.leave.partially.group.growl'));
        return;
      }
      forget(conversation);
      // The title is built from the conversation passed in, so it is still available after the
      // cached data is gone.
      showSuccess(texts.get('conversation.leave.completely.group.growl', title(conversation)));
    }),
    async deleteConversation(conversation: Conversation): Promise<void> {
      await unlessGone(async () => {
        await chatApi.deleteConversation(conversation.id);
        close(conversation);
        forget(conversation);
        showSuccess(texts.get(`conversation.delete.${conversation.type}.growl`, title(conversation)));
      })(conversation);
      // Runs after a deletion and also when the conversation turned out to be gone, since
      // `unlessGone` resolves for both. Any other failure throws before this line, and the unsent
      // messages stay. `leave` does not discard them.
      forgetUnsent(conversation);
    },
  };
}
