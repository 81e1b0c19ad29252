import { type Colour, contrastWithWhite, toLab } from './colour-space';

/** How well one colour can be read on the other: from 1 (not at all) to 21, as WCAG defines it. */
export function contrastBetween(first: Colour, second: Colour): number {
  const ratio = contrastWithWhite(first) / contrastWithWhite(second);
  return Math.max(ratio, 1 / ratio);
}

/** How different two colours look: from some 2 on the eye notices. */
export function distanceBetween(first: Colour, second: Colour): number {
  const [from, to] = [toLab(first), toLab(second)];
  return Math.hypot(...from.map((value, axis) => value - (to[axis] as number)));
}
