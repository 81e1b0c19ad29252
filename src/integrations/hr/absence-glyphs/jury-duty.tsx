import { glyph } from './glyph';

/** A gavel over its block. */
export const Glyph = glyph(
  'JuryDuty',
  '0 0 16 15',
  'M7.2 1.2 11 5 7.9 8.1 4.1 4.3ZM9.5 6.6l5 4.9M1.5 13.7h8M2.7 13.7v-2.2h5.6v2.2',
);
