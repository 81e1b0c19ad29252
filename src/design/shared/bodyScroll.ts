import { useLayoutEffect } from 'react';
import { ignoreSecondPress } from '@/core/ui/secondPress';

let holds = 0;

/** Holds the page under a dialog where it stands, until each dialog that holds it has let go. */
export function lockBodyScroll(): void {
  holds += 1;
  if (holds > 1) return;
  const { clientWidth, style } = document.documentElement;
  // The room of the scroll bar stays: else all that is fixed to the window would move.
  if (window.innerWidth > clientWidth) style.scrollbarGutter = 'stable';
  style.overflow = 'hidden';
}

export function unlockBodyScroll(): void {
  holds -= 1;
  if (holds === 0) Object.assign(document.documentElement.style, { overflow: '', scrollbarGutter: '' });
}

/** What each dialog of components does to the page beneath, and to those who press twice. */
export function useHeldPage(isHeld: boolean): void {
  useLayoutEffect(() => {
    if (!isHeld) return;
    ignoreSecondPress();
    lockBodyScroll();
    return unlockBodyScroll;
  }, [isHeld]);
}
