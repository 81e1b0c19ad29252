import { type FocusEvent, useEffect, useLayoutEffect, useRef } from 'react';

/**
 * The button that was pressed is gone once a control shows something else: the keyboard goes on with the first of
 * the new ones. Gives the handlers for the element around them, and what leads the focus back from a dialog.
 */
export function useKeptFocus(view: string) {
  const frame = useRef<Element>(undefined);
  const isInside = useRef(false);
  const focusFirst = () => frame.current?.querySelector('button')?.focus({ preventScroll: true });
  // biome-ignore lint/correctness/useExhaustiveDependencies: the view is what has changed
  useEffect(() => {
    if (isInside.current && document.activeElement === document.body) focusFirst();
  }, [view]);
  // Some owners show their picture in place of the whole control.
  useLayoutEffect(
    () => () => {
      const dialog = frame.current?.closest<HTMLElement>('[role="dialog"]');
      if (!isInside.current) return;
      setTimeout(() => {
        if (document.activeElement === document.body) dialog?.focus({ preventScroll: true });
      });
    },
    [],
  );
  return {
    regainFocus() {
      const focused = document.activeElement;
      // Whoever goes on elsewhere in the form is left alone.
      const form = frame.current?.closest('[role="dialog"]') ?? document.body;
      if (focused === document.body || !form.contains(focused)) focusFirst();
    },
    focusHandlers: {
      onFocus({ currentTarget }: FocusEvent) {
        frame.current = currentTarget;
        isInside.current = true;
      },
      onBlur() {
        isInside.current = false;
      },
    },
  };
}
