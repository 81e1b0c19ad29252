/*
 * Checks how the colours of a branch become shades, readable text colours and custom properties of
 * the page. The branch comes from a mocked session or is handed over directly. Theme objects are
 * compared as data, while what is applied is judged by the computed style or by the text of a
 * style element. The tests share the device object, the flags and the document head, which the
 * hooks set up before each test or put back after it.
 */
import { afterEach, beforeEach, expect, test } from 'vitest';
import { we } from '../device';
import { FlagMgr } from '../flags';
import { getBranchStatusBarStyle, getEnhancedTheme } from './enhanced-theme';
import { applyInlineStyles } from './inline-styles';
import { applySafeAreaInsets } from './page-styles';
import { applyTheming, getThemeInfo } from './theme';

const branch = {
  colors: { backgroundColor: '#ffffff', textColor: '#222222' },
  image: { icon: { url: '/logo.png' } },
  config: { backgroundImage: { original: { url: '/back.png' } } },
};

// applyTheming looks its style element up by id and writes no rule without it, so the elements
// have to stand in the head first.
beforeEach(() => {
  we.authMgr = { getBranch: () => branch };
  document.head.innerHTML =
    '<style id="theme-styles"></style><style id="safe-area-styles"></style><style id="inline-styles"></style>';
});

afterEach(() => {
  we.component = 'client';
  FlagMgr.setDeployedFlags([]);
});

// White has luminance 255, above the limits of 240, 160 and 250. Its lightness of 1 falls by a
// tenth to 0.9 (230, e6), by half to 0.5 (128, 80) and by 0.8 to 0.2 (51, 33).
test('a white brand gets shades that can be seen', () => {
  expect(getThemeInfo()).toEqual({
    logoURL: '/logo.png',
    bgImg: '/back.png',
    bgColor: '#ffffff',
    textColor: '#222222',
    bgColorLum: 255,
    bgColorDarkened1: '#e6e6e6',
    bgColorDarkened2: '#808080',
    bgColorDarkened2Opaque: 'rgba(230, 230, 230, 0.8)',
    outlineColor: '#333333',
    tooLightBg: true,
  });
  expect(getEnhancedTheme({ textColor: '#000' })).toMatchObject({
    bgColorOpaque: 'rgba(230, 230, 230, 0.8)',
    bgColorHover: 'rgba(235,235,235,1)',
    textColor: '#000',
  });
  expect(getBranchStatusBarStyle(branch)).toBe('dark');
  expect(getThemeInfo({ colors: { backgroundColor: '#0066cc' } })).toMatchObject({
    bgColorDarkened1: '#0066cc',
    bgColorDarkened2: '#0066cc',
    tooLightBg: false,
  });
  // Without a readable ground the function returns early, so the key is missing altogether and not
  // just undefined.
  expect(getThemeInfo({ colors: {} })).not.toHaveProperty('bgColorLum');
});

test.each([
  ['rebeccapurple', 'white', '#663399'],
  ['rgba(11, 94, 85, 0.4)', 'white', '#0b5e55'],
  ['#zzz', '#fff', undefined],
  ['#ffe600', undefined, '#ffe600'],
  ['#ffffff', '#ffffff', '#ffffff'],
])('a tenant may write its colour as %s', (backgroundColor, textColor, bgColor) => {
  const theme = getThemeInfo({ colors: { backgroundColor, textColor } });
  expect(theme.bgColor).toBe(bgColor);
  // Without a colour for its texts, or with the same one, they are those that can be read.
  const isMissing = !textColor || textColor === backgroundColor;
  // An unreadable ground leaves no text colour either, even where the branch names one, as the row
  // with #zzz shows.
  expect(theme.textColor).toBe(bgColor && (isMissing ? '#000000' : textColor));
});

test('the administration keeps its own colours', () => {
  we.component = 'admin';
  expect(getEnhancedTheme({ textColor: '#000' })).toMatchObject({ bgColor: '#00a4fd', textColor: '#000' });
});

test('a new brand colour reaches the whole open app, and so does its end', () => {
  const header = () =>
    getComputedStyle(document.documentElement).getPropertyValue('--kx-background-header-appintranet');
  applyTheming({ colors: { backgroundColor: '#8b0000' } });
  expect(header()).toBe('#8b0000');
  // A branch without colours has to clear the property, or the dark red of the call before would
  // stay on the page.
  applyTheming({});
  expect(header()).toBe('');
});

test('only colours of the brand enter the page', () => {
  // Written as it stands, this text would end the :root rule at its brace and hide the body;
  // CSS.supports takes it for no colour and drops it. The true leaves out the legacy colours and
  // the status bar.
  applyTheming({ colors: { backgroundColor: '#0066cc', textColor: 'red;}body{display:none' } }, true);
  const page = getComputedStyle(document.documentElement);
  expect(['--branch-background', '--kx-brand'].map((name) => page.getPropertyValue(name))).toEqual([
    '#0066cc',
    '#0066cc',
  ]);
  expect(getComputedStyle(document.body).display).toBe('block');
});

test('style elements are written from data', () => {
  const text = () => document.getElementById('inline-styles')?.textContent;
  // The script scheme is cut out of the address whatever its capitals, and the rest of the
  // declaration stays.
  applyInlineStyles({ '.a': { color: 'red', background: 'url(JavaScript:a())' } });
  expect(text()).toBe('.a{color:red;background:url(a());}');
  applyInlineStyles('');
  expect(text()).toBe('');
  applySafeAreaInsets();
  expect(getComputedStyle(document.documentElement).getPropertyValue('--custom-safe-area-inset-top')).toBe(
    '0px',
  );
});
