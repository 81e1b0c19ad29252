import { useChatApi } from '../data/ChatApi';
import { deleteMessageInCache, updateMessageInCache } from '../data/cache';
import type { ChatMessage } from '../data/types';

/** What its writer may do to a message. Failures are reported and fail. */
export function useMessageActions() {
  const chatApi = useChatApi();
  return {
    async editMessage(message: ChatMessage, text: string): Promise<void> {
      updateMessageInCache(await chatApi.updateMessage(message, text));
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
