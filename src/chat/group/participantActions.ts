import type { ParticipantRight } from '../data/types';

interface ParticipantFacts {
  /** What the platform lets the person signed in do to the participant. */
  rights?: readonly ParticipantRight[];
  /** It is the person signed in. */
  isCurrentUser: boolean;
  isLoggedInUserAdmin: boolean;
  /** A group is never left without an admin. */
  isUserLoneAdmin: boolean;
}

export type ParticipantAction = 'grant' | 'revoke' | 'remove';

/** What an admin may do to a user in the group, in the order of the menus. */
export function getParticipantActions(facts: ParticipantFacts): ParticipantAction[] {
  const { rights = [], isCurrentUser, isLoggedInUserAdmin, isUserLoneAdmin } = facts;
  if (!isLoggedInUserAdmin) return [];
  if (isCurrentUser) return isUserLoneAdmin ? [] : ['revoke'];
  const actions: ParticipantAction[] = [];
  if (rights.includes('DEMOTE')) actions.push('revoke');
  else if (rights.includes('PROMOTE')) actions.push('grant');
  if (rights.includes('REMOVE')) actions.push('remove');
  return actions;
}
