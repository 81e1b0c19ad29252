/*
 * Shows the current approval request of a post: its state, deadline, requester, approver and the
 * texts of both. ApprovalCard loads the request and lets only known states through; RequestCard
 * then loads the approver's user record, on which the availability banner depends. Priority,
 * banner and action buttons belong to a pending request alone, so a decision that reaches the
 * query cache turns the card into a plain record of the outcome.
 */
import type { ReactNode } from 'react';
import { useUser } from '@/api/query/users';
import { useTexts } from '@/core/adapters';
import { useToday } from '@/core/react/useToday';
import { formatDate } from '@/core/text/dates';
import { CalendarIcon, CheckIcon, ClockIcon, cx, ErrorIcon, FlagIcon } from '@/design/system';
import { FeedErrorDetail } from '@/navigation/pages/FeedErrorDetail';
import { ReviewDocumentView } from '../document/ReviewDocumentView';
import { hasDocumentContent, type ReviewDocument } from '../document/reviewDocument';
import { PersonRow } from '../people';
import './approvals.css';
import { ApprovalActions } from './ApprovalActions';
import { ApproverAvailabilityBanner, ApproverRow } from './approver';
import { type ApprovalRequest, useCurrentApproval } from './queries';

type ShownState = 'pending' | 'approved' | 'rejected';

/**
 * This table also decides what is shown, as isRequest looks the state up in its keys. A state
 * without an entry, such as 'cancelled', leaves no card. The header text stands at the top, the
 * status text beside the approver.
 */
const STATES: Record<ShownState, { icon: ReactNode; header: string; status: string }> = {
  pending: { icon: <ClockIcon />, header: 'approvals.card.pending', status: 'approvals.status.pending' },
  approved: { icon: <CheckIcon />, header: 'approvals.card.approved', status: 'approvals.status.approved' },
  rejected: { icon: <ErrorIcon />, header: 'approvals.card.rejected', status: 'approvals.status.rejected' },
};

interface ApprovalCardProps {
  postId: string;
  /** Of the post, as markup. */
  title: string;
}

/** The current request, with what the reader can do about it. */
export function ApprovalCard({ postId, title }: ApprovalCardProps) {
  const { data, isLoading, isError, refetch } = useCurrentApproval(postId);
  if (isLoading) return <ApprovalCardSkeleton />;
  // The error takes the card's place only when there is nothing to show. After a failed refetch
  // the earlier request stays.
  if (!data && isError) return <FeedErrorDetail onReloadClick={refetch} />;
  return isRequest(data) ? <RequestCard request={data} postId={postId} title={title} /> : null;
}

/** What was taken back or is out of date is no longer shown. */
const isRequest = (data?: Partial<ApprovalRequest> | null): data is ApprovalRequest & { state: ShownState } =>
  Boolean(data?.state && data.state in STATES);

interface RequestCardProps extends ApprovalCardProps {
  /**
   * The narrowed state guarantees that the lookup in STATES finds an entry.
   */
  request: ApprovalRequest & { state: ShownState };
}

function RequestCard({ request, postId, title }: RequestCardProps) {
  const texts = useTexts();
  // The result is not used, but the relative time and the years below are worked out from the
  // current date at each render.
  useToday();
  const { state, priority, deadline, created, requester, requestText, approver, resolutionText } = request;
  const { data: known, isLoading } = useUser(approver);
  // Three cases: a record, undefined while it loads, and null once loading has ended without one.
  // Null counts as a user who is gone, so the two must not be merged, or the banner would show up
  // during each first load.
  const approverRecord = known ?? (isLoading ? undefined : null);
  const { icon, header, status } = STATES[state];
  const isUrgent = priority === 'urgent';
  // A date from December shows its year when read in January. A missing date gives NaN, which
  // equals no year, so the answer is true.
  const showYear = (date?: string) => new Date(date ?? '').getFullYear() !== new Date().getFullYear();
  return (
    <div className="approval-card">
      <div className={`approval-card__header approval-card__header--${state}`}>
        {icon} <span>{texts.get(header)}</span>
        {state === 'pending' && (
          <span className={cx('approval-priority', isUrgent && 'approval-priority--urgent')}>
            <FlagIcon /> {texts.get(isUrgent ? 'approvals.priority.urgent' : 'approvals.priority.normal')}
          </span>
        )}
      </div>
      <p className="approval-card__deadline">
        <CalendarIcon /> {texts.get('approvals.deadline')}:{' '}
        <time dateTime={deadline}>
          {formatDate(deadline, { includeTime: false, shortMonth: true, showYear: showYear(deadline) })}
        </time>
      </p>
      <PersonRow userId={requester}>
        {texts.get('approvals.requested')}{' '}
        <time dateTime={created}>
          {formatDate(created, {
            relative: true,
            shortMonth: true,
            showYear: showYear(created),
            dateTimeSeparator: ', ',
          })}
        </time>
      </PersonRow>
      <ApprovalTextView document={requestText} postId={postId} />
      <ApproverRow userId={approver} record={approverRecord}>
        {texts.get(status)}
      </ApproverRow>
      <ApprovalTextView document={resolutionText} postId={postId} />
      {state === 'pending' && approverRecord !== undefined && (
        <ApproverAvailabilityBanner request={request} record={approverRecord} />
      )}
      {state === 'pending' && <ApprovalActions request={request} postId={postId} title={title} />}
    </div>
  );
}

function ApprovalTextView({ document, postId }: { document?: ReviewDocument; postId: string }) {
  // A document can exist and still have no content; without this test an empty box would stand in
  // the card.
  if (!document || !hasDocumentContent(document)) return null;
  return (
    <div className="approval-text">
      <ReviewDocumentView document={document} sourceId={postId} />
    </div>
  );
}

/**
 * The shape cannot serve as the key because 'bar' occurs three times. The list is fixed, so the
 * index is enough.
 */
const ApprovalCardSkeleton = () => (
  <div className="approval-card approval-card--skeleton" data-testid="skeleton-approval-card">
    {['wide', 'circle', 'bar', 'bar', 'bar'].map((shape, index) => (
      // biome-ignore lint/suspicious/noArrayIndexKey: they are all alike
      <span key={index} className={`approval-skeleton--${shape}`} />
    ))}
  </div>
);
