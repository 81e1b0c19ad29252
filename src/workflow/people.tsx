import { useQuery } from '@tanstack/react-query';
import type { ReactNode } from 'react';
import { publicProfileQuery } from '@/api/query/profiles';
import { fullName } from '@/core/ui/people';
import { UserAvatarById } from './UserAvatarById';

/** How somebody is called of whom only the id is known. */
export function useFullName(userId = ''): string {
  const { data, isLoading } = useQuery({ ...publicProfileQuery(userId), enabled: userId !== '' });
  // Until then the line keeps its height.
  return isLoading ? '\u00a0' : (data && fullName(data)) || '-';
}

interface PersonRowProps {
  userId?: string;
  /** In place of the person's own picture. */
  avatar?: ReactNode;
  /** What is said of the person, below the name. */
  children?: ReactNode;
}

export function PersonRow({ userId, avatar, children }: PersonRowProps) {
  const name = useFullName(userId);
  return (
    <div className="review-person">
      {avatar ?? <UserAvatarById userId={userId} size={32} />}
      <div>
        <b>{name}</b>
        {children && <span>{children}</span>}
      </div>
    </div>
  );
}
