import type { KeyboardEvent, MouseEvent, ReactNode } from 'react';
import { FocusMgr } from '@/core/focus';
import { sanitize } from '@/core/util/html';
import { ImagePreviewGallery, type PreviewImage } from './ImagePreviewGallery';

interface FullscreenPreviewWrapperProps {
  /** Called before the viewer opens. */
  onOpen?: () => void;
  onClose?: () => void;
  children?: ReactNode;
}

const WRAPPER = '.fullscreen-preview-wrapper';
const IMAGES = 'img:not(.user-pic, .no-fullscreen-preview)';
const GALLERY_FIGURES = '.picture-gallery figure';
const PRESSABLE = `${IMAGES}, ${GALLERY_FIGURES}, .picture-gallery-widget figure`;
/** A carousel that goes round repeats its first and last slides. */
const LISTED = `${IMAGES}, ${GALLERY_FIGURES}, .picture-gallery-widget .swiper-slide:not(.swiper-slide-duplicate) figure`;

/** Pictures inside open in the full-screen viewer, all of them in one list. */
export function FullscreenPreviewWrapper({ onOpen, onClose, children }: FullscreenPreviewWrapperProps) {
  if (!children) return null;

  const open = (event: MouseEvent | KeyboardEvent) => {
    if (!FocusMgr.isTriggerEvent(event)) return;
    const target = findTarget(event.target as Element);
    if (!target || target.matches('.attachment') || !shouldPreviewImage(event.currentTarget, target)) return;
    event.preventDefault();
    event.stopPropagation();
    const { src } = toPreviewImage(target);
    if (!src) return;
    onOpen?.();
    void collectImages(event.currentTarget).show(src, onClose);
  };

  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: the pictures inside are what is pressed
    <div className="fullscreen-preview-wrapper" onClick={open} onKeyDown={open}>
      {children}
    </div>
  );
}

/** The blurred ground around a picture belongs to it. */
function findTarget(pressed: Element): Element | null {
  const isGround = pressed.classList.contains('blurry');
  return (
    pressed.closest(PRESSABLE) ?? (isGround ? (pressed.parentElement?.querySelector('img') ?? null) : null)
  );
}

/** Linked pictures lead elsewhere, and a wrapper inside this one looks after its own. */
function shouldPreviewImage(wrapper: Element, element: Element): boolean {
  const parent = element.parentElement;
  const holder = parent?.localName === 'image-block' ? parent.parentElement : parent;
  const isLinked = parent?.localName === 'a' || holder?.localName === 'a';
  return !isLinked && !element.closest('.news-feed-post-image') && element.closest(WRAPPER) === wrapper;
}

function collectImages(wrapper: Element): ImagePreviewGallery {
  const gallery = new ImagePreviewGallery();
  for (const element of wrapper.querySelectorAll(LISTED)) {
    const image = toPreviewImage(element);
    if (image.src && image.w && image.h && shouldPreviewImage(wrapper, element)) gallery.updateImage(image);
  }
  return gallery;
}

/** Renderers may name a larger rendition beside the one that is shown. */
function toPreviewImage(element: Element): PreviewImage {
  const read = (name: string) => element.getAttribute(name) ?? '';
  const text = (name: string) => sanitize(read(name), 'flat');
  const { naturalWidth, naturalHeight } = element as Partial<HTMLImageElement>;
  const [src, w, h] = ['src', 'width', 'height'].map((name) => read(`data-preview-${name}`));
  const shown = [
    read('src') || read('data-src'),
    naturalWidth || read('width'),
    naturalHeight || read('height'),
  ];
  const [source, width, height] = src && w && h ? [src, w, h] : shown;
  return {
    src: String(source),
    w: Number.parseInt(String(width), 10) || 0,
    h: Number.parseInt(String(height), 10) || 0,
    title: text('title'),
    alt: text('alt'),
  };
}
