import { type ComponentPropsWithRef, useEffect, useMemo } from 'react';
import { isWebAddress } from '@/core/ui/links';
import { PluginCommunicationMgr } from './PluginCommunicationMgr';
import { pluginUtil } from './pluginUtil';

interface PluginFrameProps extends ComponentPropsWithRef<'iframe'> {
  pluginId: string;
  address?: string | null;
}

/** The page of a plugin, which may ask the client for a few things. */
export function PluginFrame({ pluginId, address, ...attributes }: PluginFrameProps) {
  useEffect(() => {
    const bridge = new PluginCommunicationMgr();
    bridge.start();
    return () => bridge.dispose();
  }, []);
  const sandbox = useMemo(
    () => pluginUtil.getSupportedSandboxParams(pluginId, document.createElement('iframe')).join(' '),
    [pluginId],
  );
  return (
    <iframe
      // Before the address: a page is bound by what holds when it begins to load.
      sandbox={sandbox || undefined}
      src={address && isWebAddress(address) ? address : undefined}
      {...attributes}
    />
  );
}
