import type { Swiper } from 'swiper';
import { api } from '@/api/legacy/client';
import { defaultOnError } from '@/core/ui/forms';
import { isWelcomeActive } from './isWelcomeActive';

/** The carousel keeps itself on its element; a tutorial of one part has none. */
export function getWelcomeCarouselInstance(): Swiper | undefined {
  return document.querySelector<HTMLElement & { swiper?: Swiper }>('.welcome-swiper')?.swiper;
}

/** The user has seen the tutorial: it does not come again. */
async function onCloseWelcomePage(): Promise<void> {
  if (isWelcomeActive()) await api.updateUserConfig({ tutorialActive: false });
}

/** After a failed update the tutorial stays, so that the button can be pressed again. */
export async function onContinue(leave: () => void): Promise<void> {
  const carousel = getWelcomeCarouselInstance();
  if (carousel?.isEnd === false) carousel.slideNext();
  else await onCloseWelcomePage().then(leave, defaultOnError);
}

export function onPrev(): void {
  const carousel = getWelcomeCarouselInstance();
  if (carousel?.isBeginning === false) carousel.slidePrev();
}
