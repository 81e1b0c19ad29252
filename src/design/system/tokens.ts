/** The look in named values. Pure data without imports: it loads before the app is configured. */

const STEPS = [900, 800, 700, 600, 500, 400, 300, 200, 100, 50] as const;
/**
 * The union of the ten numbers, taken from the list so that the two cannot drift apart.
 */
type Step = (typeof STEPS)[number];
type Shades = Readonly<Record<Step, string>>;

/** Ten colours, from step 900 to step 50. */
function shades(colours: string): Shades {
  // Colours are matched to steps by position, darkest first: for grey, "#171719" becomes step 900
  // and "#F3F3F4" step 50. A list needs exactly ten entries with single spaces between them, as
  // the cast would hide a gap from the type checker.
  const values = colours.split(' ');
  return Object.fromEntries(STEPS.map((step, index) => [step, values[index]])) as Shades;
}

/**
 * The key names carry over into token names, such as `red600`, and into the root variables built
 * from the palette, so renaming a hue renames both.
 */
const hues = {
  blue: shades('#001736 #003175 #004EB9 #006CFF #2883FF #539CFF #85B9FF #ABCFFF #D0E4FF #ECF4FF'),
  cyan: shades('#071A21 #0F3948 #185B74 #207D9F #3D90AE #60A4BD #8CBDCF #B0D2DE #D3E6EC #EDF5F8'),
  green: shades('#101A0A #193C12 #1E6215 #1D8713 #469837 #6BAA5B #95C287 #B6D5AB #D6E7D0 #EFF6EC'),
  grey: shades('#171719 #343438 #545459 #74747B #86868C #9B9BA0 #B6B6B9 #CCCCCE #E2E2E4 #F3F3F4'),
  pink: shades('#241121 #50254A #803B76 #AF51A1 #CA5DBA #E96BD6 #FB91EB #FCB5F2 #FED7F8 #FEEFFC'),
  purple: shades('#1F102F #452467 #6E3AA4 #974FE1 #A669E5 #B785EA #CBA7F0 #DBC2F5 #EBDDF9 #F7F1FD'),
  red: shades('#281206 #5F210E #9C2D0E #D9380A #E5582F #F07953 #FB9F81 #FFBDA7 #FFDBCE #FFF1EC'),
  kxBlue: shades('#002235 #003857 #00598A #007ABC #008DD9 #00A4FD #50C0FE #8AD5FE #C0E8FF #E6F6FF'),
  teal: shades('#051B18 #0B3C35 #125F54 #198374 #3A9487 #5EA89D #8BC0B9 #AED3CE #D2E7E4 #EDF5F4'),
  yellow: shades('#20160B #492F17 #764B1E #A36723 #BB7725 #D78A27 #F0A74E #F9C284 #FEDDBA #FFF1E3'),
};
type Hue = keyof typeof hues;

/**
 * Black and white are plain strings, the hues maps by step. The root sheet tells them apart by
 * that and writes the strings without a step, as in `--kx-color-white`.
 */
export const colorPalette = { black: '#000000', white: '#FFFFFF', ...hues };
const { blue, grey, teal, white, yellow } = colorPalette;

/**
 * Flattens a scale into prefixed names: `tones('negative', yellow, [100])` gives `{ negative100:
 * '#FEDDBA' }`. The keys keep the order of `steps`.
 */
function tones<Prefix extends string>(prefix: Prefix, from: Shades, steps: readonly Step[] = STEPS) {
  return Object.fromEntries(steps.map((step) => [`${prefix}${step}`, from[step]])) as Record<
    `${Prefix}${Step}`,
    string
  >;
}

/**
 * Every palette colour under one flat name, from `black` through `blue900` and the other hues to
 * `white`. The cast restores the names, which the merge by `Object.assign` loses.
 */
const colorTones = {
  black: colorPalette.black,
  ...Object.assign({}, ...Object.entries(hues).map(([hue, from]) => tones(hue, from))),
  white,
} as Record<'black' | 'white' | `${Hue}${Step}`, string>;

