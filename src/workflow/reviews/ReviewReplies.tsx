/*
 * Shows the replies to a comment and below them the form for the next one. The replies come from a
 * query that is told whether the thread is open, while the form keeps its text in a draft that
 * belongs to the comment. Opening does two things: the form takes the focus, except on mobile or
 * under a deleted comment, and it is scrolled to the middle once there are replies.
 */
import { type FormEvent, useEffect, useRef } from 'react';
import { AuthMgr } from '@/auth/session/AuthMgr';
import { useTexts } from '@/core/adapters';
import { App } from '@/core/app';
import { LoadingSpinner } from '@/design/system';
import { FeedErrorDetail } from '@/navigation/pages/FeedErrorDetail';
import { replyPlace } from '../document/drafts';
import { UserAvatarById } from '../UserAvatarById';
import { DraftField, ReviewFormActions } from './DraftField';
import { GiveAccessBanner } from './GiveAccessBanner';
import { useCreateReviewComment } from './mutations';
import { useReviewReplies } from './queries';
import type { ReviewComment } from './ReviewApi';
import { ReviewCommentText } from './ReviewCommentText';
import { useDraft } from './useDraft';

interface ReviewRepliesProps {
  comment: ReviewComment;
  isOpen: boolean;
  onClose: () => void;
}

/** The answers to a comment, and the next one. Closed it only hides: what was begun stays. */
export function ReviewReplies({ comment, isOpen, onClose }: ReviewRepliesProps) {
  const texts = useTexts();
  const { data: replies, isError, refetch } = useReviewReplies(comment.sourceId, comment.id, isOpen);
  // Kept as a boolean so that the scroll follows the first arrival of replies. Going from two
  // replies to three leaves it true and the page where it is.
  const hasReplies = Boolean(replies?.length);
  const form = useRef<HTMLFormElement>(null);
  // At once: the field takes the focus, which would end a slower move halfway.
  useEffect(() => {
    if (isOpen && hasReplies) form.current?.scrollIntoView({ block: 'center' });
  }, [isOpen, hasReplies]);
  // Only the last reply can be edited: of three, the one at index 2. The spinner also asks for
  // numberOfReplies above 0, so a comment without answers goes straight to the form.
  return (
    <div hidden={!isOpen} className="review-replies">
      {replies?.map((reply, index) => (
        <div key={reply.id} className="reply">
          <ReviewCommentText comment={reply} isOpen isEditable={index === replies.length - 1} />
        </div>
      ))}
      {!replies && !isError && comment.numberOfReplies > 0 && (
        <LoadingSpinner sizing="24px" a11yDescription={texts.get('content-reviews.loading')} />
      )}
      {!replies && isError && <FeedErrorDetail onReloadClick={refetch} />}
      <ReplyForm ref={form} comment={comment} isOpen={isOpen} onClose={onClose} />
    </div>
  );
}

interface ReplyFormProps extends ReviewRepliesProps {
  /**
   * The ref is created by ReviewReplies, which scrolls to the form, and is used here as well to
   * find the field in it.
   */
  ref: React.RefObject<HTMLFormElement | null>;
}

function ReplyForm({ ref, comment, isOpen, onClose }: ReplyFormProps) {
  const texts = useTexts();
  const { id, sourceId, isDeleted } = comment;
  // ReviewCommentCard looks under the same place to decide whether a deleted comment still shows
  // its thread, so the two must agree.
  const draft = useDraft(sourceId, replyPlace(id));
  const { mutateAsync: create } = useCreateReviewComment(sourceId);
  const submit = (event: FormEvent) => {
    event.preventDefault();
    // Under a deleted comment the form may still be there with its draft, but submitting it does
    // nothing.
    if (!isDeleted) draft.send((astContent) => create({ astContent, parentId: id }));
  };
  const cancel = () => {
    // Closing comes first, while the cancel button may still have the focus: the list then moves
    // it to the reply count. An empty draft takes the button away.
    onClose();
    draft.clear();
  };
  // Whoever opens the card again goes on writing.
  useEffect(() => {
    if (isOpen && !isDeleted && !App.isMobile) {
      // A child's effects run before its parent's, so this comes ahead of the scroll in
      // ReviewReplies. preventScroll leaves the movement to that one.
      ref.current?.querySelector<HTMLElement>('[contenteditable]')?.focus({ preventScroll: true });
    }
  }, [isOpen, isDeleted, ref]);
  return (
    <form ref={ref} className="review-form" inert={draft.isSent} onSubmit={submit}>
      <GiveAccessBanner draft={draft} />
      <div className="reply-input">
        <UserAvatarById userId={AuthMgr.getUserId() ?? undefined} size={24} />
        <DraftField
          draft={draft}
          label={texts.get('content-reviews.comment.reply.button.title')}
          autofocus={!App.isMobile && !isDeleted}
        />
      </div>
      {draft.hasContent && (
        <ReviewFormActions testId="reply-button" isDisabled={isDeleted} onCancel={cancel}>
          {texts.get('content-reviews.comment.reply.button.title')}
        </ReviewFormActions>
      )}
    </form>
  );
}
