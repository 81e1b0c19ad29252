import { type RefObject, useEffect, useRef, useState } from 'react';
import { useInView } from 'react-intersection-observer';
import type WaveSurfer from 'wavesurfer.js';
import { convertColorOpacity } from '@/core/util/colours';

interface WaveformOptions {
  audio: string;
  /** Fetches the whole sound to draw its waveform at once; otherwise only its length is asked for. */
  autoload: boolean;
  /** Of the part that has been played. */
  color: string;
}

interface SoundState {
  isReady: boolean;
  isPlaying: boolean;
  /** Both in seconds. */
  duration: number;
  currentTime: number;
}

const SILENT: SoundState = { isReady: false, isPlaying: false, duration: 0, currentTime: 0 };

/** Draws a sound into the container and plays it. Its library and the sound are fetched once it comes into view. */
export function useWaveform(
  container: RefObject<HTMLElement | null>,
  { audio, autoload, color }: WaveformOptions,
) {
  const [sound, setSound] = useState(SILENT);
  const [attempt, setAttempt] = useState(0);
  const [hasFailed, setHasFailed] = useState(false);
  const view = useRef<WaveSurfer>(undefined);
  /** Play was pressed last, maybe for a sound that is still on its way. */
  const isWanted = useRef(false);
  const { ref: viewRef, inView } = useInView({ triggerOnce: true, fallbackInView: true });

  useEffect(() => {
    const element = container.current;
    if (!inView || !element) return;
    let isOver = false;
    const change = (fields: Partial<SoundState>) => {
      if (!isOver) setSound((current) => ({ ...current, ...fields }));
    };
    const fail = (error: unknown) => {
      if (isOver) return;
      console.error(error);
      isWanted.current = false;
      setHasFailed(true);
    };
    setSound(SILENT);
    setHasFailed(false);
    createView(element, color).then((created) => {
      if (isOver) return created.destroy();
      view.current = created;
      created.on('ready', (duration) => {
        // Some recordings do not say how long they are.
        change({ isReady: true, duration: Number.isFinite(duration) ? duration : 0 });
        if (isWanted.current) play(created);
      });
      created.on('timeupdate', (currentTime) => change({ currentTime }));
      created.on('seeking', (currentTime) => change({ currentTime }));
      created.on('play', () => change({ isPlaying: true }));
      created.on('pause', () => change({ isPlaying: false }));
      created.on('finish', () => change({ isPlaying: false }));
      created.on('error', fail);
      // What cannot be fetched whole or decoded may still play.
      const peaks = autoload && attempt === 0 ? undefined : NO_PEAKS;
      // The event tells of failures.
      created.load(audio, peaks).catch(() => {});
    }, fail);
    return () => {
      isOver = true;
      view.current?.destroy();
      view.current = undefined;
    };
  }, [container, inView, audio, autoload, color, attempt]);

  const pause = () => {
    isWanted.current = false;
    view.current?.pause();
  };
  return {
    ...sound,
    viewRef,
    pause,
    toggle(): void {
      if (sound.isPlaying) {
        pause();
        return;
      }
      isWanted.current = true;
      if (hasFailed) setAttempt(attempt + 1);
      else if (view.current && (sound.isReady || !autoload)) play(view.current);
    },
    seek(time: number): void {
      if (sound.isReady) view.current?.setTime(Math.min(Math.max(time, 0), sound.duration));
    },
  };
}

/** In place of the waveform: an even row of dots. */
const NO_PEAKS = [[0]];
const FAINT = 0.5;

async function createView(container: HTMLElement, color: string): Promise<WaveSurfer> {
  const { default: WaveSurfer } = await import('wavesurfer.js');
  const view = WaveSurfer.create({
    container,
    progressColor: color,
    waveColor: convertColorOpacity(color, FAINT) ?? color,
    fetchParams: { credentials: 'include' },
    height: 24,
    barWidth: 2,
    barGap: 2,
    barMinHeight: 2,
    barRadius: 2,
    normalize: true,
    cursorWidth: 0,
    hideScrollbar: true,
    // The player itself hears clicks and keys.
    interact: false,
  });
  const media = view.getMediaElement();
  if (media) media.preload = 'metadata';
  return view;
}

const play = (view: WaveSurfer): void => void view.play().catch((error) => console.warn(error));
