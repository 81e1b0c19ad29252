import { useSyncExternalStore } from 'react';
import { readDraft, storeDraft } from '@/api/legacy/interruption';

const placeOf = (key: string) => `comment_draft_chat_text_${key}`;

const followers = new Set<() => void>();
const follow = (follower: () => void) => {
  followers.add(follower);
  // Somebody may go on writing in another tab or window, or send it there.
  window.addEventListener('storage', follower);
  document.addEventListener('visibilitychange', follower);
  return () => {
    followers.delete(follower);
    window.removeEventListener('storage', follower);
    document.removeEventListener('visibilitychange', follower);
  };
};

/** A text that was typed and not sent, by the conversation or by the message that it corrects. */
export const getMessageDraft = (key: string): string | undefined =>
  readDraft<{ text: string }>(placeOf(key))?.text;

export const useMessageDraft = (key: string): string | undefined =>
  useSyncExternalStore(follow, () => getMessageDraft(key));

/** Nothing forgets it. */
export function keepMessageDraft(key: string, text?: string): void {
  storeDraft(placeOf(key), text === undefined ? null : { text });
  for (const follower of [...followers]) follower();
}
