import { getInverseTextColor } from '../util/colours';
import {
  type Colour,
  contrastAt,
  contrastWithWhite,
  darken,
  desaturate,
  isLight,
  parseColour,
  readGround,
  shadesOf,
  toHex,
} from './colour-space';

export interface ThemeComponents {
  navigation?: {
    backgroundColor?: string;
    accentColor?: string;
    textColor?: string;
    mainPageTitle?: string;
    [variant: string]: string | undefined;
  };
  menuBar?: { textAndIconColor?: string; backgroundColor?: string; [variant: string]: string | undefined };
  bottomBar?: { activeItemsColor?: string; [variant: string]: string | undefined };
}

export interface PaletteEntry {
  id: string;
  color: string;
}

type Group = keyof ThemeComponents;
type Variant = 'Hover' | 'Pressed';

/** The contrast with white that each shade of the brand colour has. */
const SHADES: Array<[shade: number, contrast: number]> = [
  [50, 1.1],
  [100, 1.3],
  [200, 1.6],
  [300, 2],
  [400, 2.8],
  [500, 3.6],
  [600, 4.8],
  [700, 7.5],
  [800, 12.4],
  [900, 17.9],
];
const SHADE_STEP = 0.0025;
const CLOSE_CONTRAST = 0.2;
/** Below it nobody sees that there is something. */
const LEAST_CONTRAST = 1.2;

const THEME_PROPERTIES: Array<[property: string, group: Group, field: string, variant?: Variant]> = [
  ['--kx-background-header-appintranet', 'navigation', 'backgroundColor'],
  ['--kx-background-header-appintranet-hover', 'navigation', 'backgroundColor', 'Hover'],
  ['--kx-background-header-appintranet-pressed', 'navigation', 'backgroundColor', 'Pressed'],
  ['--kx-background-menubar-intranet-accent', 'navigation', 'accentColor'],
  ['--kx-background-menubar-intranet-accent-hover', 'navigation', 'accentColor', 'Hover'],
  ['--kx-background-menubar-intranet-accent-pressed', 'navigation', 'accentColor', 'Pressed'],
  ['--kx-text-header-appintranet', 'navigation', 'textColor'],
  ['--kx-text-menubar-intranet', 'menuBar', 'textAndIconColor'],
  ['--kx-background-menubar-intranet', 'menuBar', 'backgroundColor'],
  ['--kx-background-menubar-intranet-hover', 'menuBar', 'backgroundColor', 'Hover'],
  ['--kx-background-menubar-intranet-pressed', 'menuBar', 'backgroundColor', 'Pressed'],
  ['--kx-text-activeitem-bottombar-app', 'bottomBar', 'activeItemsColor'],
];

/** For companies without a colour: main buttons and what is chosen have to show. */
const DEFAULT_BRAND = '#006cff';

/** Writes the brand colour and its ten shades for the design system. */
export function applyBrandColors(wanted?: string): void {
  const color = (parseColour(wanted) && wanted) || DEFAULT_BRAND;
  const brand = parseColour(color) as Colour;
  const shades = shadesOf(brand);
  const isDark = contrastWithWhite(brand) > 4.5;
  writeProperties('brand-colors', [
    ['--kx-brand', color],
    ...SHADES.map(([shade, contrast]): [string, string] => [
      `--kx-brand-${shade}`,
      shadeOf(shades, shade, contrast),
    ]),
    ['--kx-brand-inverse', isDark ? 'white' : 'black'],
  ]);
}

/** Writes the colours of header, menu bar and bottom bar; the variants are kept in the theme as well. */
export function applyThemeColors(theme: { components?: ThemeComponents }): void {
  const properties: Array<[string, string]> = [];
  const shownColors = tellApart(theme.components ?? {});
  for (const [property, groupName, field, variant] of THEME_PROPERTIES) {
    const group = theme.components?.[groupName];
    const color = shownColors[groupName]?.[field];
    const base = parseColour(color);
    // What cannot be read would also take the place of the style sheet's own colour.
    if (!group || !color || !base) continue;
    const shown = variant ? variantOf(base, variant) : color;
    if (variant) group[field + variant] = shown;
    properties.push([property, shown]);
  }
  writeProperties('theme-colors', properties);
}

