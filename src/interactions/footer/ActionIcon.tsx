/*
 * Turns the name of an action into its sign. Each entry of the table pairs a ready drawing with
 * the name of a glyph, and a flag read at each render decides which of the two is shown.
 */
import type { ReactElement } from 'react';
import { FlagMgr } from '@/core/flags';
import { type GlyphName, IconGlyph } from '@/design/shared/icons/IconGlyph';

const STAR = 'M12 3.5l2.6 5.4 5.9.8-4.3 4.1 1 5.9L12 16.9l-5.2 2.8 1-5.9-4.3-4.1 5.9-.8Z';
const BUBBLE = 'M20 11.5a7.5 7.5 0 0 1-11 6.6L4 19.5l1.4-5A7.5 7.5 0 1 1 20 11.5Z';
const SHARE =
  'M8.7 10.7l6.6-3.9M8.7 13.3l6.6 3.9M9 12a3 3 0 1 1-6 0 3 3 0 0 1 6 0ZM21 5.5a3 3 0 1 1-6 0 3 3 0 0 1 6 0ZM21 18.5a3 3 0 1 1-6 0 3 3 0 0 1 6 0Z';

/**
 * Without a fill the shape is an outline. The filled star passes 'currentColor' over the same
 * path, so fill and stroke both follow the text colour around it.
 */
const draw = (testId: string, lines: string, fill = 'none') => (
  <svg aria-hidden="true" viewBox="0 0 24 24" width={24} height={24} data-testid={testId}>
    <path
      d={lines}
      fill={fill}
      stroke="currentColor"
      strokeWidth={1.5}
      strokeLinecap="round"
      strokeLinejoin="round"
    />
  </svg>
);

const ICONS = {
  bookmark: [draw('star-icon', STAR), 'star'],
  bookmarked: [draw('star-filled-icon', STAR, 'currentColor'), 'starFilled'],
  comment: [draw('comment-bubble-icon', BUBBLE), 'commentBubble'],
  share: [draw('share-icon', SHARE), 'shareAndroid'],
} satisfies Record<string, [drawing: ReactElement, glyph: GlyphName]>;

/** The sign of an action below posts: a drawing where people react, a glyph where they only like. */
export function ActionIcon({ name }: { name: keyof typeof ICONS }) {
  const [drawing, glyph] = ICONS[name];
  return FlagMgr.has('REACTIONS') ? drawing : <IconGlyph name={glyph} />;
}
