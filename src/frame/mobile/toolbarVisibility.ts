import { useEffect, useState } from 'react';
import { isToolbarAllowed } from '@/auth/frameChecks';
import { App } from '@/core/app';
import { getRuntimeAdapter } from '@/native/runtime';

const HEIGHT = 56;

/** How high the bar is while a page wants it. */
let wantedHeight = 0;
let isKeyboardOpen = false;

/** Pages end above the bar at the bottom of the phone, whichever generation of it is in use. */
export function showToolbar(height = HEIGHT): void {
  wantedHeight = height;
  update();
}

export function hideToolbar(): void {
  wantedHeight = 0;
  update();
}

export function setToolbarHeight(height: number): void {
  document.documentElement.style.setProperty('--toolbar-height', `${height}px`);
}

/** The keyboard takes the place of the bar, whatever pages want of it meanwhile. */
export function yieldToKeyboard(onToggle?: (isOpen: boolean) => void): void {
  if (!App.isNative) return;
  const follow = (isOpen: boolean) => () => {
    isKeyboardOpen = isOpen;
    update();
    onToggle?.(isOpen);
  };
  getRuntimeAdapter().addListener('keyboardWillShow', follow(true));
  getRuntimeAdapter().addListener('keyboardWillHide', follow(false));
}

function update(): void {
  const height = isKeyboardOpen ? 0 : wantedHeight;
  document.documentElement.classList.toggle('with-toolbar', height > 0);
  setToolbarHeight(height);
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
