import { LinksStore } from '@/api/links';
import { useTexts } from '@/core/adapters';
import { useComment } from '@/news/data/comments';
import { useNewsPost } from '@/news/data/posts';
import type { CommentRecord } from '@/news/model/records';
import { CommentForm } from './CommentForm';
import { CommentModel } from './CommentModel';
import { getCommentDraft } from './drafts';

interface ComposerProps {
  parentId: string;
  /** Loads the thread again. */
  refresh: (comment: CommentRecord) => unknown;
  autoFocus?: boolean;
}

/** The form for a new comment, where the post allows any. */
export function PostCommentComposer({ parentId, ...props }: ComposerProps) {
  const texts = useTexts();
  const { data: post } = useNewsPost(parentId);
  if (!post?.commentingAllowed || !post.commentingEnabled) return null;
  return (
    <CommentForm
      parentId={parentId}
      parentType="post"
      accessorLink={LinksStore.getAction(post, 'accessors')}
      placeholder={texts.get('rendering.comments.compose.placeholder')}
      {...props}
    />
  );
}

/** The form for an answer, where the comment allows any. */
export function ReplyComposer({ parentId, ...props }: ComposerProps) {
  const texts = useTexts();
  const { data: comment } = useComment(parentId);
  const { data: post } = useNewsPost(comment?.rootID);
  // A text that was begun stays, also while a moderator looks at the comment.
  const hasDraft = Boolean(getCommentDraft(`reply_${parentId}`));
  if (!comment || !(new CommentModel(comment).allowsReplies || hasDraft)) return null;
  return (
    <CommentForm
      parentId={parentId}
      parentType="comment"
      accessorLink={post && LinksStore.getAction(post, 'accessors')}
      placeholder={texts.get('rendering.comments.replies.compose.placeholder')}
      {...props}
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
