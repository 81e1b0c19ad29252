/*
 * Checks that brand, theme and branch colours arrive on the page as custom properties. The apply
 * functions write style elements into the document head, and the tests read the values back from
 * the computed style of the root element. Palette references involve no document, so their test
 * compares the returned object alone.
 */
import { afterEach, expect, test } from 'vitest';
import {
  applyBrandColors,
  applyLegacyBranchColors,
  applyThemeColors,
  resolveColorReferences,
} from './colors';
import { type Colour, contrastWithWhite, parseColour } from './colour-space';

afterEach(() => {
  // A later call reuses the element it finds, so one left behind would lend its properties to the
  // next test.
  for (const id of ['brand-colors', 'theme-colors']) document.getElementById(id)?.remove();
});

const property = (name: string) => getComputedStyle(document.documentElement).getPropertyValue(name);
const contrastOf = (name: string) => contrastWithWhite(parseColour(property(name)) as Colour);

const SHADES = [50, 100, 200, 300, 400, 500, 600, 700, 800, 900];

test('the shades of the brand colour reach their contrast with white', () => {
  applyBrandColors('#6b7280');
  const contrasts = SHADES.map((shade) => contrastOf(`--kx-brand-${shade}`));
  [1.1, 1.3, 1.6, 2, 2.8, 3.6, 4.8, 7.5, 12.4, 17.9].forEach((target, index) => {
    // The search for a shade compares contrasts cut to one decimal and accepts a miss of less than
    // 0.2, hence this tolerance.
    expect(Math.abs(contrasts[index]! - target)).toBeLessThan(0.2);
  });
  expect(property('--kx-brand')).toBe('#6b7280');
});

test.each([
  ['#0b5f55', 'ecf2f1 d9e4e2 b7ccc7 9db9b4 78a098 5f8e85 437b72 0b5f55 003c33 001c11'],
  ['rgb(227, 6, 19)', 'ffede8 ffd9cf ffb5a4 ff9782 f86c54 ef4a36 e30814 ad0000 700000 000000'],
])('the shades of %s lie between white and black in its own hue', (brand, expected) => {
  applyBrandColors(brand);
  expected.split(' ').forEach((shade, index) => {
    const written = parseColour(property(`--kx-brand-${SHADES[index]}`)) as Colour;
    (parseColour(shade) as Colour).forEach((channel, position) => {
      expect(Math.abs(channel - (written[position] as number))).toBeLessThanOrEqual(1);
    });
  });
});

test('text on the brand colour is readable; without a colour there is a blue, so that buttons show', () => {
  // This blue has a contrast with white of about 12.6, the yellow below about 1.2; the text turns
  // white above 4.5.
  applyBrandColors('#003366');
  expect(property('--kx-brand-inverse')).toBe('white');
  applyBrandColors('#ffee88');
  expect(property('--kx-brand-inverse')).toBe('black');
  for (const text of ['no colour', 'inherit', '', undefined]) {
    // Another brand goes first, so that the blue cannot be left over from the round before.
    applyBrandColors('#ffee88');
    applyBrandColors(text);
    expect(property('--kx-brand')).toBe('#006cff');
  }
});

test('a theme writes what it has: light colours get darker variants, dark ones brighter', () => {
  const theme = { components: { navigation: { backgroundColor: '#eeeeee', accentColor: '#101010' } } };
  applyThemeColors(theme);
  const contrast = (name: string) => contrastOf(`--kx-background-${name}`);
  expect(contrast('header-appintranet-pressed')).toBeGreaterThan(contrast('header-appintranet-hover'));
  expect(contrast('menubar-intranet-accent-hover')).toBeLessThan(contrastWithWhite([16, 16, 16, 1]));
  expect(theme.components.navigation).toHaveProperty('accentColorPressed');
  // The second call replaces the whole text of the element, so nothing of the first theme remains.
  applyThemeColors({ components: { bottomBar: { activeItemsColor: 'red' } } });
  expect(document.getElementById('theme-colors')?.textContent).toBe(
    ':root {\n  --kx-text-activeitem-bottombar-app: red;\n}',
  );
});

test('colours of a branch that cannot be read do not stop the others', () => {
  applyLegacyBranchColors({ colors: { backgroundColor: 'broken', textColor: '#fff' } });
  expect(property('--kx-text-header-appintranet')).toBe('#fff');
  // The style sheet's own colours stand in for them: the menu bar is white then.
  expect(property('--kx-background-header-appintranet')).toBe('');
  // White text on the assumed white bar gives a ratio of 1, below the least of 1.2, so the inverse
  // replaces it.
  expect(property('--kx-text-menubar-intranet')).toBe('#000000');
  applyLegacyBranchColors({ colors: { backgroundColor: 'rgb(255 238 136 / 50%)' } });
  expect(property('--kx-background-menubar-intranet')).toBe('#ffee88');
  expect(property('--kx-text-menubar-intranet')).toBe('#000000');
});

test('the open entry of the menu and all texts can be told from what they stand on', () => {
  // Text and ground of the header are only a ratio of about 1.01 apart, so the text becomes the
  // inverse. The accent equals the bar and takes the colour of the bar's text.
  const dark = { backgroundColor: '#111111', textColor: '#121212', accentColor: '#111111' };
  applyThemeColors({
    components: { navigation: dark, menuBar: { backgroundColor: '#111111', textAndIconColor: '#eeeeee' } },
  });
  expect(property('--kx-text-header-appintranet')).toBe('#ffffff');
  expect(property('--kx-text-menubar-intranet')).toBe('#eeeeee');
  expect(property('--kx-background-menubar-intranet-accent')).toBe('#eeeeee');
});

test('references to the palette become colours at every depth', () => {
  const palette = [{ id: 'sun', color: '#ffcc00' }];
  const theme = {
    logo: { url: 'x' },
    bar: { a: 'sun', b: '#111', c: 'moon', d: 5 },
    list: palette,
    empty: {},
  };
  // The number and the empty object come back as undefined, which toEqual treats like a missing
  // key. An id that the palette lacks, such as moon, stays as it is.
  expect(resolveColorReferences(theme, palette)).toEqual({
    logo: { url: 'x' },
    bar: { a: '#ffcc00', b: '#111', c: 'moon' },
    list: [],
  });
});
