import { type Sent, settle } from '@/api/sent';
import { AppApiClient } from '@/api/typed/client';
import { AuthMgr } from '@/auth/session/AuthMgr';
import { stripTags } from '@/core/text/html-text';
import type { PostLocalization, PostRecord } from '../model/records';

/** What is sent to publish a post. */
export interface NewPost {
  contents: Record<string, object | null>;
}

interface PostList {
  data?: PostRecord[];
}

/** For a list: so many of its newest posts. */
export const NEWEST = { limit: 10 };

const listPosts = (channelId: string) =>
  AppApiClient.client.channel.posts.list<PostList | null>(channelId, NEWEST);

/**
 * A new post whose answer was lost may have arrived all the same: sent again, it would appear twice, and ring
 * everybody's phone twice.
 */
export async function findOwnPost<Post extends NewPost>(
  channelId: string,
  sent: ReadonlyArray<Sent<Post>>,
  now: Post,
  /** Short films have a list of their own. */
  list = listPosts,
): Promise<PostRecord | undefined> {
  const fate = await settle<PostRecord, Post>(sent, now, {
    fetchNewest: async () => (await list(channelId))?.data ?? [],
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
