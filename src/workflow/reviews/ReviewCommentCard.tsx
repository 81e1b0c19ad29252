import { type MouseEvent, useState } from 'react';
import { useTexts } from '@/core/adapters';
import { FlagMgr } from '@/core/flags';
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
  // Once it was open, the thread stays with what somebody may have begun to write.
  const [wasOpened, setOpened] = useState(isOpen);
  if (isOpen && !wasOpened) setOpened(true);
  const { numberOfReplies, isDeleted, taskType } = comment;
  if (!FlagMgr.has('ENABLE_ADVANCED_REVIEWS')) {
    return <ReviewCommentText comment={comment} isOpen isEditable={false} />;
  }
  if (isDeleted) {
    return (
      <div className="review-card review-card--deleted">
        <ReviewCommentText comment={comment} isOpen={false} isEditable={false} />
      </div>
    );
  }

  /** Menus and dialogs belong to the card in React's tree alone. */
  const press = ({ currentTarget, target }: MouseEvent<HTMLElement>) => {
    const isOnCard = currentTarget.contains(target as Node) && !(target as Element).closest(OWN_PRESSES);
    if (isOnCard && !getSelection()?.toString()) onToggle();
  };
  const number = numberOfReplies === 1 ? 'singular' : 'plural';
  return (
    // biome-ignore lint/a11y: a button cannot hold buttons, and the list decides about keys
    <div
      className="review-card clickable-card"
      // Open, it is a place to write in.
      role={isOpen ? 'group' : 'button'}
      tabIndex={0}
      aria-expanded={isOpen}
      onClick={press}
    >
      <StatusHeader comment={comment} />
      <ReviewCommentText comment={comment} isOpen={isOpen} isEditable={numberOfReplies === 0 && !taskType} />
      {!isOpen && (
        <span className="review-reply-count" title={texts.get('content-reviews.comment.reply.button.title')}>
          {numberOfReplies > 0
            ? `${numberOfReplies} ${texts.get(`content-reviews.comment.reply.button.${number}`)}`
            : texts.get('content-reviews.comment.reply.button.singular')}
        </span>
      )}
      {wasOpened && <ReviewReplies comment={comment} isOpen={isOpen} onClose={onToggle} />}
      <ApprovalButtons comment={comment} />
    </div>
  );
}
