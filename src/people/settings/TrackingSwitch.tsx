/*
 * Shows a switch for tracking that is the reverse of the stored `preventTracking`: switching on
 * saves false. `SwitchRow` calls `save` and reports its failure, while the state shown is kept
 * here.
 */
import { useState } from 'react';
import { api } from '@/api/legacy/client';
import { AuthMgr } from '@/auth/session/AuthMgr';
import { useTexts } from '@/core/adapters';
import { FlagMgr } from '@/core/flags';
import { showGrowl } from '@/design/legacy/Growl';
import { SwitchRow } from './SwitchRow';

const TEXTS = 'settings.account.tracking';

/** Whether the user's activities are counted. Whoever has opted out can always come back. */
export function TrackingSwitch() {
  const texts = useTexts();
  const [isTracked, setTracked] = useState(isTrackingAllowed);
  // Settled once on mount, so the row does not vanish when someone opts back in and neither flag
  // is set.
  const [isOffered] = useState(() => !isTracked || FlagMgr.hasOne(['ANALYTICS_OPT_OUT', 'ANALYTICS_OPT_IN']));
  if (!isOffered) return null;

  const save = async (isOn: boolean) => {
    try {
      await api.updateUserConfig({ preventTracking: !isOn });
      showGrowl(texts.get(`${TEXTS}.update`), { type: 'success' });
      await api.discover();
    } finally {
      // Runs after a failure too, so the switch follows the session and not the wish.
      setTracked(isTrackingAllowed());
    }
  };
  return (
    <SwitchRow title={texts.get(`${TEXTS}.activate`)} className="with-details" status={isTracked} save={save}>
      <span className="item-details">{texts.get(`${TEXTS}.description`) || '\u00a0'}</span>
    </SwitchRow>
  );
}

const isTrackingAllowed = () => !AuthMgr.hasPreventTracking();
