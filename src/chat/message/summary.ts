/*
 * Puts a message into one spoken line: who sent it, what it holds, when, and whether it was edited
 * or read. Reply parts are dropped first; then the last attachment and the last other part are
 * picked, and the presence of an attachment decides between the two wordings.
 */
import type { I18nAdapter } from '@/core/adapters';
import type { ChatMessage, MessagePart } from '../data/types';
import {
  getKindText,
  getSentByLabel,
  getWroteByLabel,
  isAttachmentPart,
  isMessageDeleted,
  isMessageEdited,
  isReplyPart,
  isTextPart,
} from '../format/messages';
import type { ChatTexts } from '../format/people';
import { formatListTime } from '../format/times';

interface SummaryOptions {
  userId: string;
  isRead: boolean;
  texts: I18nAdapter;
  now: Date;
}

/** What a screen reader says for a message. */
export function getMessageSummary(message: ChatMessage, options: SummaryOptions): string {
  const { userId, isRead, texts, now } = options;
  if (isMessageDeleted(message)) return texts.get('message.deleted');
  const parts = (message.parts ?? []).filter((part) => !isReplyPart(part));
  // With several attachments only the last one is named.
  const attachment = parts.findLast(isAttachmentPart);
  const text = readPart(
    parts.findLast((part) => !isAttachmentPart(part)),
    texts,
  );
  const tail = [
    formatListTime(new Date(message.created), now, texts, texts.locale),
    isMessageEdited(message) && texts.get('message.edited'),
    isRead && texts.get('message.read'),
  ];
  // Drops false, undefined and empty pieces, so a part that has nothing to say leaves no stray
  // comma.
  const join = (...pieces: (string | false | undefined)[]) => pieces.filter(Boolean).join(', ');
  if (!attachment) return `${getWroteByLabel(userId, message, texts)}: ${join(text, ...tail)}`;
  return join(
    getSentByLabel(userId, message, texts),
    getKindText(attachment, texts),
    attachment.attachment.name,
    text && `${texts.get('message.with-text')}: ${text}`,
    ...tail,
  );
}

/**
 * A part that is neither text nor attachment is named by its kind; no part at all gives an empty
 * string.
 */
function readPart(part: MessagePart | undefined, texts: ChatTexts): string {
  if (!part) return '';
  return isTextPart(part) ? part.body : getKindText(part, texts);
}
