import { useMemo } from 'react';

interface Carousel {
  start(): void;
  stop(): void;
}

/**
 * Decides when slides move on by themselves: not under the pointer, not while a film plays, and never again once
 * the reader has used the keyboard in them.
 */
export function createAutoplay(isWanted: boolean, carousel: Carousel) {
  let hadFocus = false;
  let hasPlayed = false;
  return {
    onPointerOver: () => carousel.stop(),
    onPointerLeave(): void {
      if (isWanted && !hadFocus && !hasPlayed) carousel.start();
    },
    onFocus(): void {
      hadFocus = true;
      carousel.stop();
    },
    onVideoStart(): void {
      hasPlayed = true;
      carousel.stop();
    },
    /** Answers whether films may still be playing on the slide that has left. */
    onSlideChanged(): boolean {
      const hadVideo = hasPlayed;
      hasPlayed = false;
      return hadVideo;
    },
  };
}

export const useAutoplay = (isWanted: boolean, carousel: Carousel) =>
  useMemo(() => createAutoplay(isWanted, carousel), [isWanted, carousel]);
