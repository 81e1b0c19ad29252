import { useEffect, useState } from 'react';

const EVENT = 'kx-designer-on-block-highlighted-by-child';

/** Shows which block a press would select: the one that starts at the position, or none. */
export function highlightBlock(position: number | null): void {
  document.dispatchEvent(new CustomEvent(EVENT, { detail: position }));
}

/** The start of the highlighted block. */
export function useHighlightedBlock(): number | null {
  const [position, setPosition] = useState<number | null>(null);
  useEffect(() => {
    const onHighlight = (event: Event) => setPosition((event as CustomEvent<number | null>).detail);
    document.addEventListener(EVENT, onHighlight);
    return () => document.removeEventListener(EVENT, onHighlight);
  }, []);
  return position;
}
