import { createContext, useContext } from 'react';
import { ObservableStore, useObservableStore } from '@/core/adapters';
import type { ChatMessage, Conversation, ConversationType } from './data/types';

/** What the chat knows that is no record of the platform. Records live in the query cache (`data/queries`). */

interface ConversationState {
  /** The message in the composer; at most one of the two is set. */
  activeEditMessage: ChatMessage | null;
  activeReplyMessage: ChatMessage | null;
}

/** Ids of people and user groups that are ticked. */
export interface ChosenRecipients {
  users: ReadonlySet<string>;
  groups: ReadonlySet<string>;
}

export const NOBODY: ChosenRecipients = { users: new Set(), groups: new Set() };

interface NewConversationState {
  conversationType: ConversationType;
  /** How a group shall be called. */
  title: string;
  /** On phones it outlives a swipe back. */
  chosen: ChosenRecipients;
}

export interface ChatSettings {
  canEditMessages: boolean;
  canDeleteMessages: boolean;
  canCreateNewConversations: boolean;
  canShareMedia: boolean;
  /** While the socket is down, lists poll. */
  websocketsActive: boolean;
}

const initialConversation: ConversationState = { activeEditMessage: null, activeReplyMessage: null };
const initialNewConversation: NewConversationState = {
  conversationType: 'direct',
  title: '',
  chosen: NOBODY,
};

/** Each open chat has its own: on phones, one may lie above another. */
export const ChatSettingsContext = createContext<ChatSettings>({
  canEditMessages: false,
  canDeleteMessages: false,
  canCreateNewConversations: true,
  canShareMedia: true,
  websocketsActive: false,
});
export const useChatSettings = (): ChatSettings => useContext(ChatSettingsContext);

/** One for the life of the page, shared by every chat that shows. */
export const chatStore = {
  conversation: new ObservableStore(initialConversation),
  newConversation: new ObservableStore(initialNewConversation),
  isShowingArchive: new ObservableStore(false),
};

export const useConversationState = (): ConversationState => useObservableStore(chatStore.conversation)[0];
export const useNewConversationState = (): NewConversationState =>
  useObservableStore(chatStore.newConversation)[0];
/** Whether the inbox lists what was archived, and the way to change it. */
export const useArchiveVisibility = (): [isShown: boolean, show: (isShown: boolean) => void] =>
  useObservableStore(chatStore.isShowingArchive);

/** When the last chat closes. The archive stays as it was. */
export function resetChatStore(): void {
  chatStore.conversation.set(initialConversation);
  chatStore.newConversation.set(initialNewConversation);
}

export const setActiveEditMessage = (activeEditMessage: ChatMessage | null): void =>
  chatStore.conversation.set({ activeEditMessage, activeReplyMessage: null });
export const setActiveReplyMessage = (activeReplyMessage: ChatMessage | null): void =>
  chatStore.conversation.set({ activeReplyMessage, activeEditMessage: null });

/** A direct conversation and the draft it began as are one: both are known by the partner. */
export const conversationKey = ({ id, partner }: Pick<Conversation, 'id' | 'partner'>): string =>
  partner?.id ?? id;

const change = (fields: Partial<NewConversationState>): void =>
  chatStore.newConversation.set({ ...chatStore.newConversation.get(), ...fields });

export const setConversationType = (conversationType: ConversationType): void => change({ conversationType });
export const chooseTitle = (title: string): void => change({ title });
export const chooseRecipients = (chosen: ChosenRecipients): void => change({ chosen });
export const resetState = (): void => chatStore.newConversation.set(initialNewConversation);
