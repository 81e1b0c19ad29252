/*
 * Icons for editing text, arranging blocks, media and devices, each made once at module load by
 * handing a name and SVG path data to `icon`. Lines go in the second argument and solid shapes
 * such as dots in the third; a fourth gives a drawing box of its own. Capital letters in the data
 * are absolute positions and small ones are relative steps, so moving a start point also moves the
 * relative steps behind it.
 */
import { icon, RING } from './icon';

/**
 * A square from 4 to 20 on both axes: 13 of straight edge plus two corners of 1.5 make 16.
 */
const FRAME =
  'M5.5 4h13A1.5 1.5 0 0 1 20 5.5v13a1.5 1.5 0 0 1-1.5 1.5h-13A1.5 1.5 0 0 1 4 18.5v-13A1.5 1.5 0 0 1 5.5 4Z';

// Text
export const BoldIcon = icon('Bold', 'M7 4.5h5.5a3.6 3.6 0 0 1 0 7.2H7ZM7 11.7h6.5a3.9 3.9 0 0 1 0 7.8H7Z');
export const ItalicIcon = icon('Italic', 'M10 4.5h7M7 19.5h7M13.5 4.5l-3 15');
/**
 * The letter is cut in two around the bar at height 12: the upper curve ends on the bar, and the
 * lower one starts again at 14.5.
 */
export const StrikethroughIcon = icon(
  'Strikethrough',
  'M17 7.5C16.5 5.5 14.6 4 12 4 9.2 4 7 5.5 7 8c0 1.8 1.2 3 3 4M4 12h16M17 14.5c.7 3-1.5 5.5-5 5.5-2.8 0-4.7-1.5-5.2-3.5',
);
export const HeadingIcon = icon('Heading', 'M6 4.5v15M18 4.5v15M6 12h12');
export const BlockQuoteIcon = icon('BlockQuote', 'M5 5v14M10 7h10M10 12h10M10 17h6');
export const BulletListIcon = icon(
  'BulletList',
  'M9.5 6H20M9.5 12H20M9.5 18H20',
  'M6 6a1.5 1.5 0 1 1-3 0 1.5 1.5 0 0 1 3 0ZM6 12a1.5 1.5 0 1 1-3 0 1.5 1.5 0 0 1 3 0ZM6 18a1.5 1.5 0 1 1-3 0 1.5 1.5 0 0 1 3 0Z',
);
export const NumberListIcon = icon(
  'NumberList',
  'M11 6h9M11 12h9M11 18h9M4 5l1.5-1v5M3.8 15.5c.4-.7 1-1 1.6-1 1 0 1.6.6 1.6 1.4 0 1.6-3.2 2.2-3.2 4.1H7',
);
/**
 * The three alignments use the same line lengths, 16, 10 and 13, and differ only in where the
 * lines start. Centred, the line of 10 starts at 7 and ends at 17, evenly around 12; to the right
 * it starts at 10 and ends at 20.
 */
export const AlignLeftIcon = icon('AlignLeft', 'M4 6h16M4 12h10M4 18h13');
export const AlignCenterIcon = icon('AlignCenter', 'M4 6h16M7 12h10M5.5 18h13');
export const AlignRightIcon = icon('AlignRight', 'M4 6h16M10 12h10M7 18h13');
export const EmojiIcon = icon('Emoji', `${RING}M8.5 14a4.2 4.2 0 0 0 7 0M9 9.5v.01M15 9.5v.01`);
export const EnterIcon = icon('Enter', 'M20 5v6a2 2 0 0 1-2 2H5M9.5 8.5 5 13l4.5 4.5');

// Steps back and forth
export const UndoIcon = icon('Undo', 'M8.5 14 4 9.5 8.5 5M4 9.5h10.5a5.2 5.2 0 0 1 0 10.5H11');
/**
 * The undo arrow mirrored around x = 12: each x becomes 24 - x, so 8.5 turns into 15.5, and the
 * arc's sweep flag flips from 1 to 0.
 */
export const RedoIcon = icon('Redo', 'M15.5 14 20 9.5 15.5 5M20 9.5H9.5a5.2 5.2 0 0 0 0 10.5H13');
export const RestoreIcon = icon('Restore', 'M4 12a8 8 0 1 0 2.3-5.6L4 8.7M4 4v4.7h4.7M12 8v4l3 2');

