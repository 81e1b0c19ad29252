import { i18n } from '@/core/i18n';

/** What a carousel says to assistive technology; `texts` begins the keys of the widget's own words. */
export const carouselTexts = (texts: string) => {
  const [previous, next] = [i18n.get(`${texts}.prev`), i18n.get(`${texts}.next`)];
  return {
    prevSlideMessage: previous,
    firstSlideMessage: previous,
    nextSlideMessage: next,
    lastSlideMessage: next,
    paginationBulletMessage: i18n.get('carousel.go-to', '{{index}}'),
  };
};
