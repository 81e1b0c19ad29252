/*
 * Compares whole addresses, so even a changed order of transformation parameters fails here. Two
 * tables drive the renditions and the box fitting, which both end in resizeImage; the other tests
 * call the size, host and file name helpers directly. The expected results rely on
 * test.corvantel.example being the host of App.system.baseURL.
 */
import { expect, test, vi } from 'vitest';
import { i18n } from './i18n';
import { type ImageTransformOptions, ImageUtils, isPlatformAddress, SECURE_MEDIA_URL_REGEX } from './images';

/**
 * Two path segments must stand before "upload": "acme/image" passes, while the table's address
 * with "image" alone comes back unchanged.
 */
const START = 'https://media.corvantel.example/acme/image/upload/';
/**
 * The folder "team_2" has an underscore like a transformation, but the search for transformations
 * ends at the version before it.
 */
const PICTURE = `${START}v1700000000/team_2/Team%20Photo.jpg`;
const FILM = 'https://test.corvantel.example/api/integrations/ms365-external/video-thumbnail?videoId=1';

// Sizes lose their fraction (100.9 gives w_100) and an offset of 0 is left out, while NaN returns
// the address untouched. A new segment goes behind the existing ones unless cleanTransformations
// drops them.
test.each<[string, ImageTransformOptions, string]>([
  [PICTURE, {}, PICTURE],
  [
    PICTURE,
    { width: 100.9, cMode: 'limit', focusFaces: true },
    `${START}c_limit,w_100/v1700000000/team_2/Team%20Photo.jpg`,
  ],
  [
    PICTURE,
    { width: 9, height: 8, x: 0, y: 37.9, cMode: 'fill', focusFaces: true, bg: '#ffffff', quality: 80 },
    `${START}g_faces:center,c_fill,w_9,h_8,y_37,b_rgb:ffffff,q_80/v1700000000/team_2/Team%20Photo.jpg`,
  ],
  [
    PICTURE,
    { width: 9, cMode: 'lfill' },
    `${START}c_lfill,fl_force_aspect_ratio,w_9/v1700000000/team_2/Team%20Photo.jpg`,
  ],
  [PICTURE, { width: Number.NaN }, PICTURE],
  [`${START}c_fill,w_100/v1/a.png`, { width: 5 }, `${START}c_fill,w_100/w_5/v1/a.png`],
  [`${START}c_fill,w_100/v1/a.png`, { width: 5, cleanTransformations: true }, `${START}w_5/v1/a.png`],
  [`${START}v1700000000/sec_ab/a.png`, { width: 5 }, `${START}w_5/v1700000000/sec_ab/a.png`],
  [`${START}v1/film.mp4`, { format: 'jpg', so: '10p' }, `${START}so_10p/v1/film.jpg`],
  [`${START}v1/a.SVG`, { width: 5 }, `${START}v1/a.SVG`],
  [
    'https://media.corvantel.example/image/upload/v1/a.png',
    { width: 5 },
    'https://media.corvantel.example/image/upload/v1/a.png',
  ],
  [
    'https://other.example/a/image/upload/v1/a.png',
    { width: 5 },
    'https://other.example/a/image/upload/v1/a.png',
  ],
  [
    'https://test.corvantel.example/api/media/x/image/upload/v1/a.png',
    { width: 5 },
    'https://test.corvantel.example/api/media/x/image/upload/w_5/v1/a.png',
  ],
  // It would sign the reader out.
  ['/api/slo', { width: 5 }, ''],
  [FILM, { width: 5 }, FILM],
])('a rendition of %s with %j', (address, options, expected) => {
  expect(ImageUtils.resizeImage(address, options)).toBe(expected);
});

test('sizes fit their box and never grow', () => {
  expect(ImageUtils.getPreviewSize(4000, 3000, 2000, 2000)).toEqual({ width: 2000, height: 1500 });
  expect(ImageUtils.getPreviewSize(100, 50, 2000)).toEqual({ width: 100, height: 50 });
  // 10 / 0 is Infinity, so the scale stays at 1 and the result is 0 rather than NaN.
  expect(ImageUtils.getPreviewSize(0, 0, 10, 10)).toEqual({ width: 0, height: 0 });
  vi.spyOn(window, 'devicePixelRatio', 'get').mockReturnValue(2);
  expect(ImageUtils.adjustToRetina(400)).toEqual([800, undefined]);
});

const BOX = { width: 1600, height: 900 };

// The square picture scales to 900 x 900, which leaves room at the sides: a JPEG is padded to the
// box, a GIF cannot be and gets "lfill". 4000 x 1000 scales to 1600 x 400 and already spans the
// width, so only fillY brings padding.
test.each<[string, number, number, boolean, string, number, number]>([
  ['a.jpg', 1000, 1000, false, 'c_blurpad,w_1600,h_900,b_rgb:ffffff', 1600, 900],
  ['a.gif', 1000, 1000, false, 'c_lfill,fl_force_aspect_ratio,w_1600,h_900,b_rgb:ffffff', 1600, 900],
  ['a.jpg', 4000, 1000, false, 'c_limit,w_1600,h_400', 1600, 400],
  ['a.jpg', 4000, 1000, true, 'c_blurpad,w_1600,h_900,b_rgb:ffffff', 1600, 900],
])('%s of %i x %i in a wide box', (file, width, height, fillY, segment, fitWidth, fitHeight) => {
  const image = { url: `${START}v1/${file}`, width, height };
  expect(ImageUtils.fitImage(image, BOX, fillY)).toEqual({
    url: `${START}${segment}/v1/${file}`,
    width: fitWidth,
    height: fitHeight,
  });
});

test('tells protected files and the hosts that may see a token', () => {
  expect(SECURE_MEDIA_URL_REGEX.test(`${START}w_5/v1700000000/sec_ab/a.png`)).toBe(true);
  // Eleven digits: the pattern wants exactly ten between "v" and the slash.
  expect(SECURE_MEDIA_URL_REGEX.test(`${START}v17000000001/sec_ab/a.png`)).toBe(false);
  expect(isPlatformAddress(PICTURE)).toBe(true);
  expect(isPlatformAddress('https://test.corvantel.example/secure/external/v2/a')).toBe(true);
  // The host must match to its end, so a platform name at its start is not enough.
  expect(isPlatformAddress('https://media.corvantel.example.evil.example/a')).toBe(false);
});

test('alternative texts come from file names', () => {
  i18n.set('media.image', 'Image');
  expect(ImageUtils.getAltTextFromImageUrl(PICTURE)).toBe('Team Photo');
  // A lone percent sign is no valid escape, and the name must survive decoding as it is.
  expect(ImageUtils.getAltTextFromImageUrl(`${START}v1/100%.png`)).toBe('100%');
  expect(ImageUtils.getAltTextFromImageUrl('https://other.example/a.png')).toBe('Image');
});
