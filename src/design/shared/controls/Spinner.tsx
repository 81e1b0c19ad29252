/*
 * Draws eleven bars around the centre of a small SVG and turns it in eleven jumps per round. Each
 * jump moves the bars by one place, so the brightness seems to travel round.
 */
import styled from 'styled-components';
import { colors } from '../theme/colors';

interface SpinnerProps {
  className?: string;
  color?: string;
}

/**
 * Index 0 is fully opaque; then opacity climbs from 0.2 at 32 degrees to 0.92 at 327. The rounded
 * angles stay distinct and can serve as keys.
 */
const BARS = Array.from({ length: 11 }, (_, index) => ({
  angle: Math.floor((360 / 11) * index),
  opacity: index === 0 ? 1 : 0.2 + 0.08 * (index - 1),
}));

/** The small spinner; what is loading is told by the text beside it. */
export function Spinner({ className, color = colors.textPlaceholder }: SpinnerProps) {
  return (
    <SpinnerContainer className={className} aria-hidden="true">
      <svg width="22" height="22" viewBox="0 0 22 22" aria-label="Loading Spinner">
        <g fill={color}>
          {BARS.map(({ angle, opacity }) => (
            <rect
              key={angle}
              x="16"
              y="10"
              width="6"
              height="2"
              rx="1"
              fillOpacity={opacity}
              transform={`rotate(${angle} 11 11)`}
            />
          ))}
        </g>
      </svg>
    </SpinnerContainer>
  );
}

/**
 * The padding comes on top of the width: 22 plus twice 9 makes 40 pixels.
 */
const SpinnerContainer = styled.figure`
  box-sizing: content-box;
  width: 22px;
  height: 22px;
  margin: 0;
  padding: 9px;

  svg {
    display: block;
    animation: spinner-turn 0.8s steps(11, end) infinite;
  }

  @keyframes spinner-turn {
    to {
      transform: rotate(1turn);
    }
  }
`;
