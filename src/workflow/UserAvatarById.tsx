import { useQuery } from '@tanstack/react-query';
import { publicProfileQuery } from '@/api/query/profiles';
import { UserAvatar } from '@/design/shared/avatars';

interface UserAvatarByIdProps {
  userId?: string;
  size?: number;
}

/** The picture of a user of whom only the id is known. */
export function UserAvatarById({ userId = '', size = 24 }: UserAvatarByIdProps) {
  const { data: profile, isLoading } = useQuery({ ...publicProfileQuery(userId), enabled: userId !== '' });
  // Initials of an id would say nothing.
  if (isLoading) return <span style={{ flex: 'none', width: size, height: size }} />;
  return (
    <UserAvatar
      id={userId}
      size={size}
      avatarURL={profile?.avatarUrl ?? undefined}
      firstName={profile?.firstName}
      lastName={profile?.lastName}
    />
  );
}
