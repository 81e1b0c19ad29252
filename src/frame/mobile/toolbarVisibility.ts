import { useEffect, useState } from 'react';
import { isToolbarAllowed } from '@/auth/frameChecks';
import { App } from '@/core/app';
import { getRuntimeAdapter } from '@/native/runtime';

/** Without the safe area below it. The bar grows with the text size of the system. */
let height = 56;
let isWanted = false;
let isKeyboardOpen = false;

/** Pages end above the bar at the bottom of the phone, whichever generation of it is in use. */
export function showToolbar(): void {
  isWanted = true;
  update();
}

export function hideToolbar(): void {
  isWanted = false;
  update();
}

export function measureToolbar(bar: HTMLElement | null): void {
  if (!bar?.offsetHeight) return;
  height = bar.offsetHeight - Number.parseFloat(getComputedStyle(bar).paddingBottom);
  update();
}

/** The keyboard takes the place of the bar, whatever pages want of it meanwhile. */
export function setKeyboardOpen(isOpen: boolean): void {
  isKeyboardOpen = isOpen;
  update();
}

/** The native app tells when the keyboard comes and goes. */
export function yieldToKeyboard(onToggle?: (isOpen: boolean) => void): void {
  if (!App.isNative) return;
  const follow = (isOpen: boolean) => () => {
    setKeyboardOpen(isOpen);
    onToggle?.(isOpen);
  };
  getRuntimeAdapter().addListener('keyboardWillShow', follow(true));
  getRuntimeAdapter().addListener('keyboardWillHide', follow(false));
}

function update(): void {
  const isShown = isWanted && !isKeyboardOpen;
  const { classList, style } = document.documentElement;
  classList.toggle('with-toolbar', isShown);
  style.setProperty('--toolbar-height', `${isShown ? height : 0}px`);
}

/** Shows the bar of the component that uses it, and answers whether to draw it. */
export function useToolbarVisibility(): { visibility: boolean } {
  const [visibility, setVisibility] = useState(false);
  useEffect(() => {
    if (!isToolbarAllowed()) return;
    showToolbar();
    setVisibility(true);
    yieldToKeyboard((isOpen) => setVisibility(!isOpen));
  }, []);
  return { visibility };
}
