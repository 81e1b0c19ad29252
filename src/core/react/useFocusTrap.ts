import { type RefCallback, useRef } from 'react';
import { FocusMgr, type FocusTrap } from '@/core/focus';

const DELAY = 100;

/**
 * Keeps the keyboard focus inside the layer that gets the returned reference, from its first focusable element on.
 * `delayed` waits until the layer has come in, and moves the focus on phones, too.
 */
export function useFocusTrap(delayed = false): RefCallback<HTMLElement> {
  const release = useRef<() => void>(undefined);
  const attach = useRef<RefCallback<HTMLElement>>((element) => {
    release.current?.();
    release.current = element ? hold(element, delayed) : undefined;
  });
  return attach.current;
}

function hold(element: HTMLElement, delayed: boolean): () => void {
  const before = document.activeElement;
  let trap: FocusTrap | undefined;
  const begin = () => {
    trap = FocusMgr.trapFocus(element);
    FocusMgr.focusFirstDescendant(element, delayed);
  };
  const timer = delayed ? setTimeout(begin, DELAY) : undefined;
  if (!delayed) begin();
  return () => {
    clearTimeout(timer);
    if (!trap) return;
    FocusMgr.untrapFocus(trap);
    const selector = FocusMgr.focusElementSelector;
    const target = (selector && document.querySelector(selector)) || before;
    FocusMgr.focusElementSelector = '';
    if (target?.isConnected) FocusMgr.attemptFocus(target, delayed);
  };
}
