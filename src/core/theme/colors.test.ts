import { afterEach, expect, test } from 'vitest';
import { chroma } from './chroma';
import {
  applyBrandColors,
  applyLegacyBranchColors,
  applyThemeColors,
  resolveColorReferences,
} from './colors';

afterEach(() => {
  for (const id of ['brand-colors', 'theme-colors']) document.getElementById(id)?.remove();
});

const property = (name: string) => getComputedStyle(document.documentElement).getPropertyValue(name);

test('the shades of the brand colour reach their contrast with white', () => {
  applyBrandColors('#6b7280');
  const contrasts = [50, 100, 200, 300, 400, 500, 600, 700, 800, 900].map((shade) =>
    chroma.contrast(property(`--kx-brand-${shade}`), 'white'),
  );
  [1.1, 1.3, 1.6, 2, 2.8, 3.6, 4.8, 7.5, 12.4, 17.9].forEach((target, index) => {
    expect(Math.abs(contrasts[index]! - target)).toBeLessThan(0.2);
  });
  expect(property('--kx-brand')).toBe('#6b7280');
});

test('text on the brand colour is readable, and no colour changes nothing', () => {
  applyBrandColors('#003366');
  expect(property('--kx-brand-inverse')).toBe('white');
  applyBrandColors('#ffee88');
  expect(property('--kx-brand-inverse')).toBe('black');
  applyBrandColors('no colour');
  expect(property('--kx-brand')).toBe('#ffee88');
});

test('a theme writes what it has: light colours get darker variants, dark ones brighter', () => {
  const theme = { components: { navigation: { backgroundColor: '#eeeeee', accentColor: '#101010' } } };
  applyThemeColors(theme);
  const contrast = (name: string) => chroma.contrast(property(`--kx-background-${name}`), 'white');
  expect(contrast('header-appintranet-pressed')).toBeGreaterThan(contrast('header-appintranet-hover'));
  expect(contrast('menubar-intranet-accent-hover')).toBeLessThan(chroma.contrast('#101010', 'white'));
  expect(theme.components.navigation).toHaveProperty('accentColorPressed');
  applyThemeColors({ components: { bottomBar: { activeItemsColor: 'red' } } });
  expect(document.getElementById('theme-colors')?.textContent).toBe(
    ':root {\n  --kx-text-activeitem-bottombar-app: red;\n}',
  );
});

test('colours of a branch that cannot be read do not stop the others', () => {
  applyLegacyBranchColors({ colors: { backgroundColor: 'broken', textColor: '#fff' } });
  expect(property('--kx-text-header-appintranet')).toBe('#fff');
});

test('references to the palette become colours at every depth', () => {
  const palette = [{ id: 'sun', color: '#ffcc00' }];
  const theme = {
    logo: { url: 'x' },
    bar: { a: 'sun', b: '#111', c: 'moon', d: 5 },
    list: palette,
    empty: {},
  };
  expect(resolveColorReferences(theme, palette)).toEqual({
    logo: { url: 'x' },
    bar: { a: '#ffcc00', b: '#111', c: 'moon' },
    list: [],
  });
});
