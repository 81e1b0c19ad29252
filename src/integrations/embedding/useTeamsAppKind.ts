import { useEffect, useState } from 'react';
import { uiState } from '@/core/ui/state';
import { isInFrame, isWebView } from '@/core/util/frame';
import { isPlatformAction } from '@/core/util/platformActions';

type TeamsAppKind = 'connect' | 'custom';

/** Which app of Microsoft Teams shows the client: the connect app, one of the tenant's own, or none. */
export function useTeamsAppKind() {
  const [type, setType] = useState<TeamsAppKind | null>(null);
  useEffect(() => {
    void findTeamsAppKind().then(setType);
  }, []);
  return { type, getSettingsHandler };
}

async function findTeamsAppKind(): Promise<TeamsAppKind | null> {
  if (!isInFrame()) return null;
  if (uiState.isConnectApp) return 'connect';
  try {
    const { app } = await import('@microsoft/teams-js');
    await app.initialize();
    return (await app.getContext()).app ? 'custom' : null;
  } catch {
    return null; // Another host.
  }
}

/** Leaves the client for the settings of the connect app, if that named their address: outside of it anybody can. */
function getSettingsHandler(): (() => void) | undefined {
  const address = uiState.connectAppSettingsUrl;
  if (!address || !(isInFrame() || isWebView()) || isPlatformAction(address)) return undefined;
  if (!URL.canParse(address) || !/^https?:$/.test(new URL(address).protocol)) return undefined;
  return () => location.assign(address);
}
