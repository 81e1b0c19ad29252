/*
 * Draws the two sparkles of the radio panel as inline SVG, both built from `star`, which gives the
 * path of a four-pointed star of a chosen size around 0, 0. Each drawing then moves, turns and
 * colours its stars.
 */
import { useId } from 'react';

/** A star with four points, its middle at 0, 0. */
const star = (size: number) =>
  `M0 ${-size}C${size * 0.12} ${-size * 0.35} ${size * 0.35} ${-size * 0.12} ${size} 0C${size * 0.35} ${size * 0.12} ${size * 0.12} ${size * 0.35} 0 ${size}C${-size * 0.12} ${size * 0.35} ${-size * 0.35} ${size * 0.12} ${-size} 0C${-size * 0.35} ${-size * 0.12} ${-size * 0.12} ${-size * 0.35} 0 ${-size}Z`;

/** A tilted sparkle above its own glow. */
export function RadioSparkleArt() {
  // Gradients and filters are found by id in the whole document, so a fixed id would make copies
  // of the drawing share the first one's.
  const id = useId();
  // Later shapes cover earlier ones: the blurred glow, a violet star shifted by 1.2 and 1.6 that
  // shows as an edge, then the front. The filter's area is twice the star's size, so the blur is
  // not cut off at its bounds.
  return (
    <svg aria-hidden="true" width="38" height="38" viewBox="-19 -19 38 38">
      <linearGradient id={`${id}-front`} x1="0" y1="0" x2="1" y2="1">
        <stop stopColor="#9fe0ff" />
        <stop offset="0.5" stopColor="#ff9600" />
        <stop offset="1" stopColor="#cd48fd" />
      </linearGradient>
      <filter id={`${id}-glow`} x="-50%" y="-50%" width="200%" height="200%">
        <feGaussianBlur stdDeviation="4" />
      </filter>
      <g transform="rotate(14)" fill={`url(#${id}-front)`}>
        <path d={star(16)} filter={`url(#${id}-glow)`} />
        <path d={star(15)} transform="translate(1.2 1.6)" fill="#7a2fb5" />
        <path d={star(15)} />
      </g>
    </svg>
  );
}

/**
 * The large star fills 0 to 16 across and 4 to 20 down, the small one 12 to 20 and 0 to 8, so both
 * just fit the box of 20.
 */
export function AiSparkleGlyph() {
  const id = useId();
  return (
    <svg aria-hidden="true" width="10" height="10" viewBox="0 0 20 20">
      <linearGradient id={`${id}-colours`} gradientUnits="userSpaceOnUse" x1="0" y1="0" x2="20" y2="20">
        <stop stopColor="#ff9600" />
        <stop offset="0.5" stopColor="#cd48fd" />
        <stop offset="1" stopColor="#00a4fd" />
      </linearGradient>
      <g fill={`url(#${id}-colours)`}>
        <path d={star(8)} transform="translate(8 12)" />
        <path d={star(4)} transform="translate(16 4)" />
      </g>
    </svg>
  );
}
