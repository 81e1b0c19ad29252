/*
 * Picks one of several pictures for a result, in a fixed order: its own image, an image icon or
 * fallback address, the author's uploaded avatar with the icon character as a badge, and last a
 * plain tile with that character or the fallback node.
 */
import { type ReactNode, useState } from 'react';
import { mediaAddress, uploadedPicture } from '@/core/ui/picture-elements';
import { cx } from '@/design/system';
import type { SearchIcon } from '../types';

interface ResultThumbnailProps {
  imageUrl?: string;
  /** The sign of the section, or the address of a connected system's. */
  fallbackIcon?: ReactNode;
  title: string;
  authorAvatarUrl?: string;
  icon?: SearchIcon;
  className?: string;
}

/** The picture of a result: its own, its author's, or a sign of its kind. */
export function ResultThumbnail({
  imageUrl,
  fallbackIcon,
  title,
  authorAvatarUrl,
  icon,
  className,
}: ResultThumbnailProps) {
  // Holds the address that failed, not a mere flag: when the row gets another imageUrl, the two
  // differ and the new picture is tried.
  const [missing, setMissing] = useState<string>();
  const classes = (kind: string) => cx('search-thumbnail', kind, className);
  if (mediaAddress(imageUrl) && imageUrl !== missing) {
    const onError = () => setMissing(imageUrl);
    return <img className={classes('picture')} src={imageUrl} alt={title} onError={onError} />;
  }

  // An icon of type image wins over fallbackIcon. A fallbackIcon that is a node cannot be an
  // address, so it waits for the tile at the end.
  const address = mediaAddress(
    (icon?.type === 'image' && icon.href) || (typeof fallbackIcon === 'string' ? fallbackIcon : ''),
  );
  if (address) {
    return (
      <span className={classes('tile')}>
        <img src={address} alt={title} />
      </span>
    );
  }
  const glyph = icon?.char && <span className={icon.fontFamily || 'we-icon'}>{icon.char}</span>;
  if (uploadedPicture(authorAvatarUrl)) {
    return (
      <span className="search-thumbnail-frame">
        <img className={classes('avatar')} src={authorAvatarUrl} alt="" />
        {glyph && <span className="badge">{glyph}</span>}
      </span>
    );
  }
  return <span className={classes('tile')}>{glyph || fallbackIcon}</span>;
}
