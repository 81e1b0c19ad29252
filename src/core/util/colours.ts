/** Hue, saturation and lightness, each from 0 to 1. */
export type Hsl = [hue: number, saturation: number, lightness: number];
/**
 * Each from 0 to 255, though not always whole: _hslToRgb leaves the rounding to its caller.
 */
export type Rgb = [red: number, green: number, blue: number];

/** What the native shell shows when a colour cannot be read. */
export const DEFAULT_COLOUR: [...Rgb, number] = [21, 125, 251, 255];

/** How bright a colour looks, from 0 to 255; 0 for what is no colour. */
export function getColorLum(colour?: string | null): number {
  const digits = normalized(colour);
  // Three digits have been doubled to six by now; with any other length, such as eight digits with
  // alpha, the answer is 0.
  return digits.length === 6 ? luminanceOf(channels(digits)) : 0;
}

/**
 * The weights add up to 10000, so white gives exactly 255. An alpha at the end is accepted and
 * ignored.
 */
export function luminanceOf([red, green, blue]: [...Rgb, ...alpha: number[]]): number {
  return (2126 * red + 7152 * green + 722 * blue) / 10_000;
}

/**
 * A darker or lighter variant. Colours near white only get darker and colours near black only lighter, so that
 * the variant always differs.
 */
export function convertColorLum(colour: string, amount = 0): string {
  const digits = normalized(colour);
  const luminance = getColorLum(digits);
  const read = channels(digits);
  // A faint tint near white or black is averaged away, or the variant would carry it on as a
  // visible hue.
  const isNearlyGrey = Math.max(...read) - Math.min(...read) < 50 && (luminance > 240 || luminance < 30);
  const average = (read[0] + read[1] + read[2]) / 3;
  const hsl = _rgbToHsl(...(isNearlyGrey ? ([average, average, average] as Rgb) : read));
  // The sign of the amount decides only from luminance 40 to 210; below that the colour lightens,
  // above it darkens. #0066cc has about 88, so -0.5 darkens it: lightness 0.4 becomes 0.2, which
  // is #003366.
  const lightens = luminance <= 210 && (luminance < 40 || amount > 0);
  const changed = lightens ? _HslLighten(hsl, Math.abs(amount)) : _HslDarken(hsl, Math.abs(amount));
  return `#${_hslToRgb(...changed)
    .map((channel) => Math.round(channel).toString(16).padStart(2, '0'))
    .join('')}`;
}

export function convertColorOpacity(colour: string | null | undefined, opacity: number): string | undefined {
  const rgb = readHex(colour);
  if (!rgb) return undefined;
  // Goes through the byte first, so the value matches what getNativeRGBA rounds to: 0.5 is byte
  // 128 and comes back as 0.5.
  const alpha = Math.round((toByte(opacity) / 255) * 100) / 100;
  return `rgba(${rgb.join(', ')}, ${alpha})`;
}

export function getNativeRGBA(colour?: string | null, opacity = 1): [...Rgb, number] {
  const rgb = readHex(colour);
  // For an unreadable colour the opacity is ignored and the shared array itself is returned, so
  // callers must not change it.
  return rgb ? [...rgb, toByte(opacity)] : DEFAULT_COLOUR;
}

/**
 * The weight is the share of the second colour. An unreadable colour is mixed in as
 * DEFAULT_COLOUR.
 */
export function mixColors(first: string, second: string, weight = 0.5): string {
  const others = getNativeRGBA(second);
  const mixed = getNativeRGBA(first)
    .slice(0, 3)
    .map((channel, position) => Math.round(weight * (others[position] as number) + (1 - weight) * channel));
  return `rgba(${mixed.join(',')},1)`;
}

export function isDarkerColor(colour: string, threshold = 128): boolean {
  return brightness(channels(normalized(colour))) < Math.min(Math.max(threshold, 0), 255);
}

export function isSameHexColor(first?: string | null, second?: string | null): boolean {
  // Compares digits, not notation: #FA0 equals ffaa00, and two missing colours are equal as well.
  return normalized(first).toUpperCase() === normalized(second).toUpperCase();
}

