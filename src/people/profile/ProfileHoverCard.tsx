import type { ReactNode } from 'react';

interface ProfileHoverCardProps {
  children: ReactNode;
  userId: string;
  /** For the card itself. */
  className?: string;
}

/** Wraps a person's name or picture. */
export function ProfileHoverCard({ children }: ProfileHoverCardProps) {
  return children;
}
