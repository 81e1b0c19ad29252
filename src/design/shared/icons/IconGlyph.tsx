import type { HTMLAttributes } from 'react';
import { cx } from '@/design/system/classes';
import { injectIconFontStyles } from '../theme/iconFont';
import glyphNames from './glyph-names.json';

export type GlyphName = keyof typeof glyphNames;

/** The characters of the icon font by the names that the client uses. */
export const ICON_GLYPHS: Readonly<Record<GlyphName, string>> = glyphNames;

export interface IconGlyphProps extends HTMLAttributes<HTMLSpanElement> {
  /** A character of the icon font, or the name of a glyph. */
  char?: string;
  name?: GlyphName;
  /** Without one the glyph is only decoration. */
  label?: string;
}

injectIconFontStyles(document);

/** One glyph of the icon font, as large as the text around it. */
export function IconGlyph({ char = '', name, label, className, ...attributes }: IconGlyphProps) {
  const described = label ? { role: 'img', 'aria-label': label } : { 'aria-hidden': true };
  return (
    <span className={cx('we-icon', className)} {...described} {...attributes}>
      {ICON_GLYPHS[name ?? (char as GlyphName)] ?? char}
    </span>
  );
}
