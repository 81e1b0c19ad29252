import { useLayoutEffect } from 'react';

const CLASSES = ['with-review-sidebar', 'without-sidebar'];

/** The frame may have given the document one of them itself, and keeps it. */
let added: string[] = [];
let pages = 0;

/** Makes room beside the pages of the workflow, also while one of them gives way to another. */
export function useReviewLayout(): void {
  useLayoutEffect(() => {
    const { classList } = document.documentElement;
    if (pages++ === 0) {
      added = CLASSES.filter((name) => !classList.contains(name));
      classList.add(...added);
    }
    return () => {
      if (--pages === 0) classList.remove(...added);
    };
  }, []);
}