// Blocks and their arrangement
export const DragHandleIcon = icon(
  'DragHandle',
  '',
  'M6.5 3a1.5 1.5 0 1 1-3 0 1.5 1.5 0 0 1 3 0ZM6.5 8a1.5 1.5 0 1 1-3 0 1.5 1.5 0 0 1 3 0ZM6.5 13a1.5 1.5 0 1 1-3 0 1.5 1.5 0 0 1 3 0ZM12.5 3a1.5 1.5 0 1 1-3 0 1.5 1.5 0 0 1 3 0ZM12.5 8a1.5 1.5 0 1 1-3 0 1.5 1.5 0 0 1 3 0ZM12.5 13a1.5 1.5 0 1 1-3 0 1.5 1.5 0 0 1 3 0Z',
  '0 0 16 16',
);
export const InsertIcon = icon(
  'Insert',
  'M12 3v10M7.5 9l4.5 4.5L16.5 9M4 13v5.5A1.5 1.5 0 0 0 5.5 20h13a1.5 1.5 0 0 0 1.5-1.5V13',
);
export const InsertBelowIcon = icon('InsertBelow', 'M4 5h16M4 10h16M12 14v7M8.5 17.5h7');
export const HorizontalListIcon = icon('HorizontalList', 'M3.5 7h4v10h-4ZM10 7h4v10h-4ZM16.5 7h4v10h-4Z');
/**
 * The sweep flags decide knob or notch: the arc on top has 1 and bulges outwards, those at the
 * sides have 0 and cut inwards.
 */
export const WidgetIcon = icon(
  'Widget',
  'M9.5 6.5a2.5 2.5 0 0 1 5 0H19v5a2.5 2.5 0 0 0 0 5V20H5v-4.5a2.5 2.5 0 0 0 0-5v-4Z',
);

// Media
export const ImageIcon = icon('Image', `${FRAME}M4.5 17.5 9 12.5l3.5 3.5 2.5-2.5 4.5 4.5M15.5 8.5v.01`);
/**
 * The rear picture is only a left and a bottom edge, so none of its lines run through the front
 * one.
 */
export const GalleryIcon = icon(
  'Gallery',
  'M9 4h10.5A1.5 1.5 0 0 1 21 5.5V15a1.5 1.5 0 0 1-1.5 1.5H9A1.5 1.5 0 0 1 7.5 15V5.5A1.5 1.5 0 0 1 9 4ZM3.5 8v10.5A1.5 1.5 0 0 0 5 20h12M8 14.5l3.5-4 3 3 2-2 4 4',
);
export const VideoIcon = icon(
  'Video',
  'M4.5 6h9A1.5 1.5 0 0 1 15 7.5v9a1.5 1.5 0 0 1-1.5 1.5h-9A1.5 1.5 0 0 1 3 16.5v-9A1.5 1.5 0 0 1 4.5 6ZM15 10.5l6-3.5v10l-6-3.5',
);
export const CameraIcon = icon(
  'Camera',
  'M4.5 7.5H8l1.5-2.5h5L16 7.5h3.5A1.5 1.5 0 0 1 21 9v9a1.5 1.5 0 0 1-1.5 1.5h-15A1.5 1.5 0 0 1 3 18V9a1.5 1.5 0 0 1 1.5-1.5ZM15.5 13a3.5 3.5 0 1 1-7 0 3.5 3.5 0 0 1 7 0Z',
);
/**
 * The second stroke is the first with x and y swapped.
 */
export const CropIcon = icon('Crop', 'M7 3v12.5A1.5 1.5 0 0 0 8.5 17H21M3 7h12.5A1.5 1.5 0 0 1 17 8.5V21');

// Devices
export const DesktopIcon = icon(
  'Desktop',
  'M4.5 4h15A1.5 1.5 0 0 1 21 5.5v9a1.5 1.5 0 0 1-1.5 1.5h-15A1.5 1.5 0 0 1 3 14.5v-9A1.5 1.5 0 0 1 4.5 4ZM12 16v4M8 20h8',
);
export const TabletIcon = icon(
  'Tablet',
  'M6.5 3h11A1.5 1.5 0 0 1 19 4.5v15a1.5 1.5 0 0 1-1.5 1.5h-11A1.5 1.5 0 0 1 5 19.5v-15A1.5 1.5 0 0 1 6.5 3ZM11 17.5h2',
);
export const MobileIcon = icon(
  'Mobile',
  'M8.5 3h7A1.5 1.5 0 0 1 17 4.5v15a1.5 1.5 0 0 1-1.5 1.5h-7A1.5 1.5 0 0 1 7 19.5v-15A1.5 1.5 0 0 1 8.5 3ZM11.5 17.5h1',
);
