import { type ReactNode, useState } from 'react';
import { useUser } from '@/api/query/users';
import { isKivDesktopMenu } from '@/auth/frameChecks';
import { ImageUtils } from '@/core/images';
import type { Person } from '@/core/ui/people';
import { StyledUserPicture } from '@/design/shared/avatars';
import { IconGlyph } from '@/design/shared/icons/IconGlyph';
import { cx } from '@/design/system';
import { firstContentValue } from '../firstContentValue';
import type { NotificationEntry, NotificationIcon } from '../NotificationsApi';

/** The picture of an entry: its own, that of the person who caused it, or the bell. */
export function EntryPicture({ content }: Pick<NotificationEntry, 'content'>) {
  const image = firstContentValue(content.image);
  const { author } = content;
  const size = isKivDesktopMenu() ? 48 : 36;
  if (image?.type === 'font' && image.char) return <GlyphPicture icon={image} size={size} isRound />;
  const other =
    author?.type === 'user' && author.id ? (
      <NotificationAuthorAvatar userId={author.id} size={size} />
    ) : (
      <GlyphPicture icon={{ char: 'r' }} size={size} />
    );
  if (image?.type !== 'image') return other;
  return <ImageIcon className="entry-image" icon={image} size={size} fallback={other} />;
}

/** A character of the icon font, unless it names another font. */
export function FontIcon({ icon, className }: { icon: NotificationIcon; className?: string }) {
  const { char, fontFamily } = icon;
  if (!fontFamily) return <IconGlyph char={char} className={className} />;
  return (
    <span className={className} style={{ fontFamily: `${fontFamily}, sans-serif` }} aria-hidden="true">
      {char}
    </span>
  );
}

interface ImageIconProps {
  icon: NotificationIcon;
  size: number;
  className: string;
  /** In place of a picture that is not there. */
  fallback?: ReactNode;
}

export function ImageIcon({ icon: { href }, size, className, fallback = null }: ImageIconProps) {
  const [missing, setMissing] = useState<string>();
  if (!href || href === missing) return fallback;
  const box = { width: size, height: size };
  const address = ImageUtils.resizeImage(href, { ...box, cMode: 'limit', adjustToRetina: true });
  const onError = () => setMissing(href);
  return <img className={className} src={address} alt="" aria-hidden="true" onError={onError} {...box} />;
}

/** Until the person is known, and for those who are not known any more, there is a sign for people. */
function NotificationAuthorAvatar({ userId, size }: { userId: string; size: number }) {
  const { data: user } = useUser<Person>(userId);
  return user ? (
    <StyledUserPicture user={user} size={size} />
  ) : (
    <GlyphPicture icon={{ char: 'p' }} size={size} />
  );
}

interface GlyphPictureProps {
  icon: NotificationIcon;
  size: number;
  /** The others are square in the reskinned header. */
  isRound?: boolean;
}

const GlyphPicture = ({ icon, size, isRound }: GlyphPictureProps) => (
  <span className={cx('glyph-picture', isRound && 'round')} style={{ width: size, height: size }}>
    <FontIcon icon={icon} />
  </span>
);
