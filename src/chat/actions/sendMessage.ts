import { notifyManager } from '@tanstack/react-query';
import { useCallback } from 'react';
import { ApiNetworkError } from '@/api/errors';
import type { FileHandle } from '@/native/files';
import { type ChatApi, useChatApi } from '../data/ChatApi';
import {
  addMessageToCache,
  beginMessageList,
  refreshMessages,
  setConversationQueryData,
} from '../data/cache';
import type { ChatMessage, Conversation, MessageBody } from '../data/types';
import { isNewConversation } from '../format/conversations';
import { type RecordingData, voiceRecordingToFile } from '../recorder/recorder';
import { keepMessageKey, messageRejected, movePendingMessageToPersisted } from '../store';

export interface AttachmentHandle {
  file: FileHandle;
  /** Empty when the file has none. */
  previewUri: string;
}

/** What somebody has written, before it is uploaded. */
export interface OutgoingMessage {
  message?: string;
  attachments?: AttachmentHandle[];
  replyingToMessageId?: string;
  voiceRecordingData?: RecordingData;
}

type Send = (
  conversation: Conversation,
  /** Of the pending message, which already shows. */
  key: string,
  outgoing: OutgoingMessage,
) => Promise<ChatMessage | undefined>;

/** Sends a message and answers what the platform has stored; a refused one stays, marked as not sent. */
export function useSendMessage(): Send {
  const chatApi = useChatApi();
  return useCallback((...message) => send(chatApi, ...message), [chatApi]);
}

async function send(
  chatApi: ChatApi,
  conversation: Conversation,
  key: string,
  outgoing: OutgoingMessage,
): Promise<ChatMessage | undefined> {
  let message: ChatMessage;
  try {
    message = await chatApi.sendMessage(conversation, await upload(chatApi, outgoing));
  } catch (error) {
    // The error hook has told the user why.
    messageRejected(conversation, key, error instanceof ApiNetworkError);
    return undefined;
  }
  keepMessageKey(message, key);
  const isFirst = isNewConversation(conversation);
  if (isFirst) beginMessageList(message);
  else settle(conversation, message, key);
  const current = await chatApi.getConversation(message.conversationID).catch(() => null);
  if (current) setConversationQueryData(current);
  // A draft shows its pending message until the conversation that it has become is there.
  if (isFirst) {
    settle(conversation, message, key);
    // The colleague may have begun it at the same moment.
    notifyManager.schedule(() => void refreshMessages(message.conversationID));
  }
  return message;
}

function settle(conversation: Conversation, message: ChatMessage, key: string): void {
  addMessageToCache(message);
  // Once the screens have heard of the lists: otherwise it would be gone for a moment.
  notifyManager.schedule(() => movePendingMessageToPersisted(conversation, key));
}

/** Files that came through when a later one of their message did not: the next try goes on after them. */
const arrived = new WeakMap<FileHandle, string>();

/** One file after the other, so that they keep their order. */
async function upload(chatApi: ChatApi, outgoing: OutgoingMessage): Promise<MessageBody> {
  const { message, attachments = [], replyingToMessageId, voiceRecordingData } = outgoing;
  const attachmentIds: string[] = [];
  for (const { file } of attachments) {
    const id = arrived.get(file) ?? (await chatApi.uploadAttachment(file)).id;
    arrived.set(file, id);
    attachmentIds.push(id);
  }
  for (const { file } of attachments) arrived.delete(file);
  const voice = voiceRecordingData && voiceRecordingToFile(voiceRecordingData);
  return {
    ...(message && { message }),
    ...(attachmentIds.length > 0 && { attachmentIds }),
    ...(replyingToMessageId && { replyingToMessageId }),
    ...(voice && { voiceMessageId: (await chatApi.uploadAttachment(voice)).id }),
  };
}
