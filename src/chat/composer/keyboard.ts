import { useEffect } from 'react';
import { ObservableStore, useObservableStore } from '@/core/adapters';
import { App } from '@/core/app';
import { getRuntimeAdapter } from '@/native/runtime';

const isShown = new ObservableStore(false);

let isListening = false;

/** Whether the keyboard of a native app covers the lower part of the screen. */
export function useKeyboardShown(): boolean {
  useEffect(listen, []);
  return useObservableStore(isShown)[0];
}

/** The shell's listeners stay for good: one serves all composers. */
function listen(): void {
  if (isListening || !App.isNative) return;
  isListening = true;
  const runtime = getRuntimeAdapter();
  runtime.addListener('keyboardDidShow', () => isShown.set(true));
  runtime.addListener('keyboardDidHide', () => isShown.set(false));
}

let hiding: ReturnType<typeof setTimeout> | undefined;

/** On iOS it comes and goes with the focus of the field, and before its events do. */
export function followFocusOnIos(hasFocus: boolean): void {
  if (!App.isIOS) return;
  clearTimeout(hiding);
  if (hasFocus) isShown.set(true);
  // After the whole tap: what it goes for would move away beneath it.
  else hiding = setTimeout(() => isShown.set(false));
}

/** Some Android devices say 0 for the lower inset and lay the app below their bars all the same. */
export function hasBrokenInset(): boolean {
  if (!App.isAndroid) return false;
  const style = getComputedStyle(document.body);
  const inset = (side: 'top' | 'bottom') => style.getPropertyValue(`--safe-area-inset-${side}`).trim();
  return inset('bottom') === '0px' && inset('top') !== '0px';
}
