import { useCallback, useState } from 'react';
import { useInView } from 'react-intersection-observer';
import { App } from '../app';

/** Tells once when an element comes near the visible part of its page: attach it with `setRef`. */
export function useLazyInView() {
  const [root, setRoot] = useState<Element | null>(null);
  const { inView, ref } = useInView({
    triggerOnce: true,
    fallbackInView: true,
    rootMargin: '250px',
    root,
  });
  const setRef = useCallback(
    (element: Element | null) => {
      // On phones each page scrolls by itself, and a margin counts only around what scrolls.
      if (element && App.isMobile) setRoot(element.closest('.page-content'));
      ref(element);
    },
    [ref],
  );
  return { inView, setRef };
}
