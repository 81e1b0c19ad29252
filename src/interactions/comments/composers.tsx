import { useTexts } from '@/core/adapters';
import { useComment } from '@/news/data/comments';
import { useNewsPost } from '@/news/data/posts';
import { CommentForm } from './CommentForm';
import { CommentModel } from './CommentModel';

interface ComposerProps {
  parentId: string;
  /** Loads the thread again. */
  refresh: () => unknown;
}

/** The form for a new comment, where the post allows any. */
export function PostCommentComposer({ parentId, refresh }: ComposerProps) {
  const texts = useTexts();
  const { data: post } = useNewsPost(parentId);
  if (!post?.commentingAllowed || !post.commentingEnabled) return null;
  return (
    <CommentForm
      parentId={parentId}
      parentType="post"
      placeholder={texts.get('rendering.comments.compose.placeholder')}
      refresh={refresh}
    />
  );
}

/** The form for an answer, where the comment allows any. */
export function ReplyComposer({ parentId, refresh }: ComposerProps) {
  const texts = useTexts();
  const { data: comment } = useComment(parentId);
  if (!comment || !new CommentModel(comment).allowsReplies) return null;
  return (
    <CommentForm
      parentId={parentId}
      parentType="comment"
      placeholder={texts.get('rendering.comments.replies.compose.placeholder')}
      refresh={refresh}
    />
  );
}
