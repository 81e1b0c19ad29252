import { notifyManager } from '@tanstack/react-query';
import { showBadConnection } from '@/api/call-context';
import { ApiNetworkError } from '@/api/errors';
import { inTurn, isUnanswered, settle } from '@/api/sent';
import { useTexts } from '@/core/adapters';
import { describeUploadError } from '@/media/uploadErrors';
import type { FileHandle } from '@/native/files';
import { type ChatApi, isGone, useChatApi } from '../data/ChatApi';
import {
  addMessageToCache,
  beginMessageList,
  findNewestMessageId,
  refreshMessages,
  removeConversationQueryData,
  setConversationQueryData,
} from '../data/cache';
import { PAGE_SIZE } from '../data/pages';
import type { ChatMessage, Conversation, MessageBody, PendingMessage, SentMessage } from '../data/types';
import { isNewConversation } from '../format/conversations';
import { getIdTimestamp, getMessageText, isAttachmentPart } from '../format/messages';
import type { ChatTexts } from '../format/people';
import {
  changePendingMessage,
  findPendingMessage,
  getPendingMessages,
  keepMessageKey,
  recallUnsent,
  removePendingMessage,
} from '../unsent';
import { isWatched, showWayTo } from './unseen';

export interface AttachmentHandle {
  /** Under which `keptFiles` has it. */
  id: string;
  file: FileHandle;
  /** Empty when the file has none. */
  previewUri: string;
}

/** What somebody has written or said, before it is uploaded. */
export interface OutgoingMessage {
  message?: string;
  attachments?: AttachmentHandle[];
  replyingToMessageId?: string;
  recording?: AttachmentHandle;
}

type Send = (
  conversation: Conversation,
  /** It already shows. One that could not be sent before is "rejected". */
  pending: PendingMessage,
) => Promise<ChatMessage | undefined>;

/** Sends a message and answers what the platform has stored; a refused one stays, marked as not sent. */
export function useSendMessage(): Send {
  const chatApi = useChatApi();
  const texts = useTexts();
  return (conversation, pending) => inTurn(pending.id, () => send(chatApi, texts, conversation, pending));
}

async function send(
  chatApi: ChatApi,
  texts: ChatTexts,
  ...[conversation, { key, status }]: Parameters<Send>
): Promise<ChatMessage | undefined> {
  // Another tab may have sent it just now.
  if (status === 'rejected') recallUnsent();
  let message: ChatMessage | undefined;
  try {
    message = (await findArrived(chatApi, conversation, key)) ?? (await post(chatApi, conversation, key));
  } catch (error) {
    changePendingMessage(conversation, key, { status: 'rejected' });
    if (!isWatched(conversation)) showWayTo(conversation, chatApi, texts);
    // The message says enough of a missing line the first time.
    if (status === 'rejected' && error instanceof ApiNetworkError) showBadConnection();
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

/** Says which message on its way a stored one was. After a reload nobody would know that it was no equal one. */
export function keepAnswer(conversation: Conversation, message: ChatMessage, key: string): void {
  keepMessageKey(message, key);
  for (const { key: other, sent } of getPendingMessages(conversation))
    if (other !== key && sent && isSame(message, sent.content))
      changePendingMessage(conversation, other, {
        sent: { ...sent, others: [...(sent.others ?? []), message.id] },
      });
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
  const after = findNewestMessageId(conversation);
  const sent = known.sent ?? { content: contentOf(known), at: Date.now(), after };
  changePendingMessage(conversation, key, { sent });
  try {
    return await chatApi.sendMessage(conversation, body);
  } catch (error) {
    if (!isUnanswered(error)) changePendingMessage(conversation, key, { sent: known.sent });
    // Perhaps only the answer was lost.
    const arrived = isUnanswered(error) && (await findArrived(chatApi, conversation, key).catch(() => null));
    if (arrived) return arrived;
    if (isWatched(conversation)) chatApi.tell(error);
    throw error;
  }
}

/** What was sent into a dead spot may have been stored all the same: nobody shall get it twice. */
async function findArrived(
  chatApi: ChatApi,
  conversation: Conversation,
  key: string,
): Promise<ChatMessage | undefined> {
  const lost = findPendingMessage(conversation, key);
  return lost?.sent && findAmong(lost, lost.sent, () => fetchNewest(chatApi, conversation, lost.sent?.after));
}

/** The stored message that an unsent one has become. */
export async function findAmong(
  lost: PendingMessage,
  sent: NonNullable<PendingMessage['sent']>,
  fetchStored: () => Promise<ChatMessage[]>,
): Promise<ChatMessage | undefined> {
  const { after, others = [] } = sent;
  // A log that is only partly loaded may not go back to the message before it.
  const isNewer = (id: string) => !after || getIdTimestamp(id) >= getIdTimestamp(after);
  const fate = await settle([sent], sent.content, {
    fetchNewest: fetchStored,
    isOwn: ({ id, senderID }) => senderID === lost.senderID && isNewer(id) && !others.includes(id),
    isSame,
  });
  return fate.state === 'missing' ? undefined : fate.record;
}

async function fetchNewest(
  chatApi: ChatApi,
  { id, partner }: Conversation,
  before?: string,
): Promise<ChatMessage[]> {
  const page = { limit: PAGE_SIZE, inclusive: true };
  if (before) return (await chatApi.getMessages(id, { before, ...page })).data ?? [];
  const isDraft = isNewConversation({ id }) && partner;
  const current = await (isDraft ? chatApi.getDirectConversation(partner.id) : chatApi.getConversation(id));
  const after = current?.lastMessage?.id;
  return after ? ((await chatApi.getMessages(current.id, { after, ...page })).data ?? []) : [];
}

const contentOf = (message: ChatMessage): SentMessage => ({
  text: getMessageText(message),
  files: message.parts?.filter(isAttachmentPart).map(({ attachment }) => attachment.name ?? '') ?? [],
  partCount: message.parts?.length ?? 0,
});

/** Pictures mostly come without a text. */
export function isSame(message: ChatMessage, sent: SentMessage): boolean {
  const { text, files, partCount } = contentOf(message);
  const isSameFile = (name: string, index: number) =>
    !name || !sent.files[index] || name === sent.files[index];
  return (
    text === sent.text &&
    partCount === sent.partCount &&
    files.length === sent.files.length &&
    files.every(isSameFile)
  );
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

/** Files that came through when a later one of their message did not: the next try goes on after them. */
const arrived = new WeakMap<FileHandle, string>();

/** One file after the other, so that they keep their order. */
async function upload(
  chatApi: ChatApi,
  { message, attachments = [], replyingToMessageId, recording }: OutgoingMessage,
  onUnusable: (id: string) => void,
): Promise<MessageBody> {
  const ids: string[] = [];
  const files = recording ? [...attachments, recording] : attachments;
  for (const { id, file } of files) {
    try {
      const stored = arrived.get(file) ?? (await chatApi.uploadAttachment(file)).id;
      arrived.set(file, stored);
      ids.push(stored);
    } catch (error) {
      if (describeUploadError(error) !== 'other') onUnusable(id);
      throw error;
    }
  }
  for (const { file } of files) arrived.delete(file);
  const voiceMessageId = recording && ids.pop();
  return {
    ...(message && { message }),
    ...(ids.length > 0 && { attachmentIds: ids }),
    ...(replyingToMessageId && { replyingToMessageId }),
    ...(voiceMessageId && { voiceMessageId }),
  };
}
