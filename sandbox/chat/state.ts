/*
 * Keeps the chats of each company in memory, with what every person has muted, archived or not yet
 * read. Conversations are made from the company's sample lines on the first request, and their
 * messages when something first reads them. Callers get the stored objects and no copies, so a
 * change to one shows wherever it is read.
 */
import { objectId } from '../ids';
import type { Tenant } from '../tenant';
import type { ConversationLine, MessageLine } from '../tenant/conversations';
import { partOf } from './parts';

/** Somebody whom the company no longer has. */
export const GONE = objectId('gone', 1);
/** Another system that writes messages. */
export const SYSTEM = objectId('token', 1);

export interface StoredMessage {
  id: string;
  by: string;
  created: string;
  updated: string;
  edited: boolean;
  /**
   * Empty for a sample message that was deleted; the message itself keeps its place.
   */
  parts: object[];
  reactions: Array<{ id: string; by: string; type: string; createdAt: string }>;
}

/** How one person has a conversation. */
export interface PersonalState {
  muted: boolean;
  archived: boolean;
  /** What others wrote since the person last looked. */
  unread: { oldest: string; count: number } | null;
  /** The last message of others that the person has read. */
  read?: string;
  lastReceivedReaction?: { type: string; createdAt: string };
}

export interface StoredConversation {
  id: string;
  type: 'direct' | 'group';
  /**
   * Only those named directly; `membersOf` adds the ones who come through user groups.
   */
  people: string[];
  userGroups: string[];
  admins: string[];
  title?: string;
  image?: object;
  /**
   * Milliseconds, unlike the ISO strings of the messages.
   */
  changed: number;
  /**
   * By id of the person. An entry appears when `stateOf` is first asked for it.
   */
  states: Record<string, PersonalState>;
  /** The oldest first; written when somebody first looks. */
  readonly messages: StoredMessage[];
}

const MINUTE = 60 * 1000;

/**
 * Held weakly, so the chats go when nothing else holds the company.
 */
const chats = new WeakMap<Tenant, StoredConversation[]>();

/** The conversations of a company, made when somebody first opens its chat. */
export function conversationsOf(tenant: Tenant): StoredConversation[] {
  const known = chats.get(tenant);
  if (known) return known;
  const created = tenant.conversations.map((line, index) => createConversation(tenant, line, index + 1));
  chats.set(tenant, created);
  return created;
}

/**
 * Shared by messages, reactions and added conversations of all companies; it only grows.
 */
let count = 0;

/** Ids of messages begin with their time. */
function messageId(time: number): string {
  // Eight hex digits for the seconds, then sixteen for the counter: 1700000000000 and count 7 give
  // 6553f100 followed by 0000000000000007. Two messages of the same second thus still differ and
  // sort in the order they were made.
  return (
    Math.floor(time / 1000)
      .toString(16)
      .padStart(8, '0') + String(++count).padStart(16, '0')
  );
}

export function createMessage(by: string, parts: object[], time = Date.now()): StoredMessage {
  const created = new Date(time).toISOString();
  return { id: messageId(time), by, created, updated: created, edited: false, parts, reactions: [] };
}

export const reactionId = (): string => objectId('react', ++count);

export function addConversation(
  tenant: Tenant,
  members: Pick<StoredConversation, 'type' | 'people' | 'userGroups' | 'admins'>,
): StoredConversation {
  // The number starts above 1000, while sample conversations count from 1, so the two ranges stay
  // apart for up to 1000 samples.
  const conversation = {
    ...members,
    id: objectId('talk', 1000 + ++count),
    changed: Date.now(),
    states: {},
    messages: [],
  };
  // This is the very list kept for the company, so adding to it is enough.
  conversationsOf(tenant).push(conversation);
  return conversation;
}

export function stateOf({ states }: StoredConversation, personId: string): PersonalState {
  // The default is stored as well as returned, so callers can change what they get.
  return (states[personId] ??= { muted: false, archived: false, unread: null });
}

