/*
 * Checks getParticipantActions against a table of situations; toEqual compares whole arrays, so
 * the order of the actions counts as well.
 */
import { expect, test } from 'vitest';
import { getParticipantActions } from './participantActions';

/**
 * An admin looking at someone else. Without rights of its own, a case built on this expects no
 * actions.
 */
const admin = { isCurrentUser: false, isLoggedInUserAdmin: true, isUserLoneAdmin: false };

test.each([
  ['another admin', { ...admin, rights: ['DEMOTE', 'REMOVE'] as const }, ['revoke', 'remove']],
  ['a member', { ...admin, rights: ['PROMOTE', 'REMOVE'] as const }, ['grant', 'remove']],
  ['a member whom nobody may change', admin, []],
  ['oneself beside another admin', { ...admin, isCurrentUser: true }, ['revoke']],
  ['oneself as the only admin', { ...admin, isCurrentUser: true, isUserLoneAdmin: true }, []],
  ['a member, for members', { ...admin, isLoggedInUserAdmin: false, rights: ['REMOVE'] as const }, []],
])('what one may do about %s', (_, facts, actions) => {
  expect(getParticipantActions(facts)).toEqual(actions);
});
