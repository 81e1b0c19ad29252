import type { InfiniteData } from '@tanstack/react-query';
import type { ConversationListParams, MessageListParams } from './ChatApi';
import type { ChatListReply, ChatMessage, Conversation } from './types';

/**
 * Changes of lists that are cached page by page. Each leaves the pages as the platform would send them again, and
 * answers the same object when nothing changes.
 */

export const PAGE_SIZE = 20;

export interface MessagePageParam extends MessageListParams {
  /** The page ends with the newest message that the platform had. */
  isLatest?: boolean;
}

/** The oldest page comes first; inside a page the newest message does. */
export type MessagePages = InfiniteData<ChatListReply<ChatMessage>, MessagePageParam>;
export type ConversationPages = InfiniteData<ChatListReply<Conversation>, ConversationListParams>;

export const newerThan = (id: string): MessagePageParam => ({
  before: id,
  limit: PAGE_SIZE,
  inclusive: false,
});
export const olderThan = (id: string): MessagePageParam => ({
  after: id,
  limit: PAGE_SIZE,
  inclusive: false,
});

/**
 * Puts a new message at the end. A list that does not reach the end yet stays as it is: its next pages will bring
 * the message, with all that lies between.
 */
export function addMessage(list: MessagePages, message: ChatMessage): MessagePages {
  if (list.pages.some(({ data = [] }) => data.some(({ id }) => id === message.id))) {
    return changeEntries(list, message.id, () => message);
  }
  const { pages, pageParams } = list;
  const [page, param] = [pages.at(-1), pageParams.at(-1)];
  const { data = [], total = 0 } = page ?? {};
  const reachesEnd = param?.before ? total <= data.length : param?.isLatest;
  if (!param || !reachesEnd) return list;
  const isOpen = (param.before && data.length < PAGE_SIZE) || pages.every((other) => !other.data?.length);
  if (isOpen) {
    const grown = { ...page, data: [message, ...data], total: total + 1 };
    return { pages: [...pages.slice(0, -1), grown], pageParams };
  }
  const [newest] = data;
  if (!newest) return list;
  return {
    pages: [...pages, { data: [message], total: 1 }],
    pageParams: [...pageParams, newerThan(newest.id)],
  };
}

/** A conversation in which something has happened moves to the top. */
export function moveToFront(list: ConversationPages, conversation: Conversation): ConversationPages {
  const [first, ...rest] = removeConversation(list, conversation.id).pages;
  if (!first) return list;
  return { ...list, pages: [{ ...first, data: [conversation, ...(first.data ?? [])] }, ...rest] };
}

export function removeConversation(list: ConversationPages, id: string): ConversationPages {
  if (!list.pages.some(({ data = [] }) => data.some((entry) => entry?.id === id))) return list;
  const pages = list.pages.map((page) => ({ ...page, data: page.data?.filter((entry) => entry?.id !== id) }));
  return { ...list, pages };
}

/** Lays fields over the entry of a list, wherever it stands. */
export function changeEntries<Entry extends { id: string }, Param>(
  list: InfiniteData<ChatListReply<Entry>, Param>,
  id: string,
  change: (entry: Entry) => Partial<Entry>,
): InfiniteData<ChatListReply<Entry>, Param> {
  if (!list.pages.some(({ data = [] }) => data.some((entry) => entry?.id === id))) return list;
  const changed = (entry: Entry) => (entry?.id === id ? { ...entry, ...change(entry) } : entry);
  return { ...list, pages: list.pages.map((page) => ({ ...page, data: page.data?.map(changed) })) };
}
