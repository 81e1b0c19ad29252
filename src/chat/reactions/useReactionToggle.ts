import { appQueryClient } from '@/api/query/client';
import { type ChatApi, useChatApi } from '../data/ChatApi';
import { changeMessageInCache, findLoadedMessage } from '../data/cache';
import { type ChatReactionType, withOwnReaction } from '../data/reactions';
import type { OwnReaction } from '../data/types';
import { reactorsQueryKey } from './useReactors';

/** What is under way for a message: the next press begins with its result. */
const changes = new Map<string, Promise<void>>();

/** A person has one reaction to a message: to choose it again takes it back, another one replaces it. */
export function useReactionToggle(conversationId: string, messageId: string) {
  const chatApi = useChatApi();
  return async (type: ChatReactionType): Promise<void> => {
    const change = (changes.get(messageId) ?? Promise.resolve()).then(() =>
      toggle(chatApi, conversationId, messageId, type),
    );
    changes.set(messageId, change);
    await change;
    if (changes.get(messageId) === change) changes.delete(messageId);
  };
}

/** Shows at once, and is taken back when the platform refuses; the user is told by the error hook. */
async function toggle(
  chatApi: ChatApi,
  conversationId: string,
  messageId: string,
  type: ChatReactionType,
): Promise<void> {
  const message = findLoadedMessage(conversationId, messageId);
  if (!message) return;
  const { ownReaction } = message;
  const isTakenBack = ownReaction?.type === type;
  const choose = (chosen?: OwnReaction) =>
    changeMessageInCache(conversationId, messageId, (current) => withOwnReaction(current, chosen));
  let next = isTakenBack ? undefined : { id: ownReaction?.id ?? '', type };
  choose(next);
  try {
    if (isTakenBack) await chatApi.removeReaction(conversationId, messageId, ownReaction.id);
    else if (ownReaction) await chatApi.replaceReaction(conversationId, messageId, ownReaction.id, type);
    else {
      const id = await chatApi.addReaction(conversationId, messageId, type);
      next = id ? { id, type } : undefined;
    }
  } catch {
    choose(ownReaction ?? undefined);
    return;
  }
  // Once more: what came meanwhile may not have known of it.
  choose(next);
  for (const changed of new Set([type, ownReaction?.type ?? type])) {
    void appQueryClient.invalidateQueries({ queryKey: reactorsQueryKey(conversationId, messageId, changed) });
  }
}
