/*
 * Checks with a real carousel and short real delays that a slideshow advances, wraps around and
 * can be stopped.
 */
import { Swiper } from 'swiper';
import 'swiper/css';
import { afterEach, expect, test, vi } from 'vitest';
import { startSlideshow } from './slideshow';

const DELAY = 40;

let carousel: Swiper;

afterEach(() => {
  carousel.destroy();
  document.body.replaceChildren();
  vi.restoreAllMocks();
});

test('slides move on by themselves, without work in between', async () => {
  document.body.innerHTML = `<div class="swiper"><div class="swiper-wrapper">
    <div class="swiper-slide">1</div><div class="swiper-slide">2</div></div></div>`;
  carousel = new Swiper('.swiper', { speed: 10 });
  const frames = vi.spyOn(window, 'requestAnimationFrame');
  const slideshow = startSlideshow(carousel, DELAY);
  // Waiting must rest on a timer, not on a request for every frame.
  expect(frames).not.toHaveBeenCalled();
  const seen: number[] = [];
  carousel.on('slideChange', () => seen.push(carousel.activeIndex));
  // With two slides, the step after index 1 leads back to 0.
  await vi.waitFor(() => expect(seen.slice(0, 3)).toEqual([1, 0, 1]));

  slideshow.stop();
  // A reader turns them: they stay where they are.
  carousel.slideTo(0);
  // Copied after slideTo, whose own change may count; the four delays that follow must add
  // nothing.
  const turned = [...seen];
  await new Promise((done) => setTimeout(done, 4 * DELAY));
  expect(seen).toEqual(turned);
});
