import type { KeyboardEvent } from 'react';

const MIRRORED: Record<string, string> = { ArrowLeft: 'ArrowRight', ArrowRight: 'ArrowLeft' };

/** Which key was pressed. From right to left the two sideways arrows change places: "ArrowRight" always leads on. */
export function readingKey({ key, currentTarget }: KeyboardEvent<HTMLElement>): string {
  const isRtl = getComputedStyle(currentTarget).direction === 'rtl';
  return (isRtl && MIRRORED[key]) || key;
}

/** Arrows, Home and End move the focus along elements that stand beside each other; the arrows go round and round. */
export function moveAlong(
  event: KeyboardEvent<HTMLElement>,
  selector: string,
  key = readingKey(event),
): void {
  const elements = [...event.currentTarget.querySelectorAll<HTMLElement>(selector)];
  const index = elements.indexOf(event.target as HTMLElement);
  const steps: Record<string, number> = { ArrowRight: index + 1, ArrowLeft: index - 1, Home: 0, End: -1 };
  const step = steps[key];
  if (index < 0 || step === undefined) return;
  event.preventDefault();
  elements.at(step % elements.length)?.focus();
}
