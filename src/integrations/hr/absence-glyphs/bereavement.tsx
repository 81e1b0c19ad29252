import { glyph } from './glyph';

/** A broken heart. */
export const Glyph = glyph(
  'Bereavement',
  '0 0 16 16',
  'M8 14 2.3 8.3a3.6 3.6 0 0 1 5.1-5.1L8 3.8l.6-.6a3.6 3.6 0 0 1 5.1 5.1ZM8 3.8 6.5 6.5l3 1.7L7.3 10.5 8 14',
);
