/*
 * Puts together the panel beside a post: the form for a new comment, the list of comments and the
 * states before or without them. Comments and approval state come from separate queries, so the
 * banner and the list appear independently. The kind of user decides the rest: clients can see the
 * approval banner, the others can invite reviewers. The advanced flag changes the styling and
 * keeps deleted comments in the list.
 */
import { useState } from 'react';
import { AuthMgr } from '@/auth/session/AuthMgr';
import { useTexts } from '@/core/adapters';
import { FlagMgr } from '@/core/flags';
import { Banner, ClockIcon, ErrorIcon, GhostButton, LoadingSpinner } from '@/design/system';
import { FeedErrorDetail } from '@/navigation/pages/FeedErrorDetail';
import { ReviewSidebarPlace } from '../ReviewSidebarPlace';
import { NewReviewComment } from './NewReviewComment';
import { useBlockingApprovalState, useReviewComments } from './queries';
import { ReviewCommentList } from './ReviewCommentList';
import { ReviewEmptyState } from './ReviewEmptyState';
import { ReviewInviteModal } from './ReviewInviteModal';

/** What is said about the post, beside it. */
export function ReviewSidebar({ postId }: { postId: string }) {
  const texts = useTexts();
  const isReader = AuthMgr.isClient();
  // Needs both a client and the flag. The same value goes to the query and decides whether the
  // banner is drawn.
  const hasApprovals = isReader && FlagMgr.has('BLOCKING_APPROVALS');
  // Undefined means not loaded, which is different from an empty list: the empty state and the
  // invite button wait for a length of exactly 0. Loaded comments stay in view if a later refetch
  // fails.
  const { data: comments, isError, refetch } = useReviewComments(postId);
  const { data: approvalState } = useBlockingApprovalState(postId, hasApprovals);
  // Without the flag, deleted comments are filtered out before they reach the list; with it they
  // remain as notices.
  const isAdvanced = FlagMgr.has('ENABLE_ADVANCED_REVIEWS');
  return (
    <ReviewSidebarPlace
      title={texts.get('content-reviews.review')}
      className={isAdvanced ? 'content-review content-review--advanced' : 'content-review'}
    >
      {hasApprovals && <BlockingApprovalStatusBanner status={approvalState} />}
      <div className="review-sidebar__body">
        <NewReviewComment postId={postId} />
        {!comments && !isError && <LoadingSpinner a11yDescription={texts.get('content-reviews.loading')} />}
        {!comments && isError && <FeedErrorDetail onReloadClick={refetch} />}
        {comments?.length === 0 && (
          <ReviewEmptyState
            title={texts.get('content-reviews.empty-state.comments.title')}
            description={texts.get('content-reviews.empty-state.comments.body')}
          />
        )}
        {!isReader && <InviteButton postId={postId} isOffered={comments?.length === 0} />}
        {comments && (
          <ReviewCommentList comments={comments.filter(({ isDeleted }) => isAdvanced || !isDeleted)} />
        )}
      </div>
    </ReviewSidebarPlace>
  );
}

/** Its dialog stays when the first comment comes. */
function InviteButton({ postId, isOffered }: { postId: string; isOffered: boolean }) {
  // When the comments go from none to one, isOffered turns false and hides the button alone. The
  // component must therefore stay mounted whatever isOffered says, or the open dialog would go
  // with it.
  const texts = useTexts();
  // Reset by onAfterClose, when the dialog has finished closing. Each opening mounts a new one,
  // which starts with nobody selected.
  const [isOpen, setOpen] = useState(false);
  return (
    <>
      {isOffered && (
        <GhostButton type="button" className="review-invite-button" onClick={() => setOpen(true)}>
          {texts.get('content-reviews.share')}
        </GhostButton>
      )}
      {isOpen && <ReviewInviteModal postId={postId} onAfterClose={() => setOpen(false)} />}
    </>
  );
}

/** Whether the post may appear. Any other state is nothing to speak of. */
function BlockingApprovalStatusBanner({ status }: { status?: string }) {
  const texts = useTexts();
  // The status is undefined until the query has an answer and ends in the default branch, so no
  // banner appears in the meantime.
  switch (status) {
    case 'approved':
      return (
        <Banner variant="success" layout="bleed">
          {texts.get('content-reviews.approval.status.approved')}
        </Banner>
      );
    case 'rejected':
      return (
        <div className="review-approval review-approval--rejected">
          <ErrorIcon /> {texts.get('content-reviews.approval.status.rejected')}
        </div>
      );
    case 'pending':
      return (
        <div className="review-approval review-approval--pending">
          <ClockIcon /> {texts.get('content-reviews.approval.status.pending')}
        </div>
      );
    default:
      return null;
  }
}
