/*
 * Shows what a review comment asks of somebody, and lets that person answer a request for
 * approval. The two components share their reading of a comment: a missing status counts as
 * PENDING, and the assigned user is compared with the one logged in. Their conditions fit
 * together, so a pending approval of one's own gets the buttons and no strip, and other tasks and
 * approvals get the strip and no buttons. Nothing here changes the status itself; a decision goes
 * through the mutation, and a new status comes in with the comment.
 */
import { type ReactNode, useState } from 'react';
import { AuthMgr } from '@/auth/session/AuthMgr';
import { useTexts } from '@/core/adapters';
import { ArrowRightIcon, Button, CheckIcon, ClockIcon, ErrorIcon } from '@/design/system';
import { useFullName } from '../people';
import { useUpdateReviewCommentStatus } from './mutations';
import type { ReviewComment } from './ReviewApi';
import { ReviewConfirmDialog } from './ReviewConfirmDialog';

type Status = 'task' | 'ownTask' | 'pending' | 'approved' | 'rejected';

/**
 * As a Record over Status, it does not compile when a new status has no icon.
 */
const ICONS: Record<Status, ReactNode> = {
  task: <ArrowRightIcon />,
  ownTask: <ArrowRightIcon />,
  pending: <ClockIcon />,
  approved: <CheckIcon />,
  rejected: <ErrorIcon />,
};

/** Whom a comment is meant for, and what has become of it. */
export function StatusHeader({ comment }: { comment: ReviewComment }) {
  const texts = useTexts();
  const { taskType, status = 'PENDING', assignedUser } = comment;
  const name = useFullName(assignedUser);
  const isMine = assignedUser === AuthMgr.getUserId();
  // Plain comments have no strip. One's own open approval is left to ApprovalButtons, which tests
  // for exactly that case.
  if (!taskType || (taskType === 'APPROVAL' && status === 'PENDING' && isMine)) return null;

  if (taskType === 'TASK') {
    return (
      <Strip status={isMine ? 'ownTask' : 'task'}>
        {isMine
          ? texts.get('content-reviews.comment.status.assigned.to.you')
          : texts.get('content-reviews.comment.status.assigned.to', name)}
      </Strip>
    );
  }
  if (status === 'PENDING') {
    return <Strip status="pending">{texts.get('content-reviews.comment.approval.pending', name)}</Strip>;
  }
  // The status picks the text: APPROVED becomes content-reviews.comment.status.approved. The word
  // found there is then set into the sentence below, so each status needs a text under its
  // lower-case name.
  const word = texts.get(`content-reviews.comment.status.${status.toLowerCase()}`);
  // Whatever is neither PENDING nor APPROVED is drawn as rejected.
  return (
    <Strip status={status === 'APPROVED' ? 'approved' : 'rejected'}>
      {isMine
        ? texts.get('content-reviews.comment.status.by.you', word)
        : texts.get('content-reviews.comment.status.by', word, name)}
    </Strip>
  );
}

const Strip = ({ status, children }: { status: Status; children: ReactNode }) => (
  <div className={`review-status review-status--${status}`}>
    {ICONS[status]} <span className="comment-status-text">{children}</span>
  </div>
);

/** For the person who was asked, until there is an answer. */
export function ApprovalButtons({ comment }: { comment: ReviewComment }) {
  const texts = useTexts();
  const { id, sourceId, taskType, status = 'PENDING', assignedUser } = comment;
  // Kept apart from isAsking, so that closing the dialog leaves its question as it was.
  const [question, setQuestion] = useState<'approve' | 'reject'>('approve');
  const [isAsking, setAsking] = useState(false);
  const { mutate, isPending } = useUpdateReviewCommentStatus(sourceId, id);
  // Stands below the hooks, since React needs the same hooks to be called in each render, also
  // once the status has changed and the buttons go.
  if (taskType !== 'APPROVAL' || status !== 'PENDING' || assignedUser !== AuthMgr.getUserId()) return null;

  // Makes a click handler. React draws both changes together, so the dialog opens with the right
  // question.
  const ask = (next: typeof question) => () => {
    setQuestion(next);
    setAsking(true);
  };
  // Runs on confirmation only. The assigned user and the task type go along unchanged with the
  // decision.
  const decide = () =>
    mutate({ status: question === 'approve' ? 'APPROVED' : 'REJECTED', assignedUser, taskType });
  return (
    <div className="review-form-actions">
      <Button type="button" variant="critical" disabled={isPending} onClick={ask('reject')}>
        {texts.get('content-reviews.comment.reject.approval.request')}
      </Button>
      <Button type="button" disabled={isPending} onClick={ask('approve')}>
        {texts.get('content-reviews.comment.approve.approval.request')}
      </Button>
      <ReviewConfirmDialog
        question={question}
        isOpen={isAsking}
        onClose={() => setAsking(false)}
        onConfirm={decide}
      />
    </div>
  );
}
