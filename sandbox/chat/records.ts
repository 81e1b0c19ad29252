/*
 * Turns stored conversations, messages, people and groups into the objects that are sent out. A
 * conversation is described for one viewer, whose own state, rights and reaction go into it, and
 * it contains the record of its last message, which in turn contains that of the sender.
 * Describing a conversation can also change the store, because it creates the viewer's state if
 * there is none yet.
 */
import { participantOf } from '../routes/chat';
import type { Tenant } from '../tenant';
import type { Group } from '../tenant/groups';
import type { Person } from '../tenant/people';
import { membersOf, type StoredConversation, type StoredMessage, SYSTEM, stateOf } from './state';

/** Conversations and messages as the platform sends them: each person gets their own view. */

export function conversationRecord(tenant: Tenant, conversation: StoredConversation, viewer: string) {
  // Taking `messages` out reads its getter, which writes the sample messages if nobody has looked
  // before.
  const { id, type, people, admins, title, image, changed, messages } = conversation;
  const { unread, lastReceivedReaction, muted, archived } = stateOf(conversation, viewer);
  const isDirect = type === 'direct';
  // Stays undefined if the partner was deleted; the record then has no `partner` and an empty
  // `meta`.
  const partner = isDirect ? chatUser(tenant, people.find((person) => person !== viewer) ?? '') : undefined;
  // The ticket system has a single name, people have two. Dropping empty ones leaves no stray
  // space.
  const name =
    partner && 'name' in partner
      ? partner.name
      : [partner?.firstName, partner?.lastName].filter(Boolean).join(' ');
  const last = messages.at(-1);
  return {
    id,
    type,
    participantIDs: isDirect ? people : membersOf(tenant, conversation),
    adminIDs: admins,
    ...(partner && { partner }),
    meta: isDirect ? (partner ? { title: name } : {}) : { title, image },
    status: {
      muted,
      archived,
      unreadMessagesCount: unread?.count ?? 0,
      oldestUnreadMessageId: unread?.oldest ?? null,
      lastReceivedReaction,
    },
    ...(last && { lastMessage: messageRecord(tenant, conversation, last, viewer) }),
    lastChangeAt: new Date(changed).toISOString(),
    rights: rightsOf(conversation, viewer),
  };
}

/**
 * Who belongs to a group only through a user group is not in `people` and cannot leave. An admin
 * who is also listed there gets all three rights.
 */
export function rightsOf({ type, admins, people }: StoredConversation, viewer: string): string[] {
  if (type === 'direct') return ['DELETE'];
  return [
    ...(people.includes(viewer) ? ['LEAVE'] : []),
    ...(admins.includes(viewer) ? ['DELETE', 'UPDATE'] : []),
  ];
}

/**
 * Without a viewer no reaction matches, so the record has no `ownReaction`.
 */
export function messageRecord(
  tenant: Tenant,
  { id: conversationID }: StoredConversation,
  message: StoredMessage,
  viewer?: string,
) {
  const { id, by, created, updated, edited, parts, reactions } = message;
  const own = reactions.find((reaction) => reaction.by === viewer);
  return {
    id,
    conversationID,
    entityType: 'message',
    senderID: by,
    sender: chatUser(tenant, by),
    created,
    updated,
    edited,
    // What was deleted has none.
    ...(parts.length > 0 && { parts, reactionCounts: countReactions(message) }),
    ...(own && { ownReaction: { id: own.id, type: own.type } }),
  };
}

/**
 * Types keep the order in which they first occur: like, heart, like gives like 2, then heart 1.
 */
export function countReactions({ reactions }: StoredMessage) {
  const types = [...new Set(reactions.map(({ type }) => type))];
  return types.map((type) => ({
    type,
    count: reactions.filter((reaction) => reaction.type === type).length,
  }));
}

/** Nothing for somebody who was deleted. */
export function chatUser(tenant: Tenant, id: string) {
  if (id === SYSTEM) return { id, entityType: 'token', name: 'Ticket system' };
  const person = tenant.people.find((candidate) => candidate.id === id);
  return person && userRecord(person);
}

export function userRecord(person: Person) {
  const { id, firstName, lastName, avatar, profile, status } = person;
  return {
    id,
    entityType: 'user',
    firstName,
    lastName,
    avatar,
    status,
    location: profile.location,
    position: profile.position,
    chatOptOut: participantOf(person).optOut,
  };
}

export function groupRecord(tenant: Tenant, { id, name, config }: Group) {
  const total = tenant.people.filter(({ groupIDs }) => groupIDs.includes(id)).length;
  return { id, entityType: 'group', name, config, users: { total } };
}