/**
 * Expects "#" and six hex digits: the offsets 1, 3 and 5 skip the "#" and read a pair each.
 * "#171719" with 0.08 gives "rgba(23, 23, 25, 0.08)". A `var(...)` reference cannot be passed, as
 * it has no digits to read.
 */
function withAlpha(hex: string, alpha: number): string {
  const channels = [1, 3, 5].map((start) => Number.parseInt(hex.slice(start, start + 2), 16));
  return `rgba(${channels.join(', ')}, ${alpha})`;
}

/**
 * Fully transparent white, the resting state of backgrounds that show up on hover.
 */
const CLEAR = withAlpha(white, 0);

/** The tenant's colour, by reference: a new brand colour restyles the page without any rendering. */
const brand = (step: Step | 'inverse') => `var(--kx-brand-${step})`;

/** A colour, or its resting, hover and pressed steps. */
type Swatch = string | readonly [string, string, string];
/**
 * Four groups, each from variant name to swatch. The names become parts of token names, and an
 * empty one adds nothing.
 */
type Role = Record<'Background' | 'Text' | 'Icon' | 'Border', Record<string, Swatch>>;

/**
 * Takes a function instead of a scale, so that the same pattern serves fixed hex colours and
 * references to the brand variables.
 */
function colouredRole(shade: (step: Step) => string): Role {
  // Triples run from resting to hover to pressed. The empty variant under `Border` makes the token
  // plain `criticalBorder`, without a suffix.
  return {
    Background: {
      Vivid: [shade(600), shade(700), shade(800)],
      Medium: [shade(100), shade(200), shade(300)],
      Weak: [shade(50), shade(100), shade(200)],
      Transparent: [CLEAR, shade(100), shade(200)],
      Inverse: [CLEAR, shade(100), shade(200)],
    },
    Text: { Vivid: shade(700), Strong: shade(800), Inverse: white },
    Icon: { Vivid: shade(700), Inverse: white },
    Border: { '': shade(600) },
  };
}

/**
 * Resolves to hex values at load time, unlike `brandRole`, whose values are references such as
 * `var(--kx-brand-600)` that the browser resolves.
 */
const role = (hue: Hue) => colouredRole((step) => hues[hue][step]);
const brandRole = colouredRole(brand);

/**
 * The keys are the prefixes of the finished token names. `primary` starts from the brand role but
 * swaps in `brand('inverse')` for white, and its `Transparent` hover and pressed steps come from
 * the fixed blue, so those two do not follow the tenant. `satisfies` checks the shape yet keeps
 * the exact keys, from which `ColouredRole` is derived.
 */
const roles = {
  critical: role('red'),
  cyan: role('cyan'),
  info: role('yellow'),
  neutral: {
    Background: {
      Strong: [grey[900], grey[800], grey[700]],
      Medium: [grey[100], grey[200], grey[300]],
      Base: [grey[50], grey[100], grey[200]],
      Surface: [white, grey[50], grey[100]],
    },
    Text: { Strong: grey[900], Medium: grey[700], Placeholder: grey[400], Inverse: white },
    Icon: { Strong: grey[900], Medium: grey[600], Weak: grey[300], Inverse: white },
    Border: { Weak: grey[100], Medium: grey[600], Strong: grey[900] },
  },
  pink: role('pink'),
  primary: {
    Background: {
      ...brandRole.Background,
      Transparent: [CLEAR, blue[100], blue[200]],
      Inverse: [brand('inverse'), brand(50), brand(100)],
    },
    Text: { ...brandRole.Text, Inverse: brand('inverse') },
    Icon: { ...brandRole.Icon, Inverse: brand('inverse') },
    Border: brandRole.Border,
  },
  purple: role('purple'),
  success: role('green'),
  teal: role('teal'),
} satisfies Record<string, Role>;

/**
 * `neutral` is excluded because it has variants of its own, which `RoleColor` lists separately.
 */
type ColouredRole = Exclude<keyof typeof roles, 'neutral'>;
type State = '' | 'Hover' | 'Pressed';
/**
 * Spells out the names that `roleColors` builds at run time. That function casts its result, so a
 * variant added to or removed from `roles` must be changed here by hand as well.
 */
