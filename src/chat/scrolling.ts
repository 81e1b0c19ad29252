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

interface EndlessListOptions {
  /** The last page could not be loaded: only scrolling tries again. */
  hasFailed?: boolean;
  /** How near (px) the end counts as reached. */
  threshold?: number;
}

/** Properties of a scrolling list that loads more near its end, and as long as it does not fill its pane. */
export function useEndlessList<Element extends HTMLElement = HTMLDivElement>(
  /** Absent when there is no more, or while it is on its way. */
  loadMore: (() => unknown) | undefined,
  { hasFailed = false, threshold = 300 }: EndlessListOptions = {},
) {
  const ref = useRef<Element>(null);
  const onScroll = () => {
    const { scrollHeight = 0, clientHeight = 0, scrollTop = 0 } = ref.current ?? {};
    if (clientHeight > 0 && scrollHeight - clientHeight - scrollTop <= threshold) loadMore?.();
  };
  useEffect(() => {
    if (!hasFailed) onScroll();
  });
  return { ref, onScroll };
}
