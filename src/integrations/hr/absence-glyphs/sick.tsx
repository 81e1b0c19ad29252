import { glyph } from './glyph';

/** A face with a bandage over one eye. */
export const Glyph = glyph(
  'Sick',
  '0 0 16 15',
  'M14.5 7.5a6.5 6.5 0 1 1-13 0 6.5 6.5 0 0 1 13 0ZM5 1.8l9.3 4.4M3 3.5l11.3 5.3M5.2 8v.01M5.5 12c1.2-1.3 3.2-1.4 4.7-.3',
);
