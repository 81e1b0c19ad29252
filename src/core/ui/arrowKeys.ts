import type { KeyboardEvent } from 'react';

const MIRRORED: Record<string, string> = { ArrowLeft: 'ArrowRight', ArrowRight: 'ArrowLeft' };

/** Which key was pressed. From right to left the two sideways arrows change places: "ArrowRight" always leads on. */
export function readingKey({ key, currentTarget }: KeyboardEvent<HTMLElement>): string {
  const isRtl = getComputedStyle(currentTarget).direction === 'rtl';
  return (isRtl && MIRRORED[key]) || key;
}
