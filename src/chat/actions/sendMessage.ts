import { notifyManager } from '@tanstack/react-query';
import { showBadConnection } from '@/api/call-context';
import { ApiNetworkError } from '@/api/errors';
import { isStoredSince } from '@/api/storedRecord';
import type { FileHandle } from '@/native/files';
import { type ChatApi, isGone, isRefused, useChatApi } from '../data/ChatApi';
import {
  addMessageToCache,
  beginMessageList,
  refreshMessages,
  removeConversationQueryData,
  setConversationQueryData,
} from '../data/cache';
import { PAGE_SIZE } from '../data/pages';
import type { ChatMessage, Conversation, MessageBody, PendingMessage } from '../data/types';
import { isNewConversation } from '../format/conversations';
import { getMessageText, isAttachmentPart } from '../format/messages';
import { type RecordingData, voiceRecordingToFile } from '../recorder/recorder';
import { changePendingMessage, keepMessageKey, messageKey, removePendingMessage } from '../unsent';

export interface AttachmentHandle {
  /** Under which `keptFiles` has it. */
  id: string;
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
  /** It already shows. One that could not be sent before is "rejected". */
  pending: PendingMessage,
) => Promise<ChatMessage | undefined>;

/** Sends a message and answers what the platform has stored; a refused one stays, marked as not sent. */
export function useSendMessage(): Send {
  const chatApi = useChatApi();
  return (...message) => send(chatApi, ...message);
}

async function send(
  chatApi: ChatApi,
  ...[conversation, pending]: Parameters<Send>
): Promise<ChatMessage | undefined> {
  const { key, outgoing, status, mayHaveArrived } = pending;
  const find = () => findArrived(chatApi, conversation, pending);
  let message: ChatMessage;
  try {
    const arrived = mayHaveArrived && (await find());
    message = arrived || (await chatApi.sendMessage(conversation, await upload(chatApi, outgoing), find));
  } catch (error) {
    // The error hook has told the user why, except for a missing line: then the message says enough the first time.
    const isOffline = error instanceof ApiNetworkError;
    if (status === 'rejected' && isOffline) void showBadConnection();
    changePendingMessage(conversation, key, {
      status: 'rejected',
      mayHaveArrived: !isRefused(error) || mayHaveArrived,
    });
    if (isGone(error) && !isNewConversation(conversation)) void checkConversation(chatApi, conversation);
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

/** What was sent into a dead spot may have been stored all the same: nobody shall get it twice. */
async function findArrived(chatApi: ChatApi, conversation: Conversation, lost: PendingMessage) {
  const { id, partner } = conversation;
  const isDraft = isNewConversation(conversation) && partner;
  const current = await (isDraft ? chatApi.getDirectConversation(partner.id) : chatApi.getConversation(id));
  const after = current?.lastMessage?.id;
  if (!after) return undefined;
  const { data = [] } = await chatApi.getMessages(current.id, { after, limit: PAGE_SIZE, inclusive: true });
  return data.find((message) => isSameMessage(message, lost));
}

/** Whether a stored message is one whose answer was lost. */
export function isSameMessage(message: ChatMessage, lost: PendingMessage): boolean {
  const key = messageKey(message);
  // The log may have found it already.
  if (key === lost.key) return true;
  if (key !== message.id || message.senderID !== lost.senderID) return false;
  if (!isStoredSince(message.created, Date.parse(lost.created))) return false;
  if (message.parts?.length !== lost.parts?.length) return false;
  return getMessageText(message) === getMessageText(lost) && hasSameFiles(message, lost);
}

/** Pictures mostly come without a text. Not every file has a name. */
function hasSameFiles(...messages: ChatMessage[]): boolean {
  const [names = [], lostNames = []] = messages.map(({ parts }) =>
    parts?.filter(isAttachmentPart).map(({ attachment }) => attachment.name),
  );
  const isSame = (name: string | undefined, index: number) =>
    !name || !lostNames[index] || name === lostNames[index];
  return names.length === lostNames.length && names.every(isSame);
}

/** Somebody may have deleted it, or have taken the writer out of the group. */
async function checkConversation(chatApi: ChatApi, conversation: Conversation): Promise<void> {
  const current = await chatApi.getConversation(conversation.id).catch(() => undefined);
  if (current === null) removeConversationQueryData(conversation);
}

function settle(conversation: Conversation, message: ChatMessage, key: string): void {
  addMessageToCache(message);
  // Once the screens have heard of the lists: otherwise it would be gone for a moment.
  notifyManager.schedule(() => removePendingMessage(conversation, key));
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
