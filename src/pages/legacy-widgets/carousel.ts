import { Swiper } from 'swiper';
import { A11y, Navigation, Pagination } from 'swiper/modules';
import { App } from '@/core/app';
import { i18n } from '@/core/i18n';
import { DomUtil } from '@/core/util/dom';
import { carouselTexts } from './carouselTexts';
import { startSlideshow } from './slideshow';
import 'swiper/css';
import 'swiper/css/pagination';
import './carousel.css';

/** The parts of the older widgets that show one picture at a time. */
export interface CarouselFrame {
  widget: HTMLElement;
  container: HTMLElement;
  track: HTMLElement;
  previous: HTMLElement;
  next: HTMLElement;
  dots?: HTMLElement;
}

/** `texts` begins the keys of the names of the buttons. */
export function createCarouselFrame(className: string, texts: string, showDots: boolean): CarouselFrame {
  const widget = DomUtil.createEl('div', `${className} loading`, null, {
    'aria-live': 'off',
    role: 'marquee',
  });
  const container = DomUtil.createEl('div', 'swiper', null, null, widget);
  const track = DomUtil.createEl('div', 'swiper-wrapper', null, null, container);
  const button = (direction: 'prev' | 'next') => {
    const label = i18n.get(`${texts}.${direction}`);
    const classes = ['swiper-button', `swiper-button-${direction}`, 'swiper-button-white', clickable()];
    const attributes = { type: 'button', 'aria-label': label, title: App.isMobile ? undefined : label };
    return DomUtil.createEl('button', classes.filter(Boolean).join(' '), null, attributes, container);
  };
  const [previous, next] = [button('prev'), button('next')];
  if (!showDots) return { widget, container, track, previous, next };
  widget.classList.add('with-dots');
  const dots = DomUtil.createEl('div', 'swiper-pagination', null, { 'aria-hidden': true }, widget);
  return { widget, container, track, previous, next, dots };
}

export const clickable = (): string => (App.isTouchDevice ? 'clickable' : '');

interface CarouselOptions {
  texts: string;
  showArrows: boolean;
  /** Milliseconds between slides that change by themselves. */
  delay?: number;
  onSlide?: (index: number) => void;
}

/** Several slides go round; a single one stands still. */
export function startCarousel(frame: CarouselFrame, options: CarouselOptions): Swiper {
  const { widget, container, track, previous, next, dots } = frame;
  const { texts, showArrows, delay, onSlide } = options;
  const hasSeveral = track.childElementCount > 1;
  for (const button of [previous, next]) button.classList.toggle('hide', !hasSeveral || !showArrows);
  // On iPhones the page around it would be pushed away with the slides.
  if (hasSeveral) container.dataset.snapIgnore = 'true';
  const carousel = new Swiper(container, {
    modules: [A11y, Navigation, Pagination],
    loop: hasSeveral,
    navigation: { prevEl: previous, nextEl: next },
    pagination: dots ? { el: dots, clickable: true } : false,
    a11y: carouselTexts(texts),
    // Hidden from assistive technology, and so not for the keyboard either: the arrows do the same.
    on: {
      paginationUpdate: ({ pagination }) => {
        for (const dot of pagination.bullets) dot.tabIndex = -1;
      },
    },
  });
  carousel.on('transitionEnd', () => onSlide?.(carousel.realIndex));
  if (hasSeveral && delay) startSlideshow(carousel, delay);
  keepSwipesFromPressing(carousel, widget);
  return carousel;
}

const AFTER_TOUCH = 10;

function keepSwipesFromPressing(carousel: Swiper, widget: HTMLElement): void {
  carousel.on('sliderMove', (_, event) => {
    event.stopPropagation();
    widget.classList.add('no-click');
  });
  carousel.on('touchEnd', () => {
    setTimeout(() => widget.classList.remove('no-click'), AFTER_TOUCH);
  });
}
