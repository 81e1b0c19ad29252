import { useLayoutEffect, useRef } from 'react';
import { useTexts } from '@/core/adapters';
import { definitions } from '../elements';
import type { ViewProps } from '../kinds';
import type { TenantBlock } from '../TenantBlock';

const TEXTS = 'editor.custom.widget.preview';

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
  return <div ref={host}>{isInEditor && <Preview name={block.localName} />}</div>;
}

/** Most widgets show what they are made for to readers alone. */
function Preview({ name }: { name: string }) {
  const texts = useTexts();
  const { label, iconUrl } = definitions.get(name) ?? {};
  return (
    <div className="tenant-widget-preview">
      {iconUrl && <img src={iconUrl} width="32" height="32" alt={texts.get(`${TEXTS}.icon-alt`)} />}
      <h3>{label || name}</h3>
      {texts.get(`${TEXTS}.placeholder`)}
    </div>
  );
}
