import { useEffect, useState } from 'react';

const EVENTS = ['play', 'pause', 'ended', 'error', 'durationchange', 'seeking', 'emptied'];

interface AudioState {
  isPlaying: boolean;
  /** Seconds; 0 while nobody knows. */
  duration: number;
  currentTime: number;
}

/** What an audio element does, with its time as often as the screen is drawn. */
export function useAudioState(audio: HTMLAudioElement): AudioState {
  const [state, setState] = useState(() => stateOf(audio));
  useEffect(() => {
    let frame = 0;
    const update = () => {
      const next = stateOf(audio);
      setState(next);
      cancelAnimationFrame(frame);
      if (next.isPlaying) frame = requestAnimationFrame(update);
    };
    update();
    for (const name of EVENTS) audio.addEventListener(name, update);
    return () => {
      cancelAnimationFrame(frame);
      for (const name of EVENTS) audio.removeEventListener(name, update);
    };
  }, [audio]);
  return state;
}

const stateOf = ({ paused, error, duration, currentTime }: HTMLAudioElement): AudioState => ({
  isPlaying: !paused && !error,
  // Some recordings do not say how long they are.
  duration: Number.isFinite(duration) ? duration : 0,
  currentTime,
});