type RoleColor =
  | `${ColouredRole}Background${'Vivid' | 'Medium' | 'Weak' | 'Transparent' | 'Inverse'}${State}`
  | `${ColouredRole}Text${'Vivid' | 'Strong' | 'Inverse'}`
  | `${ColouredRole}Icon${'Vivid' | 'Inverse'}`
  | `${ColouredRole}Border`
  | `neutralBackground${'Strong' | 'Medium' | 'Base' | 'Surface'}${State}`
  | `neutralText${'Strong' | 'Medium' | 'Placeholder' | 'Inverse'}`
  | `neutralIcon${'Strong' | 'Medium' | 'Weak' | 'Inverse'}`
  | `neutralBorder${'Weak' | 'Medium' | 'Strong'}`;

/** `criticalBackgroundVividHover` and the like: first every background, then texts, icons and borders. */
function roleColors(): Record<RoleColor, string> {
  const colors: Record<string, string> = {};
  for (const group of ['Background', 'Text', 'Icon', 'Border'] as const) {
    // The computed key picks the current group out of the role, so one pass of the outer loop
    // collects that group from every role.
    for (const [name, { [group]: variants }] of Object.entries<Role>(roles)) {
      for (const [variant, swatch] of Object.entries(variants)) {
        // A plain string becomes a list of one, leaving `hover` and `pressed` undefined, so no
        // such keys are written for it.
        const [base, hover, pressed] = typeof swatch === 'string' ? [swatch] : swatch;
        const key = name + group + variant;
        // For critical, Background and Vivid this stores `criticalBackgroundVivid` as "#D9380A";
        // the next line adds "#9C2D0E" under `Hover` and "#5F210E" under `Pressed`.
        colors[key] = base;
        if (hover && pressed) Object.assign(colors, { [`${key}Hover`]: hover, [`${key}Pressed`]: pressed });
      }
    }
  }
  return colors as Record<RoleColor, string>;
}

/**
 * The colour names that a component variable may fall back to. The semantic root sheet matches red
 * and white by pattern and declares those; brand names and `clear` do not match and stay
 * undeclared. Another hue added here would need that pattern extended to be declared too.
 */
type ComponentColor =
  | keyof Pick<typeof colorTones, 'white' | 'red100' | 'red200' | 'red600' | 'red700' | 'red800'>
  | `brand${50 | 100 | 600 | 700 | 800}`
  | 'brandInverse'
  | 'clear';

