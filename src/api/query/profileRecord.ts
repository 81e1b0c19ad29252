import { queryOptions } from '@tanstack/react-query';
import * as z from 'zod/mini';
import { appClient } from '../typed/app-client';
import { getProfile } from '../typed/resources/person';
import { deletedUser, type PublicProfile } from './profiles';

const text = z.optional(z.string());
const number = z.optional(z.number());

/** Pictures that were cropped are described by their address alone; others say that their crop is null. */
const rendition = z.nullish(
  z.object({
    url: z.string(),
    format: z.nullish(z.string()),
    mimeType: z.nullish(z.string()),
    width: number,
    height: number,
    size: number,
  }),
);

const imageValueSchema = z.optional(
  z.object({
    compact: rendition,
    compact_first: rendition,
    crop: rendition,
    original: rendition,
    original_scaled: rendition,
    thumb: rendition,
    wide: rendition,
    wide_first: rendition,
    publicID: text,
  }),
);

const profile = z.object({
  id: z.string(),
  firstName: text,
  lastName: text,
  avatar: imageValueSchema,
  location: text,
  position: text,
  department: text,
  phoneNumber: text,
  publicEmailAddress: text,
  pronouns: text,
  profileHeadline: text,
  profileHeaderImage: imageValueSchema,
  system_manager: text,
});

/** The values of a profile that every tenant has. Its own fields are not among them. */
export type ProfileRecord = z.infer<typeof profile> & Pick<PublicProfile, 'isDeleted'>;

/** The profile as cards show it. It has a module of its own: the first page shows names and pictures alone. */
export const profileQuery = (id: string) =>
  queryOptions({
    queryKey: ['profiles', id],
    queryFn: ({ signal }) => fetchProfile(id, signal).catch((error): ProfileRecord => deletedUser(id, error)),
    retry: false,
  });

async function fetchProfile(id: string, signal: AbortSignal): Promise<ProfileRecord> {
  const { values } = await getProfile(appClient)<{ values: object }>(id, signal);
  return profile.parse({ id, ...values });
}
