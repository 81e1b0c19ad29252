/*
 * Shows one person as a link to the profile, with picture, name and a line of description. The
 * description is the person's own content if the record has one, and otherwise is put together
 * from the primary profile fields. The row is memoized, so it relies on the parent passing the
 * same person and primaryFields objects between renders.
 */
import { memo } from 'react';
import { parseInternalLink } from '@/core/ui/links';
import { name } from '@/core/ui/people';
import { decodeHTML } from '@/core/util/html';
import { StyledUserPicture } from '@/design/shared/avatars';
import { InAppLink } from '@/navigation/InAppLink';
import { type BranchProfileField, plainValue } from '../profile/fieldValues';
import { UserInfo, UserItem } from './DirectoryStyles';
import type { DirectoryPerson } from './search';

/**
 * Equal to the height of UserItem, which the picture fills.
 */
const PICTURE_SIZE = 60;

interface UserRowProps {
  person: DirectoryPerson;
  /** The fields that describe people who bring no description along. */
  primaryFields: BranchProfileField[];
}

/** Somebody in the directory, with the way to the profile. */
export const UserRow = memo(({ person, primaryFields }: UserRowProps) => {
  const path = `/profile/${person.id}`;
  // The plain path serves as the address when no internal link can be made of it.
  const href = parseInternalLink(null, path) ?? path;
  // Only undefined leads to the profile fields: content that is present but empty gives an empty
  // line, and the name then moves to the middle of the row.
  const description =
    person.content === undefined ? describe(person, primaryFields) : plainValue(person.content);
  const infoId = `aria-${person.id}`;
  return (
    <UserItem aria-describedby={infoId}>
      <InAppLink href={href} data-testid="user-link">
        <StyledUserPicture user={person} size={PICTURE_SIZE} />
        <UserInfo id={infoId} $withInfo={description !== ''}>
          <p className="name">{decodeHTML(name(person, '', { skipExternalID: true }))}</p>
          <p className="description">{description}</p>
        </UserInfo>
      </InAppLink>
    </UserItem>
  );
});

function describe(person: DirectoryPerson, fields: BranchProfileField[]): string {
  const profile = (person.profile ?? {}) as Record<string, unknown>;
  // A record's own role is what the person may do in the client.
  const values = fields.map(({ slug }) => (slug === 'role' ? undefined : person[slug]) || profile[slug]);
  // Empty values are dropped before joining, so no separator is left over: Sales, an empty text
  // and Berlin become "Sales · Berlin".
  return values.map(plainValue).filter(Boolean).join(' · ');
}
