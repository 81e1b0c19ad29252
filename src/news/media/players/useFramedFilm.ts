import { type Ref, useEffect, useImperativeHandle, useRef, useState } from 'react';
import { useLatest } from '@/design/shared/hooks';
import type { PostVideoHandle } from '../PostVideo';
import { useFullscreen } from '../useFullscreen';

/** A film in a frame of another origin: one can neither see that it plays nor tell it to stop. */
export function useFramedFilm(ref: Ref<PostVideoHandle>, onPlay: () => void) {
  const container = useRef<HTMLDivElement>(null);
  const [film, setFilm] = useState({ isPlaying: false, generation: 0 });
  const latest = useLatest({ onPlay, isPlaying: film.isPlaying });

  useImperativeHandle(ref, () => ({ pause: () => setFilm(stop) }), []);
  useFullscreen(container);
  useEffect(() => {
    // Whoever presses its play button gives the frame the focus, which the window loses.
    const onBlur = () =>
      setTimeout(() => {
        const isPressed = container.current?.contains(document.activeElement);
        if (!isPressed || latest.current.isPlaying) return;
        setFilm((current) => ({ ...current, isPlaying: true }));
        latest.current.onPlay();
      });
    window.focus();
    window.addEventListener('blur', onBlur);
    return () => window.removeEventListener('blur', onBlur);
  }, [latest]);

  return { container, ...film };
}

/** Only a new frame, keyed by its generation, ends the film of the old one. */
const stop = (film: { isPlaying: boolean; generation: number }) =>
  film.isPlaying ? { isPlaying: false, generation: film.generation + 1 } : film;
