import { useEffect, useState } from 'react';
import styled from 'styled-components';
import { mediaAddress } from '@/core/ui/picture-elements';
import { PauseIcon, PlayIcon } from '@/design/system';
import { formatLength } from '../formats';
import { usePodcastStatus } from './usePodcastStatus';

interface NativePodcastPlayerProps {
  title: string;
  subtitle: string;
  source: string;
  /** Gets the length in seconds, written out. */
  onTogglePlayback: (plays: boolean, length: string) => void;
}

const EVENTS = ['podcastPlaybackStarted', 'podcastPlaybackPaused'] as const;

/** Leaves the playing to the native shell and shows what it does. */
export function NativePodcastPlayer({ title, subtitle, source, onTogglePlayback }: NativePodcastPlayerProps) {
  const status = usePodcastStatus(EVENTS);
  const duration = useDuration(source);
  const isPlaying = status?.state === 'playing' && status.source?.toLowerCase() === source.toLowerCase();
  return (
    <PlayerFrame>
      <PlayerControl
        type="button"
        data-testid="native-podcast-player"
        aria-label={`${isPlaying ? 'Pause' : 'Play'}: ${title}`}
        onClick={(event) => {
          event.preventDefault();
          onTogglePlayback(!isPlaying, String(duration ?? 0));
        }}
      >
        <PlayerButton $isShown={!isPlaying} data-testid={isPlaying ? 'podcast-playing' : undefined}>
          <PlayIcon />
        </PlayerButton>
        <PlayerButton $isShown={isPlaying} data-testid={isPlaying ? undefined : 'podcast-paused'}>
          <PauseIcon />
        </PlayerButton>
      </PlayerControl>
      <PodcastData>
        <PrimaryInfo dir="auto">{title}</PrimaryInfo>
        <SecondaryInfo dir="auto">{subtitle}</SecondaryInfo>
      </PodcastData>
      <SecondaryInfo className="dimmed">
        {duration === undefined ? '--:--' : formatLength(duration)}
      </SecondaryInfo>
    </PlayerFrame>
  );
}

/** Seconds, once the head of the file has come. */
function useDuration(source: string): number | undefined {
  const [duration, setDuration] = useState<number>();
  useEffect(() => {
    const probe = new Audio();
    probe.preload = 'metadata';
    probe.onloadedmetadata = () => {
      if (Number.isFinite(probe.duration)) setDuration(probe.duration);
    };
    probe.src = mediaAddress(source) ?? '';
    return () => {
      probe.onloadedmetadata = null;
      probe.removeAttribute('src');
    };
  }, [source]);
  return duration;
}

const PlayerFrame = styled.div`
  display: grid;
  grid-template-columns: auto minmax(0, 1fr) auto;
  gap: 1rem;
  align-items: center;
  box-sizing: border-box;
  width: 100%;
  margin: 16px 0;
  padding: 0.5rem 1rem 0.5rem 0.5rem;
  border-radius: 0.5rem;
  background: #f3f3f4;
`;

const PlayerControl = styled.button`
  position: relative;
  width: 2.5rem;
  height: 2.5rem;
  padding: 0;
  border: 0;
  border-radius: 50%;
  background: #171719;
  color: #fff;
  font-size: 1.25rem;
  cursor: pointer;
`;

const PlayerButton = styled.span<{ $isShown: boolean }>`
  position: absolute;
  inset: 0;
  display: grid;
  place-items: center;
  opacity: ${({ $isShown }) => ($isShown ? 1 : 0)};
  transition: opacity 333ms ease-out;
`;

const PodcastData = styled.div`
  display: flex;
  flex-direction: column;
  min-width: 0;
`;

const PrimaryInfo = styled.span`
  overflow: hidden;
  color: #171719;
  font-weight: 600;
  font-size: 14px;
  text-overflow: ellipsis;
  white-space: nowrap;
`;

const SecondaryInfo = styled(PrimaryInfo)`
  color: #5c5e66;
  font-weight: 500;

  &.dimmed {
    color: #6f717a;
  }
`;