/** Black or white, whichever reads better on the colour. */
export function getInverseTextColor(colour?: string | null): string | undefined {
  if (!colour) return undefined;
  // #ffcc00 has brightness 196 and gets black, #003366 has about 42 and gets white.
  return isDarkerColor(colour) ? '#ffffff' : '#000000';
}

export function _rgbToHsl(...rgb: Rgb): Hsl {
  const [red, green, blue] = rgb.map((channel) => channel / 255) as Rgb;
  const largest = Math.max(red, green, blue);
  const smallest = Math.min(red, green, blue);
  const spread = largest - smallest;
  const lightness = (largest + smallest) / 2;
  // Has to come before the divisions: for black both spread and divisor are 0, which would give
  // NaN.
  if (spread === 0) return [0, 0, lightness];
  const saturation = spread / (lightness > 0.5 ? 2 - largest - smallest : largest + smallest);
  // Hue is counted in sixths of the circle; the 6 keeps reds that lean to blue from going below 0.
  if (largest === red) return [((green - blue) / spread + (green < blue ? 6 : 0)) / 6, saturation, lightness];
  const hue = largest === green ? (blue - red) / spread + 2 : (red - green) / spread + 4;
  return [hue / 6, saturation, lightness];
}

export function _hslToRgb(hue: number, saturation: number, lightness: number): Rgb {
  // q is the largest and p the smallest channel. Hue 0.583, saturation 1 and lightness 0.2 give q
  // 0.4 and p 0, and so 0, 51 and 102.
  const q = lightness < 0.5 ? lightness * (1 + saturation) : lightness + saturation - lightness * saturation;
  const p = 2 * lightness - q;
  return [hue + 1 / 3, hue, hue - 1 / 3].map((part) => _hue2rgb(p, q, part) * 255) as Rgb;
}

export function _hue2rgb(p: number, q: number, part: number): number {
  // A third added to or taken from a hue between 0 and 1 leaves the circle by less than one turn,
  // so one correction is enough.
  const t = part < 0 ? part + 1 : part > 1 ? part - 1 : part;
  if (t < 1 / 6) return p + (q - p) * 6 * t;
  if (t < 1 / 2) return q;
  return t < 2 / 3 ? p + (q - p) * (2 / 3 - t) * 6 : p;
}

export function _HslDarken([hue, saturation, lightness]: Hsl, amount: number): Hsl {
  return [hue, saturation, Math.max(0, lightness - lightness * amount)];
}

/** Dark colours need a larger step to be told apart. */
export function _HslLighten([hue, saturation, lightness]: Hsl, amount: number): Hsl {
  // A share of a lightness near 0 would hardly show, so dark colours take the amount itself or its
  // double: black with 0.5 rises by 1 and becomes white.
  const step = lightness > 0.2 ? lightness * amount : lightness > 0.08 ? amount : 2 * amount;
  return [hue, saturation, Math.min(1, lightness + step)];
}

/** Six digits out of six or three; anything else keeps its length. */
function normalized(colour?: string | null): string {
  // Drops foreign characters instead of refusing them: "blue" leaves "be" and becomes "bbee",
  // which has no valid length.
  const digits = (colour ?? '').replace(/[^0-9a-f]/gi, '');
  return digits.length < 6 ? digits.slice(0, 3).replace(/./g, '$&$&') : digits;
}

function channels(digits: string): Rgb {
  // Missing digits parse to NaN and count as 0; digits after the sixth are not read.
  return [0, 2, 4].map((start) => Number.parseInt(digits.slice(start, start + 2), 16) || 0) as Rgb;
}

export function readHex(colour?: string | null): Rgb | null {
  // Tests the text as given, because normalized would pick digits out of a colour name.
  return /^#?(?:[0-9a-f]{3}){1,2}$/i.test(colour ?? '') ? channels(normalized(colour)) : null;
}

export function toByte(opacity: number): number {
  return Math.round(Math.min(Math.max(opacity, 0), 1) * 255);
}

/**
 * Weighs the channels differently from luminanceOf, so limits for one do not fit the other.
 */
function brightness([red, green, blue]: Rgb): number {
  return (299 * red + 587 * green + 114 * blue) / 1000;
}
