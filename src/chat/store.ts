import { ObservableStore, useObservableStore } from '@/core/adapters';
import type { ChatMessage, Conversation, ConversationType, MessagePart, PendingMessage } from './data/types';

/** What the chat knows that is no record of the platform. Records live in the query cache (`data/queries`). */

interface ConversationState {
  /** The message in the composer; at most one of the two is set. */
  activeEditMessage: ChatMessage | null;
  activeReplyMessage: ChatMessage | null;
  /** Messages that the platform has not stored, by `conversationKey`, in the order in which they were sent. */
  pendingMessages: Readonly<Record<string, readonly PendingMessage[]>>;
}

interface NewConversationState {
  conversationType: ConversationType;
  selectedUsers: ReadonlySet<string>;
  selectedUserGroups: ReadonlySet<string>;
}

interface ChatSettings {
  canEditMessages: boolean;
  canDeleteMessages: boolean;
  canCreateNewConversations: boolean;
  canShareMedia: boolean;
  /** While the socket is down, lists poll. */
  websocketsActive: boolean;
}

const initialConversation: ConversationState = {
  activeEditMessage: null,
  activeReplyMessage: null,
  pendingMessages: {},
};
const initialNewConversation: NewConversationState = {
  conversationType: 'direct',
  selectedUsers: new Set(),
  selectedUserGroups: new Set(),
};
const initialSettings: ChatSettings = {
  canEditMessages: false,
  canDeleteMessages: false,
  canCreateNewConversations: true,
  canShareMedia: true,
  websocketsActive: false,
};

/** One for the life of the page, shared by every chat that shows. */
export const chatStore = {
  conversation: new ObservableStore(initialConversation),
  newConversation: new ObservableStore(initialNewConversation),
  chat: new ObservableStore(initialSettings),
  isShowingArchive: new ObservableStore(false),
};

export const useConversationState = (): ConversationState => useObservableStore(chatStore.conversation)[0];
export const useNewConversationState = (): NewConversationState =>
  useObservableStore(chatStore.newConversation)[0];
export const useChatSettings = (): ChatSettings => useObservableStore(chatStore.chat)[0];
/** Whether the inbox lists what was archived, and the way to change it. */
export const useArchiveVisibility = (): [isShown: boolean, show: (isShown: boolean) => void] =>
  useObservableStore(chatStore.isShowingArchive);

/** When a chat closes. The archive stays as it was. */
export function resetChatStore(): void {
  chatStore.conversation.set(initialConversation);
  chatStore.newConversation.set(initialNewConversation);
  chatStore.chat.set(initialSettings);
}

const change = <State>(store: ObservableStore<State>, fields: Partial<State>): void =>
  store.set({ ...store.get(), ...fields });

export const setActiveEditMessage = (activeEditMessage: ChatMessage | null): void =>
  change(chatStore.conversation, { activeEditMessage, activeReplyMessage: null });
export const setActiveReplyMessage = (activeReplyMessage: ChatMessage | null): void =>
  change(chatStore.conversation, { activeReplyMessage, activeEditMessage: null });

export const setChatSettings = (settings: Partial<ChatSettings>): void => change(chatStore.chat, settings);

/** A direct conversation and the draft it began as are one: both are known by the partner. */
export const conversationKey = ({ id, partner }: Pick<Conversation, 'id' | 'partner'>): string =>
  partner?.id ?? id;

const NO_MESSAGES: readonly PendingMessage[] = [];

/**
 * The messages of a conversation that are on their way or were refused. One that the platform has stored and that
 * already stands among the `stored` ones is left out.
 */
export function usePendingMessages(
  conversation: Conversation | null | undefined,
  stored: readonly ChatMessage[] = [],
): readonly PendingMessage[] {
  const { pendingMessages } = useConversationState();
  const pending = (conversation && pendingMessages[conversationKey(conversation)]) || NO_MESSAGES;
  const keys = pending.length > 0 && new Set(stored.map(messageKey));
  return keys ? pending.filter(({ key }) => !keys.has(key)) : pending;
}

/** Shows a message at once; `key` is a fresh one for each send. */
export function addPendingMessage(
  senderId: string,
  conversation: Conversation,
  key: string,
  parts: MessagePart[],
): void {
  const now = new Date().toISOString();
  const message: PendingMessage = {
    id: `pending-${key}`,
    key,
    status: 'pending',
    conversationID: conversation.id,
    senderID: senderId,
    sender: { id: senderId, entityType: 'user', avatar: {} },
    parts,
    created: now,
    updated: now,
    entityType: 'message',
  };
  changePending(conversation, (messages) => [...messages, message]);
}

/** The platform has stored the message, and the lists have it. */
export function movePendingMessageToPersisted(conversation: Conversation, key: string): void {
  changePending(conversation, (messages) => messages.filter((pending) => pending.key !== key));
}

export function messageRejected(conversation: Conversation, key: string, mayHaveArrived: boolean): void {
  changePending(conversation, (messages) =>
    messages.map((message) =>
      message.key === key ? { ...message, status: 'rejected', mayHaveArrived } : message,
    ),
  );
}

function changePending(
  conversation: Conversation,
  changed: (messages: readonly PendingMessage[]) => readonly PendingMessage[],
): void {
  const { pendingMessages } = chatStore.conversation.get();
  const key = conversationKey(conversation);
  change(chatStore.conversation, {
    pendingMessages: { ...pendingMessages, [key]: changed(pendingMessages[key] ?? NO_MESSAGES) },
  });
}

const sentKeys = new Map<string, string>();

/** Says which message on its way a stored one was. */
export const keepMessageKey = (message: ChatMessage, key: string): unknown => sentKeys.set(message.id, key);

/** The React key of a message: it keeps its place on the screen when it turns from pending into stored. */
export const messageKey = (message: ChatMessage | PendingMessage): string =>
  'key' in message ? message.key : (sentKeys.get(message.id) ?? message.id);

export const setConversationType = (conversationType: ConversationType): void =>
  change(chatStore.newConversation, { conversationType });
export const resetState = (): void => chatStore.newConversation.set(initialNewConversation);

export const selectUser = (id: string): void => choose('selectedUsers', id, true);
export const deselectUser = (id: string): void => choose('selectedUsers', id, false);
export const selectUserGroup = (id: string): void => choose('selectedUserGroups', id, true);
export const deselectUserGroup = (id: string): void => choose('selectedUserGroups', id, false);

function choose(kind: 'selectedUsers' | 'selectedUserGroups', id: string, isChosen: boolean): void {
  const ids = new Set(chatStore.newConversation.get()[kind]);
  if (isChosen) ids.add(id);
  else ids.delete(id);
  change(chatStore.newConversation, { [kind]: ids });
}
