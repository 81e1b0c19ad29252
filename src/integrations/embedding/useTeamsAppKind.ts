import { useEffect, useState } from 'react';
import { uiState } from '@/core/ui/state';
import { isInFrame } from '@/core/util/frame';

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

/** Leaves the client for the settings of the connect app, if it named their address. */
function getSettingsHandler(): (() => void) | undefined {
  const address = uiState.connectAppSettingsUrl;
  if (!address || !URL.canParse(address) || !/^https?:$/.test(new URL(address).protocol)) return undefined;
  return () => location.assign(address);
}
