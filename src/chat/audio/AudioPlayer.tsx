import { type KeyboardEvent, type MouseEvent, useEffect, useRef } from 'react';
import styled, { useTheme } from 'styled-components';
import { useTexts } from '@/core/adapters';
import { readingKey } from '@/core/ui/arrowKeys';
import { styleMixins } from '@/design/shared/styleMixins';
import { rtlFlipped, useInterfaceRtl } from '../direction';
import { themeColor } from '../theme';
import { describePlayTime, formatMinutes } from './playTime';
import { useWaveform } from './useWaveform';

export interface AudioPlayerProps {
  /** The address of the sound. */
  audio: string;
  /** Fetches it at once and whole; otherwise only its length is asked for until it plays. */
  autoload: boolean;
  /** "primary" stands on the tenant's colour. */
  variant: 'primary' | 'inverted';
  size?: 'broad';
  playLabel: string;
  pauseLabel: string;
  className?: string;
  onPlayPause?: (event: MouseEvent) => void;
  onSeek?: (event: MouseEvent) => void;
  /** Before it plays. */
  onStart?: () => void;
  /** Another player was started. */
  isInterrupted?: boolean;
}

/** A sound with its waveform, which is also the way to another position. */
export function AudioPlayer({ audio, autoload, variant, size, className, ...props }: AudioPlayerProps) {
  const { playLabel, pauseLabel, onPlayPause, onSeek, onStart, isInterrupted = false } = props;
  const texts = useTexts();
  const theme = useTheme();
  const isRtl = useInterfaceRtl();
  const isPrimary = variant === 'primary';
  const color = themeColor(isPrimary ? 'textOnPrimary' : 'textSecondary')({ theme });
  const wave = useRef<HTMLDivElement>(null);
  const player = useWaveform(wave, { audio, autoload, color });
  const { isPlaying, duration, currentTime, toggle, pause, seek } = player;

  const latestPause = useRef(pause);
  latestPause.current = pause;
  useEffect(() => {
    if (isInterrupted) latestPause.current();
  }, [isInterrupted]);

  const seekByPointer = (event: MouseEvent) => {
    onSeek?.(event);
    const { left, width } = event.currentTarget.getBoundingClientRect();
    const share = (event.clientX - left) / width;
    seek(duration * (event.currentTarget.matches(':dir(rtl)') ? 1 - share : share));
  };
  const seekByKey = (event: KeyboardEvent<HTMLElement>) => {
    const time = timeAfter(readingKey(event), currentTime, duration);
    if (time === undefined) return;
    event.preventDefault();
    seek(time);
  };
  return (
    <PlayerRow
      ref={player.viewRef}
      role="region"
      aria-label={texts.get('audio-player')}
      className={className}
      // Not that of the message around it, which follows its text.
      dir={isRtl ? 'rtl' : 'ltr'}
      $isPrimary={isPrimary}
      $isBroad={size === 'broad'}
    >
      <PlayButton
        aria-label={isPlaying ? pauseLabel : playLabel}
        onClick={(event) => {
          onPlayPause?.(event);
          if (!isPlaying) onStart?.();
          toggle();
        }}
      >
        <svg viewBox="0 0 24 24" width="24" height="24" aria-hidden="true">
          <path fill="currentColor" fillRule="evenodd" d={isPlaying ? PAUSE : PLAY} />
        </svg>
      </PlayButton>
      <WaveArea
        role="slider"
        aria-label={texts.get('audio-player.position')}
        aria-valuemin={0}
        aria-valuemax={duration}
        aria-valuenow={currentTime}
        aria-valuetext={describePlayTime(currentTime, texts.locale)}
        aria-busy={isPlaying}
        tabIndex={isPlaying ? undefined : 0}
        onClick={seekByPointer}
        onKeyDown={isPlaying ? undefined : seekByKey}
      >
        <div ref={wave} />
      </WaveArea>
      <span role="timer">{formatMinutes(currentTime || Math.round(duration))}</span>
    </PlayerRow>
  );
}

function timeAfter(key: string, time: number, duration: number): number | undefined {
  switch (key) {
    case 'ArrowRight':
    case 'ArrowUp':
      return time + 1;
    case 'ArrowLeft':
    case 'ArrowDown':
      return time - 1;
    case 'PageUp':
      return time + 10;
    case 'PageDown':
      return time - 10;
    case 'Home':
      return 0;
    case 'End':
      return duration;
  }
}

const DISC = 'M12 1a11 11 0 1 0 0 22 11 11 0 0 0 0-22z';
const PLAY = `${DISC}M9.5 7.2v9.6l7.4-4.8z`;
const PAUSE = `${DISC}M8.5 7.5h2.4v9H8.5zM13.1 7.5h2.4v9h-2.4z`;

const PlayerRow = styled.div<{ $isPrimary: boolean; $isBroad: boolean }>`
  display: flex;
  gap: 8px;
  align-items: center;
  box-sizing: border-box;
  max-width: 100%;
  padding: ${({ $isBroad }) => ($isBroad ? '12px' : '8px 12px')};
  border-radius: 8px;
  background: ${({ theme, $isPrimary }) => ($isPrimary ? themeColor('clientPrimary')({ theme }) : 'none')};
  color: ${({ theme, $isPrimary }) => themeColor($isPrimary ? 'textOnPrimary' : 'textSecondary')({ theme })};
  font-size: 14px;
  line-height: 24px;

  button {
    color: ${({ theme, $isPrimary }) => ($isPrimary ? 'inherit' : themeColor('clientPrimaryA11y')({ theme }))};
  }

  [role='timer'] {
    font-variant-numeric: tabular-nums;
  }
`;

const PlayButton = styled.button.attrs({ type: 'button' })`
  ${styleMixins.bareButton}
  position: relative;
  flex: none;
  width: 24px;
  height: 24px;
  border-radius: 50%;

  svg {
    display: block;
  }

  /* A finger needs more room than the sign. */
  &::after {
    position: absolute;
    inset: -10px;
    content: '';
  }
`;

const WaveArea = styled.div`
  flex: 1;
  min-width: 0;
  height: 24px;
  border-radius: 4px;
  cursor: pointer;

  > div {
    pointer-events: none;
    ${rtlFlipped}
  }
`;
