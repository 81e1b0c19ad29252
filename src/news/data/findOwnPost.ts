import { isStoredSince } from '@/api/storedRecord';
import { AppApiClient } from '@/api/typed/client';
import { AuthMgr } from '@/auth/session/AuthMgr';
import type { PostRecord } from '../model/records';

const NEWEST = 5;

/** Posts known to have arrived: whoever publishes the same again means another one. */
export const arrivedPosts = new Set<string>();

/**
 * What the user has just published in a channel. A post whose answer was lost may have arrived all the same: sent
 * again, it would appear twice, and ring everybody's phone twice. Says nothing when it cannot be found out,
 * as of pictures without a text.
 */
export async function findOwnPost(
  channelId: string,
  contents: Record<string, { title?: unknown } | null>,
  since: number,
): Promise<PostRecord | undefined> {
  const isSame = (post: PostRecord) =>
    post.authorID === AuthMgr.getUserId() &&
    !arrivedPosts.has(post.id) &&
    isStoredSince(post.published, since) &&
    Object.entries(contents).some(
      ([locale, text]) => text?.title && post.contents?.[locale]?.title === text.title,
    );
  try {
    const { posts } = AppApiClient.client.channel;
    const reply = await posts.list<{ data?: PostRecord[] } | null>(channelId, { limit: NEWEST });
    return reply?.data?.find(isSame);
  } catch {
    return undefined;
  }
}
