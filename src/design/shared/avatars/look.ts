import { strToHash } from '@/core/util/common';

/** Text colour and ground. */
export type AvatarColors = readonly [color: string, background: string];

export const CYAN: AvatarColors = ['#0f3948', '#d3e6ec'];
export const PURPLE: AvatarColors = ['#452467', '#ebddf9'];
export const PINK: AvatarColors = ['#50254a', '#fed7f8'];
export const TEAL: AvatarColors = ['#0b3c35', '#d2e7e4'];

export function pickColors(palette: AvatarColors[], text: string): AvatarColors {
  return palette[Math.abs(strToHash(text)) % palette.length] as AvatarColors;
}

export const fontSize = (size: number): number => Math.trunc(0.48 * size);
