/*
 * Builds the designer's own icons, each from a name and one string of SVG path data.
 */
import { icon, RING } from '@/design/system/icons/icon';

export const ParagraphIcon = icon('Paragraph', 'M13 4v16M17.5 4v16M20 4H9.5a4.5 4.5 0 0 0 0 9H13');
export const LayoutIcon = icon('Layout', 'M4 5h16v14H4ZM4 12h16M12 12v7');
export const SuperscriptIcon = icon('Superscript', 'M4 8l9 11M13 8 4 19M17 5.5a2 2 0 1 1 3.6 1.2L17 11h4');
/**
 * The cross of the superscript icon stands 3 units higher here, its small 2 stands 10 lower.
 */
export const SubscriptIcon = icon('Subscript', 'M4 5l9 11M13 5 4 16M17 15.5a2 2 0 1 1 3.6 1.2L17 21h4');
export const EraserIcon = icon(
  'Eraser',
  'M9 20l-5-5a1.5 1.5 0 0 1 0-2l9-9a1.5 1.5 0 0 1 2 0l5 5a1.5 1.5 0 0 1 0 2l-9 9ZM8.5 8.5l7 7M9 20h11',
);
export const DividerIcon = icon('Divider', 'M4 12h16M8 6h8M8 18h8');
export const ButtonIcon = icon(
  'Button',
  'M5 8h14a2 2 0 0 1 2 2v4a2 2 0 0 1-2 2H5a2 2 0 0 1-2-2v-4a2 2 0 0 1 2-2ZM8 12h8',
);
/**
 * The tick starts with an absolute M, so its place does not depend on where RING ends.
 */
export const SuccessIcon = icon('Success', `${RING}M8 12.2l2.7 2.7 5.3-5.6`);
