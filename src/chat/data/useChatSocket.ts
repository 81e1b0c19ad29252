import { useEffect, useState } from 'react';
import { FlagMgr } from '@/core/flags';
import type { ChatApi } from './ChatApi';
import {
  addMessageToCache,
  changeMessageInCache,
  refreshChat,
  setConversationQueryData,
  updateConversationQueryData,
  updateMessageInCache,
  updateReadReceipt,
} from './cache';
import { openChatSocket } from './socket';
import {
  type ChatMessage,
  type Conversation,
  type ReactionCount,
  type ReadReceipt,
  toDeletedMessage,
} from './types';

/** What the platform pushes, by the type of its frames. The socket itself answers the others. */
interface Frames {
  message: ChatMessage;
  messageUpdate: ChatMessage;
  readReceipt: ReadReceipt;
  reactionsUpdate: { messageId: string; conversationId: string; reactionCounts: ReactionCount[] };
}

type Handlers = { [Type in keyof Frames]: (data: Frames[Type], chatApi: ChatApi) => void };

const handlers: Handlers = {
  async message(message, chatApi) {
    // An own message still shows as one on its way: the answer to its request takes its place.
    if (message.senderID === chatApi.userId) await chatApi.whenSent();
    addMessageToCache(message);
    refresh(chatApi, message.conversationID, setConversationQueryData);
  },
  messageUpdate: (message) => updateMessageInCache('parts' in message ? message : toDeletedMessage(message)),
  readReceipt: updateReadReceipt,
  reactionsUpdate({ messageId, conversationId, reactionCounts }, chatApi) {
    changeMessageInCache(conversationId, messageId, () => ({ reactionCounts }));
    refresh(chatApi, conversationId, updateConversationQueryData);
  },
};

/** Failures are reported, and the next push asks again. */
const refresh = (chatApi: ChatApi, id: string, write: (conversation: Conversation) => void): void =>
  void chatApi.getConversation(id).then(
    (conversation) => conversation && write(conversation),
    () => {},
  );

/** Follows what others do while the chat is open. Answers whether it does: if not, the lists poll (`queries`). */
export function useChatSocket(chatApi: ChatApi): boolean {
  const isWanted = FlagMgr.has('preview_chat_websockets');
  const [isActive, setIsActive] = useState(false);
  useEffect(() => {
    if (!isWanted) return;
    const close = openChatSocket({
      getUrl: () => chatApi.webSocketsUrl(),
      installationId: chatApi.installationId,
      onFrame: (type, data) => handlers[type as keyof Frames]?.(data as never, chatApi),
      onActiveChange(isNowActive) {
        setIsActive(isNowActive);
        if (isNowActive) refreshChat();
      },
    });
    return () => {
      close();
      setIsActive(false);
    };
  }, [chatApi, isWanted]);
  return isActive;
}
