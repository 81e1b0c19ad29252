import { useEffect, useRef } from 'react';

interface ScrollTarget {
  top?: number;
  left?: number;
}

/** Scrolls and ends the momentum that a finger has given the element. */
export function scrollWithoutMomentum(element: HTMLElement, target: ScrollTarget): void {
  element.style.overflow = 'hidden';
  element.scrollTo({ ...target, behavior: 'instant' });
  element.style.overflow = '';
}

/** The last child that is at least partly in sight. */
export function getLastVisibleChild(container: HTMLElement): HTMLElement | undefined {
  const box = container.getBoundingClientRect();
  return ([...container.children] as HTMLElement[]).findLast((child) => {
    const { top, bottom } = child.getBoundingClientRect();
    return top <= box.bottom && bottom >= box.top;
  });
}

/** So near (px) the end counts as reached. */
const NEAR = 300;

/** Properties of a scrolling list that loads more near its end, and as long as it does not fill its pane. */
export function useEndlessList(
  /** Absent when there is no more, or while it is on its way. */
  loadMore: (() => unknown) | undefined,
  /** The last page could not be loaded: only scrolling tries again. */
  hasFailed: boolean,
) {
  const ref = useRef<HTMLDivElement>(null);
  const onScroll = () => {
    const { scrollHeight = 0, clientHeight = 0, scrollTop = 0 } = ref.current ?? {};
    if (clientHeight > 0 && scrollHeight - clientHeight - scrollTop <= NEAR) loadMore?.();
  };
  useEffect(() => {
    if (!hasFailed) onScroll();
  });
  return { ref, onScroll };
}
