/*
 * Draws progress as an SVG ring: a full circle in a weak colour, and over it an arc whose dash is
 * one circumference long and is shifted by the part that is still to do. Both circles share one
 * geometry, derived from the size alone.
 */
import styled from 'styled-components';
import { useTexts } from '@/core/adapters';
import { designTokens } from '@/design/system';

const { color } = designTokens;
const DEFAULT_SIZE = 50;

interface UploadProgressCircleProps {
  /** 0 to 100. */
  progress: number;
  /** Pixels. Only the usual size has room for the figure. */
  size?: number;
}

/** A ring that fills clockwise from its top. */
export function UploadProgressCircle({ progress, size = DEFAULT_SIZE }: UploadProgressCircleProps) {
  const texts = useTexts();
  const strokeWidth = size === DEFAULT_SIZE ? 6 : 4;
  // Taking off the whole stroke width leaves a margin: at size 50 the radius is 19, and the stroke
  // reaches 22 of the 25 pixels.
  const radius = size / 2 - strokeWidth;
  // About 119.4 at size 50: progress 25 then shifts the dash by about 89.5 and leaves a quarter of
  // the ring drawn.
  const circumference = 2 * Math.PI * radius;
  const circle = { cx: size / 2, cy: size / 2, r: radius, strokeWidth, fill: 'none' };
  // Carries the percentage itself, since the drawing and the figure are both hidden from screen
  // readers.
  const label = `${texts.get('media-upload-component.spinner-label')} ${progress}%`;
  return (
    <Ring role="progressbar" aria-label={label} aria-valuenow={progress}>
      <svg aria-hidden="true" width={size} height={size} viewBox={`0 0 ${size} ${size}`}>
        <circle {...circle} stroke={color.neutralBorderWeak} />
        <Arc
          {...circle}
          stroke={color.primaryBackgroundVivid}
          strokeLinecap="round"
          strokeDasharray={circumference}
          strokeDashoffset={circumference * (1 - progress / 100)}
          // A round end would show as a dot.
          opacity={progress > 0 ? 1 : 0}
        />
      </svg>
      {size === DEFAULT_SIZE && <Figure aria-hidden="true">{progress}%</Figure>}
    </Ring>
  );
}

/**
 * Positioned, so that the figure can cover it. The quarter turn back is needed because a circle's
 * stroke begins at its right.
 */
const Ring = styled.div`
  position: relative;
  display: inline-flex;

  & svg {
    transform: rotate(-90deg);
  }
`;

const Arc = styled.circle`
  transition: stroke-dashoffset 0.35s ease-in-out;
`;

const Figure = styled.span`
  position: absolute;
  inset: 0;
  display: flex;
  align-items: center;
  justify-content: center;
  color: ${color.primaryTextVivid};
  font-weight: 500;
  font-size: 12px;
`;
