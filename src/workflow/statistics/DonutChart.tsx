interface DonutChartProps {
  value: number;
  /** What the full circle stands for. */
  total: number;
  colour: string;
}

const SIZE = 50;
const THICKNESS = 7;
const RADIUS = (SIZE - THICKNESS) / 2;
const CIRCUMFERENCE = 2 * Math.PI * RADIUS;

/** A ring that fills clockwise from the top. More than everything fills it as well. */
export function DonutChart({ value, total, colour }: DonutChartProps) {
  const length = CIRCUMFERENCE * Math.min(1, value / total);
  const circle = { cx: SIZE / 2, cy: SIZE / 2, r: RADIUS, strokeWidth: THICKNESS, fill: 'none' };
  return (
    <svg
      aria-hidden="true"
      className="donut-chart"
      width={SIZE}
      height={SIZE}
      viewBox={`0 0 ${SIZE} ${SIZE}`}
    >
      <circle className="donut-chart__ground" {...circle} />
      {value > 0 && (
        <circle
          className="donut-chart__arc"
          {...circle}
          stroke={colour}
          strokeLinecap="round"
          strokeDasharray={`${length} ${CIRCUMFERENCE}`}
        />
      )}
    </svg>
  );
}
