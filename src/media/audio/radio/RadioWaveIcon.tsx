import { useEffect, useId, useRef } from 'react';

interface RadioWaveIconProps {
  animated: boolean;
  /** From the lower left to the upper right. */
  gradientColors: string[];
}

const WIDTH = 100 / 11;
/** How much higher a bar is at each ninth of its cycle. */
const SWELL = [0, -5, -8, -5, 0, 5, 8, 5, 0];
const BARS = [
  { height: 50, direction: 1 },
  { height: 75, direction: -1 },
  { height: 50, direction: 1 },
  { height: 75, direction: -1, middle: 52.5 },
  { height: 50, direction: 1 },
  { height: 40, direction: -1 },
];

/** Six bars that move while something plays, and rest where they stand while nothing does. */
export function RadioWaveIcon({ animated, gradientColors }: RadioWaveIconProps) {
  const id = useId();
  const drawing = useRef<SVGSVGElement>(null);
  useEffect(() => {
    if (animated) drawing.current?.unpauseAnimations();
    else drawing.current?.pauseAnimations();
  }, [animated]);
  return (
    <svg ref={drawing} data-testid="wave-icon" aria-hidden="true" viewBox="0 0 100 100" height="100%">
      <linearGradient id={`${id}-colours`} x1="0" y1="1" x2="1" y2="0">
        {gradientColors.map((color, index) => (
          <stop key={color} offset={`${(index / (gradientColors.length - 1)) * 100}%`} stopColor={color} />
        ))}
      </linearGradient>
      <mask id={`${id}-bars`}>
        {BARS.map((bar, index) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: the bars stay as they are
          <Bar key={index} {...bar} index={index} />
        ))}
      </mask>
      <rect width="100" height="100" fill={`url(#${id}-colours)`} mask={`url(#${id}-bars)`} />
    </svg>
  );
}

function Bar({ height, direction, middle = 50, index }: (typeof BARS)[number] & { index: number }) {
  const heights = SWELL.map((change) => height + change * direction);
  const cycle = { begin: `${0.2 * index}s`, dur: '2s', repeatCount: 'indefinite' };
  return (
    <rect
      x={2 * WIDTH * index}
      y={middle - height / 2}
      width={WIDTH}
      height={height}
      rx={WIDTH / 2}
      fill="#fff"
    >
      <animate attributeName="height" values={heights.join(';')} {...cycle} />
      <animate attributeName="y" values={heights.map((each) => middle - each / 2).join(';')} {...cycle} />
    </rect>
  );
}
