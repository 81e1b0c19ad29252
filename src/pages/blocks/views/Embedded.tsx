/*
 * Shows another page in a frame that fills the width of the text, with its height chosen
 * separately for phones. The block's attributes decide whether readers can interact, scroll or go
 * fullscreen, and the editor holds the frame still whatever they say.
 */
import { useMemo } from 'react';
import { useTexts } from '@/core/adapters';
import { App } from '@/core/app';
import { sanitizeURL } from '@/core/ui/links';
import { frameAddress } from '@/core/util/platformActions';
import { OutsideFrame } from '@/integrations/OutsideFrame';
import { pluginUtil } from '@/integrations/plugins/pluginUtil';
import { parseAttributes } from '../attributes';
import { blockAttributes } from '../definitions';
import type { ViewProps } from '../kinds';

/** Another page in a frame. */
export function Embedded({ block, isInEditor }: ViewProps) {
  const texts = useTexts();
  const settings = parseAttributes(block, blockAttributes['embedded-block']);
  const { url, height, heightMobile, enableInteraction, enableScrolling, allowFullscreen } = settings;
  // A throwaway iframe is used to find out which parameters are supported, once per mount. An
  // empty result is passed on as undefined, since an empty sandbox attribute would switch on every
  // restriction.
  const sandbox = useMemo(
    () => pluginUtil.getSupportedSandboxParams('embed', document.createElement('iframe')).join(' '),
    [],
  );
  // Stillness overrules enableScrolling as well.
  const isStill = isInEditor || !enableInteraction;
  return (
    <OutsideFrame
      // Before the address: a page is bound by what holds when it begins to load.
      sandbox={sandbox || undefined}
      title={texts.get('iframe.title')}
      allow={allowFullscreen ? 'fullscreen' : undefined}
      scrolling={isStill || !enableScrolling ? 'no' : 'auto'}
      src={frameAddress(sanitizeURL(url))}
      width="100%"
      style={{
        display: 'block',
        height: App.isMobile ? heightMobile : height,
        border: 0,
        pointerEvents: isStill ? 'none' : undefined,
      }}
    />
  );
}
