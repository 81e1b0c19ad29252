/*
 * Defines line drawings as components, each from a name and path data. Those made with `icon` use
 * coordinates up to about 21, so their paths do not fit the 16-unit boxes of the drawings in
 * `absence-glyphs`.
 */
import { icon, picture } from '@/design/system/icons/icon';

// Kinds of absence that the design system has no pictures for.

export const VacationGlyph = icon(
  'Vacation',
  'M16 9.5a4 4 0 0 0-8 0M12 2.5v1M5.5 4.5l.9.9M18.5 4.5l-.9.9M3 9.5h1.5M19.5 9.5H21M3 14c1.5-1.3 3-1.3 4.5 0s3 1.3 4.5 0 3-1.3 4.5 0 3 1.3 4.5 0M3 19c1.5-1.3 3-1.3 4.5 0s3 1.3 4.5 0 3-1.3 4.5 0 3 1.3 4.5 0',
);
export const SickGlyph = icon('Sick', 'M14.5 13.8V5.5a2.5 2.5 0 0 0-5 0v8.3a4.2 4.2 0 1 0 5 0ZM12 10v7');
/**
 * The eyes are strokes of length 0.01, which show as dots only with round line caps.
 */
export const PersonalGlyph = icon(
  'Personal',
  'M21 12a9 9 0 1 1-18 0 9 9 0 0 1 18 0ZM8.5 14.5c1 1.3 2.1 2 3.5 2s2.5-.7 3.5-2M9 9.5v.01M15 9.5v.01',
);
export const GrowthGlyph = icon(
  'Growth',
  'M12 21v-8.5M12 12.5c0-4.5 3-7 8-7 0 4.7-3 7-8 7ZM12 16c0-3.5-2.7-5.5-7.5-5.5 0 3.7 2.7 5.5 7.5 5.5Z',
);
export const VolunteeringGlyph = icon(
  'Volunteering',
  'M12 11S7.5 8.6 7.5 5.7A2.4 2.4 0 0 1 12 4.7a2.4 2.4 0 0 1 4.5 1c0 2.9-4.5 5.3-4.5 5.3ZM3 14.5h3.5L11 16h2.3a1.5 1.5 0 0 1 0 3H10M14.5 17.5l4-1.9a1.5 1.5 0 0 1 1.4 2.7L13 21.5 6.5 20H3',
);
export const BereavementGlyph = icon(
  'Bereavement',
  'M9 11.5h6V21H9ZM12 11.5V9M6 21h12M12 8c1.5 0 2.3-1 2.3-2.3C14.3 4.2 12 2.5 12 2.5S9.7 4.2 9.7 5.7C9.7 7 10.5 8 12 8Z',
);
/**
 * Brings its own box and stroke. The lines span 1.5 to 14.5 across and 1 to 13.5 down; half the
 * stroke, 0.625, still fits inside 16 by 15.
 */
export const JuryDutyGlyph = picture(
  'JuryDuty',
  <path
    d="M8 1v12M5 13.5h6M3.5 3.5h9M3.5 3.5l-2 5h4ZM12.5 3.5l-2 5h4Z"
    fill="none"
    stroke="#171719"
    strokeWidth={1.25}
    strokeLinecap="round"
    strokeLinejoin="round"
  />,
  '0 0 16 15',
);
