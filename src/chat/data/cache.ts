import { changeCached } from '@/api/query/changeCached';
import { appQueryClient } from '@/api/query/client';
import { participantSettingsQueryKey } from '@/people/chatInstallation';
import {
  addMessage,
  type ConversationPages,
  changeEntries,
  type MessagePages,
  moveToFront,
  removeConversation,
} from './pages';
import {
  chatMessageQueryKeys,
  conversationQueryKeys,
  keepConversation,
  participantQueryKeys,
  readReceiptQueryKey,
} from './queries';
import { type ChatMessage, type Conversation, type ReadReceipt, toDeletedMessage } from './types';

/** Writes what was pushed, sent or changed into the cached lists, so that every screen shows it at once. */

export function addMessageToCache(message: ChatMessage): void {
  changeMessageList(message.conversationID, (list) => addMessage(list, message));
  appQueryClient.setQueryData(chatMessageQueryKeys.message(message.id), message);
}

/** The first message of a conversation that has just begun, or one that was sent right after it. */
export function beginMessageList(message: ChatMessage): void {
  const begun: MessagePages = {
    pages: [{ data: [message], total: 1 }],
    pageParams: [{ after: message.id, limit: 20, inclusive: true, isLatest: true }],
  };
  appQueryClient.setQueryData<MessagePages>(chatMessageQueryKeys.list(message.conversationID), (list) =>
    list ? addMessage(list, message) : begun,
  );
  appQueryClient.setQueryData(chatMessageQueryKeys.message(message.id), message);
}

/** A message that the log of its conversation has loaded. */
export function findLoadedMessage(conversationId: string, messageId: string): ChatMessage | undefined {
  const list = appQueryClient.getQueryData<MessagePages>(chatMessageQueryKeys.list(conversationId));
  return list?.pages.flatMap(({ data = [] }) => data).find((message) => message?.id === messageId);
}

/** The newest message of a conversation that this page knows of; empty without one. */
export function findNewestMessageId({ id, lastMessage }: Conversation): string {
  const list = appQueryClient.getQueryData<MessagePages>(chatMessageQueryKeys.list(id));
  const loaded = list?.pages.flatMap(({ data = [] }) => data[0]?.id ?? []) ?? [];
  return [lastMessage?.id ?? '', ...loaded].toSorted().at(-1) ?? '';
}

/** Lays the fields of a message over the cached copies. */
export const updateMessageInCache = (message: ChatMessage): void =>
  changeMessageInCache(message.conversationID, message.id, () => message);

export const deleteMessageInCache = (message: ChatMessage): void =>
  updateMessageInCache(toDeletedMessage(message));

export function changeMessageInCache(
  conversationId: string,
  messageId: string,
  change: (message: ChatMessage) => Partial<ChatMessage>,
): void {
  changeMessageList(conversationId, (list) => changeEntries(list, messageId, change));
  appQueryClient.setQueryData<ChatMessage>(
    chatMessageQueryKeys.message(messageId),
    (message) => message && { ...message, ...change(message) },
  );
  // The inbox quotes the last one.
  const changeLast = ({ lastMessage }: Conversation): Partial<Conversation> =>
    lastMessage?.id === messageId ? { lastMessage: { ...lastMessage, ...change(lastMessage) } } : {};
  for (const archived of [false, true]) {
    changeCached<ConversationPages>(conversationQueryKeys.list(archived), (list) =>
      changeEntries(list, conversationId, changeLast),
    );
  }
}

/** Something new has happened in a conversation. */
export function setConversationQueryData(conversation: Conversation): void {
  changeConversationList(conversation, (list) => moveToFront(list, conversation));
  keepConversation(conversation);
}

/** Something about it has changed; it keeps its place, unless it now belongs to the archive or back from there. */
export function updateConversationQueryData(
  conversation: Conversation,
  change: Partial<Conversation> = conversation,
): void {
  const { id, partner, status } = conversation;
  const isMoved = change.status && Boolean(change.status.archived) !== Boolean(status?.archived);
  changeConversationList(conversation, (list) =>
    isMoved ? removeConversation(list, id) : changeEntries(list, id, () => change),
  );
  for (const queryKey of [
    conversationQueryKeys.conversation(id),
    conversationQueryKeys.direct(partner?.id),
  ]) {
    appQueryClient.setQueryData<Conversation | null>(queryKey, (known) => known && { ...known, ...change });
  }
}

/** It is gone: no screen may find it again. */
export function removeConversationQueryData(conversation: Conversation): void {
  const { id, partner } = conversation;
  changeConversationList(conversation, (list) => removeConversation(list, id));
  appQueryClient.setQueryData(conversationQueryKeys.conversation(id), null);
  if (partner) appQueryClient.setQueryData(conversationQueryKeys.direct(partner.id), null);
  appQueryClient.removeQueries({ queryKey: chatMessageQueryKeys.list(id) });
}

/** Asks again for what is shown: nobody has told what happened meanwhile. */
export function refreshChat(): void {
  const kinds = [conversationQueryKeys.lists, chatMessageQueryKeys.lists, ['messages'], ['read-receipts']];
  for (const queryKey of kinds) {
    const ask = () => appQueryClient.invalidateQueries({ queryKey }, { cancelRefetch: false });
    const isOnItsWay = appQueryClient.isFetching({ queryKey }) > 0;
    const asked = ask();
    // An answer that was on its way already may not know of the last message.
    if (isOnItsWay) void asked.then(ask);
  }
}

/** The same, and whether one still takes part. */
export function refreshChatPage(): void {
  refreshChat();
  void appQueryClient.invalidateQueries({ queryKey: participantSettingsQueryKey() });
}

export const refreshConversationLists = (): Promise<void> =>
  appQueryClient.invalidateQueries({ queryKey: conversationQueryKeys.lists });

export const refreshMessages = (conversationId: string): Promise<void> =>
  appQueryClient.invalidateQueries({ queryKey: chatMessageQueryKeys.list(conversationId) });

export const refreshParticipants = (conversationId: string): Promise<void> =>
  appQueryClient.invalidateQueries({ queryKey: participantQueryKeys.list(conversationId) });

/** What a participant has read last. */
export function updateReadReceipt(receipt: ReadReceipt): void {
  appQueryClient.setQueryData<ReadReceipt[]>(readReceiptQueryKey(receipt.conversationId), (receipts = []) => [
    receipt,
    ...receipts.filter(({ participantId }) => participantId !== receipt.participantId),
  ]);
}

const changeMessageList = (conversationId: string, change: (list: MessagePages) => MessagePages): void =>
  changeCached(chatMessageQueryKeys.list(conversationId), change);

const changeConversationList = (
  { status }: Conversation,
  change: (list: ConversationPages) => ConversationPages,
): void => changeCached(conversationQueryKeys.list(Boolean(status?.archived)), change);
