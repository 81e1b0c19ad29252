import { lastPress } from './lastPress';

const DOUBLE_PRESS = 500;
/** A dialog that took its time may meet an impatient second press. */
const SHORTEST = 300;
/** How far (px) the second press may miss the first. */
const REACH = 48;
const PRESS = [
  'pointerdown',
  'pointerup',
  'mousedown',
  'mouseup',
  'click',
  'dblclick',
  'touchstart',
  'touchend',
] as const;

/** The second of two quick presses was meant for what has opened the dialog: it answers nothing there. */
export function ignoreSecondPress(): void {
  const time = lastPress.time + DOUBLE_PRESS - performance.now();
  // What is pressed in the frame of a text is not heard here.
  const isFromFrame = time <= 0 && document.activeElement?.localName === 'iframe';
  if (time === Number.NEGATIVE_INFINITY && !isFromFrame) return;
  const cover = document.createElement('div');
  const { x, y } = lastPress;
  const place = isFromFrame ? '0' : `${y - REACH}px auto auto ${x - REACH}px`;
  cover.style.cssText = `position: fixed; inset: ${place}; z-index: 2147483647; padding: ${REACH}px`;
  document.body.append(cover);
  // Before all others: a press beside a dialog would close it.
  const stop = (event: Event) => {
    if (event.target !== cover) return;
    event.preventDefault();
    event.stopImmediatePropagation();
  };
  for (const type of PRESS) window.addEventListener(type, stop, { capture: true, passive: false });
  setTimeout(
    () => {
      cover.remove();
      for (const type of PRESS) window.removeEventListener(type, stop, true);
    },
    isFromFrame ? DOUBLE_PRESS : Math.max(time, SHORTEST),
  );
}
