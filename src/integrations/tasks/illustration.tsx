/*
 * Draws a decorative picture of task cards on a round background, hidden from screen readers, with
 * properties from outside applied last so that they can override its own.
 */
import type { IconProps } from '@/design/system';

/**
 * Each y is the top of a card 15 high, so steps of 19 leave gaps of 4. For y 22 the box starts at
 * 25. The values serve as React keys and must differ.
 */
const CARDS = [
  { y: 22, isDone: true },
  { y: 41, isDone: true },
  { y: 60, isDone: false },
];

/** Three tasks, two of them done. */
export const TaskCards = (props: IconProps) => (
  <svg aria-hidden="true" viewBox="0 0 96 96" {...props}>
    <circle cx="48" cy="48" r="46" style={{ fill: 'var(--kx-brand-100)' }} />
    {CARDS.map(({ y, isDone }) => (
      <g key={y}>
        <rect x="20" y={y} width="56" height="15" rx="4" fill="#fff" />
        <rect
          x="24"
          y={y + 3}
          width="9"
          height="9"
          rx="2.5"
          strokeWidth="1.5"
          style={{ fill: isDone ? 'var(--kx-brand-700)' : '#fff', stroke: 'var(--kx-brand-700)' }}
        />
        {isDone && <path d={`m26 ${y + 7.5} 2 2 3.5-4`} fill="none" stroke="#fff" strokeWidth="1.5" />}
        <rect x="38" y={y + 5.5} width="30" height="4" rx="2" style={{ fill: 'var(--kx-brand-500)' }} />
      </g>
    ))}
  </svg>
);
