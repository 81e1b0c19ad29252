import { createContext, type ReactNode, useContext, useState } from 'react';
import { AudioPlayer, type AudioPlayerProps } from './AudioPlayer';

type ActivePlayer = readonly [id: string | undefined, activate: (id: string) => void];

const ActivePlayerContext = createContext<ActivePlayer | null>(null);

/** Among the players below, only the one that was started last plays. */
export function PlayerIdProvider({ children }: { children: ReactNode }) {
  return <ActivePlayerContext value={useState<string>()}>{children}</ActivePlayerContext>;
}

interface SingleAudioPlayerProps extends Omit<AudioPlayerProps, 'onStart' | 'isInterrupted'> {
  playerId: string;
}

export function SingleAudioPlayer({ playerId, ...props }: SingleAudioPlayerProps) {
  const player = useContext(ActivePlayerContext);
  if (!player) throw new Error('PlayerIdDispatchContext used without a provider.');
  const [activeId, activate] = player;
  const isInterrupted = activeId !== undefined && activeId !== playerId;
  return <AudioPlayer {...props} isInterrupted={isInterrupted} onStart={() => activate(playerId)} />;
}
