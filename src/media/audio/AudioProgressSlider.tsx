/*
 * Draws a track that fills up as the audio plays, and reports drags and keys to its parent without
 * changing the time itself. Position and total come in as seconds; drags go out as percentages and
 * arrow keys as directions, so the parent decides what they mean.
 */
import type { KeyboardEvent } from 'react';
import styled from 'styled-components';
import { describePlayTime } from '@/chat/audio/playTime';
import { useTexts } from '@/core/adapters';
import { designTokens } from '@/design/system';
import { useDrag } from './useDrag';

interface AudioProgressSliderProps {
  /** Seconds, as is the total. */
  currentTime: number;
  totalTime: number;
  onDrag: (percent: number) => void;
  onSkip: (direction: 'forward' | 'back') => void;
  onPlayPause: () => void;
}

/** Shows how much has been played, and leads to another place in it. */
export function AudioProgressSlider(props: AudioProgressSliderProps) {
  const { currentTime, totalTime, onDrag, onSkip, onPlayPause } = props;
  const texts = useTexts();
  // Turns a share into a percentage: 0.25 becomes 25. It serves both the moves and the end of a
  // drag.
  const seek = (share: number) => onDrag(share * 100);
  const actions: Record<string, () => void> = {
    ArrowRight: () => onSkip('forward'),
    ArrowLeft: () => onSkip('back'),
    ' ': onPlayPause,
  };
  const act = (event: KeyboardEvent) => {
    const action = actions[event.key];
    if (!action) return;
    // Keeps the space bar from scrolling the page. Keys without an action returned earlier, so Tab
    // still moves the focus.
    event.preventDefault();
    action();
  };
  // 30 of 120 seconds give 25. A total of 0 gives 0 instead of a division by zero.
  const percent = totalTime ? (currentTime / totalTime) * 100 : 0;
  return (
    <Track
      className="audio-player__progress"
      role="slider"
      tabIndex={0}
      aria-label="Elapsed time"
      aria-valuemin={0}
      aria-valuemax={Math.floor(totalTime)}
      aria-valuenow={Math.floor(currentTime)}
      aria-valuetext={describePlayTime(currentTime, texts.locale)}
      style={{ backgroundSize: `${percent}% 100%` }}
      onKeyDown={act}
      {...useDrag({ onMove: seek, onEnd: seek })}
    />
  );
}

const { color } = designTokens;

/**
 * The gradient has a single colour and starts with no width; the inline `backgroundSize` widens it
 * from the left. `inset: 0` needs a positioned parent.
 */
const Track = styled.div`
  position: absolute;
  inset: 0;
  background: linear-gradient(${color.neutralBackgroundMediumPressed} 0 0) left / 0 no-repeat
    ${color.neutralBackgroundMedium};
  cursor: pointer;
  /* The page still scrolls below a finger that moves up or down. */
  touch-action: pan-y;

  &:focus-visible {
    outline: 2px solid ${color.neutralIconStrong};
    outline-offset: -4px;
  }
`;
