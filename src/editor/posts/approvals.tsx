import { AuthMgr } from '@/auth/session/AuthMgr';
import { FlagMgr } from '@/core/flags';
import { i18n } from '@/core/i18n';
import { renderInto } from '@/core/react/render';
import { Banner } from '@/design/system';
import type { EditedChannel } from './records';

/** Somebody else has to say yes to what this person writes in the channel. */
export function needsApproval(channel?: EditedChannel | null): boolean {
  return FlagMgr.has('BLOCKING_APPROVALS') && channel?.approvalRequired === true && !isApprover(channel);
}

function isApprover({ approvers }: EditedChannel): boolean {
  const user = AuthMgr.getUser();
  if (!user) return false;
  const isInGroup = user.groupIDs?.some((id) => approvers?.groupIds?.includes(id));
  return approvers?.userIds?.includes(user.id) === true || isInGroup === true;
}

/** Says so; "critical" to somebody who tries all the same. */
export async function drawApprovalBanner(place: HTMLElement, variant: 'warning' | 'critical'): Promise<void> {
  await renderInto(
    place,
    <Banner variant={variant} layout="bleed">
      {i18n.get('approvals.action-requires-approval.warning')}
    </Banner>,
  );
  // It answers a press that had no other effect.
  if (variant === 'critical') place.scrollIntoView({ block: 'nearest' });
}
