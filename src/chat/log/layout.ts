import type { ChatMessage, PendingMessage } from '../data/types';
import { isNewDay } from '../format/messages';

interface LogRow {
  message: ChatMessage | PendingMessage;
  ownMessage: boolean;
  /** The last one of its sender's messages in a row. */
  withUserImage: boolean;
  /** The first one. */
  isStartOfBlock: boolean;
  /** Was written on another day than the one before it. */
  isNewDay: boolean;
  isFirstUnread: boolean;
}

/** What stands before and beside each message, the oldest first. */
export const layoutMessages = (
  messages: (ChatMessage | PendingMessage)[],
  userId: string,
  oldestUnreadId?: string,
): LogRow[] =>
  messages.map((message, index) => {
    const previous = messages[index - 1];
    const ownMessage = message.senderID === userId;
    return {
      message,
      ownMessage,
      withUserImage: !ownMessage && messages[index + 1]?.senderID !== message.senderID,
      isStartOfBlock: !previous || previous.senderID !== message.senderID,
      isNewDay: isNewDay(message, previous),
      isFirstUnread: message.id === oldestUnreadId,
    };
  });
