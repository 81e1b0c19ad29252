import type { CSSProperties } from 'react';
import { App } from '@/core/app';
import type { ViewProps } from '../kinds';

/** Stands for a widget whose code has to come: nobody takes the text for finished, and little moves later. */
export function ComingWidget({ block }: Partial<ViewProps>) {
  const height = (App.isMobile && block?.getAttribute('height-mobile')) || block?.getAttribute('height');
  const style = height ? ({ '--coming-height': `${height}px` } as CSSProperties) : undefined;
  return <div className="coming-widget" style={style} />;
}
