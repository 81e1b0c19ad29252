import { createContext, type ReactNode, useContext, useEffect, useState } from 'react';
import { AudioPlayer, type AudioPlayerProps } from './AudioPlayer';

type ActivePlayer = readonly [id: string | undefined, activate: (id: string) => void];

const ActivePlayerContext = createContext<ActivePlayer | null>(null);

/** Stands for all that plays on the page itself. */
const FILM = 'film';

/** Among the players below, only the one that was started last plays, and none beside a film. */
export function PlayerIdProvider({ children }: { children: ReactNode }) {
  const player = useState<string>();
  const [, activate] = player;
  useEffect(() => {
    const yieldToFilm = ({ target }: Event) => {
      if (!(target as HTMLMediaElement).muted) activate(FILM);
    };
    document.addEventListener('play', yieldToFilm, true);
    return () => document.removeEventListener('play', yieldToFilm, true);
  }, []);
  return <ActivePlayerContext value={player}>{children}</ActivePlayerContext>;
}

interface SingleAudioPlayerProps extends Omit<AudioPlayerProps, 'onStart' | 'isInterrupted'> {
  playerId: string;
}

export function SingleAudioPlayer({ playerId, ...props }: SingleAudioPlayerProps) {
  const player = useContext(ActivePlayerContext);
  if (!player) throw new Error('A player needs a PlayerIdProvider above it.');
  const [activeId, activate] = player;
  const isInterrupted = activeId !== undefined && activeId !== playerId;
  const start = () => {
    // The players here have no elements on the page: these are films, and what is heard from other pages.
    for (const media of document.querySelectorAll<HTMLMediaElement>('video, audio')) {
      if (!media.muted) media.pause();
    }
    activate(playerId);
  };
  return <AudioPlayer {...props} isInterrupted={isInterrupted} onStart={start} />;
}
