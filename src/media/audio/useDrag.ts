import { type PointerEvent, useRef } from 'react';

interface DragActions {
  onStart?: () => void;
  /** Gets the place on the element: 0 at its left end, 1 at its right. */
  onMove: (share: number) => void;
  onEnd: (share: number) => void;
  /** The device has taken the finger for something else, such as scrolling. */
  onCancel?: () => void;
}

/** Follows the pointer that was pressed on an element, also beside it, until it is released. */
export function useDrag({ onStart, onMove, onEnd, onCancel }: DragActions) {
  const isHeld = useRef(false);
  return {
    // The page would take the finger for one that pushes it away.
    'data-snap-ignore': true,
    onPointerDown(event: PointerEvent) {
      if (!event.isPrimary || event.button !== 0) return;
      event.currentTarget.setPointerCapture(event.pointerId);
      isHeld.current = true;
      onStart?.();
    },
    onPointerMove(event: PointerEvent) {
      if (isHeld.current) onMove(shareOf(event));
    },
    onPointerUp(event: PointerEvent) {
      if (!isHeld.current) return;
      isHeld.current = false;
      onEnd(shareOf(event));
    },
    onPointerCancel() {
      isHeld.current = false;
      onCancel?.();
    },
  };
}

function shareOf({ currentTarget, clientX }: PointerEvent): number {
  const { left, width } = currentTarget.getBoundingClientRect();
  return Math.min(1, Math.max(0, (clientX - left) / width));
}
