import { ImageUtils } from '@/core/images';
import { name, type Person } from '@/core/ui/people';
import { decodeHTML, plainText } from '@/core/util/html';
import { UserAvatar } from './UserAvatar';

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
      fallbackName={user.id && decodeHTML(name(user))}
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
