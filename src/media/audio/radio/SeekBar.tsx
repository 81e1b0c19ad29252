/*
 * Shows how far the shell has played and lets a finger or the arrow keys move it. `useDrag` turns
 * the pointer into a share of the width, which is kept as a percentage in `dragged`; a timer sends
 * it on now and then while the finger is down, and the release sends the final place. Every way of
 * seeking ends in `seek`, which converts percent to milliseconds. The position itself is never set
 * here, but comes back from the shell through the props.
 */
import { useEffect, useRef, useState } from 'react';
import styled from 'styled-components';
import { useTexts } from '@/core/adapters';
import { useLatest } from '@/design/shared/hooks';
import { bridge } from '@/native/bridge';
import { formatPlaybackTime } from '../../formats';
import { useDrag } from '../useDrag';

interface SeekBarProps {
  /** Milliseconds. Without a duration there is nowhere to go. */
  position: number;
  duration: number;
}

/** How often (ms) the shell hears of a moving finger, and from which distance (%) on. */
const PERIOD = 300;
/**
 * After 50 was sent, 53 is held back and 55 goes out.
 */
const LEAST_MOVE = 4;
/** How far (ms) an arrow key goes. */
const SKIPPED = 10_000;

export function SeekBar({ position, duration }: SeekBarProps) {
  const texts = useTexts();
  // Percent from 0 to 100, undefined while no finger has moved. `isHeld` is separate because a
  // press alone starts the timer before there is a place to send.
  const [dragged, setDragged] = useState<number>();
  const [isHeld, setIsHeld] = useState(false);
  const lastSent = useRef<number>(undefined);
  // The timer reads the newest values from here. As dependencies of the effect they would restart
  // it with each move, and a finger in steady motion would never let it fire.
  const latest = useLatest({ dragged, duration });
  useEffect(() => {
    if (!isHeld) return;
    const timer = setInterval(() => {
      const { dragged: percent, duration: length } = latest.current;
      const sent = lastSent.current;
      // Passes over a finger that has not moved yet, and also the very start at 0, which is sent
      // on release.
      if (!percent || (sent !== undefined && Math.abs(percent - sent) <= LEAST_MOVE)) return;
      if (seek(length, percent)) lastSent.current = percent;
    }, PERIOD);
    return () => clearInterval(timer);
  }, [isHeld, latest]);

  const release = () => {
    setIsHeld(false);
    setDragged(undefined);
  };
  const drag = useDrag({
    onStart: () => setIsHeld(true),
    onMove: (share) => setDragged(share * 100),
    // Takes the share of the release itself and sends it whatever the distance, so the last few
    // percent that the timer held back are not lost.
    onEnd(share) {
      release();
      seek(duration, share * 100);
    },
    onCancel: release,
  });
  // Stays 0 without a duration, where the division would give NaN. The fill keeps to this value
  // even during a drag; only the thumb goes with the finger.
  const progress = duration ? (100 * position) / duration : 0;
  return (
    <TouchArea
      data-testid="audio-progress-bar"
      role="slider"
      tabIndex={0}
      aria-label={texts.get('mobile.audio-player.position.label')}
      aria-valuenow={Math.round(progress)}
      aria-valuetext={formatPlaybackTime(position)}
      onKeyDown={({ key }) => {
        const step = { ArrowRight: SKIPPED, ArrowLeft: -SKIPPED }[key];
        // At 50 000 of 200 000 ms the progress is 25; ArrowRight adds 5, and 30 percent is 60 000.
        // Without a duration the division is skipped, and `seek` sends nothing.
        if (step) seek(duration, duration && clamp(progress + (100 * step) / duration));
      }}
      {...drag}
    >
      <Track>
        <Fill style={{ width: `${progress}%` }} />
      </Track>
      <Thumb style={{ left: `calc(${dragged ?? progress}% - 3px)` }} />
    </TouchArea>
  );
}

const clamp = (percent: number): number => Math.min(100, Math.max(0, percent));

/** Answers whether there was anything to seek in. */
function seek(duration: number, percent: number): boolean {
  if (!duration) return false;
  bridge.setPosition({ position: Math.floor((duration * percent) / 100) }).catch(() => {});
  return true;
}

const TouchArea = styled.div`
  position: relative;
  display: flex;
  align-items: center;
  height: 20px;
  /* As the times below it. */
  direction: ltr;
  touch-action: none;
`;

const Track = styled.div`
  width: 100%;
  height: 2px;
  overflow: hidden;
  border-radius: 2px;
  background: rgb(200 200 210 / 40%);
`;

const Fill = styled.div`
  height: 100%;
  background: #6478fd;
`;

const Thumb = styled.div`
  position: absolute;
  top: 0;
  width: 6px;
  height: 100%;
  border-radius: 3px;
  background: #fff;
`;
