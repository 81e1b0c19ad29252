/*
 * Draws a stored picture as an img whose source set grows in two steps. The first drawing offers a
 * tiny version alone; a ResizeObserver then reports the width on the page, and the state it sets
 * leads to a second drawing with the full range. Pictures that cannot be transformed skip the
 * measuring and keep their stored src.
 */
import { type RefObject, useLayoutEffect, useRef, useState } from 'react';
import { useTexts } from '@/core/adapters';
import { ImageUtils } from '@/core/images';
import { photoViewerChanges } from '@/core/ui/content-images';
import { parseAttributes } from '../attributes';
import { blockAttributes } from '../definitions';
import type { ViewProps } from '../kinds';

const DEFAULT_WIDTH = 1000;
const [TINY, ...WIDTHS] = [10, 200, 350, 500, 750, 1000, 1250, 1500, 2000, 2500, 3000];

const resize = (src: string, width: number) => ImageUtils.resizeImage(src, { cMode: 'limit', width });

/** A picture that the browser loads in the size in which it shows. */
export function Image({ block }: ViewProps) {
  const texts = useTexts();
  const image = useRef<HTMLImageElement>(null);
  const { src, title, alt, width, height, style, ...original } = parseAttributes(
    block,
    blockAttributes['image-block'],
  );
  const isResponsive = ImageUtils.imgIsTransformable(src);
  const shownWidth = useMeasuredWidth(image, isResponsive ? width : null);
  // React's style prop takes an object, while the block keeps a string, so it is set on the
  // element directly, before the browser paints.
  useLayoutEffect(() => {
    if (style && isResponsive) image.current?.setAttribute('style', style);
  }, [style, isResponsive]);

  // With 320 measured, sizes is 320px, and a screen of double density needs 640 pixels, for which
  // the 750w candidate suffices. Before that only 10w is on offer.
  const candidates = (shownWidth ? [TINY, ...WIDTHS] : [TINY]).map(
    (each = 0) => `${resize(src, each)} ${each}w`,
  );
  const responsive = isResponsive && {
    src: ImageUtils.resizeImage(src, { cMode: 'limit', width: DEFAULT_WIDTH, adjustToRetina: true }),
    srcSet: candidates.join(),
    sizes: shownWidth ? `${shownWidth}px` : '100vw',
    ...photoViewerChanges(block, src),
  };
  return (
    <img
      ref={image}
      className={classesOf(block)}
      title={title || undefined}
      alt={alt || title || texts.get('media.image')}
      width={width || undefined}
      height={height || undefined}
      data-original-width={original.dataOriginalWidth || undefined}
      data-original-height={original.dataOriginalHeight || undefined}
      // biome-ignore lint/a11y/noNoninteractiveTabindex: Enter shows it in full
      tabIndex={0}
      src={src}
      {...responsive}
    />
  );
}

const classesOf = (block: HTMLElement): string | undefined =>
  block.className.replace(/\b(?:connected|mceNonEditable|image-block)\b/g, '').trim() || undefined;

/** Measured once, and again when the picture is given another width. */
function useMeasuredWidth(image: RefObject<HTMLImageElement | null>, width: string | null): number {
  const [measured, setMeasured] = useState<{ of: string | null; width: number }>({ of: null, width: 0 });
  // A measurement counts only for the width it was taken at: another one makes it stale, brings
  // back the tiny version and starts a new observer.
  const isMeasured = measured.width > 0 && measured.of === width;
  useLayoutEffect(() => {
    if (width === null || isMeasured || !image.current) return;
    const observer = new ResizeObserver(([entry]) => {
      // A hidden picture has width 0; the observer then stays until it shows.
      const shown = Math.round(entry?.contentRect.width ?? 0);
      if (shown > 0) setMeasured({ of: width, width: shown });
    });
    observer.observe(image.current);
    return () => observer.disconnect();
  }, [image, width, isMeasured]);
  return isMeasured ? measured.width : 0;
}
