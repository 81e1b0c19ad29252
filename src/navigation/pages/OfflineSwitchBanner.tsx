import { useEffect, useState } from 'react';
import { useTexts } from '@/core/adapters';
import { useDebounce } from '@/design/shared/hooks';
import { ConnectionOffIcon } from '@/design/system';
import { BottomActionBanner } from './BottomActionBanner';
import { followConnection } from './useNetworkStatus';

/** A short gap in the connection is not worth a message. */
const PATIENCE = 500;

/** Offers the saved pages when the connection is lost. */
export function OfflineSwitchBanner({ path }: { path: string }) {
  const [isOffline, setOffline] = useState(false);
  const hasLasted = useDebounce(isOffline, isOffline ? PATIENCE : 0);
  const texts = useTexts();
  useEffect(() => followConnection((connected) => setOffline(!connected)), []);
  if (!isOffline || !hasLasted || path.includes('/offline')) return null;
  return (
    <BottomActionBanner
      body={texts.get('switch.offline.body')}
      icon={<ConnectionOffIcon width={24} height={24} data-testid="switch-banner-connection-icon" />}
      actionTitle={texts.get('switch.offline.action')}
      action={() => {
        setOffline(false);
        openOfflinePages();
      }}
      handleClose={() => setOffline(false)}
    />
  );
}

/** The client starts anew there, so that the start finds out whether the device is still offline. */
export function openOfflinePages(): void {
  location.assign('/offline');
}
