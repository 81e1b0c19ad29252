import { ApiNetworkError } from '@/api/errors';
import { type ChatApi, useChatApi } from '../data/ChatApi';
import { deleteMessageInCache, updateMessageInCache } from '../data/cache';
import type { ChatMessage } from '../data/types';
import { getMessageText } from '../format/messages';

/** What its writer may do to a message. Failures are reported and fail. */
export function useMessageActions() {
  const chatApi = useChatApi();
  return {
    async editMessage(message: ChatMessage, text: string): Promise<void> {
      const stored = await chatApi.updateMessage(message, text).catch(async (error) => {
        const current = error instanceof ApiNetworkError && (await findCorrected(chatApi, message, text));
        if (!current) throw error;
        return current;
      });
      updateMessageInCache(stored);
    },
    /** Shows at once; the message comes back when the platform refuses. */
    async deleteMessage(message: ChatMessage): Promise<void> {
      deleteMessageInCache(message);
      await chatApi.deleteMessage(message).then(
        // Once more: what came meanwhile may not have known of it.
        () => deleteMessageInCache(message),
        () => updateMessageInCache(message),
      );
    },
  };
}

/** Only the answer may have been lost, not the correction. */
async function findCorrected(chatApi: ChatApi, { conversationID, id }: ChatMessage, text: string) {
  const current = await chatApi.getMessage(conversationID, id).catch(() => undefined);
  return current && getMessageText(current) === text ? current : undefined;
}
