import { glyph } from './glyph';

/** A seedling in its pot. */
export const Glyph = glyph(
  'Growth',
  '0 0 16 16',
  'M3.5 10.5h9M4.5 10.5l.8 4.5h5.4l.8-4.5M8 10.5v-4M8 6.5C8 3.8 9.7 2.3 13 2.3c0 2.8-1.8 4.2-5 4.2ZM8 8c0-2.3-1.6-3.6-4.7-3.6C3.3 6.8 5 8 8 8Z',
);
