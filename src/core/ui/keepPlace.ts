import { CONTROLS } from './controls';

/** Does what a button says that may go with its press, and lets the keyboard go on beside it. */
export function actInPlace(act: () => unknown): void {
  const goOn = keepPlace();
  act();
  goOn();
}

/**
 * Remembers where the keyboard is. What a dialog does may remove the row whose button opened it: the returned
 * function then leads on beside it, not to the top of the page.
 */
export function keepPlace(): () => void {
  const surroundings: Element[] = [];
  const place = document.activeElement;
  const end = place?.closest('.page')?.parentElement ?? document.body;
  // Who uses the mouse, or has just come, has no place to lose.
  let element = place === document.body ? null : place?.parentElement;
  for (; element && element !== end; element = element.parentElement) surroundings.push(element);
  return () => {
    // After the focus has gone back to the button, if that is still there.
    setTimeout(() => {
      if (document.activeElement !== document.body) return;
      // The dialog may have taken the focus before others could remember the button.
      if (place instanceof HTMLElement) place.focus({ preventScroll: true });
      if (document.activeElement !== document.body) return;
      const nearest = surroundings.find(({ isConnected }) => isConnected);
      for (const control of nearest?.querySelectorAll<HTMLElement>(CONTROLS) ?? []) {
        control.focus({ preventScroll: true });
        if (document.activeElement === control) return;
      }
    });
  };
}

/** Who has opened a dialog meanwhile must not lose their place in it to what comes late on the page behind. */
export function isInOtherDialog(element: Element | null): boolean {
  const dialog = document.activeElement?.closest('[aria-modal]');
  return dialog != null && !dialog.contains(element);
}
