/*
 * Shows one comment, thread or reply, with its author, its time and either its text or the form to
 * edit it. The author's own comment also gets the actions menu, which switches the form on. Saving
 * closes the form first and sends the change afterwards, so the draft store has to hold the text
 * if the request fails. Deleted comments keep their author line but show a notice in place of the
 * text.
 */
import { useRef, useState } from 'react';
import { AuthMgr } from '@/auth/session/AuthMgr';
import { useTexts } from '@/core/adapters';
import { FlagMgr } from '@/core/flags';
import { cx, Tooltip } from '@/design/system';
import { keepDraft } from '../document/drafts';
import { ReviewDocumentView } from '../document/ReviewDocumentView';
import { hasDocumentContent } from '../document/reviewDocument';
import { useFullName } from '../people';
import { UserAvatarById } from '../UserAvatarById';
import { CommentTime } from './CommentTime';
import { useUpdateReviewComment } from './mutations';
import type { ReviewComment, WrittenComment } from './ReviewApi';
import { ReviewCommentActionsMenu } from './ReviewCommentActionsMenu';
import { ReviewCommentEditForm } from './ReviewCommentEditForm';

interface ReviewCommentTextProps {
  comment: ReviewComment;
  /** Closed cards show the first lines. */
  isOpen: boolean;
  /**
   * Governs the edit item alone; deleting is offered to the author either way.
   */
  isEditable: boolean;
}

/** Who has said what, and when. */
export function ReviewCommentText({ comment, isOpen, isEditable }: ReviewCommentTextProps) {
  const { id, sourceId, parentId, isDeleted } = comment;
  // The form also asks for a comment that is not deleted, so one deleted during an edit changes to
  // the notice even while this is true.
  const [isEditing, setEditing] = useState(false);
  const { mutateAsync: update } = useUpdateReviewComment(sourceId, id, parentId);
  const isOwn = comment.actorId === AuthMgr.getUserId();

  const place = useRef<HTMLDivElement>(null);
  /** To the button that it was opened with. */
  const leaveForm = () => {
    // The focus moves while the form is still there. Were the form removed first, the focus would
    // be lost to the body.
    place.current?.querySelector<HTMLElement>('.review-menu-button')?.focus({ preventScroll: true });
    setEditing(false);
  };
  /** What the platform does not take is there when the author tries again. */
  const save = (written: WrittenComment) => {
    leaveForm();
    // Both outcomes are handled in one then, so a failed request leaves no unhandled rejection.
    // The id is the place from which the edit form takes its draft.
    update(written).then(
      () => keepDraft(id, null),
      () => keepDraft(id, written.astContent),
    );
  };
  const cancel = () => {
    leaveForm();
    // A cancelled edit passes null, as a saved one does; only a failed save passes its text.
    keepDraft(id, null);
  };
  return (
    <div ref={place} className="review-comment">
      <div className="review-comment__top">
        <AuthorLine comment={comment} />
        {isOwn && !isDeleted && (
          <ReviewCommentActionsMenu
            comment={comment}
            isEditable={isEditable}
            onEdit={() => setEditing(true)}
          />
        )}
      </div>
      {isEditing && !isDeleted ? (
        <ReviewCommentEditForm comment={comment} onSave={save} onCancel={cancel} />
      ) : (
        <Body comment={comment} isOpen={isOpen} isOwn={isOwn} />
      )}
    </div>
  );
}

function AuthorLine({ comment: { actorId, createdAt } }: { comment: ReviewComment }) {
  const name = useFullName(actorId);
  // The flag changes the layout here too: a smaller avatar of 24 instead of 32, and the line
  // style.
  const isAdvanced = FlagMgr.has('ENABLE_ADVANCED_REVIEWS');
  return (
    <div className={cx('review-author', isAdvanced && 'review-author--line')}>
      <UserAvatarById userId={actorId} size={isAdvanced ? 24 : 32} />
      <div>
        <Tooltip content={name}>
          <b>{name}</b>
        </Tooltip>
        <CommentTime date={createdAt} />
      </div>
    </div>
  );
}

interface BodyProps {
  comment: ReviewComment;
  isOpen: boolean;
  isOwn: boolean;
}

function Body({ comment, isOpen, isOwn }: BodyProps) {
  const texts = useTexts();
  const { parentId, isDeleted, astContent, sourceId, contentLastUpdatedAt } = comment;
  const isAdvanced = FlagMgr.has('ENABLE_ADVANCED_REVIEWS');
  // Comes before anything that reads the content, so the text of a deleted comment is not drawn
  // even if the record still carries it.
  if (isDeleted) {
    // Your own deleted reply gives content-reviews.comment.deleted.reply.by.you; somebody else's
    // thread gives content-reviews.comment.deleted.thread.
    const kind = parentId ? 'reply' : 'thread';
    return (
      <p className={`deleted-comment-text deleted-comment-text--${kind}`}>
        {texts.get(`content-reviews.comment.deleted.${kind}${isOwn ? '.by.you' : ''}`)}
      </p>
    );
  }
  // The text is cut only in a closed card with the flag on. Replies are passed isOpen and so
  // appear in full.
  return (
    <>
      {hasDocumentContent(astContent) && (
        <div
          className={cx('review-text', isAdvanced && !isOpen && 'review-text--cut')}
          data-testid="comment-wrapper"
        >
          <ReviewDocumentView document={astContent} sourceId={sourceId} />
        </div>
      )}
      {isAdvanced && contentLastUpdatedAt && (
        <Tooltip content={<CommentTime date={contentLastUpdatedAt} />}>
          <small className="review-edited">{texts.get('content-reviews.comment.edited')}</small>
        </Tooltip>
      )}
    </>
  );
}
