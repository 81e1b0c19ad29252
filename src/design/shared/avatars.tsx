import { type HTMLAttributes, type MouseEventHandler, useMemo } from 'react';
import styled from 'styled-components';
import { useTexts } from '@/core/adapters';
import { ImageUtils } from '@/core/images';
import { getUserPic, type Person } from '@/core/ui/people';
import { strToHash } from '@/core/util/common';
import { decodeHTML, sanitize } from '@/core/util/html';

/** Text colour and ground. */
type AvatarColors = readonly [color: string, background: string];

const CYAN: AvatarColors = ['#0f3948', '#d3e6ec'];
const PURPLE: AvatarColors = ['#452467', '#ebddf9'];
const PINK: AvatarColors = ['#50254a', '#fed7f8'];
const TEAL: AvatarColors = ['#0b3c35', '#d2e7e4'];

interface InitialsAvatarProps extends HTMLAttributes<HTMLSpanElement> {
  userID?: string;
  userInitials: string;
  type?: string;
  size?: number;
}

/** Initials in the colours that belong to the user's id. */
export function InitialsAvatar({
  userID,
  userInitials,
  type = 'icon',
  size = 24,
  ...attributes
}: InitialsAvatarProps) {
  const [color, background] = pickColors([CYAN, PURPLE, PINK, TEAL], userID || userInitials);
  return (
    <span
      className="user-pic"
      data-user-id={userID}
      data-type={type}
      data-size={size}
      style={{
        width: size,
        height: size,
        lineHeight: `${size}px`,
        fontSize: fontSize(size),
        color,
        background,
      }}
      {...attributes}
    >
      {userInitials}
    </span>
  );
}

export interface AvatarUser {
  id?: string;
  firstName?: string | null;
  lastName?: string | null;
  fallbackName?: string;
  email?: string;
  sourceName?: string;
  status?: string;
}

interface UserAvatarProps extends AvatarUser {
  avatarURL?: string;
  size?: number;
  onClick?: MouseEventHandler;
}

/** The user's picture, or the initials in the colours that belong to them. */
export function UserAvatar({ avatarURL, size = 24, onClick, ...user }: UserAvatarProps) {
  const texts = useTexts();
  const displayName = nameOf(user) || texts.get('someone');
  const shared = {
    className: 'user-pic',
    title: displayName,
    'data-user-id': user.id,
    'data-size': size,
    'aria-hidden': true,
    onClick,
    $size: size,
  };
  if (avatarURL) {
    return <StyledUserAvatarImage {...shared} src={avatarURL} alt={displayName} data-testid="image" />;
  }
  const initials = initialsOf(user);
  return (
    <StyledUserAvatarSpan
      {...shared}
      $colors={pickColors([PURPLE, CYAN, TEAL, PINK], initials)}
      data-testid="initials"
    >
      {initials}
    </StyledUserAvatarSpan>
  );
}

interface UserRecordAvatarProps {
  /** A record may keep names and picture in its profile alone. */
  user: Person & { publicEmailAddress?: string | null };
  size?: number;
  resizeImage?: boolean;
}

/** The avatar of a user record: its picture at the size it is shown in, or the initials. */
export function UserRecordAvatar({ user, size = 24, resizeImage = true }: UserRecordAvatarProps) {
  const profile = user.profile as UserRecordAvatarProps['user'] | null | undefined;
  const avatar = user.avatar ?? profile?.avatar;
  const rendition = avatar?.[resizeImage || size > 24 ? 'thumb' : 'icon']?.url ?? '';
  const isResized = resizeImage && rendition !== '';
  return (
    <UserAvatar
      id={user.id}
      firstName={plainText(user.firstName ?? profile?.firstName)}
      lastName={plainText(user.lastName ?? profile?.lastName)}
      email={plainText(user.publicEmailAddress ?? profile?.publicEmailAddress)}
      sourceName={user.creation?.type}
      status={user.status === 'activated' ? 'active' : user.status}
      avatarURL={
        isResized
          ? ImageUtils.resizeImage(rendition, {
              width: size,
              height: size,
              cMode: 'limit',
              adjustToRetina: true,
            })
          : rendition
      }
      size={size}
    />
  );
}

const plainText = (text?: string | null): string => decodeHTML(sanitize(text ?? '', 'flat'));

/** The picture that the older views draw, for component trees. */
export function StyledUserPicture({ user, size }: { user: Person; size: number }) {
  const html = useMemo(() => ({ __html: getUserPic(user, size, true, 2).outerHTML }), [user, size]);
  // biome-ignore lint/security/noDangerouslySetInnerHtml: the markup of an element built by the client
  return <UserPictureFrame dangerouslySetInnerHTML={html} />;
}

function nameOf({ firstName, lastName, id, fallbackName, email, sourceName }: AvatarUser): string {
  if (firstName || lastName) return `${firstName ?? ''} ${lastName ?? ''}`;
  return id || fallbackName || email || sourceName || '';
}

function initialsOf(user: AvatarUser): string {
  const { firstName, lastName, status } = user;
  if (firstName || lastName) return firstCharacter(firstName ?? '') + firstCharacter(lastName ?? '');
  if (status === 'deactivated') return '?';
  if (status === 'pending') return '...';
  return firstCharacter(nameOf(user)) || '?';
}

/** A whole character, also one that takes two units. */
const firstCharacter = (text: string): string => [...text][0] ?? '';

function pickColors(palette: AvatarColors[], text: string): AvatarColors {
  return palette[Math.abs(strToHash(text)) % palette.length] as AvatarColors;
}

const fontSize = (size: number): number => Math.trunc(0.48 * size);

const UserPictureFrame = styled.span`
  display: inline-block;
`;

const StyledUserAvatarImage = styled.img<{ $size: number }>`
  display: inline-block;
  width: ${({ $size }) => $size}px;
  height: ${({ $size }) => $size}px;
  border-radius: 100%;
  object-fit: cover;
  object-position: top center;
  user-select: none;
`;

const StyledUserAvatarSpan = styled.span<{ $size: number; $colors: AvatarColors }>`
  display: inline-block;
  width: ${({ $size }) => $size}px;
  height: ${({ $size }) => $size}px;
  border-radius: 100%;
  background: ${({ $colors }) => $colors[1]};
  color: ${({ $colors }) => $colors[0]};
  font-size: ${({ $size }) => fontSize($size)}px;
  font-weight: 400;
  line-height: ${({ $size }) => $size}px;
  text-align: center;
  user-select: none;
`;