/** Colours that a theme may replace one by one: the root variable (after "--kx-") and what holds without it. */
export const componentVariables = {
  criticalBackgroundBadge: ['background-badge-critical-vivid', 'red600'],
  primaryBackgroundBadge: ['background-badge-primary-vivid', 'brand600'],
  criticalTextBadge: ['text-badge-critical', 'white'],
  primaryTextBadge: ['text-badge-primary', 'brandInverse'],
  criticalBackgroundButton: ['background-button-critical-vivid', 'red600'],
  criticalBackgroundButtonHover: ['background-button-critical-vivid-hover', 'red700'],
  criticalBackgroundButtonPressed: ['background-button-critical-vivid-pressed', 'red800'],
  criticalBackgroundInverseButton: ['background-button-critical-inverse', 'clear'],
  criticalBackgroundInverseButtonHover: ['background-button-critical-inverse-hover', 'red100'],
  criticalBackgroundInverseButtonPressed: ['background-button-critical-inverse-pressed', 'red200'],
  primaryBackgroundButton: ['background-button-primary-vivid', 'brand600'],
  primaryBackgroundButtonHover: ['background-button-primary-vivid-hover', 'brand700'],
  primaryBackgroundButtonPressed: ['background-button-primary-vivid-pressed', 'brand800'],
  primaryBackgroundInverseButton: ['background-button-primary-inverse', 'brandInverse'],
  primaryBackgroundInverseButtonHover: ['background-button-primary-inverse-hover', 'brand50'],
  primaryBackgroundInverseButtonPressed: ['background-button-primary-inverse-pressed', 'brand100'],
  criticalTextButton: ['text-button-critical-vivid', 'white'],
  criticalIconButton: ['text-button-critical-icon-vivid', 'white'],
  criticalTextInverseButton: ['text-button-critical-inverse', 'red700'],
  criticalIconInverseButton: ['text-button-critical-icon-inverse', 'red700'],
  primaryTextButton: ['text-button-primary-vivid', 'brandInverse'],
  primaryIconButton: ['text-button-primary-icon-vivid', 'brandInverse'],
  primaryTextInverseButton: ['text-button-primary-inverse', 'brand700'],
  primaryIconInverseButton: ['text-button-primary-icon-inverse', 'brand700'],
  criticalBackgroundGhostButtonHover: ['background-ghost-button-critical-vivid-hover', 'red100'],
  criticalBackgroundGhostButtonPressed: ['background-ghost-button-critical-vivid-pressed', 'red200'],
  criticalBackgroundGhostButtonInverseHover: ['background-ghost-button-critical-inverse-hover', 'red700'],
  criticalBackgroundGhostButtonInversePressed: ['background-ghost-button-critical-inverse-pressed', 'red800'],
  primaryBackgroundGhostButtonHover: ['background-ghost-button-primary-vivid-hover', 'brand50'],
  primaryBackgroundGhostButtonPressed: ['background-ghost-button-primary-vivid-pressed', 'brand100'],
  primaryBackgroundGhostButtonInverseHover: ['background-ghost-button-primary-inverse-hover', 'brand700'],
  primaryBackgroundGhostButtonInversePressed: ['background-ghost-button-primary-inverse-pressed', 'brand800'],
  criticalTextGhostButton: ['text-ghost-button-critical-vivid', 'red700'],
  criticalIconGhostButton: ['text-ghost-button-critical-icon-vivid', 'red700'],
  criticalTextInverseGhostButton: ['text-ghost-button-critical-inverse', 'white'],
  criticalIconInverseGhostButton: ['text-ghost-button-critical-icon-inverse', 'white'],
  primaryTextGhostButton: ['text-ghost-button-primary-vivid', 'brand700'],
  primaryIconGhostButton: ['text-ghost-button-primary-icon-vivid', 'brand700'],
  primaryTextInverseGhostButton: ['text-ghost-button-primary-inverse', 'brandInverse'],
  primaryIconInverseGhostButton: ['text-ghost-button-primary-icon-inverse', 'brandInverse'],
  textLink: ['text-link-primary-vivid', 'brand700'],
} as const satisfies Record<string, readonly [string, ComponentColor]>;

/**
 * Turns a `ComponentColor` into CSS: palette names into hex values, brand names into references to
 * the tenant's variables.
 */
const componentFallbacks: Record<ComponentColor, string> = {
  ...colorTones,
  ...(Object.fromEntries(STEPS.map((step) => [`brand${step}`, brand(step)])) as Record<
    `brand${Step}`,
    string
  >),
  brandInverse: brand('inverse'),
  clear: CLEAR,
};

/**
 * Each entry reads its own variable first and then the fallback. `criticalBackgroundButton`
 * becomes `var(--kx-background-button-critical-vivid, #D9380A)`, and `textLink` becomes
 * `var(--kx-text-link-primary-vivid, var(--kx-brand-700))`, a fallback that is itself a variable.
 */
const components = Object.fromEntries(
  Object.entries(componentVariables).map(([key, [variable, fallback]]) => [
    key,
    `var(--kx-${variable}, ${componentFallbacks[fallback]})`,
  ]),
) as Record<keyof typeof componentVariables, string>;

/**
 * `pixels(4, 8)` gives `{ 4: '4px', 8: '8px' }`. The type parameter keeps the literal numbers, so
 * asking for a size that is not listed is a type error.
 */
function pixels<Size extends number>(...sizes: Size[]): Record<Size, string> {
  return Object.fromEntries(sizes.map((size) => [size, `${size}px`])) as Record<Size, string>;
}

/**
 * The pieces are joined as they stand, so each one but the last has to end in a comma and a space.
 */
