import { type RefObject, useEffect, useEffectEvent } from 'react';

/** Hears of a press beside an element. With `watchFrames` one into a frame, such as that of a text, counts as well. */
export function usePressOutside(
  element: RefObject<Element | null>,
  onPress: () => void,
  { watchFrames = false } = {},
): void {
  const hear = useEffectEvent((event: Event) => {
    if (!element.current?.contains(event.target as Node)) onPress();
  });
  const hearFrame = useEffectEvent(() => {
    if (watchFrames && document.activeElement?.matches('iframe')) onPress();
  });
  useEffect(() => {
    const follow = (event: Event) => hear(event);
    // Some browsers name the frame a moment after the page has lost the focus to it.
    const followFrame = () => setTimeout(() => hearFrame());
    for (const type of ['mousedown', 'touchstart']) document.addEventListener(type, follow, true);
    window.addEventListener('blur', followFrame);
    return () => {
      for (const type of ['mousedown', 'touchstart']) document.removeEventListener(type, follow, true);
      window.removeEventListener('blur', followFrame);
    };
  }, []);
}
