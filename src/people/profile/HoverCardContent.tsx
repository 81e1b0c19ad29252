/*
 * Fills the hover card with a person's picture, name and details, and links to the profile and the
 * chat. The profile comes from the caller and may still be missing: the card then shows a spinner
 * for the picture, while the profile link works already because it needs only the user id. The
 * chat's address is searched for separately and cached for all cards.
 */
import { queryOptions, useQuery } from '@tanstack/react-query';
import { appQueryClient } from '@/api/query/client';
import type { ProfileRecord } from '@/api/query/profileRecord';
import { AppApiClient } from '@/api/typed/client';
import { AuthMgr } from '@/auth/session/AuthMgr';
import { useTexts } from '@/core/adapters';
import { fullName } from '@/core/ui/people';
import { uploadedPicture } from '@/core/ui/picture-elements';
import { UserAvatar } from '@/design/shared/avatars';
import { CommentIcon, LoadingSpinner, LocationIcon } from '@/design/system';
import { plainValue } from './fieldValues';

const TEXTS = 'profile.hoverCard';
const PICTURE_SIZE = 64;

/** Where the chat is; the same for everybody. */
const chatAddressQuery = queryOptions({
  queryKey: ['chat'],
  // The search asks for a single chat installation. Without a hit the result is null, because a
  // query function must not return undefined.
  queryFn: async ({ signal }) => {
    const body = { types: ['installation'], filters: { plugins: ['chat'] }, limit: 1 };
    const { entries } = await AppApiClient.search.post<{ entries?: Array<{ link?: string }> }>(body, signal);
    return entries?.[0]?.link ?? null;
  },
});

/** The essentials of a profile, and the ways to it and to its person. */
export function HoverCardContent({ userId, profile }: { userId: string; profile?: ProfileRecord }) {
  const texts = useTexts();
  // The client is passed explicitly, so no provider is needed around the card. Until an address is
  // found there is no message button, and one's own card never has it. An address "/chat" and the
  // user "u" give "/chat/direct/u".
  const { data: chat } = useQuery(chatAddressQuery, appQueryClient);
  // The names on the left match the list by position, so a new entry must go to the same place in
  // both.
  const [name, pronouns, position, department, headline, location] = [
    fullName(profile),
    profile?.pronouns,
    profile?.position,
    profile?.department,
    profile?.profileHeadline,
    profile?.location,
  ].map(plainValue);
  // Without an uploaded picture an empty element of the same class takes its place.
  const header = uploadedPicture(profile?.profileHeaderImage?.original?.url);
  return (
    <>
      {header ? (
        <img className="header" src={header} alt={texts.get(`${TEXTS}.headerAlt`)} />
      ) : (
        <div className="header" />
      )}
      <div className="picture">
        <Picture profile={profile} />
      </div>
      <h2>{name}</h2>
      {pronouns && <p className="pronouns">({pronouns})</p>}
      {position && <p className="position">{position}</p>}
      {department && <p>{department}</p>}
      {headline && <p className="headline">{headline}</p>}
      {location && (
        <p className="location">
          <LocationIcon /> {location}
        </p>
      )}
      <div className="actions">
        <a className="ds-button ds-button--secondary" href={`/profile/${userId}`}>
          {texts.get(`${TEXTS}.viewProfile`)}
        </a>
        {chat && userId !== AuthMgr.getUserId() && (
          <a className="ds-button ds-button--primary" href={`${chat}/direct/${userId}`}>
            <CommentIcon /> {texts.get(`${TEXTS}.sendMessage`)}
          </a>
        )}
      </div>
    </>
  );
}

function Picture({ profile }: { profile?: ProfileRecord }) {
  const texts = useTexts();
  if (!profile) return <LoadingSpinner sizing="24px" a11yDescription={texts.get(`${TEXTS}.loading`)} />;
  const { id, firstName, lastName, avatar } = profile;
  // The small version is enough at this size; the original serves when there is none.
  const address = avatar?.thumb?.url ?? avatar?.original?.url;
  return <UserAvatar {...{ id, firstName, lastName }} avatarURL={address} size={PICTURE_SIZE} />;
}
