import { type MouseEvent, useState } from 'react';
import { useTexts } from '@/core/adapters';
import { FlagMgr } from '@/core/flags';
import { cx } from '@/design/system';
import { getDraft, replyPlace } from '../document/drafts';
import { useFullName } from '../people';
import type { ReviewComment } from './ReviewApi';
import { ReviewCommentText } from './ReviewCommentText';
import { ReviewReplies } from './ReviewReplies';
import { ApprovalButtons, StatusHeader } from './statusHeaders';

interface ReviewCommentCardProps {
  comment: ReviewComment;
  isOpen: boolean;
  onToggle: () => void;
}

/** What does something of its own when it is pressed. */
const OWN_PRESSES = 'a, button, input, label, form';

/** A comment, which opens to show what others have answered. */
export function ReviewCommentCard({ comment, isOpen, onToggle }: ReviewCommentCardProps) {
  const texts = useTexts();
  const author = useFullName(comment.actorId);
  // Once it was open, the thread stays with what somebody may have begun to write.
  const [wasOpened, setOpened] = useState(isOpen);
  if (isOpen && !wasOpened) setOpened(true);
  const { id, numberOfReplies, isDeleted, taskType } = comment;
  if (!FlagMgr.has('ENABLE_ADVANCED_REVIEWS')) {
    return <ReviewCommentText comment={comment} isOpen isEditable={false} />;
  }

  /** Menus and dialogs belong to the card in React's tree alone. */
  const press = ({ currentTarget, target }: MouseEvent<HTMLElement>) => {
    // A field that takes the focus from the button above it moves up under the press.
    const isOwn = [target as Element, document.activeElement].some((element) =>
      element?.closest(OWN_PRESSES),
    );
    const isOnCard = currentTarget.contains(target as Node) && !isOwn;
    if (isOnCard && !isDeleted && !getSelection()?.toString()) onToggle();
  };
  const number = numberOfReplies === 1 ? 'singular' : 'plural';
  // Who was writing an answer when the comment was deleted can still read and copy it.
  const hasThread = isDeleted ? getDraft(replyPlace(id)) !== null : wasOpened;
  return (
    // biome-ignore lint/a11y: a larger place to press for the mouse; the button in it does the same
    <div
      role="group"
      aria-label={author}
      tabIndex={-1}
      className={cx(
        'review-card',
        isDeleted ? 'review-card--deleted' : 'clickable-card',
        isOpen && 'review-card--open',
      )}
      onClick={press}
    >
      {!isDeleted && <StatusHeader comment={comment} />}
      <ReviewCommentText
        comment={comment}
        isOpen={isOpen}
        isEditable={numberOfReplies === 0 && !taskType && !isDeleted}
      />
      {!isDeleted && (
        <button
          type="button"
          className="review-reply-count"
          aria-expanded={isOpen}
          title={texts.get('content-reviews.comment.reply.button.title')}
          onClick={onToggle}
        >
          {numberOfReplies > 0
            ? `${numberOfReplies} ${texts.get(`content-reviews.comment.reply.button.${number}`)}`
            : texts.get('content-reviews.comment.reply.button.title')}
        </button>
      )}
      {hasThread && <ReviewReplies comment={comment} isOpen={isOpen || isDeleted} onClose={onToggle} />}
      {!isDeleted && <ApprovalButtons comment={comment} />}
    </div>
  );
}
