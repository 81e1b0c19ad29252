/*
 * Sends small pieces of HTML through the picture functions in a real browser and compares the
 * attributes that come out. Addresses under START count as the media server's and get
 * transformations written into them, foreign ones stay as they are, so both branches are covered.
 * Pixel ratio and window width are mocked where expected sizes depend on them, and restored after
 * each test.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { we } from '../device';
import { i18n } from '../i18n';
import {
  getArticleImageSize,
  getGalleryImageSize,
  getImageTransformationData,
  loadImages,
  optimizeImages,
  prepareImages,
} from './content-images';
import { preloadImgWithRetry } from './script-images';

const START = 'https://media.corvantel.example/acme/image/upload/';
const PICTURE = `${START}v1/a.png`;
/**
 * A data address needs no network, and the SVG states its natural size, 4000 by 2000, on which the
 * loading tests rely.
 */
const PIXEL = 'data:image/svg+xml,%3Csvg xmlns="http://www.w3.org/2000/svg" width="4000" height="2000"/%3E';

beforeEach(() => {
  // At a ratio of 1, renditions adjusted to dense screens come out with the plain numbers expected
  // below.
  vi.spyOn(window, 'devicePixelRatio', 'get').mockReturnValue(1);
  i18n.set('media.image', 'Image');
});

afterEach(() => {
  vi.restoreAllMocks();
  Object.assign(we, { mobile: false, compact: false });
  document.body.replaceChildren();
});

function resizeWindow(width: number): void {
  vi.spyOn(window, 'innerWidth', 'get').mockReturnValue(width);
  window.dispatchEvent(new Event('resize'));
}

/**
 * The content of a template is inert, so reading the attributes loads nothing. All of them are
 * returned, so that toEqual also catches one too many.
 */
function first(html: string): Record<string, string> {
  const box = document.createElement('template');
  box.innerHTML = html;
  const element = box.content.querySelector('img, .gallery-image') as Element;
  return Object.fromEntries([...element.attributes].map(({ name, value }) => [name, value]));
}

test('prepared pictures do not load, whatever their other attributes say', () => {
  // The alt text holds what looks like a src attribute. It has to survive while the real one is
  // moved.
  expect(prepareImages('<p><img alt="a src=x" src="/a.png"></p>')).toBe(
    '<p><img alt="a src=x" data-original-src="/a.png"></p>',
  );
  expect(prepareImages('<figure class="gallery-image" style="color:red">a</figure>')).toBe(
    '<figure class="gallery-image">a</figure>',
  );
});

test('pictures wait as placeholders and know their later sizes', () => {
  const html = `<img src="${PICTURE}" data-original-width="9000" data-original-height="3000">`;
  expect(first(optimizeImages(html, 'articles'))).toEqual({
    src: `${START}c_limit,w_10,h_10/v1/a.png`,
    'data-original-src': `${START}c_limit,w_1000,h_1000/v1/a.png`,
    'data-original-width': '9000',
    'data-original-height': '3000',
    'data-preview-src': `${START}c_limit,w_3840,h_1280/v1/a.png`,
    'data-preview-width': '3840',
    'data-preview-height': '1280',
    tabindex: '0',
    role: 'button',
    'aria-label': 'post.meta.header.image.label',
    class: 'loading optimized',
  });
  // The picture's own size, 20 by 30, comes first in the address and the placeholder's 10 by 10 is
  // applied to that result.
  expect(first(optimizeImages(`<img src="${PICTURE}" width="20" height="30">`, 'updates'))).toMatchObject({
    src: `${START}w_20,h_30/g_faces:center,c_fill,w_10,h_10/v1/a.png`,
    'data-base-src': PICTURE,
  });
  expect(first(optimizeImages(`<img src="${PICTURE}">`, 'articles', true))).toEqual({
    src: `${START}c_limit,w_2000,h_2000/v1/a.png`,
  });
  expect(first(optimizeImages('<img alt="Team" src="https://a.example/b.png">'))).toEqual({
    alt: 'Team',
    src: 'https://a.example/b.png',
    tabindex: '0',
    role: 'button',
  });
  expect(first(optimizeImages('<img aria-hidden="true" src="https://a.example/b.png">'))).toEqual({
    src: 'https://a.example/b.png',
    'aria-hidden': 'true',
  });
});

