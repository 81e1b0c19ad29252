/*
 * Checks the shortening of names, the choice of thumbnail addresses and the side on which menus
 * open, by calling the functions directly.
 */
import { expect, test } from 'vitest';
import type { MediaEntry } from '../../values';
import { gridThumbnailUrl, truncateMiddle } from './display';
import { menuPlacementOf } from './FilesView';

test('a long name keeps its start and its end', () => {
  // Exactly as long as allowed, so nothing is cut.
  expect(truncateMiddle('a'.repeat(45), 45)).toHaveLength(45);
  expect(truncateMiddle(`${'a'.repeat(30)}${'z'.repeat(30)}`, 45)).toBe(
    `${'a'.repeat(22)}...${'z'.repeat(19)}`,
  );
});

const picture = { url: 'https://a.example/media/image/upload/v1/photo.jpg' };
const tall = { ...picture, width: 1000, height: 2000 };
const poster = { url: 'https://a.example/upload/t_preview/film.jpg', width: 1600, height: 900 };

// A case without an address expects undefined. The heights of 150 and widths of 250 hold for a
// pixel ratio of at most 1; above that they double.
test.each<[name: string, entry: Partial<MediaEntry>, address?: string]>([
  ['a picture', { type: 'image' }, 'https://a.example/media/image/upload/c_limit,h_150/v1/photo.jpg'],
  [
    'a tall picture',
    { type: 'image', original: { ...tall, size: 1 } },
    'https://a.example/media/image/upload/c_limit,w_250/v1/photo.jpg',
  ],
  [
    'a film',
    { type: 'video', thumbnail: poster },
    'https://a.example/upload/t_preview/c_limit,h_150/film.jpg',
  ],
  ['a drawing', { type: 'image', fileExtension: 'SVG' }],
  ['a table', { type: 'raw' }],
  ['a picture from elsewhere', { type: 'image', original: { url: 'https://b.example/photo.jpg', size: 1 } }],
])('the tile of %s shows what is just large enough', (_, entry, address) => {
  // The entry is spread last, so that a case can replace the default extension and original.
  const medium = { fileExtension: 'jpg', original: { ...picture, size: 1 }, ...entry } as MediaEntry;
  expect(gridThumbnailUrl(medium)).toBe(address);
});

test('menus open towards the middle of the grid', () => {
  // Two uploads and forty files in four columns.
  const placements = [0, 39, 40, 41].map((index) => menuPlacementOf(index, 42, 4));
  // Forty-two items fill ten rows of four and leave 40 and 41 in the last, where menus open
  // upwards. Item 39 ends the row before.
  expect(placements).toEqual(['bottom-start', 'bottom-end', 'top-start', 'top-start']);
});
