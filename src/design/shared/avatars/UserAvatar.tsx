import type { MouseEventHandler } from 'react';
import styled from 'styled-components';
import { useTexts } from '@/core/adapters';
import { useMissing } from '@/core/react/useMissing';
import { _getNewAvatar, _getUserImageCharacters, type AvatarColours, firstCharacter } from '@/core/ui/people';
import { uploadedPicture } from '@/core/ui/picture-elements';

export interface AvatarUser {
  id?: string;
  firstName?: string | null;
  lastName?: string | null;
  /** Stands for somebody without both. */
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

/** The user's picture; without one, or when it cannot be loaded, the initials in the colours that belong to them. */
export function UserAvatar({ avatarURL, size = 24, onClick, ...user }: UserAvatarProps) {
  const texts = useTexts();
  const [missing, setMissing] = useMissing();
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
  if (uploadedPicture(avatarURL) && avatarURL !== missing) {
    const picture = { src: avatarURL, alt: displayName, onError: () => setMissing(avatarURL) };
    return <StyledUserAvatarImage {...shared} {...picture} data-testid="image" />;
  }
  const initials = initialsOf(user, displayName);
  return (
    <StyledUserAvatarSpan {...shared} $colors={_getNewAvatar(initials)} data-testid="initials">
      {initials}
    </StyledUserAvatarSpan>
  );
}

function nameOf({ firstName, lastName, fallbackName, email, sourceName }: AvatarUser): string {
  if (firstName || lastName) return `${firstName ?? ''} ${lastName ?? ''}`;
  return fallbackName || email || sourceName || '';
}

function initialsOf(user: AvatarUser, displayName: string): string {
  const { id, firstName, lastName, status } = user;
  if (firstName || lastName) return _getUserImageCharacters({ firstName, lastName });
  if (status === 'deactivated') return '?';
  if (status === 'pending') return '...';
  return id || nameOf(user) ? firstCharacter(displayName) : '?';
}

const StyledUserAvatarImage = styled.img<{ $size: number }>`
  display: inline-block;
  width: ${({ $size }) => $size}px;
  height: ${({ $size }) => $size}px;
  border-radius: 100%;
  object-fit: cover;
  object-position: top center;
  -webkit-user-select: none;
  user-select: none;
`;

const StyledUserAvatarSpan = styled.span<{ $size: number; $colors: AvatarColours }>`
  display: inline-block;
  width: ${({ $size }) => $size}px;
  height: ${({ $size }) => $size}px;
  border-radius: 100%;
  background: ${({ $colors }) => $colors.background};
  color: ${({ $colors }) => $colors.text};
  font-size: ${({ $size }) => Math.floor(0.48 * $size)}px;
  font-weight: 400;
  line-height: ${({ $size }) => $size}px;
  text-align: center;
  -webkit-user-select: none;
  user-select: none;
`;
