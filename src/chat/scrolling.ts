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
