/*
 * Draws the icons of the share button and of the ways to share as inline SVG. They are finished
 * elements, created once when the module loads, so whoever shows one cannot pass a size or colour.
 * Outlined signs go through line, which strokes a single path; signs with filled shapes go
 * straight to icon, which supplies the frame.
 */
import type { ReactNode } from 'react';

const DARK = '#171719';

/**
 * The drawing keeps its 24 by 24 grid at any size, and strokes shrink with it: at a size of 12 a
 * stroke of 1.5 is 0.75px wide. Later shapes cover earlier ones, so a coloured ground has to come
 * before the white figure on it.
 */
const icon = (drawing: ReactNode, size = 24) => (
  <svg aria-hidden="true" viewBox="0 0 24 24" width={size} height={size}>
    {drawing}
  </svg>
);

/**
 * A size left out arrives at icon as undefined, and the default of 24 applies there.
 */
const line = (d: string, size?: number, color = DARK) =>
  icon(
    <path d={d} fill="none" stroke={color} strokeWidth={1.5} strokeLinecap="round" strokeLinejoin="round" />,
    size,
  );

/**
 * Takes the text colour of the button around it, unlike the outlined signs below, which stay dark.
 */
export const shareArrowIcon = line(
  'M13.5 5 21 12l-7.5 7v-4C8.5 15 5.5 16.5 3 20c.5-6 4-10.5 10.5-11Z',
  12,
  'currentColor',
);

/** The signs of the ways to share, by their ids. */
export const shareIcons = {
  copy: line(
    'M10 8.5h8.5A1.5 1.5 0 0 1 20 10v8.5a1.5 1.5 0 0 1-1.5 1.5H10a1.5 1.5 0 0 1-1.5-1.5V10A1.5 1.5 0 0 1 10 8.5ZM15.5 8.5v-3A1.5 1.5 0 0 0 14 4H5.5A1.5 1.5 0 0 0 4 5.5V14a1.5 1.5 0 0 0 1.5 1.5h3',
  ),
  email: line(
    'M4.5 5.5h15A1.5 1.5 0 0 1 21 7v10a1.5 1.5 0 0 1-1.5 1.5h-15A1.5 1.5 0 0 1 3 17V7a1.5 1.5 0 0 1 1.5-1.5ZM3.5 6.5l8.5 6.5 8.5-6.5',
  ),
  ios: line(
    'M8 9H6.500A1.5 1.5 0 0 0 5 10.500v9A1.5 1.5 0 0 0 6.5 21h11a1.5 1.5 0 0 0 1.5-1.500v-9A1.5 1.5 0 0 0 17.5 9H16M12 14.500V3M8.5 6.5 12 3l3.5 3.5',
  ),
  android: line(
    'M8.2 10.900l7.6-4.300M8.2 13.100l7.6 4.300M8.5 12a2.5 2.5 0 1 1-5 0 2.5 2.5 0 0 1 5 0ZM20.5 5.500a2.5 2.5 0 1 1-5 0 2.5 2.5 0 0 1 5 0ZM20.5 18.500a2.5 2.5 0 1 1-5 0 2.5 2.5 0 0 1 5 0Z',
  ),
  teams: icon(
    <>
      <circle cx={17.5} cy={7} r={2.5} fill={DARK} />
      <path d="M15.5 10.500H20.500A1.5 1.5 0 0 1 22 12v4a4 4 0 0 1-6.5 3.100Z" fill={DARK} />
      <path
        d="M3.5 6h9A1.5 1.5 0 0 1 14 7.500v9a1.5 1.5 0 0 1-1.5 1.500h-9A1.5 1.5 0 0 1 2 16.500v-9A1.5 1.5 0 0 1 3.5 6Z"
        fill="#000"
      />
      <path d="M5 9.200h6v1.600H8.800v5H7.200v-5H5Z" fill="#fff" />
    </>,
  ),
  facebook: icon(
    <>
      <circle cx={12} cy={12} r={11} fill="#0866FF" />
      <path
        d="M13.4 23v-8.300h2.800l.5-3.300h-3.300V9.600c0-1 .4-1.7 1.8-1.700h1.600V5a18 18 0 0 0-2.4-.2c-2.5 0-4 1.5-4 4.200v2.400H7.500v3.300h2.900V23Z"
        fill="#fff"
      />
    </>,
  ),
  linkedin: icon(
    <>
      <path
        d="M3.5 2h17A1.5 1.5 0 0 1 22 3.500v17a1.5 1.5 0 0 1-1.5 1.500h-17A1.5 1.5 0 0 1 2 20.500v-17A1.5 1.5 0 0 1 3.5 2Z"
        fill="#0A66C2"
      />
      <path
        d="M8.2 9.700V19H5.300V9.700ZM8.4 6.700a1.7 1.7 0 1 1-3.4 0 1.7 1.7 0 0 1 3.4 0ZM10.1 9.700h2.800V11c.4-.8 1.4-1.5 2.8-1.5 2.7 0 3.3 1.7 3.3 4.200V19h-2.900v-4.700c0-1.2-.1-2.4-1.5-2.400s-1.6 1.1-1.6 2.300V19h-2.900Z"
        fill="#fff"
      />
    </>,
  ),
  x: icon(
    <path
      d="M3 3.500h5.600l4.1 5.7 5-5.700h2.400l-6.3 7.200L21 20.500h-5.600l-4.5-6.2-5.4 6.200H3.100l6.7-7.700ZM6.5 5.300l9.8 13.400h1.300L7.8 5.300Z"
      fillRule="evenodd"
    />,
  ),
};
