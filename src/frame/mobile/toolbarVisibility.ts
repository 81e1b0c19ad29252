import { useEffect, useState } from 'react';
import { isToolbarAllowed } from '@/auth/frameChecks';
import { App } from '@/core/app';
import { getRuntimeAdapter } from '@/native/runtime';

const HEIGHT = 56;
const SHOWN_CLASS = 'with-toolbar';

/** Pages end above the bar at the bottom of the phone, whichever generation of it is in use. */
export function showToolbar(height = HEIGHT): void {
  document.documentElement.classList.add(SHOWN_CLASS);
  setToolbarHeight(height);
}

export function hideToolbar(): void {
  document.documentElement.classList.remove(SHOWN_CLASS);
  setToolbarHeight(0);
}

export function setToolbarHeight(height: number): void {
  document.documentElement.style.setProperty('--toolbar-height', `${height}px`);
}

/** The keyboard takes the place of the bar. A page that hid the bar before finds it hidden afterwards. */
export function yieldToKeyboard(hide: () => void, show: () => void): void {
  if (!App.isNative) return;
  let isAway = false;
  getRuntimeAdapter().addListener('keyboardWillShow', () => {
    if (isAway || !document.documentElement.classList.contains(SHOWN_CLASS)) return;
    isAway = true;
    hide();
  });
  getRuntimeAdapter().addListener('keyboardWillHide', () => {
    if (isAway) show();
    isAway = false;
  });
}

/** Shows the bar of the component that uses it, and answers whether to draw it. */
export function useToolbarVisibility(): { visibility: boolean } {
  const [visibility, setVisibility] = useState(false);
  useEffect(() => {
    const show = () => {
      showToolbar();
      setVisibility(true);
    };
    const hide = () => {
      hideToolbar();
      setVisibility(false);
    };
    if (isToolbarAllowed()) show();
    yieldToKeyboard(hide, show);
  }, []);
  return { visibility };
}
