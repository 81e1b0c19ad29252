import type { Swiper } from 'swiper';
import { api } from '@/api/legacy/client';
import { defaultOnError } from '@/core/ui/forms';
import { NavigationMgr } from '../../NavigationMgr';
import { isWelcomeActive } from './isWelcomeActive';

/** The carousel keeps itself on its element. */
export function getWelcomeCarouselInstance(): Swiper | undefined {
  return document.querySelector<HTMLElement & { swiper?: Swiper }>('.welcome-swiper')?.swiper;
}

/** The user has seen the tutorial: it does not come again. */
export async function onCloseWelcomePage(): Promise<void> {
  if (isWelcomeActive()) await api.updateUserConfig({ tutorialActive: false });
}

export async function onContinue(isSingle: boolean): Promise<void> {
  const carousel = getWelcomeCarouselInstance();
  if (!isSingle && carousel?.isEnd === false) {
    carousel.slideNext();
    return;
  }
  // After a failed update the page stays, so that the button can be pressed again.
  await onCloseWelcomePage().then(() => NavigationMgr.goBack('/'), defaultOnError);
}

export function onPrev(isSingle: boolean): void {
  const carousel = getWelcomeCarouselInstance();
  if (!isSingle && carousel?.isBeginning === false) carousel.slidePrev();
}
