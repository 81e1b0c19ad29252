import {
  autoUpdate,
  limitShift,
  offset,
  type Padding,
  type Placement,
  shift,
  useFloating,
} from '@floating-ui/react';
import { type ReactNode, useLayoutEffect } from 'react';
import { keepSelection } from './tools';

interface FrameToolbarProps {
  frame: Element | null;
  placement: Placement;
  distance: number;
  padding: Padding;
  children: ReactNode;
}

/** Holds the tools of a selected block below it. They lie inside the text, so that Tab leads there. */
export function FrameToolbar({ frame, placement, distance, padding, children }: FrameToolbarProps) {
  const { refs, floatingStyles } = useFloating({
    placement,
    middleware: [
      offset(distance),
      shift({
        padding,
        crossAxis: true,
        // It stays with its block, even when that leaves the view.
        limiter: limitShift({ offset: ({ rects }) => rects.floating.height }),
      }),
    ],
    whileElementsMounted: autoUpdate,
  });
  useLayoutEffect(() => refs.setReference(frame), [frame, refs]);
  return (
    <div
      ref={refs.setFloating}
      contentEditable={false}
      className="designer-frame-toolbar"
      style={floatingStyles}
    >
      <div ref={keepSelection}>{children}</div>
    </div>
  );
}
