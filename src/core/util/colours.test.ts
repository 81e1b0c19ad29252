/*
 * Compares results of the colour functions with fixed values; the calls run while the table is
 * built, before the first test starts.
 */
import { expect, test } from 'vitest';
import * as colours from './colours';

// Eight digits are not read as a colour, so their luminance is 0. In the mixing row 0.8 is the
// share of the second colour: 0.8 * 0 + 0.2 * 255 = 51.
test.each<[string, unknown, unknown]>([
  ['luminance', ['#fff', 'ffffff', '#ffffff80', undefined].map(colours.getColorLum), [255, 255, 0, 0]],
  ['near white only gets darker', colours.convertColorLum('#ffffff', 0.1), '#e6e6e6'],
  ['near black only gets lighter', colours.convertColorLum('#000000', -0.5), '#ffffff'],
  ['a hue keeps its kind', colours.convertColorLum('#0066cc', -0.5), '#003366'],
  ['opacity', colours.convertColorOpacity('#0af', 0.8), 'rgba(0, 170, 255, 0.8)'],
  ['opacity of no colour', colours.convertColorOpacity('blue', 1), undefined],
  ['native colours', colours.getNativeRGBA('00aaff', 0.5), [0, 170, 255, 128]],
  ['native default', colours.getNativeRGBA('blue'), [21, 125, 251, 255]],
  ['mixing', colours.mixColors('#ffffff', '#000000', 0.8), 'rgba(51,51,51,1)'],
  [
    'text colours',
    ['#ffcc00', '#003366', ''].map(colours.getInverseTextColor),
    ['#000000', '#ffffff', undefined],
  ],
  ['equality', colours.isSameHexColor('#FA0', 'ffaa00'), true],
])('%s', (_name, result, expected) => {
  expect(result).toEqual(expected);
});
