/*
 * Shows the pictures of a JSON list in a carousel, with a counter, dots, arrows and a large
 * preview unless they are switched off. getWidget returns an empty frame and leaves the slides to
 * #fill in the next animation frame, when the caller has had the chance to insert the widget. A
 * dispose before that moment cancels the filling, a later one destroys the carousel.
 */
import type { Swiper } from 'swiper';
import { i18n } from '@/core/i18n';
import { ImageUtils } from '@/core/images';
import { register } from '@/core/registry';
import { getArticleImageSize } from '@/core/ui/content-images';
import { background } from '@/core/ui/picture-elements';
import { DomUtil } from '@/core/util/dom';
import { plainText } from '@/core/util/html';
import { ImagePreviewGallery } from '@/news/media/ImagePreviewGallery';
import { type CarouselFrame, clickable, createCarouselFrame, startCarousel } from './carousel';
import { option } from './options';
import type { LegacyWidget, WidgetConfig } from './widget';

interface Picture {
  url: string;
  width: number;
  height: number;
  title?: string;
  alt?: string;
}

const TEXTS = 'startpage.widget.PictureGallery';
const readSpeed = option.number(5000);

/** The slideshow of a text: one picture at a time. */
export class PictureGallery implements LegacyWidget {
  static version = '1.0.0';
  /**
   * A null stands for a picture that cannot be shown. It gets no slide and no preview, but still
   * tells #showBlankSlate that the list was not empty.
   */
  readonly pictures: Array<Picture | null>;
  #frame?: CarouselFrame;
  #counter?: HTMLElement;
  #carousel?: Swiper;
  #isDisposed = false;

  constructor(readonly config: WidgetConfig = {}) {
    // Missing data counts as an empty list. A text that is not JSON throws, and no gallery is
    // created.
    this.pictures = JSON.parse(String(config.data ?? '[]'));
  }

  getWidget(): HTMLElement {
    if (!this.#frame) {
      this.#frame = createCarouselFrame('picture-gallery-widget', TEXTS, this.#has('show-dots'));
      if (this.#has('show-counter')) {
        this.#counter = DomUtil.createEl('div', 'picture-gallery-counter', null, null, this.#frame.container);
      }
      // Compared with 'true', unlike the options read by #has: the preview is there unless it is
      // expressly disabled.
      if (this.config['disable-preview'] !== 'true') this.#connectPreview(this.#frame.widget);
      // The carousel measures its place, which the widget gets only now.
      requestAnimationFrame(() => this.#fill());
    }
    return this.#frame.widget;
  }

  dispose(): void {
    this.#isDisposed = true;
    this.#carousel?.destroy();
    this.#carousel = undefined;
  }

  #has(option: string): boolean {
    // An option that is not configured counts as switched on.
    return this.config[option] !== 'false';
  }

  #fill(): void {
    const frame = this.#frame;
    // The frame callback is not cancelled by dispose, so it has to check for itself.
    if (!frame || this.#isDisposed) return;
    const shown = this.pictures.filter((picture) => picture !== null);
    frame.track.append(...shown.map(createSlide));
    frame.widget.classList.remove('loading');
    if (shown.length === 0) this.#showBlankSlate(frame);
    // The index starts at 0: index 2 of five pictures reads 3/5.
    const count = (index: number) => {
      if (this.#counter) this.#counter.textContent = `${index + 1}/${shown.length}`;
    };
    // Gives the counter its first text before the carousel reports any slide.
    count(0);
    this.#carousel = startCarousel(frame, {
      texts: TEXTS,
      showArrows: this.#has('show-arrows'),
      delay: this.#has('autoplay') ? readSpeed(this.config.speed) : undefined,
      onSlide: count,
    });
  }

  #showBlankSlate({ widget, track, dots }: CarouselFrame): void {
    // A list with nothing but null entries has lost its pictures and gets the general message. An
    // empty list gets the text that was configured for it.
    const text =
      this.pictures.length > 0 ? i18n.get(`${TEXTS}.pictures-error`) : option.text(this.config.blankslate);
    widget.classList.add('no-data');
    this.#counter?.classList.add('hide');
    dots?.classList.add('hide');
    DomUtil.createEl('div', 'blank-slate', null, null, track).textContent = text;
  }

  #connectPreview(widget: HTMLElement): void {
    // The preview is given the address and size of the picture as listed, not the reduced version
    // that the slide shows.
    const images = this.pictures.flatMap((picture) => {
      if (!picture) return [];
      const { url, width, height, title = '', alt = '' } = picture;
      return [{ src: url, w: width, h: height, title, alt }];
    });
    const preview = new ImagePreviewGallery(images);
    // Serves clicks and keys alike. Only a keyboard event has a key, and of those only Enter opens
    // the preview.
    const open = (event: MouseEvent | KeyboardEvent) => {
      if ('key' in event && event.key !== 'Enter') return;
      // createSlide puts the same address on the figure that the preview knows the picture by. A
      // click beside a figure finds none and does nothing.
      const source = (event.target as Element).closest('figure')?.getAttribute('data-preview-src');
      if (source) void preview.show(source);
    };
    // The widget listens for all figures, since the slides do not exist yet when this runs.
    widget.addEventListener('click', open);
    widget.addEventListener('keydown', open);
  }
}

function createSlide({ url, width, height, title, alt }: Picture): HTMLElement {
  const slide = DomUtil.createEl('div', `swiper-slide ${clickable()}`);
  const [ownTitle, ownAlt] = [title, alt].map(plainText);
  // Somebody who cannot see the picture hears its alternative text, else its title, else just that
  // it is an image.
  const name = ownAlt || ownTitle || i18n.get('media.image');
  DomUtil.createEl(
    'figure',
    'picture-gallery-figure',
    null,
    {
      title: ownTitle,
      alt: name,
      'aria-label': name,
      'data-preview-src': url,
      'data-preview-width': width,
      'data-preview-height': height,
      tabindex: 0,
      role: 'img',
      style: background(fitted(url, { width, height })),
    },
    slide,
  );
  return slide;
}

function fitted(url: string, size: { width: number; height: number }): string {
  const box = getArticleImageSize('articles', true);
  return ImageUtils.resizeImage(url, {
    ...ImageUtils.getPreviewSizeDimensions(size, box),
    cMode: 'limit',
    adjustToRetina: true,
  });
}

register('corvantel.content.widgets.PictureGallery', PictureGallery);
