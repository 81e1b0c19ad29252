/*
 * Creates galleries of different lengths and reads them back, checking the class for the count,
 * which figures are marked small, and that pictures and type survive the round trip. A title equal
 * to the file name must come back empty.
 */
import { expect, test } from 'vitest';
import { createGallery, readGallery, readGalleryType } from './galleryMarkup';

const image = (width: number) => ({
  src: `https://x.example/${width}.jpg`,
  width,
  height: 300,
  alt: '',
  title: 'R&D "here"',
  label: 'a.jpg',
});

test.each([
  [[400], 'single', [true]],
  [[600, 200], 'one', [false, true]],
  [[600, 257, 256], 'two', [false, false, true]],
  [[600, 170, 168, 0], 'three', [false, false, true, false]],
  [[600, 126, 120, 300, 300, 300], 'multiple', [false, false, true, false, false, false]],
])('pictures of the widths %j are laid out as "%s"', (widths, name, small) => {
  const gallery = createGallery(widths.map(image), 'slideshow');
  expect(gallery.className).toBe(`picture-gallery plugin mceNonEditable ${name}`);
  expect([...gallery.children].map((figure) => figure.classList.contains('small'))).toEqual(small);
  expect(readGallery(gallery)).toEqual(widths.map(image));
  expect(readGalleryType(gallery)).toBe('slideshow');
  const unnamed = createGallery([{ ...image(1), title: 'a.jpg' }], 'slideshow');
  expect(readGallery(unnamed)[0]?.title).toBe('');
});