/** Everybody who reads it, through user groups, too. */
export function membersOf(tenant: Tenant, { people, userGroups }: StoredConversation): string[] {
  const through = tenant.people.filter(({ groupIDs }) => groupIDs.some((id) => userGroups.includes(id)));
  // Somebody who is named directly and also comes through a user group counts once.
  return [...new Set([...people, ...through.map(({ id }) => id)])];
}

/** Muted ones do not count. */
export const countUnreadConversations = (tenant: Tenant, personId: string): number =>
  conversationsOf(tenant).filter(({ states }) => states[personId]?.unread && !states[personId].muted).length;

function createConversation(tenant: Tenant, line: ConversationLine, number: number): StoredConversation {
  // Sample lines name people by their position in the company; a position that nobody holds
  // becomes the deleted person.
  const idOf = (who: MessageLine['by']): string => {
    if (who === 'gone') return GONE;
    return who === 'system' ? SYSTEM : (tenant.people[who]?.id ?? GONE);
  };
  const { between, group, muted = [], archived = [], unread = {} } = line;
  // Fixed here, so that messages written much later still fit the time in `changed`.
  const now = Date.now();
  let written: StoredMessage[] | undefined;
  const write = () => {
    const lines = line.messages();
    const messages: StoredMessage[] = [];
    for (const [index, entry] of lines.entries()) {
      // `answers` counts backwards: entry 5 with `answers` 2 replies to message 3. Only earlier
      // messages are there to be found.
      const parts = [
        ...(entry.answers
          ? [{ type: 'REPLYING_TO_MESSAGE_ID', id: messages[index - entry.answers]?.id }]
          : []),
        ...(entry.text ? [{ mimeType: 'text/plain', body: entry.text }] : []),
        ...(entry.file ? [partOf(tenant.origin, entry.file)] : []),
      ];
      const time = now - entry.minutesAgo * MINUTE;
      const message = createMessage(idOf(entry.by), entry.isDeleted ? [] : parts, time);
      message.edited = entry.isEdited ?? false;
      message.reactions = (entry.reactions ?? []).map(([type, by]) => ({
        id: reactionId(),
        by: idOf(by),
        type,
        createdAt: new Date(time + MINUTE).toISOString(),
      }));
      messages.push(message);
    }
    return messages;
  };
  // If a conversation has no lines, its number stands in for the minutes, so the third one changed
  // three minutes ago.
  const conversation: StoredConversation = {
    id: objectId('talk', number),
    type: group ? 'group' : 'direct',
    people: (group?.people ?? between ?? []).map(idOf),
    userGroups: (group?.userGroups ?? []).map((id) => objectId('group', id)),
    admins: (group?.admins ?? []).map(idOf),
    title: group?.title,
    image: group?.picture ? imageOf(tenant.origin, group.picture) : undefined,
    changed: now - (line.messages().at(-1)?.minutesAgo ?? number) * MINUTE,
    states: {},
    // A getter that writes once and then returns the same list. Spreading or destructuring the
    // conversation sets it off, too.
    get messages() {
      return (written ??= write());
    },
  };
  for (const person of muted) stateOf(conversation, idOf(person)).muted = true;
  for (const person of archived) stateOf(conversation, idOf(person)).archived = true;
  for (const [person, unreadCount] of Object.entries(unread)) {
    // The last messages are the unread ones: of 10 with 3 unread, the oldest is at index 7. This
    // reads the messages, so they are written at once for such a conversation. With fewer messages
    // than the count nothing is marked.
    const oldest = conversation.messages.at(-unreadCount)?.id;
    if (oldest) stateOf(conversation, idOf(Number(person))).unread = { oldest, count: unreadCount };
  }
  return conversation;
}

const imageOf = (origin: string, file: string) => {
  const folder = `${origin}/api/media/halvern/image/upload`;
  return {
    original: { url: `${folder}/v1700000000/${file}`, width: 1600, height: 900 },
    compact: { url: `${folder}/c_fill,w_400,h_400/v1700000000/${file}`, width: 400, height: 400 },
    thumb: { url: `${folder}/c_thumb,w_200,h_200/v1700000000/${file}`, width: 200, height: 200 },
  };
};
