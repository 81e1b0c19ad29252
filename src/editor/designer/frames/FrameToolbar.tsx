import {
  autoUpdate,
  flip,
  limitShift,
  offset,
  type Padding,
  type Placement,
  shift,
  useFloating,
} from '@floating-ui/react';
import type { Editor } from '@tiptap/core';
import { type KeyboardEvent, type ReactNode, useEffect, useLayoutEffect, useState } from 'react';
import { keepSelection } from './tools';
import './frames.css';

interface FrameToolbarProps {
  editor: Editor;
  frame: Element | null;
  placement: Placement;
  distance: number;
  padding: Padding;
  children: ReactNode;
}

/** Holds the tools of a selected block below it. They lie inside the text, so that Tab leads there. */
export function FrameToolbar(props: FrameToolbarProps) {
  const { editor, frame, placement, distance, padding, children } = props;
  const { refs, floatingStyles } = useFloating({
    placement,
    middleware: [
      // On the other side it leaves room for the block's label.
      offset((state) => (state.placement === placement ? distance : distance + 16)),
      // Near the edge of the view it would cover the text that one writes.
      distance > 0 && flip({ padding, crossAxis: false }),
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
  const isDragging = useDragging();
  return (
    <div
      role="none"
      ref={refs.setFloating}
      contentEditable={false}
      className="designer-frame-toolbar"
      style={{ ...floatingStyles, visibility: isDragging ? 'hidden' : undefined }}
      onKeyDown={(event) => runShortcut(editor, event)}
    >
      <div ref={keepSelection}>{children}</div>
    </div>
  );
}

/** While something is dragged, the text below the tools has to be reached. */
function useDragging(): boolean {
  const [isDragging, setDragging] = useState(false);
  useEffect(() => {
    const onDrag = ({ type }: Event) => setDragging(type === 'dragstart');
    const events = ['dragstart', 'dragend', 'drop'];
    for (const name of events) document.addEventListener(name, onDrag, true);
    return () => {
      for (const name of events) document.removeEventListener(name, onDrag, true);
    };
  }, []);
  return isDragging;
}

/** The shortcuts of the text, such as undo, hold for its tools too, and lead back into it. */
function runShortcut({ view }: Editor, event: KeyboardEvent<HTMLElement>): void {
  // What rises from a popover belongs to the fields there.
  if (!event.currentTarget.contains(event.target as Node)) return;
  if (!event.ctrlKey && !event.metaKey && !event.altKey) return;
  if (!view.someProp('handleKeyDown', (handle) => handle(view, event.nativeEvent))) return;
  event.preventDefault();
  view.focus();
}
