import { replaceEqualDeep } from '@tanstack/react-query';
import type { MessagePages } from '../data/pages';
import type { ChatMessage } from '../data/types';

/**
 * Keeps the objects of messages that have not changed, wherever they stand now: only the others are drawn again.
 * By itself the cache compares places, and each older page moves them all.
 */
export function shareMessages(before: unknown, after: unknown): MessagePages {
  const known = new Map<string, ChatMessage>();
  for (const { data = [] } of (before as MessagePages | undefined)?.pages ?? []) {
    for (const message of data) if (message) known.set(message.id, message);
  }
  const share = (message: ChatMessage) => message && replaceEqualDeep(known.get(message.id), message);
  const list = after as MessagePages;
  return { ...list, pages: list.pages.map((page) => ({ ...page, data: page.data?.map(share) })) };
}
