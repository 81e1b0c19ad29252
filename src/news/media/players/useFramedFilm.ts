import { type Ref, useEffect, useImperativeHandle, useRef, useState } from 'react';
import { useLatest } from '@/design/shared/hooks';
import type { PostVideoHandle } from '../PostVideo';
import { useFullscreen } from '../useFullscreen';

/** Milliseconds between two looks at who has the focus. */
const FOCUS_INTERVAL = 300;

/** A film in a frame of another origin: one can neither see that it plays nor tell it to stop. */
export function useFramedFilm(ref: Ref<PostVideoHandle>, onPlay: () => void) {
  const container = useRef<HTMLDivElement>(null);
  const [film, setFilm] = useState({ isPlaying: false, generation: 0 });
  const { isPlaying } = film;
  const latestOnPlay = useLatest(onPlay);

  useImperativeHandle(ref, () => ({ pause: () => setFilm(stop) }), []);
  useFullscreen(container);
  useEffect(() => {
    if (isPlaying) return;
    // Whoever presses its play button gives the frame the focus. The page hears of losing it, but nobody tells it when
    // another frame had it.
    let timer: ReturnType<typeof setTimeout>;
    const look = () => {
      const focused = document.activeElement;
      if (container.current?.contains(focused)) {
        setFilm((current) => ({ ...current, isPlaying: true }));
        latestOnPlay.current();
      } else if (!document.hasFocus() || focused instanceof HTMLIFrameElement) {
        lookSoon();
      }
    };
    const lookSoon = () => {
      clearTimeout(timer);
      timer = setTimeout(look, FOCUS_INTERVAL);
    };
    lookSoon();
    window.addEventListener('blur', lookSoon);
    return () => {
      clearTimeout(timer);
      window.removeEventListener('blur', lookSoon);
    };
  }, [isPlaying, latestOnPlay]);

  return { container, ...film };
}

/** Only a new frame, keyed by its generation, ends the film of the old one. */
const stop = (film: { isPlaying: boolean; generation: number }) =>
  film.isPlaying ? { isPlaying: false, generation: film.generation + 1 } : film;
