import { useLayoutEffect, useRef } from 'react';
import type { ViewProps } from '../kinds';
import type { TenantBlock } from '../TenantBlock';

/** The place in which a widget of the tenant draws, anew whenever its settings change. */
export function TenantWidget({ block, isInEditor }: ViewProps) {
  const host = useRef<HTMLDivElement>(null);
  useLayoutEffect(() => {
    const widget = block as TenantBlock;
    const place = host.current as HTMLDivElement;
    if (isInEditor) widget.renderBlockInEditor(place);
    else widget.renderBlock(place);
    return () => widget.unmountBlock(place);
  });
  return <div ref={host} />;
}
