/*
 * Offers a button that joins the reader to a group or takes them out of it, depending on the
 * groups in their user record. A press sends the change, reports the outcome in a growl, and then
 * refreshes the user record and whatever else depends on the subscription. The editor shows a
 * plain sample with the join label, which needs neither the user nor a query provider.
 */
import { useState } from 'react';
import { api } from '@/api/legacy/client';
import { AppQueryProvider, appQueryClient } from '@/api/query/client';
import { userQueryKeys, useUser } from '@/api/query/users';
import { AppApiClient } from '@/api/typed/client';
import { useTexts } from '@/core/adapters';
import { FocusMgr } from '@/core/focus';
import { i18n } from '@/core/i18n';
import { showGrowl } from '@/design/legacy/Growl';
import { cx } from '@/design/system/classes';
import { LogoutIcon, PlusIcon } from '@/design/system/icons';
import { refreshAfterSubscriptionChange } from '@/people/groups/refreshAfterSubscriptionChange';
import { parseAttributes } from '../attributes';
import { blockAttributes } from '../definitions';
import type { ViewProps } from '../kinds';

const NAME = 'group-subscription-block';
const TEXTS = 'widgets.group-subscription';

/** With this button readers join a group, or leave it. */
export function GroupSubscription(props: ViewProps) {
  return props.isInEditor ? (
    <Sample {...props} />
  ) : (
    <AppQueryProvider>
      <Subscription {...props} />
    </AppQueryProvider>
  );
}

function Sample({ block }: ViewProps) {
  const texts = useTexts();
  const { joinLabel, backgroundColor, textColor } = parseAttributes(block, blockAttributes[NAME]);
  return (
    <span className={`${NAME}-button`} style={{ backgroundColor, color: textColor }}>
      <PlusIcon width={16} height={16} />
      {joinLabel || texts.get(`${TEXTS}.label.join`)}
    </span>
  );
}

function Subscription({ block }: ViewProps) {
  const texts = useTexts();
  const settings = parseAttributes(block, blockAttributes[NAME]);
  const { groupId, joinLabel, leaveLabel, backgroundColor, textColor } = settings;
  const { data: user } = useUser('me');
  const [isRunning, setRunning] = useState(false);
  // Until the user has loaded, this is false and the join label shows, but the button is disabled,
  // so nobody can act on that guess.
  const isMember = Boolean(groupId) && (user?.groupIDs ?? []).includes(groupId);
  const label = isMember
    ? leaveLabel || texts.get(`${TEXTS}.label.leave`)
    : joinLabel || texts.get(`${TEXTS}.label.join`);
  // Passes the membership that is wanted, the opposite of the present one. The button stays
  // disabled until the refresh is over too, so a second press cannot send another change
  // meanwhile.
  const change = async () => {
    setRunning(true);
    await changeMembership(user?.id ?? '', groupId, !isMember);
    setRunning(false);
  };
  const Icon = isMember ? LogoutIcon : PlusIcon;
  return (
    <button
      type="button"
      className={cx(`${NAME}-button`, isMember && 'is-member')}
      style={isMember ? undefined : { backgroundColor, color: textColor }}
      disabled={isRunning || !groupId || !user}
      aria-busy={isRunning}
      onClick={() => void change()}
    >
      {isRunning ? <span className="spinner" /> : <Icon width={16} height={16} />}
      {label}
    </button>
  );
}

/**
 * Here isMember is the state to reach: true joins, false leaves. A failed request ends with an
 * error growl and no refresh, as nothing has changed.
 */
async function changeMembership(userId: string, groupId: string, isMember: boolean): Promise<void> {
  const { joinGroup, leaveGroup } = AppApiClient.groups;
  try {
    await (isMember ? joinGroup : leaveGroup)(groupId, userId);
  } catch {
    showGrowl(i18n.get(`${TEXTS}.error`), { type: 'error' });
    return;
  }
  const message = i18n.get(`${TEXTS}.status.${isMember ? 'join' : 'leave'}`);
  showGrowl(message, { type: 'success', role: 'status', ariaLive: 'polite' });
  // The button keeps no membership of its own, so the user record has to be fetched again for the
  // label to turn.
  await appQueryClient.invalidateQueries({ queryKey: userQueryKeys.user('me') });
  // The change stands. What could not be refreshed now shows it the next time.
  try {
    await api.discover();
    // Set before the refresh so that it is in place while that runs. The id is escaped because a
    // quote or backslash in it would break the selector.
    FocusMgr.focusElementSelector = `${NAME}[group-id="${CSS.escape(groupId)}"] .${NAME}-button`;
    await refreshAfterSubscriptionChange(userId);
  } catch (error) {
    // Reported but not thrown again: the caller must still reach the line that enables the button.
    reportError(error);
  }
}
