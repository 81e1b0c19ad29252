import { notifyManager } from '@tanstack/react-query';
import { showBadConnection } from '@/api/call-context';
import { ApiNetworkError } from '@/api/errors';
import { inTurn, isUnanswered } from '@/api/sent';
import { useTexts } from '@/core/adapters';
import { upload } from '../composer/outgoing';
import { type ChatApi, isGone, useChatApi } from '../data/ChatApi';
import {
  addMessageToCache,
  beginMessageList,
  findNewestMessageId,
  refreshMessages,
  removeConversationQueryData,
  setConversationQueryData,
} from '../data/cache';
import type { ChatMessage, Conversation, PendingMessage } from '../data/types';
import { isNewConversation } from '../format/conversations';
import type { ChatTexts } from '../format/people';
import { changePendingMessage, findPendingMessage, recallUnsent, removePendingMessage } from '../unsent';
import { findArrived, keepAnswer } from './findArrived';
import { isWatched, showWayTo } from './unseen';

/**
 * Sends a message that shows already, or sends it again, and answers what the platform has stored; a refused one stays,
 * marked as not sent.
 */
export function useSendMessage() {
  const chatApi = useChatApi();
  const texts = useTexts();
  return (conversation: Conversation, { id, key, status }: PendingMessage) => {
    const isAgain = status === 'rejected';
    if (isAgain) changePendingMessage(conversation, key, { status: 'pending' });
    return inTurn(id, () => send(chatApi, texts, conversation, key, isAgain));
  };
}

async function send(
  chatApi: ChatApi,
  texts: ChatTexts,
  conversation: Conversation,
  key: string,
  isAgain: boolean,
): Promise<ChatMessage | undefined> {
  // Another tab may have sent it just now.
  if (isAgain) recallUnsent();
  let message: ChatMessage | undefined;
  try {
    message = (await findArrived(chatApi, conversation, key)) ?? (await post(chatApi, conversation, key));
  } catch (error) {
    changePendingMessage(conversation, key, { status: 'rejected' });
    if (!isWatched(conversation)) showWayTo(conversation, chatApi, texts);
    // The message says enough of a missing line the first time.
    if (isAgain && error instanceof ApiNetworkError) showBadConnection();
    if (isGone(error) && !isNewConversation(conversation)) void checkConversation(chatApi, conversation);
  }
  if (!message) return undefined;
  keepAnswer(conversation, message, key);
  const isFirst = isNewConversation(conversation);
  if (isFirst) beginMessageList(message);
  else showStored(conversation, message, key);
  const current = await chatApi.getConversation(message.conversationID).catch(() => null);
  if (current) setConversationQueryData(current);
  // A draft shows its pending message until the conversation that it has become is there.
  if (isFirst) {
    showStored(conversation, message, key);
    // The colleague may have begun it at the same moment.
    notifyManager.schedule(() => void refreshMessages(message.conversationID));
  }
  return message;
}

/** Uploads and sends what is still there to be sent. */
async function post(
  chatApi: ChatApi,
  conversation: Conversation,
  key: string,
): Promise<ChatMessage | undefined> {
  const known = findPendingMessage(conversation, key);
  if (!known) return undefined;
  const body = await upload(chatApi, known.outgoing, (unusableFile) =>
    changePendingMessage(conversation, key, { unusableFile }),
  );
  // The log may have found it meanwhile.
  if (!findPendingMessage(conversation, key)) return undefined;
  const sent = known.sent ?? { at: Date.now(), after: findNewestMessageId(conversation) };
  changePendingMessage(conversation, key, { sent });
  try {
    return await chatApi.sendMessage(conversation, body);
  } catch (error) {
    if (isUnanswered(error)) {
      const arrived = await findArrived(chatApi, conversation, key).catch(() => undefined);
      // The log may have been faster.
      if (arrived || !findPendingMessage(conversation, key)) return arrived;
    } else changePendingMessage(conversation, key, { sent: known.sent });
    if (isWatched(conversation)) chatApi.tell(error);
    throw error;
  }
}

/** Somebody may have deleted it, or have taken the writer out of the group. */
async function checkConversation(chatApi: ChatApi, conversation: Conversation): Promise<void> {
  const current = await chatApi.getConversation(conversation.id).catch(() => undefined);
  if (current === null) removeConversationQueryData(conversation);
}

function showStored(conversation: Conversation, message: ChatMessage, key: string): void {
  addMessageToCache(message);
  // Once the screens have heard of the lists: otherwise it would be gone for a moment.
  notifyManager.schedule(() => removePendingMessage(conversation, key));
}
