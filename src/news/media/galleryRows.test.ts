/*
 * Checks how a gallery is split into rows, from raw items through prepareItems to
 * layoutGalleryRows. Each case is written as a short string, so that a whole layout can be
 * compared at once. The default row is full at a ratio of 4, which pictures of 1.5 reach with the
 * third one.
 */
import { expect, test } from 'vitest';
import { prepareItems } from './galleryItems';
import { type GalleryItem, layoutGalleryRows } from './galleryRows';

const image = (aspectRatio = 1.5): GalleryItem => ({ type: 'image', filename: 'a.jpg', aspectRatio });
const images = (count: number, aspectRatio?: number) =>
  Array.from({ length: count }, () => image(aspectRatio));
/**
 * The sides only get the film past the size filter; prepareItems then gives it the fixed ratio of
 * films instead of 4 by 3.
 */
const video: GalleryItem = { type: 'video', el: document.createElement('div'), width: 4, height: 3 };

const COLLAPSED = { collapsible: true, isCollapsed: true };
const OPEN = { collapsible: true };

/** Rows as the number of their items, with the tile that ends them. */
function rowsOf(items: GalleryItem[], options = {}, maxRowAspectRatio = 4): string {
  const rows = layoutGalleryRows(prepareItems(items, maxRowAspectRatio), { maxRowAspectRatio, ...options });
  return rows
    .map(({ items: tiles }) => {
      const last = tiles.at(-1);
      // Six collapsed pictures read "1 2+collapse3": the fourth fills the second row at 4.5, and
      // its tile stands for itself and the two after it.
      const isTile = last?.type === 'more' || last?.type === 'collapse';
      return isTile ? `${tiles.length - 1}+${last.type}${last.count ?? ''}` : String(tiles.length);
    })
    .join(' ');
}

test.each<[string, GalleryItem[], object, string]>([
  ['nothing', [], {}, ''],
  ['one picture', images(1), OPEN, '1'],
  ['two pictures', images(2), {}, '2'],
  ['a panorama and a film', [image(4.5), video], {}, '1 1'],
  ['a panorama and a picture', [image(4.5), image()], {}, '2'],
  ['three', images(3), {}, '1 2'],
  ['five, collapsed', images(5), COLLAPSED, '1 4'],
  ['six, collapsed', images(6), COLLAPSED, '1 2+collapse3'],
  ['ten, collapsed', images(10), COLLAPSED, '1 2+collapse7'],
  ['ten, with the rest elsewhere', images(10), { moreURL: '/post' }, '1 2+more7'],
  ['ten, opened', images(10), OPEN, '1 3 3 3+collapse'],
  ['ten, opened for good', images(10), { ...OPEN, preventCollapse: true }, '1 3 3 3'],
  ['ten, in full', images(10), { full: true }, '1 3 3 3'],
  ['ten narrow ones, collapsed', images(10, 0.5), COLLAPSED, '1 9'],
  [
    'what has no size or nothing to show',
    [
      { type: 'image', filename: 'a' },
      { width: 1, height: 1 },
    ],
    {},
    '',
  ],
])('%s', (_name, items, options, expected) => {
  expect(rowsOf(items, options)).toBe(expected);
});

// At a limit of 3 the second picture of the row already fills it, as 1.5 + 1.5 = 3, so its tile
// stands for eight.
test('phones fill their rows earlier', () => {
  expect(rowsOf(images(10), COLLAPSED, 3)).toBe('1 1+collapse8');
});

test('the first picture is never high', () => {
  const [row] = layoutGalleryRows(prepareItems([image(0.75)], 4), { maxRowAspectRatio: 4 });
  expect(row?.aspectRatio).toBe(1.333);
});
