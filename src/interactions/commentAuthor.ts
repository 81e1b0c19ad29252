import { useQuery } from '@tanstack/react-query';
import { publicProfileQuery } from '@/api/query/profiles';
import { authorOf, type PostAuthor } from '@/news/data/authors';
import { useComment } from '@/news/data/comments';

/** Who wrote a comment; empty until that is known. The size is that of the picture in pixels. */
export function useCommentAuthor(commentId: string, enabled = true, { size = 24 } = {}): PostAuthor {
  const { data: comment } = useComment(commentId);
  const authorId = comment?.authorID;
  const profile = useQuery({
    ...publicProfileQuery(authorId ?? ''),
    enabled: enabled && Boolean(authorId),
  });
  return authorId ? authorOf(authorId, profile, size) : {};
}
