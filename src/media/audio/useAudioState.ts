import { useEffect, useState } from 'react';

const EVENTS = ['play', 'pause', 'ended', 'error', 'durationchange', 'seeking', 'emptied'];

interface AudioState {
  isPlaying: boolean;
  /** Seconds; 0 while nobody knows. */
  duration: number;
  currentTime: number;
}

/** Milliseconds between two looks at the time: a short sound moves its bar in every frame, a podcast hardly ever. */
const SHORTEST = 16;
const LONGEST = 250;
/** No bar has more pixels. */
const WIDTH = 400;

/** What an audio element does, with its time as often as a bar can show it. */
export function useAudioState(audio: HTMLAudioElement): AudioState {
  const [state, setState] = useState(() => stateOf(audio));
  useEffect(() => {
    let timer: ReturnType<typeof setTimeout>;
    const update = () => {
      const next = stateOf(audio);
      setState(next);
      clearTimeout(timer);
      if (next.isPlaying) timer = setTimeout(update, timeOfPixel(next));
    };
    update();
    for (const name of EVENTS) audio.addEventListener(name, update);
    return () => {
      clearTimeout(timer);
      for (const name of EVENTS) audio.removeEventListener(name, update);
    };
  }, [audio]);
  return state;
}

const timeOfPixel = ({ duration }: AudioState): number =>
  Math.min(Math.max((duration * 1000) / WIDTH || LONGEST, SHORTEST), LONGEST);

const stateOf = ({ paused, error, duration, currentTime }: HTMLAudioElement): AudioState => ({
  isPlaying: !paused && !error,
  // Some recordings do not say how long they are.
  duration: Number.isFinite(duration) ? duration : 0,
  currentTime,
});
