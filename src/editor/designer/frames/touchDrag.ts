import type { RefCallback } from 'react';

/** Pixels that a finger moves before it drags. */
const START = 6;
/** Nearer than this to the upper or lower edge a finger scrolls the text, by so many pixels each frame. */
const EDGE = 56;
const SCROLL_STEP = 8;

/**
 * Lets a finger drag what a mouse can. Some browsers drag by touch after a long press, others never do: here the way
 * of the finger becomes the events of a drag, so that whoever hears those need not know.
 */
export const dragByTouch: RefCallback<HTMLElement> = (handle) => {
  if (!handle) return;
  let end: (() => void) | undefined;
  const onPress = (event: PointerEvent) => {
    end?.();
    if (event.pointerType === 'touch' && event.isPrimary) end = followFinger(handle, event);
  };
  handle.addEventListener('pointerdown', onPress);
  return () => {
    end?.();
    handle.removeEventListener('pointerdown', onPress);
  };
};

function followFinger(handle: HTMLElement, press: PointerEvent): () => void {
  const dataTransfer = new DataTransfer();
  const listeners = new AbortController();
  const { signal } = listeners;
  let finger = press;
  let over: Element | null = null;
  let isTaken = false;
  let frame = 0;

  /** Answers whether somebody wants it. */
  const tell = (type: string, target: Element, relatedTarget: Element | null = null): boolean => {
    const { clientX, clientY } = finger;
    const place = { clientX, clientY, relatedTarget, bubbles: true, cancelable: true };
    return !target.dispatchEvent(new DragEvent(type, { ...place, dataTransfer }));
  };
  const moveOver = () => {
    const target = document.elementFromPoint(finger.clientX, finger.clientY);
    if (over && over !== target) tell('dragleave', over, target);
    over = target;
    isTaken = target !== null && tell('dragover', target);
  };
  const scroll = () => {
    frame = requestAnimationFrame(scroll);
    const area = handle.closest('.designer__area');
    if (!area) return;
    const { top, bottom } = area.getBoundingClientRect();
    const before = area.scrollTop;
    if (finger.clientY < top + EDGE) area.scrollTop -= SCROLL_STEP;
    if (finger.clientY > bottom - EDGE) area.scrollTop += SCROLL_STEP;
    if (area.scrollTop !== before) moveOver();
  };
  const end = () => {
    listeners.abort();
    cancelAnimationFrame(frame);
    if (!frame) return;
    if (over) tell('dragleave', over);
    tell('dragend', handle);
  };

  handle.addEventListener(
    'pointermove',
    (event) => {
      finger = event;
      if (!frame) {
        if (Math.hypot(event.clientX - press.clientX, event.clientY - press.clientY) < START) return;
        tell('dragstart', handle);
        scroll();
      }
      moveOver();
    },
    { signal },
  );
  handle.addEventListener(
    'pointerup',
    () => {
      if (over && isTaken) tell('drop', over);
      end();
    },
    { signal },
  );
  handle.addEventListener('pointercancel', end, { signal });
  // The browser's own drag after a long press would take the finger away.
  handle.addEventListener('dragstart', (event) => event.isTrusted && event.preventDefault(), { signal });
  return end;
}
