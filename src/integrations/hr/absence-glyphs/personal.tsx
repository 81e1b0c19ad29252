import { glyph } from './glyph';

/** A passport in a hand. */
export const Glyph = glyph(
  'Personal',
  '0 0 16 15',
  'M6 9.5V2a1 1 0 0 1 1-1h6a1 1 0 0 1 1 1v7.5a1 1 0 0 1-1 1H9M11.7 4.8a1.7 1.7 0 1 1-3.4 0 1.7 1.7 0 0 1 3.4 0ZM8.5 8.2h3M1 7.5h1.5L6 9.5l2.5 1a1 1 0 0 1-.8 1.8L5.5 11.5M1 13.2h6.5c1.5 0 2.7-.8 3.5-2.7',
);