const fallbackFonts =
  "'Open Sans', ui-sans-serif, system-ui, -apple-system, BlinkMacSystemFont, 'Segoe UI', Roboto, " +
  "'Helvetica Neue', Arial, 'Noto Sans', sans-serif, 'Apple Color Emoji', 'Segoe UI Emoji', " +
  "'Segoe UI Symbol', 'Noto Color Emoji'";
const defaultFont = `Inter, ${fallbackFonts}`;

/**
 * Builds a value for the CSS `font` shorthand: `type(600, 36, 42)` starts with "600 36px/42px
 * Inter". The shorthand needs this order of weight, size, line height and family.
 */
const type = (weight: number, size: number, lineHeight: number) =>
  `${weight} ${size}px/${lineHeight}px ${defaultFont}`;

const softShadow = withAlpha(grey[900], 0.08);

/**
 * Two kinds of brand colour live side by side under `color`: `brand600` and its siblings are fixed
 * blue hex values, while `primaryBackgroundVivid` and most of the primary role refer to the
 * tenant's variables. Use the latter for what should follow the tenant. The chart scales run from
 * light to dark, which is why the neutral one reverses a copy of `STEPS`; reversing the list
 * itself would upset the colour matching in `shades`.
 */
export const designTokens = {
  breakpoint: pixels(480, 768, 1040, 1440),
  colorTones,
  color: {
    brand: blue[600],
    ...tones('brand', blue),
    brandInverse: white,
    ...roleColors(),
    components,
    overlayDefault: withAlpha(grey[900], 0.4),
    overlayStrong: withAlpha(grey[900], 0.8),
    brandPrimary: blue[600],
    brandSecondary: white,
    charts: {
      ...tones('negative', yellow, [100, 200, 300, 400, 500, 600, 700, 800]),
      ...tones('neutral', grey, [...STEPS].reverse()),
      ...tones('positive', teal, [100, 200, 300, 400, 500, 600, 700, 800]),
    },
  },
  font: {
    family: { default: defaultFont, epilogue: `Epilogue, ${fallbackFonts}` },
    letterspacing: { default: '0em', display: '-0.04em', headline: '-0.02em' },
    size: pixels(12, 14, 16, 18, 20, 24, 28, 32, 36),
    lineheight: pixels(16, 18, 22, 24, 26, 28, 32, 40, 42),
    weight: { regular: '400', medium: '500', semiBold: '600', bold: '700' },
  },
  radius: pixels(4, 6, 8, 16),
  shadow: {
    level1: `0 2px 8px ${softShadow}, 0 2px 4px ${softShadow}`,
    level2: `0 0 16px ${softShadow}, 0 0 12px ${softShadow}`,
    focus: `0 0 0 2px ${white}, 0 0 0 4px ${blue[500]}`,
  },
  space: pixels(2, 4, 8, 12, 16, 24, 32, 40, 48, 56, 64, 72, 80, 88, 96),
  type: {
    content: {
      desktop: {
        h1: type(600, 36, 42),
        h2: type(600, 24, 32),
        h3: type(600, 20, 28),
        p: type(400, 16, 26),
        strong: type(500, 16, 26),
      },
      mobile: {
        h1: type(600, 24, 32),
        h2: type(600, 20, 28),
        h3: type(600, 18, 26),
        p: type(400, 16, 26),
        strong: type(500, 16, 26),
      },
    },
    ui: {
      bodyLarge: type(400, 18, 24),
      bodyMiddle: type(400, 16, 22),
      bodySmall: type(400, 14, 18),
      bodyXSmall: type(400, 12, 16),
      labelLarge: type(500, 18, 24),
      labelMiddle: type(500, 16, 22),
      labelSmall: type(500, 14, 18),
      labelXSmall: type(500, 12, 16),
      titleLarge: type(600, 18, 24),
      titleMiddle: type(600, 16, 22),
      titleSmall: type(600, 14, 18),
      display: type(700, 24, 32),
    },
  },
};

/**
 * Derived from the object, so a token added there is known to the type checker without a second
 * entry.
 */
export type DesignTokens = typeof designTokens;
