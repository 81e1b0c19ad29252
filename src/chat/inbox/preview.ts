import type { Conversation } from '../data/types';
import { getNewerReaction, getUnreadCount, isUnread } from '../format/conversations';
import { getLastMessagePreview } from '../format/messages';
import { type ChatTexts, getFirstName } from '../format/people';

/** What was said last, and by whom unless that is clear. A later reaction takes its place. */
export function getLastMessageLine(conversation: Conversation, userId: string, texts: ChatTexts): string {
  const { lastMessage } = conversation;
  if (!lastMessage) return '';
  const reaction = getNewerReaction(conversation);
  const preview = getLastMessagePreview(lastMessage, texts, reaction?.type);
  const prefix = !reaction && getPrefix(conversation, userId, texts);
  return prefix ? `${prefix}: ${preview}` : preview;
}

function getPrefix(conversation: Conversation, userId: string, texts: ChatTexts): string {
  const { sender, senderID } = conversation.lastMessage ?? {};
  if (senderID === userId) return texts.get('message.own.prefix');
  if (!sender) return texts.get('user.deleted');
  return conversation.type === 'group' ? getFirstName(sender, texts) : '';
}

/** When something last happened. */
export function getLastTime(conversation: Conversation): Date | undefined {
  const time = getNewerReaction(conversation)?.createdAt ?? conversation.lastMessage?.created;
  return time === undefined ? undefined : new Date(time);
}

/** At the end of a row: muted, or how much is unread. A badge may be empty: not every platform counts. */
export function getPreviewStatus(conversation: Conversation): 'muted' | { unread: string } | undefined {
  if (conversation.status?.muted) return 'muted';
  return isUnread(conversation) ? { unread: getUnreadCount(conversation) } : undefined;
}
