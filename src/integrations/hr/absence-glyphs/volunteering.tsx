import { glyph } from './glyph';

/** A hand that holds up the globe. */
export const Glyph = glyph(
  'Volunteering',
  '0 0 15 16',
  'M11.3 4.8a3.8 3.8 0 1 1-7.6 0 3.8 3.8 0 0 1 7.6 0ZM3.7 4.8h7.6M7.5 1c-2.2 2.3-2.2 5.3 0 7.6 2.2-2.3 2.2-5.3 0-7.6M1 11.3h2.3L6 12.4h1.8a.9.9 0 0 1 0 1.8H5.9M8.7 13.2l3.4-1.7a1 1 0 0 1 1 1.7l-4.6 2L4 14.3H1',
);
