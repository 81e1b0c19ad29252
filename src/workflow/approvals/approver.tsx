import type { ReactNode } from 'react';
import { AuthMgr } from '@/auth/session/AuthMgr';
import type { User } from '@/auth/session/types';
import { useTexts } from '@/core/adapters';
import { Avatar, Banner, PersonOffIcon, PersonRemoveIcon } from '@/design/system';
import { PersonRow } from '../people';
import type { ApprovalRequest } from './queries';

/** Those who can no longer decide have a sign in place of their picture. */
const PLACEHOLDERS: Record<string, ReactNode> = {
  deleted: (
    <Avatar alt="deleted-user-avatar">
      <PersonRemoveIcon />
    </Avatar>
  ),
  deactivated: (
    <Avatar alt="deactivated-user-avatar">
      <PersonOffIcon />
    </Avatar>
  ),
};

interface ApproverRowProps {
  userId: string;
  /** Null for somebody who is gone, undefined while nobody knows. */
  record?: User | null;
  children: ReactNode;
}

export const ApproverRow = ({ userId, record, children }: ApproverRowProps) => (
  <PersonRow userId={userId} avatar={PLACEHOLDERS[record === null ? 'deleted' : (record?.status ?? '')]}>
    {children}
  </PersonRow>
);

interface ApproverAvailabilityBannerProps {
  request: ApprovalRequest;
  record: User | null;
}

/** Nobody will answer. Who asked can do something about it. */
export function ApproverAvailabilityBanner({ request, record }: ApproverAvailabilityBannerProps) {
  const texts = useTexts();
  const isGone = !record || record.status === 'deleted' || record.status === 'deactivated';
  if (!isGone && request.approverIsValid) return null;
  const reason = isGone ? 'deleted-or-deactivated' : 'not-available';
  const view = request.requester === AuthMgr.getUserId() ? '.requester-view' : '';
  return (
    <Banner variant="critical" size="md">
      {texts.get(`approvals.card.approver.${reason}-banner${view}`)}
    </Banner>
  );
}
