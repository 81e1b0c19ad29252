import type { MouseEventHandler } from 'react';
import styled from 'styled-components';
import { useTexts } from '@/core/adapters';
import { useMissing } from '@/core/react/useMissing';
import { uploadedPicture } from '@/core/ui/picture-elements';
import { type AvatarColors, CYAN, fontSize, PINK, PURPLE, pickColors, TEAL } from './look';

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
  -webkit-user-select: none;
  user-select: none;
`;
