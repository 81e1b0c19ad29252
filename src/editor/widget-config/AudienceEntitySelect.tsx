/*
 * Adapts the general EntitySelect to audiences: it passes the sources on as groups and draws an
 * icon according to the type of an option. The caller's other props are spread last, so they win
 * over the defaults set here, the icon renderer included.
 */
import type { ComponentProps } from 'react';
import { UserRecordAvatar } from '@/design/shared/avatars';
import { EntitySelect } from '@/design/shared/controls/EntitySelect';
import { IconGlyph } from '@/design/shared/icons/IconGlyph';
import type { EntityOption, EntitySource } from '@/editor/audience/entitySources';

/**
 * The type is taken out and declared anew because extending it directly could only narrow it, not
 * add the three further kinds.
 */
export type AudienceOption = Omit<EntityOption, 'type'> & {
  type: EntityOption['type'] | 'token' | 'partialCsvTag' | 'installationAudience';
};

/**
 * groups is left out so that callers have one way to name the sources, entities. The component
 * casts them, as their options know fewer types than AudienceOption.
 */
interface AudienceEntitySelectProps
  extends Omit<ComponentProps<typeof EntitySelect<AudienceOption>>, 'groups'> {
  entities: EntitySource[];
}

/**
 * Kept outside the component so that each render passes the same object. A caller's own components
 * replace it as a whole, and this null with it.
 */
const WITHOUT_ARROW = { DropdownIndicator: null };

/** Chooses whom something is meant for: people, groups and what else makes an audience. */
export const AudienceEntitySelect = ({ entities, ...select }: AudienceEntitySelectProps) => (
  <EntitySelect<AudienceOption>
    groups={entities as ComponentProps<typeof EntitySelect<AudienceOption>>['groups']}
    renderOptionIcon={renderAudienceEntityIcon}
    highlightInputValue
    components={WITHOUT_ARROW}
    {...select}
  />
);

/**
 * A user option without its user record shows no icon, and neither does a type without a case
 * here.
 */
export function renderAudienceEntityIcon({ type, user }: AudienceOption) {
  switch (type) {
    case 'group':
    case 'installationAudience':
      return <GroupAudienceIcon />;
    case 'user':
      return user && <UserRecordAvatar user={user} size={24} />;
    case 'token':
      return <IconGlyph name="key" style={{ fontSize: 20 }} />;
    case 'partialCsvTag':
      return <IconGlyph name="text" style={{ fontSize: 20 }} />;
    default:
      return null;
  }
}

/** One person in front, one on each side behind. */
const GroupAudienceIcon = () => (
  <svg aria-hidden="true" width={24} height={24} viewBox="0 0 24 16" fill="currentColor">
    <path d="M12 1a3.5 3.5 0 1 1 0 7 3.500 3.500 0 0 1 0-7ZM6 15c0-3.500 2.500-5.500 6-5.500s6 2 6 5.500zM4.500 3a2.500 2.500 0 1 1 0 5 2.500 2.500 0 0 1 0-5ZM19.500 3a2.500 2.500 0 1 1 0 5 2.500 2.500 0 0 1 0-5ZM0 13c0-2.500 1.800-4 4.500-4 .8 0 1.500.1 2 .4C5.200 10.400 4.500 11.600 4.300 13zM24 13c0-2.500-1.800-4-4.500-4-.8 0-1.500.1-2 .4 1.300 1 2 2.200 2.200 3.600z" />
  </svg>
);