test('gallery pictures lie over their placeholder', () => {
  const gallery = (source: string) =>
    `<div class="picture-gallery two"><figure class="gallery-image" data-src="${source}"></figure></div>`;
  const filled = (size: string) => `${START}g_faces:center,c_fill,${size},b_rgb:ffffff/v1/a.png`;
  // CSS paints the first background on top, so the large rendition covers the small one as soon as
  // it is there.
  expect(first(optimizeImages(gallery(PICTURE)))).toMatchObject({
    class: 'gallery-image loading optimized',
    'data-src': `${START}c_limit,w_3840,h_3000/v1/a.png`,
    style: `background-image: url("${filled('w_520,h_314')}"), url("${filled('w_10,h_10')}")`,
  });
  expect(first(optimizeImages(gallery(PICTURE), undefined, true))).toEqual({
    class: 'gallery-image',
    style: `background-image: url("${filled('w_520,h_314')}")`,
  });
});

test('loaded pictures get their final size; those of widgets are left to the widgets', async () => {
  const image = `<img class="optimized loading" data-original-src='${PIXEL}' title="Team">`;
  document.body.innerHTML = `${image}<div class="content-widget">${image}</div>`;
  resizeWindow(1000);
  loadImages(document.body);
  const [own, widgets] = document.querySelectorAll('img');
  await vi.waitFor(() => expect(own?.classList.contains('loading')).toBe(false));
  // 4000 by 2000 is brought down to the box for this window, and the ratio of two to one stays.
  expect([own?.getAttribute('width'), own?.getAttribute('height')]).toEqual(['3000', '1500']);
  expect([own?.getAttribute('src'), own?.alt, own?.getAttribute('role')]).toEqual([PIXEL, 'Team', 'img']);
  // The same markup inside a widget is passed over, as loadImages was called without
  // includeWidgets.
  expect(widgets?.hasAttribute('src')).toBe(false);
});

// The parameters are contentType, single, first, mobile, compact, smallScreen and minimal. Heights
// are 9/16 of the width, rounded: 1000 gives 562.5 and so 563, 140 gives 78.75 and so 79.
test.each<[string, Parameters<typeof getArticleImageSize>, number, number, number]>([
  ['desktop', ['articles', true], 1280, 1000, 563],
  ['desktop, minimal', ['articles', false, false, false, false, false, true], 1280, 140, 79],
  ['wide phone', ['pictures', false, false, true, false], 900, 400, 225],
  ['small phone', ['articles', false, false, true, true], 320, 101, 57],
])('the picture of a post on a %s', (_place, parameters, innerWidth, width, height) => {
  resizeWindow(innerWidth);
  expect(getArticleImageSize(...parameters)).toEqual({ width, height });
});

test('reads sizes out of names and addresses', () => {
  expect(getGalleryImageSize('three', 1)).toEqual({ width: 169, height: 169 });
  expect(getGalleryImageSize(undefined, 0)).toBeUndefined();
  expect(getImageTransformationData(`${START}c_crop,w_100,h_80/v1/a.png`)).toEqual({
    c: 'crop',
    w: '100',
    h: '80',
    x: '0',
    y: '0',
  });
  expect(getImageTransformationData('https://a.example/w_1/b.png')).toEqual({});
});

test('tries to load one time fewer than told', async () => {
  // The spy counts how often an address is set and still passes it on to the browser.
  const sources = vi.spyOn(HTMLImageElement.prototype, 'src', 'set');
  expect(await preloadImgWithRetry('data:image/png,no')).toBeUndefined();
  expect(sources).toHaveBeenCalledTimes(2);
  expect(await preloadImgWithRetry(PIXEL, 1)).toBeUndefined();
  expect((await preloadImgWithRetry(PIXEL))?.naturalWidth).toBe(4000);
});
