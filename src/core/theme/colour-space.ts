import { type Rgb, readHex } from '../util/colours';

/** Its channels, from 0 to 255, and how opaque it is, from 0 to 1. */
export type Colour = [...Rgb, alpha: number];
/** CIE L*a*b*: lightness from 0 to 100 and two axes of hue, in steps that look alike. */
type Lab = [lightness: number, a: number, b: number];

/** What one step darker or less vivid means in L*a*b*. */
const STEP = 18;
const MOST_HALVINGS = 20;
const CLOSE_ENOUGH = 0.01;

/** Daylight (D65), and how much of it each channel of a screen gives. */
const WHITE = [0.95047, 1, 1.08883] as const;
const TO_XYZ = [
  [0.4124564, 0.3575761, 0.1804375],
  [0.2126729, 0.7151522, 0.072175],
  [0.0193339, 0.119192, 0.9503041],
];
const FROM_XYZ = [
  [3.2404542, -1.5371385, -0.4985314],
  [-0.969266, 1.8760108, 0.041556],
  [0.0556434, -0.2040259, 1.0572252],
];
/** What the three cones of the eye see, and the lightness in it, as OKLab has them. */
const TO_CONES = [
  [0.4122215, 0.5363325, 0.051446],
  [0.2119035, 0.6806995, 0.1073969],
  [0.0883025, 0.2817188, 0.6299787],
];
const CONE_LIGHTNESS = [0.2104543, 0.7936178, -0.004072];

const sum = (weights: readonly number[], values: readonly number[]) =>
  weights.reduce((total, weight, index) => total + weight * (values[index] as number), 0);
const multiply = (matrix: number[][], values: readonly number[]) =>
  matrix.map((row) => sum(row, values)) as Rgb;

/** Reads what style sheets understand as a colour. */
export function parseColour(text?: string): Colour | null {
  if (!text) return null;
  const digits = readHex(text);
  if (digits) return [...digits, 1];
  // A canvas writes each colour in one of two ways, and keeps the former one when it cannot read the next.
  const canvas = document.createElement('canvas').getContext('2d');
  if (!canvas) return null;
  const written = ['#000000', '#ffffff'].map((former) => {
    canvas.fillStyle = former;
    canvas.fillStyle = text;
    return canvas.fillStyle;
  });
  if (written[0] !== written[1]) return null;
  const channels =
    readHex(written[0]) ??
    written[0]
      ?.match(/^rgba\((.+)\)$/)?.[1]
      ?.split(',')
      .map(Number);
  return channels ? ([...channels, 1].slice(0, 4) as Colour) : null;
}

export function toHex([red, green, blue, alpha]: Colour): string {
  const bytes = alpha < 1 ? [red, green, blue, alpha * 255] : [red, green, blue];
  return `#${bytes.map((byte) => Math.round(byte).toString(16).padStart(2, '0')).join('')}`;
}

/** What a tenant chose as a ground, in six digits: nothing shines through it. Nothing for what is no colour. */
export function readGround(text?: string): string | undefined {
  const colour = parseColour(text);
  return colour ? toHex(colour).slice(0, 7) : undefined;
}

/** From 1 (white itself) to 21 (black), as WCAG defines it. */
export function contrastWithWhite(colour: Colour): number {
  return contrastOfLight(sum([0.2126, 0.7152, 0.0722], linear(colour)));
}

/** The same for all colours at a place between white (0) and black (1): how light they are decides it. */
export function contrastAt(position: number): number {
  return contrastOfLight(lightOf((100 * (1 - position) + 16) / 116));
}

const contrastOfLight = (light: number) => 1.05 / (light + 0.05);

export function isLight(colour: Colour): boolean {
  return sum(CONE_LIGHTNESS, multiply(TO_CONES, linear(colour)).map(Math.cbrt)) > 0.5;
}

export function darken(colour: Colour, steps: number): Colour {
  const [lightness, a, b] = toLab(colour);
  return fromLab([lightness - STEP * steps, a, b], colour[3]);
}

export function desaturate(colour: Colour, steps: number): Colour {
  const [lightness, a, b] = toLab(colour);
  const vividness = Math.hypot(a, b);
  const rest = vividness > 0 ? Math.max(0, 1 - (STEP * steps) / vividness) : 0;
  return fromLab([lightness, a * rest, b * rest], colour[3]);
}

/** The colours from white (0) through this one to black (1), evenly in lightness. */
export function shadesOf(colour: Colour): (position: number) => Colour {
  const [lightness, a, b] = toLab(colour);
  // On the way to black it stays as vivid as a screen can show it.
  const at = (place: number): Colour => {
    if (place >= 1) return [0, 0, 0, 1];
    const way = 2 * place;
    return way < 1
      ? fromLab([100 + (lightness - 100) * way, a * way, b * way])
      : fromLab([lightness * (2 - way), a, b]);
  };
  return (position) => {
    const wanted = 100 * (1 - position);
    let [place, lighter, darker] = [position, 0, 1];
    for (let halvings = 0; halvings < MOST_HALVINGS; halvings++) {
      const difference = toLab(at(place))[0] - wanted;
      if (Math.abs(difference) <= CLOSE_ENOUGH) break;
      if (difference > 0) lighter = place;
      else darker = place;
      place = (lighter + darker) / 2;
    }
    return at(place);
  };
}

export function toLab(colour: Colour): Lab {
  const [x, y, z] = multiply(TO_XYZ, linear(colour)).map((value, axis) => {
    const share = value / (WHITE[axis] as number);
    return share > 216 / 24389 ? Math.cbrt(share) : ((24389 / 27) * share + 16) / 116;
  }) as Rgb;
  return [116 * y - 16, 500 * (x - y), 200 * (y - z)];
}

/** The nearest colour that a screen can show. */
function fromLab([lightness, a, b]: Lab, alpha = 1): Colour {
  const y = (lightness + 16) / 116;
  const xyz = [y + a / 500, y, y - b / 200].map((root, axis) => lightOf(root) * (WHITE[axis] as number));
  const [red, green, blue] = multiply(FROM_XYZ, xyz).map((light) => {
    const channel = light <= 0.0031308 ? light * 12.92 : 1.055 * light ** (1 / 2.4) - 0.055;
    return Math.min(Math.max(channel * 255, 0), 255);
  }) as Rgb;
  return [red, green, blue, alpha];
}

/** The share of daylight behind a coordinate of L*a*b*. */
const lightOf = (root: number) => (root ** 3 > 216 / 24389 ? root ** 3 : (116 * root - 16) / (24389 / 27));

/** The light that a screen gives for each channel. */
function linear([red, green, blue]: Colour): Rgb {
  return [red, green, blue].map((channel) => {
    const share = channel / 255;
    return share <= 0.04045 ? share / 12.92 : ((share + 0.055) / 1.055) ** 2.4;
  }) as Rgb;
}
