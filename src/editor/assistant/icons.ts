/*
 * Defines the assistant's menu icons, each from a name and one SVG path string in which every M
 * lifts the pen to begin a separate line or shape.
 */
import { icon } from '@/design/system/icons/icon';

export const ToneIcon = icon('Tone', 'M4 9v6M8 6v12M12 3.5v17M16 7v10M20 10v4');
export const ShorterIcon = icon('Shorter', 'M4 6h16M4 12h8M4 18h8M20 15h-5M17 12.5 14.5 15l2.5 2.5');
export const LongerIcon = icon('Longer', 'M4 6h16M4 12h7M4 18h7M14.5 15H20M17.5 12.5 20 15l-2.5 2.5');
export const SummaryIcon = icon('Summary', 'M5 4h14v16H5ZM8.5 9h7M8.5 13h4');
export const DraftIcon = icon('Draft', 'M12 20H6V4h12v6M9 8.5h6M9 12.5h3M14.5 19.5l5-5-1.5-1.5-5 5v1.5Z');
export const IdeaIcon = icon('Idea', 'M9 16.5c0-2-3-3-3-7a6 6 0 0 1 12 0c0 4-3 5-3 7ZM9.5 20.5h5');
