import { useEffect } from 'react';
import { PluginCommunicationMgr } from './PluginCommunicationMgr';

/** While the component shows, the plugin in it may ask the client for a few things. */
export function usePluginBridge(): void {
  useEffect(() => {
    const bridge = new PluginCommunicationMgr();
    bridge.start();
    return () => bridge.dispose();
  }, []);
}
