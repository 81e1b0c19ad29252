import { type RefObject, useEffect, useState } from 'react';
import type { Size } from '@/core/images';

/** The size of an element as it changes. Nothing until it has one: dialogs open with none. */
export function useElementSize(element: RefObject<Element | null>): Size | undefined {
  const [size, setSize] = useState<Size>();
  useEffect(() => {
    const observer = new ResizeObserver(([entry]) => {
      const { width = 0, height = 0 } = entry?.contentRect ?? {};
      if (width && height) setSize({ width, height });
    });
    if (element.current) observer.observe(element.current);
    return () => observer.disconnect();
  }, [element]);
  return size;
}