/** A theme may give a text, or the mark of the open entry, the colour of what it stands on. */
function tellApart({ navigation, menuBar, bottomBar }: ThemeComponents): ThemeComponents {
  const bar = readGround(menuBar?.backgroundColor) ?? '#ffffff';
  const textAndIconColor = differing(menuBar?.textAndIconColor, bar);
  const { backgroundColor, textColor, accentColor } = navigation ?? {};
  return {
    navigation: {
      ...navigation,
      textColor: differing(textColor, readGround(backgroundColor)),
      accentColor: differing(accentColor, bar, textAndIconColor),
    },
    menuBar: { ...menuBar, textAndIconColor },
    bottomBar,
  };
}

/** The colour, or another one where nobody could see it on its ground. */
export function differing(
  color?: string,
  ground?: string,
  other = getInverseTextColor(ground),
): string | undefined {
  const [front, back] = [parseColour(color), parseColour(ground)];
  if (!front || !back) return color;
  const ratio = contrastWithWhite(front) / contrastWithWhite(back);
  return Math.max(ratio, 1 / ratio) < LEAST_CONTRAST ? other : color;
}

/** Without the branding theme the two colours of the branch serve everywhere. */
export function applyLegacyBranchColors(branch: {
  colors?: { backgroundColor?: string; textColor?: string };
}): void {
  if (!branch.colors) return;
  const backgroundColor = readGround(branch.colors.backgroundColor);
  const textColor = branch.colors.textColor || getInverseTextColor(backgroundColor);
  applyThemeColors({
    components: {
      navigation: { backgroundColor, accentColor: textColor, textColor },
      menuBar: { textAndIconColor: textColor, backgroundColor },
      bottomBar: { activeItemsColor: backgroundColor },
    },
  });
}

/** Puts colours in the place of the palette's ids, at every depth. Lists are not carried over. */
export function resolveColorReferences(value: unknown, palette: PaletteEntry[]): unknown {
  if (Array.isArray(value)) return [];
  if (typeof value === 'string') {
    if (value.startsWith('#')) return value;
    return palette.find(({ id }) => id === value)?.color ?? value;
  }
  const entries = value && typeof value === 'object' ? Object.entries(value) : [];
  if (entries.length === 0) return undefined;
  return Object.fromEntries(entries.map(([key, field]) => [key, resolveColorReferences(field, palette)]));
}

/** The first colour, from the shade's own place in the scale, that reaches the contrast. */
function shadeOf(shades: (position: number) => Colour, shade: number, contrast: number): string {
  const quick = shades(findPlace(shade, contrast, contrastAt));
  if (Math.abs(contrastWithWhite(quick) - contrast) < CLOSE_CONTRAST) return toHex(quick);
  // No screen shows the colour at that place, and what it shows instead is lighter or darker.
  return toHex(shades(findPlace(shade, contrast, (position) => contrastWithWhite(shades(position)))));
}

function findPlace(shade: number, contrast: number, contrastOf: (position: number) => number): number {
  const reached = (position: number) => Math.floor(contrastOf(position) * 10) / 10;
  let position = shade / 1000;
  if (reached(position) < contrast) {
    while (reached(position) < contrast && position < 1) position += SHADE_STEP;
  } else {
    while (reached(position) > contrast && position > 0) position -= SHADE_STEP;
  }
  return position;
}

function variantOf(base: Colour, variant: Variant): string {
  const steps = variant === 'Hover' ? 0.8 : 1.2;
  return toHex(desaturate(darken(base, isLight(base) ? steps : -steps), 0.1));
}

function writeProperties(id: string, properties: Array<[name: string, value: string]>): void {
  let element = document.getElementById(id);
  if (!element) {
    element = document.createElement('style');
    element.id = id;
    document.head.append(element);
  }
  element.textContent = `:root {\n${properties.map(([name, value]) => `  ${name}: ${value};\n`).join('')}}`;
}
