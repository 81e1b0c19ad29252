import type { Swiper } from 'swiper';

/**
 * Moves the slides on by themselves, `delay` milliseconds after the last one has come. The carousel's own module
 * would keep the page busy in between: it counts the time that is left in every frame.
 */
export function startSlideshow(carousel: Swiper, delay: number) {
  let isRunning = true;
  let timer: ReturnType<typeof setTimeout>;
  const hold = () => clearTimeout(timer);
  const wait = () => {
    hold();
    if (isRunning) timer = setTimeout(moveOn, delay);
  };
  const moveOn = () => {
    wait();
    if (!isSeen(carousel.el)) return;
    if (carousel.isEnd && !carousel.params.loop) carousel.slideTo(0);
    else carousel.slideNext();
  };
  carousel.on('sliderFirstMove', hold);
  carousel.on('touchEnd', wait);
  carousel.on('transitionEnd', wait);
  carousel.on('destroy', hold);
  wait();
  return {
    start(): void {
      isRunning = true;
      wait();
    },
    stop(): void {
      isRunning = false;
      hold();
    },
  };
}

function isSeen(element: Element): boolean {
  const { top, bottom } = element.getBoundingClientRect();
  return !document.hidden && bottom > 0 && top < window.innerHeight;
}
