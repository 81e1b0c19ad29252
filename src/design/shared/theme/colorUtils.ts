import { convertColorOpacity, DEFAULT_COLOUR, luminanceOf, readHex, toByte } from '@/core/util/colours';

/** Red, green, blue and alpha, each from 0 to 255. */
export type ColorChannels = [red: number, green: number, blue: number, alpha: number];

export const DEFAULT_COLOR: ColorChannels = DEFAULT_COLOUR;

export function parseHexColor(text?: string | null, alpha = 1): ColorChannels | null {
  const rgb = readHex(text);
  return rgb && [...rgb, toByte(alpha)];
}

export function toRgbaString([red, green, blue, alpha]: ColorChannels): string {
  // Halves may be stored a little too small.
  const opacity = Math.round((alpha / 255 + Number.EPSILON) * 100) / 100;
  return `rgba(${red}, ${green}, ${blue}, ${opacity})`;
}

/** From 0 to 255; a missing colour counts as lighter than every colour. */
export function colorLuminance(color?: ColorChannels | null): number {
  return color ? luminanceOf(color) : 256;
}

/** A colour of any notation with another opacity. */
export function colorWithOpacity(color: string, opacity: number): string {
  return convertColorOpacity(color, opacity) ?? `color-mix(in srgb, ${color} ${opacity * 100}%, transparent)`;
}
