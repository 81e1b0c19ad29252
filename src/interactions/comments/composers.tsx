import { LinksStore } from '@/api/links';
import { useTexts } from '@/core/adapters';
import { useComment } from '@/news/data/comments';
import { useNewsPost } from '@/news/data/posts';
import type { CommentRecord } from '@/news/model/records';
import { CommentForm } from './CommentForm';
import { CommentModel } from './CommentModel';

interface ComposerProps {
  parentId: string;
  /** Loads the thread again. */
  refresh: (comment: CommentRecord) => unknown;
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
      accessorLink={LinksStore.getAction(post, 'accessors')}
      placeholder={texts.get('rendering.comments.compose.placeholder')}
      refresh={refresh}
    />
  );
}

/** The form for an answer, where the comment allows any. */
export function ReplyComposer({ parentId, refresh }: ComposerProps) {
  const texts = useTexts();
  const { data: comment } = useComment(parentId);
  const { data: post } = useNewsPost(comment?.rootID);
  if (!comment || !new CommentModel(comment).allowsReplies) return null;
  return (
    <CommentForm
      parentId={parentId}
      parentType="comment"
      accessorLink={post && LinksStore.getAction(post, 'accessors')}
      placeholder={texts.get('rendering.comments.replies.compose.placeholder')}
      refresh={refresh}
    />
  );
}

interface CommentEditFormProps {
  comment: CommentRecord;
  autoFocus: boolean;
}

/** The form for a new version of a comment. When it takes the focus, it needs to know who can be mentioned. */
export function CommentEditForm({ comment, autoFocus }: CommentEditFormProps) {
  const { data: post, isLoading } = useNewsPost(comment.rootID);
  if (isLoading) return null;
  return (
    <CommentForm
      parentId={comment.id}
      parentType="comment"
      accessorLink={post && LinksStore.getAction(post, 'accessors')}
      initialData={comment}
      autoFocus={autoFocus}
    />
  );
}
