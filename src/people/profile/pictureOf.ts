import type { User } from '@/auth/session/types';
import type { ImageVariant } from '@/media/values';

export type ProfilePictureValue = Partial<Record<'icon' | 'thumb' | 'original', ImageVariant>>;

/** The session keeps the picture in the profile, other records beside it. */
export const pictureOf = (user?: User | null): ProfilePictureValue | undefined =>
  (user?.profile?.avatar ?? user?.avatar ?? undefined) as ProfilePictureValue | undefined;
