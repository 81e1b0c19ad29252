import { useQuery } from '@tanstack/react-query';
import { type PublicProfile, publicProfileQuery } from '@/api/query/profiles';
import { AuthMgr } from '@/auth/session/AuthMgr';
import { decodeHTML } from '@/core/util/html';
import { authorOf, type PostAuthor } from '@/news/data/authors';
import { useComment } from '@/news/data/comments';

/** Who wrote a comment; empty until that is known. The size is that of the picture in pixels. */
export function useCommentAuthor(commentId: string, enabled = true, { size = 24 } = {}): PostAuthor {
  const { data: comment } = useComment(commentId);
  const authorId = comment?.authorID;
  const profile = useQuery({
    ...publicProfileQuery(authorId ?? ''),
    enabled: enabled && Boolean(authorId),
    placeholderData: () => ownProfile(authorId),
  });
  return authorId ? authorOf(authorId, profile, size) : {};
}

/** Readers see their name above what they have just sent. */
function ownProfile(authorId?: string): PublicProfile | undefined {
  const user = AuthMgr.getUser();
  if (!user || user.id !== authorId) return undefined;
  const { id, firstName, lastName, avatar } = user;
  return {
    id,
    firstName: decodeHTML(firstName),
    lastName: decodeHTML(lastName),
    avatarUrl: avatar?.thumb?.url,
  };
}
