import { DomUtil } from '@/core/util/dom';

const LONG_PRESS = 500;

/** Calls back when a finger rests on an element of the selector. The element is not clicked then. */
export function onLongPress(root: HTMLElement, selector: string, act: (element: HTMLElement) => void): void {
  let timer: ReturnType<typeof setTimeout> | undefined;
  let hasActed = false;
  root.addEventListener('pointerdown', ({ target, pointerType }) => {
    hasActed = false;
    const element = pointerType === 'touch' && DomUtil.closest(target, selector);
    if (!element) return;
    timer = setTimeout(() => {
      hasActed = true;
      act(element);
    }, LONG_PRESS);
  });
  for (const type of ['pointermove', 'pointerup', 'pointercancel']) {
    root.addEventListener(type, () => clearTimeout(timer));
  }
  // The device's own menu for links would end the press, or cover what it has shown.
  root.addEventListener('contextmenu', (event) => {
    if (hasActed || DomUtil.closest(event.target, selector)) event.preventDefault();
  });
  root.addEventListener(
    'click',
    (event) => {
      if (!hasActed) return;
      event.preventDefault();
      event.stopImmediatePropagation();
    },
    true,
  );
}
