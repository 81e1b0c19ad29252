/*
 * Listens for the standard and the prefixed fullscreen event and compares each with the state seen
 * last, so that the native bridge and the callback hear of real changes only.
 */
import { type RefObject, useEffect } from 'react';
import { useLatest } from '@/design/shared/hooks';
import { bridge } from '@/native/bridge';

type VendorDocument = Document & { webkitFullscreenElement?: Element | null };

/** Lets the screen turn while a film inside the element fills it, and tells of each change. */
export function useFullscreen(
  element: RefObject<Element | null>,
  onChange?: (isFullscreen: boolean) => void,
): void {
  const latest = useLatest(onChange);
  useEffect(() => {
    let isFullscreen = false;
    const follow = () => {
      const { fullscreenElement, webkitFullscreenElement } = document as VendorDocument;
      // `contains(null)` is false, so leaving fullscreen counts as not own, just like another
      // element filling the screen or a ref that is still empty.
      const isOwn = element.current?.contains(fullscreenElement ?? webkitFullscreenElement ?? null) === true;
      // Without this, a browser that fires both events would report one change twice.
      if (isOwn === isFullscreen) return;
      isFullscreen = isOwn;
      void (isOwn ? bridge.allowAnyOrientation() : bridge.forcePortrait());
      latest.current?.(isOwn);
    };
    document.addEventListener('fullscreenchange', follow);
    document.addEventListener('webkitfullscreenchange', follow);
    return () => {
      document.removeEventListener('fullscreenchange', follow);
      document.removeEventListener('webkitfullscreenchange', follow);
    };
  }, [element, latest]);
}
