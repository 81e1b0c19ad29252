/*
 * Draws the bar of an audio player and turns presses, drags and keys into changes of the audio
 * element it is given. What it shows comes back from that element through useAudioState, so the
 * bar keeps no playing state of its own. The slider below the title reports percentages and
 * directions, which are converted to seconds here.
 */
import type { ReactNode } from 'react';
import styled from 'styled-components';
import { formatMinutes } from '@/chat/audio/playTime';
import { designTokens, PauseIcon, PlayIcon } from '@/design/system';
import { AudioProgressSlider } from './AudioProgressSlider';
import { type AudioFile, play } from './playback';
import { useAudioState } from './useAudioState';

interface AudioPlayerBarProps {
  file: AudioFile;
  /**
   * Owned by the caller; the bar neither creates nor releases it.
   */
  audio: HTMLAudioElement;
  /** What stands behind the title. */
  children: ReactNode;
}

/** Seconds that an arrow key skips. */
const SKIPPED = 10;

/** Plays an audio file. The title lies on the slider. */
export function AudioPlayerBar({ file, audio, children }: AudioPlayerBarProps) {
  const { isPlaying, duration, currentTime } = useAudioState(audio);
  // Pausing goes straight to the element, while starting goes through `play`, which also gets the
  // file.
  const toggle = () => {
    if (isPlaying) audio.pause();
    else play(file, audio);
  };
  // Keeps the time within the file: with a duration of 100, a skip forward from 95 stops at 100,
  // and one back from 4 stops at 0. While the duration is 0, every skip lands on 0.
  const seek = (time: number) => {
    audio.currentTime = Math.min(Math.max(time, 0), duration);
  };
  return (
    // Time runs from left to right in every language.
    <Bar className="audio-player" dir="ltr">
      <PlayButton
        type="button"
        className="audio-player__play-button"
        aria-label={`Play: ${file.title}`}
        aria-pressed={isPlaying}
        onClick={toggle}
      >
        {isPlaying ? <PauseIcon /> : <PlayIcon />}
      </PlayButton>
      <div className="audio-player__meta">
        <AudioProgressSlider
          currentTime={currentTime}
          totalTime={duration}
          onDrag={(percent) => duration && seek((duration * percent) / 100)}
          // Several quick presses count one after the other, sooner than they show.
          onSkip={(direction) => seek(audio.currentTime + (direction === 'forward' ? SKIPPED : -SKIPPED))}
          onPlayPause={toggle}
        />
        <span className="audio-player__title" dir="auto">
          {file.title}
        </span>
        {duration > 0 && (
          <span className="audio-player__duration">
            {formatMinutes(currentTime)} / {formatMinutes(duration)}
          </span>
        )}
      </div>
      {children}
    </Bar>
  );
}

const { color } = designTokens;

/**
 * The slider fills `.audio-player__meta`, so the title and duration need their z-index to stay
 * visible above it. It works without a position because they are flex items. `pointer-events:
 * none` lets presses on the texts reach the slider, and `min-width: 0` lets a long title shrink to
 * an ellipsis.
 */
const Bar = styled.div`
  display: flex;
  box-sizing: border-box;
  width: 100%;
  max-width: 400px;
  height: 50px;
  overflow: hidden;
  border-radius: 6px;
  background: ${color.neutralBackgroundMedium};
  color: ${color.neutralTextStrong};

  .audio-player__meta {
    position: relative;
    display: flex;
    flex: 1;
    flex-direction: column;
    justify-content: center;
    min-width: 0;
    padding: 0 12px;
  }

  .audio-player__title,
  .audio-player__duration {
    z-index: 1;
    overflow: hidden;
    font-size: 14px;
    line-height: 18px;
    text-overflow: ellipsis;
    white-space: nowrap;
    pointer-events: none;
    -webkit-user-select: none;
    user-select: none;
  }

  .audio-player__duration {
    color: ${color.neutralTextMedium};
    font-size: 12px;
    line-height: 16px;
    font-variant-numeric: tabular-nums;
  }
`;

/**
 * The outline is drawn inwards, since the bar hides what overflows and would cut off an outer one.
 */
const PlayButton = styled.button`
  display: grid;
  flex: none;
  place-items: center;
  width: 50px;
  padding: 0;
  border: 0;
  background: ${color.neutralBackgroundStrong};
  color: ${color.neutralIconInverse};
  font-size: 24px;
  cursor: pointer;

  &:hover {
    background: ${color.neutralBackgroundStrongPressed};
  }

  &:focus-visible {
    outline: 2px solid ${color.neutralIconInverse};
    outline-offset: -4px;
  }
`;
