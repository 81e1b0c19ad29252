import type { HTMLAttributes } from 'react';
import { CYAN, fontSize, PINK, PURPLE, pickColors, TEAL } from './look';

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
