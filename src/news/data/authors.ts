import { type UseQueryResult, useQuery } from '@tanstack/react-query';
import { type PublicProfile, publicProfileQuery } from '@/api/query/profiles';
import { i18n } from '@/core/i18n';
import { ImageUtils } from '@/core/images';
import { fullName } from '@/core/ui/people';
import { plainText } from '@/core/util/html';
import type { PostRecord } from '../model/records';
import { useNewsPost } from './posts';

export interface PostAuthor {
  id?: string;
  firstName?: string;
  lastName?: string;
  fullName?: string;
  avatarUrl?: string;
}

/** Who wrote a post; empty until that is known. The size is that of the picture in pixels. */
export function usePostAuthor(postId?: string, enabled = true, { size = 24 } = {}): PostAuthor {
  const post = useNewsPost(postId, enabled);
  const authorId = post.data?.authorID;
  const profile = useQuery({
    ...publicProfileQuery(authorId ?? ''),
    enabled: enabled && Boolean(authorId),
  });
  if (post.isPending && !hasFailed(post)) return {};
  return authorId ? authorOf(authorId, profile, size) : named(sourceName(post.data));
}

/** What the public profile tells of somebody who has written; empty until it is there. */
export function authorOf(authorId: string, profile: UseQueryResult<PublicProfile>, size: number): PostAuthor {
  // Somebody has written it, also while nobody can say who.
  if (!profile.data) return hasFailed(profile) ? { id: authorId, ...named(i18n.get('someone')) } : {};
  const { id, firstName, lastName, avatarUrl, isDeleted } = profile.data;
  const known = fullName(profile.data);
  return {
    // Whoever has gone has no profile to lead to.
    id: isDeleted ? undefined : id,
    // Not everybody has told a name.
    ...(known ? { firstName, lastName, fullName: known } : named(i18n.get('someone'))),
    ...(avatarUrl && {
      avatarUrl: ImageUtils.resizeImage(avatarUrl, {
        cMode: 'limit',
        width: size,
        height: size,
        adjustToRetina: true,
      }),
    }),
  };
}

/**
 * Also while it is tried again: the name that stands in brings further parts to the page, which ask anew. If they
 * left with it, that would never end.
 */
const hasFailed = ({ failureCount, errorUpdateCount }: UseQueryResult): boolean =>
  failureCount > 0 || errorUpdateCount > 0;

const named = (name: string): PostAuthor => ({ firstName: name, fullName: name });

function sourceName(post?: PostRecord): string {
  if (post?.source?.type === 'demo') return i18n.get('user.demo');
  return plainText(post?.source?.name) || i18n.get('rendering.source.external');
}
