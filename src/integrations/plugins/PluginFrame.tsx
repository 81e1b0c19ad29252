import { type ComponentProps, useMemo } from 'react';
import { isWebAddress } from '@/core/ui/links';
import { OutsideFrame } from '../OutsideFrame';
import { answerPlugin } from './answerPlugin';
import { pluginUtil } from './pluginUtil';

interface PluginFrameProps extends Omit<ComponentProps<'iframe'>, 'ref'> {
  pluginId: string;
  address?: string | null;
}

/** The page of a plugin, which may ask the client for a few things. */
export function PluginFrame({ pluginId, address, ...attributes }: PluginFrameProps) {
  const sandbox = useMemo(
    () => pluginUtil.getSupportedSandboxParams(pluginId, document.createElement('iframe')).join(' '),
    [pluginId],
  );
  return (
    <OutsideFrame
      ref={answerPlugin}
      // Before the address: a page is bound by what holds when it begins to load.
      sandbox={sandbox || undefined}
      src={address && isWebAddress(address) ? address : undefined}
      {...attributes}
    />
  );
}
