import { useEffect, useRef } from 'react';
import { loadImages } from '@/core/ui/content-images';

/** Texts arrive with small stand-ins for their pictures. */
export function useLoadedImages(html: unknown) {
  const ref = useRef<HTMLDivElement>(null);
  // biome-ignore lint/correctness/useExhaustiveDependencies: another text has other pictures
  useEffect(() => loadImages(ref.current, true), [html]);
  return ref;
}
