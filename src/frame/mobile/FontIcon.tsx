import type { CSSProperties, ReactNode } from 'react';
import { cx } from '@/design/system';

/** Glyphs by the names that the platform gives to kinds of fields and content. */
const GLYPHS = {
  attention: '!',
  box: 'F',
  code: 'K',
  companyname: 'B',
  companysize: 'g',
  email: 'M',
  handle: 'B',
  identifier: 'p',
  image: 'P',
  location: 'L',
  password: 'K',
  person: 'p',
  phone: 'T',
  position: 'B',
  search: 'S',
  slug: 'B',
  text: 'e',
  url: 'W',
} as const;

interface FontIconProps {
  char?: string;
  name?: keyof typeof GLYPHS;
  className?: string;
  style?: CSSProperties;
  label?: string;
  children?: ReactNode;
}

/** A glyph of the icon font that style sheets can tell by its character and its name. */
export function FontIcon({ char, name, className, style, label, children }: FontIconProps) {
  const glyph = char || (name && GLYPHS[name]);
  if (!glyph) return null;
  const code = glyph.charCodeAt(0);
  const isPrintable = code >= 21 && code <= 254;
  const described = label ? { role: 'img', 'aria-label': label } : { 'aria-hidden': true };
  return (
    <span
      className={cx('we-icon', className, isPrintable && `we-icon-${glyph}`, name && `we-icon-${name}`)}
      style={style}
      {...described}
    >
      {glyph}
      {children}
    </span>
  );
}
