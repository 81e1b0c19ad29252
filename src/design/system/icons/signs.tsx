/*
 * Draws marks, arrows and status signs as components, built once when the module loads. Each
 * passes `icon` a path to stroke and, where needed, a second path to fill, on the default box of
 * 24 units.
 */
import { icon, RING } from './icon';

// Marks and directions
export const CheckIcon = icon('Check', 'M4.5 12.5 9.5 17.5 19.5 7');
export const CloseIcon = icon('Close', 'M6 6l12 12M18 6 6 18');
export const PlusIcon = icon('Plus', 'M12 5v14M5 12h14');
export const DashIcon = icon('Dash', 'M5 12h14');
/**
 * An empty first path leaves out the stroked element, so this is fill alone; a radius of 12 takes
 * up the whole box.
 */
export const DotIcon = icon('Dot', '', 'M24 12a12 12 0 1 1-24 0 12 12 0 0 1 24 0Z');
export const EllipsisIcon = icon(
  'Ellipsis',
  '',
  'M7 12a2 2 0 1 1-4 0 2 2 0 0 1 4 0ZM14 12a2 2 0 1 1-4 0 2 2 0 0 1 4 0ZM21 12a2 2 0 1 1-4 0 2 2 0 0 1 4 0Z',
);
export const ChevronUpIcon = icon('ChevronUp', 'M5 15.5l7-7 7 7');
/**
 * The same triangle is both filled and stroked, which rounds its corners and widens it by one
 * unit.
 */
export const CaretRightIcon = icon('CaretRight', 'M10 7v10l5-5Z', 'M10 7v10l5-5Z');
export const ArrowUpIcon = icon('ArrowUp', 'M12 20V4M5 11l7-7 7 7');
export const ArrowDownIcon = icon('ArrowDown', 'M12 4v16M5 13l7 7 7-7');
export const ArrowLeftIcon = icon('ArrowLeft', 'M20 12H4M11 5l-7 7 7 7');
export const ArrowRightIcon = icon('ArrowRight', 'M4 12h16M13 5l7 7-7 7');

// Signs that the components themselves show
export const HelpIcon = icon('Help', `${RING}M9.5 9.6a2.5 2.5 0 1 1 3.6 2.2c-.7.4-1.1.9-1.1 1.7M12 16.6v.01`);
export const PersonAltIcon = icon(
  'PersonAlt',
  '',
  'M16.5 6a4.5 4.5 0 1 1-9 0 4.5 4.5 0 0 1 9 0ZM2.5 24C2.5 16.5 6 12 12 12s9.5 4.5 9.5 12Z',
);
export const ConnectionOffIcon = icon(
  'ConnectionOff',
  'M2.5 9a14 14 0 0 1 19 0M6 12.7a9 9 0 0 1 12 0M9.3 16.3a4.2 4.2 0 0 1 5.4 0M12 20h.01M4 4l16 16',
);
