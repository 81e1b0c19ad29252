import { decodeHTML } from '@/core/util/html';
import type { ChatReactionType } from '../data/reactions';
import { type Conversation, NEW_CONVERSATION_ID } from '../data/types';
import { getLastMessagePreview, getWroteByLabel } from './messages';
import { type ChatTexts, isTokenUser } from './people';
import { shorten } from './shorten';
import { formatListTime } from './times';

/** More than these are not counted. */
const MOST_UNREADS = 20;

export const isNewConversation = ({ id }: Pick<Conversation, 'id'>): boolean => id === NEW_CONVERSATION_ID;

export function getConversationTitle(conversation: Conversation, texts: ChatTexts): string {
  const { type, meta } = conversation;
  // A colleague without a name still needs one in the list.
  const title = type === 'direct' ? decodeHTML(meta?.title) || undefined : meta?.title;
  return shorten(title ?? texts.get(titleKeyOf(conversation)));
}

function titleKeyOf({ type, partner }: Conversation): string {
  if (type === 'group') return 'conversation.group';
  return partner ? 'user.unnamed' : 'user.deleted';
}

/** Whether one can write to it: a colleague may have left, or have opted out of the chat. */
export function isConversationActive({ type, partner }: Pick<Conversation, 'type' | 'partner'>): boolean {
  if (isTokenUser(partner)) return false;
  return type === 'group' || (partner?.status === 'activated' && !partner.chatOptOut);
}

export const getDirectPartnerId = (conversation: Conversation, userId: string): string | undefined =>
  conversation.type === 'direct' ? conversation.participantIDs.find((id) => id !== userId) : undefined;

export const getOldestUnreadMessageId = ({ status }: Conversation): string | undefined =>
  status?.oldestUnreadMessageId ?? undefined;

export const isUnread = (conversation: Conversation): boolean =>
  Boolean(conversation.status?.unreadMessagesCount || getOldestUnreadMessageId(conversation));

/** "7", "20+", or nothing when the platform does not say how many they are. */
export function getUnreadCount({ status }: Conversation): string {
  const count = status?.unreadMessagesCount ?? 0;
  return count > MOST_UNREADS ? `${MOST_UNREADS}+` : String(count || '');
}

/** The reaction to show in place of the last message, when it came later. */
export function getNewerReaction({ status, lastMessage }: Conversation): NewerReaction | undefined {
  const reaction = status?.lastReceivedReaction;
  if (!reaction || !lastMessage) return undefined;
  return Date.parse(reaction.createdAt) > Date.parse(lastMessage.created) ? reaction : undefined;
}

interface NewerReaction {
  type: ChatReactionType;
  createdAt: string;
}

/** What a screen reader says for a row of the inbox. */
export function getConversationSummary(
  conversation: Conversation,
  userId: string,
  texts: ChatTexts,
  locale: string,
): string {
  const title = getConversationTitle(conversation, texts);
  const { lastMessage, status } = conversation;
  if (!lastMessage) return title;
  if (!isConversationActive(conversation)) return `${title}, ${texts.get('conversation.deactivated')}`;
  const preview = getLastMessagePreview(lastMessage, texts, getNewerReaction(conversation)?.type);
  const time = formatListTime(new Date(lastMessage.created), new Date(), texts, locale);
  const said = `${getWroteByLabel(userId, lastMessage, texts)}: ${preview}`;
  if (status?.muted) return [title, said, time, texts.get('chat.conversation.muted')].join(', ');
  const unread = isUnread(conversation)
    ? `${texts.get('unread-messages.some')}: ${getUnreadCount(conversation) || 0}`
    : texts.get('unread-messages.none');
  return [title, said, time, unread].join(', ');
}
