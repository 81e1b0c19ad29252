import { type SyntheticEvent, useState } from 'react';

/** Marks the element of a frame: of several frames around a place only the innermost one answers. */
export const FRAME_ATTRIBUTE = { 'data-designer-frame': '' };

export const isInnermostFrame = (frame: Element | null, target: EventTarget | null): boolean =>
  target instanceof Element && target.closest('[data-designer-frame]') === frame;

/** Whether the pointer, or something that is dragged, is over a frame and no other inside it. */
export function useHovered(frame: Element | null) {
  const [isHovered, setHovered] = useState(false);
  const follow = ({ target }: SyntheticEvent) => setHovered(isInnermostFrame(frame, target));
  const leave = () => setHovered(false);
  const events = {
    onMouseOver: follow,
    onDragOver: follow,
    onMouseLeave: leave,
    onDragLeave: leave,
    onDrop: leave,
  };
  return { isHovered, events, leave };
}
