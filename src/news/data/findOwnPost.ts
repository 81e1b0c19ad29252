import { type Sent, settle } from '@/api/sent';
import { AppApiClient } from '@/api/typed/client';
import { AuthMgr } from '@/auth/session/AuthMgr';
import { stripTags } from '@/core/text/html-text';
import type { PostLocalization, PostRecord } from '../model/records';

/** What is sent to publish a post. */
export interface NewPost {
  contents: Record<string, object | null>;
}

const NEWEST = 10;

/**
 * A new post whose answer was lost may have arrived all the same: sent again, it would appear twice, and ring
 * everybody's phone twice.
 */
export async function findOwnPost<Post extends NewPost>(
  channelId: string,
  sent: ReadonlyArray<Sent<Post>>,
  now: Post,
): Promise<PostRecord | undefined> {
  const fate = await settle<PostRecord, Post>(sent, now, {
    fetchNewest: async () => {
      const { posts } = AppApiClient.client.channel;
      const reply = await posts.list<{ data?: PostRecord[] } | null>(channelId, { limit: NEWEST });
      return reply?.data ?? [];
    },
    isOwn: ({ authorID }) => authorID === AuthMgr.getUserId(),
    isSame: (post, { contents }) =>
      Object.entries(contents).some(([locale, text]) => {
        const name = nameOf(text);
        return Boolean(name) && nameOf(post.contents?.[locale]) === name;
      }),
  });
  return fate.state === 'missing' ? undefined : fate.record;
}

/** Pictures can do without a title. */
const nameOf = (text?: PostLocalization | null) =>
  stripTags(text?.title ?? '', { cleanWhitespace: true }) || text?.image?.original?.url;
