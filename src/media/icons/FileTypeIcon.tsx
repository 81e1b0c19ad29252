/*
 * Draws the icon for a file's extension in one of two styles, chosen by a feature flag on each
 * render. The older style is an inline SVG sheet with a coloured band and the extension as text;
 * the newer one picks a ready glyph and its colour. Both look the extension up in shared tables
 * and fall back to a neutral entry when it is not listed.
 */
import { memo } from 'react';
import { FlagMgr } from '@/core/flags';
import type { IconProps } from '@/design/system';
import { named } from '@/design/system/classes';
import { GLYPHS, LABEL_COLORS, OTHER_GLYPH, OTHER_LABEL_COLOR } from './glyphs';

interface FileTypeIconProps extends IconProps {
  /** The file's extension. */
  type: string;
}

const SIZE = 35;
const OTHER = 'OTHER';
const LONGEST_LABEL = 5;
/** What the band has room for, whichever font there is. */
const LABEL_WIDTH = 24;

/** A sheet whose label names the type of a file. */
export function FileTypeIcon({ type, ...drawing }: FileTypeIconProps) {
  if (FlagMgr.has('KIV_GLOBAL_RESKIN')) {
    // The fixed size stands after the spread, so here a caller's width and height are overridden,
    // whereas the SVG below lets them win.
    return <KivFileTypeIcon {...drawing} type={type} className="file-type-icon" width={SIZE} height={SIZE} />;
  }
  // The colour table has its keys in capitals. An empty type becomes "OTHER".
  const extension = type.toUpperCase() || OTHER;
  // Five characters, as in "PAGES", get a smaller font and are fitted to the band's width. Longer
  // ones, such as "NUMBERS", are replaced by "OTHER", though the colour is still looked up by the
  // real extension.
  const isLong = extension.length > 4;
  return (
    <svg viewBox={`0 0 ${SIZE} ${SIZE}`} width={SIZE} height={SIZE} aria-hidden="true" {...drawing}>
      <path
        d="M20.5 2H8.5a2 2 0 0 0-2 2v27a2 2 0 0 0 2 2h18a2 2 0 0 0 2-2V10Zv8h8"
        fill="none"
        stroke="#333"
        strokeWidth="1.5"
        strokeLinejoin="round"
      />
      <rect
        x="3.736"
        y="15"
        width="27.528"
        height="12.613"
        rx="1"
        fill={LABEL_COLORS.get(extension) ?? OTHER_LABEL_COLOR}
      />
      <text
        x={SIZE / 2}
        y="21.5"
        textAnchor="middle"
        dominantBaseline="central"
        fill="#fff"
        fontFamily="OpenSans-Bold, Open Sans, sans-serif"
        fontWeight={700}
        fontSize={isLong ? 8 : 9}
        letterSpacing="0.01em"
        textLength={isLong ? LABEL_WIDTH : undefined}
        lengthAdjust="spacingAndGlyphs"
      >
        {extension.length > LONGEST_LABEL ? OTHER : extension}
      </text>
    </svg>
  );
}

/** The same as a glyph of the design system. */
export const KivFileTypeIcon = named(
  'KivFileTypeIcon',
  memo(({ type, style, ...rest }: FileTypeIconProps) => {
    // This table has its keys in small letters, unlike the one for label colours.
    const { Glyph, color } = GLYPHS.get(type.toLowerCase()) ?? OTHER_GLYPH;
    // The caller's style comes last, so a colour given there replaces that of the file type.
    return <Glyph {...rest} style={{ color, ...style }} />;
  }),
);
