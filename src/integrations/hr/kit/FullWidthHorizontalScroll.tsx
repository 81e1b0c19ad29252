import { type ComponentPropsWithRef, useLayoutEffect, useRef } from 'react';
import { cx } from '@/design/system';
import './kit.css';

/** What leaves room around the content of a widget. */
const FRAMES = ['.content-widget-wrapper', '.content-widget', '.widget-card'];

/** A row that scrolls sideways and reaches both edges of its widget. */
export function FullWidthHorizontalScroll({ className, ...attributes }: ComponentPropsWithRef<'div'>) {
  const row = useRef<HTMLDivElement>(null);
  useLayoutEffect(() => {
    const element = row.current;
    if (!element) return;
    const styles = FRAMES.flatMap((frame) => element.closest(frame) ?? []).map((frame) =>
      getComputedStyle(frame),
    );
    for (const side of ['Left', 'Right'] as const) {
      const room = styles.reduce((sum, style) => sum + Number.parseFloat(style[`padding${side}`]), 0);
      element.style[`padding${side}`] = `${room}px`;
      element.style[`margin${side}`] = `${-room}px`;
    }
  }, []);
  return (
    <div
      ref={row}
      className={cx('ext-full-width-horizontal-scroll', className)}
      data-snap-ignore="true"
      {...attributes}
    />
  );
}
