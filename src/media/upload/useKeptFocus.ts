import { type FocusEvent, useEffect, useRef } from 'react';

/**
 * The button that was pressed is gone once a control shows something else: the keyboard goes on with the first of
 * the new ones. Gives the handlers for the element around them.
 */
export function useKeptFocus(view: string) {
  const place = useRef<Element>(undefined);
  // biome-ignore lint/correctness/useExhaustiveDependencies: the view is what has changed
  useEffect(() => {
    if (document.activeElement !== document.body) return;
    place.current?.querySelector('button')?.focus({ preventScroll: true });
  }, [view]);
  return {
    onFocus: ({ currentTarget }: FocusEvent) => {
      place.current = currentTarget;
    },
    onBlur: () => {
      place.current = undefined;
    },
  };
}
