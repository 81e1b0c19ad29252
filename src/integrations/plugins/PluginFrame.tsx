import { type ComponentPropsWithRef, useMemo } from 'react';
import { isWebAddress } from '@/core/ui/links';
import { OutsideFrame } from '../OutsideFrame';
import { pluginUtil } from './pluginUtil';

interface PluginFrameProps extends ComponentPropsWithRef<'iframe'> {
  pluginId: string;
  address?: string | null;
}

/** The page of a plugin. Whoever shows it answers it, too: `usePluginBridge`. */
export function PluginFrame({ pluginId, address, ...attributes }: PluginFrameProps) {
  const sandbox = useMemo(
    () => pluginUtil.getSupportedSandboxParams(pluginId, document.createElement('iframe')).join(' '),
    [pluginId],
  );
  return (
    <OutsideFrame
      // Before the address: a page is bound by what holds when it begins to load.
      sandbox={sandbox || undefined}
      src={address && isWebAddress(address) ? address : undefined}
      {...attributes}
    />
  );
}
