/*
 * Helpers for working by keyboard: tests of single keys, a search for focusable elements, a trap
 * that keeps Tab inside a part, and properties that make any element act as a button.
 */
import type { KeyboardEvent as ReactKeyboardEvent } from 'react';
import { FocusMgr } from '@/core/focus';

type KeyPress = KeyboardEvent | ReactKeyboardEvent;

const CANDIDATES = 'a, button, input, select, textarea, [tabindex], [contenteditable="true"]';

export const isActivationKey = ({ key }: KeyPress): boolean => key === 'Enter' || key === ' ';
export const isEscapeKey = ({ key }: KeyPress): boolean => key === 'Escape';
export const isTabKey = ({ key }: KeyPress): boolean => key === 'Tab';

export function getFocusableElements(element?: Element | null): HTMLElement[] {
  // Without an element the list is empty, and trapTabFocus then leaves Tab to the browser.
  const candidates = [...(element?.querySelectorAll<HTMLElement>(CANDIDATES) ?? [])];
  return candidates.filter((candidate) => FocusMgr.isFocusable(candidate) && candidate.checkVisibility());
}

/** Keeps Tab inside an element: behind its last focusable element comes the first, and the other way round. */
export function trapTabFocus(element: Element | null | undefined, event: KeyPress): void {
  if (!isTabKey(event)) return;
  const focusable = getFocusableElements(element);
  // With A, B and C, Tab on C leads to A and Shift+Tab on A leads to C; between the ends the
  // browser moves the focus itself.
  const [leaving, entering] = event.shiftKey
    ? [focusable[0], focusable.at(-1)]
    : [focusable.at(-1), focusable[0]];
  if (!entering || document.activeElement !== leaving) return;
  event.preventDefault();
  entering.focus();
}

/** Lets any element perform an action by mouse, finger and keyboard. */
export function actionProperties(onAction: (event: React.SyntheticEvent) => void) {
  return {
    role: 'button',
    tabIndex: 0,
    onClick: onAction,
    onKeyDown: (event: ReactKeyboardEvent) => {
      if (!isActivationKey(event)) return;
      // Keeps the space key from scrolling the page, and a native button from adding a click that
      // would run the action twice.
      event.preventDefault();
      onAction(event);
    },
  };
}

export type ActionProperties = ReturnType<typeof actionProperties>;
