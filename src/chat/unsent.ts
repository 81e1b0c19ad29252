import { findDrafts, readDraft, storeDraft } from '@/api/legacy/interruption';
import { inTurn } from '@/api/sent';
import { ObservableStore, useObservableStore } from '@/core/adapters';
import { keepMessageDraft } from './composer/drafts';
import { findFile, free, type KeptFile, toKeptFile, UNSENT } from './composer/keptFiles';
import { toMessageParts } from './composer/outgoing';
import type {
  AttachmentHandle,
  ChatMessage,
  Conversation,
  OutgoingMessage,
  PendingMessage,
} from './data/types';
import { conversationKey } from './store';

type ByConversation<Entry> = Readonly<Record<string, readonly Entry[]>>;

interface Unsent {
  /** Messages that the platform has not stored, in the order in which they were sent. */
  messages: ByConversation<PendingMessage>;
  /** Files that were chosen for the next one. */
  files: ByConversation<AttachmentHandle>;
  /** What was said for the next one, at most one for each conversation. */
  recordings: ByConversation<AttachmentHandle>;
}

type Entry = PendingMessage | AttachmentHandle;
type Change<Piece> = (known: readonly Piece[]) => readonly Piece[];

/**
 * What was written and has not arrived. It outlives the chat's page, the tab and, as the texts in its fields, the
 * session: each piece lies in the browser's storage by itself.
 */
export const unsent = new ObservableStore<Unsent>({ messages: {}, files: {}, recordings: {} });

interface KeptMessage
  extends Pick<PendingMessage, 'key' | 'created' | 'conversationID' | 'sent' | 'unusableFile'> {
  senderID: string;
  outgoing: Pick<OutgoingMessage, 'message' | 'replyingToMessageId'>;
  attachments?: KeptFile[];
  recording?: KeptFile;
}

/** As text: what is in the files lies elsewhere. */
type Kept = { conversation: string } & (KeptMessage | KeptFile);

const placeOf = (kind: keyof Unsent, id: string) => `${UNSENT}${kind}_${id}`;

function toKept(entry: Entry): KeptMessage | KeptFile {
  if (!('key' in entry)) return toKeptFile(entry);
  const { key, created, conversationID, senderID = '', sent, unusableFile } = entry;
  const { attachments, recording, ...outgoing } = entry.outgoing;
  return {
    ...{ key, created, conversationID, senderID, sent, unusableFile, outgoing },
    attachments: attachments?.map(toKeptFile),
    recording: recording && toKeptFile(recording),
  };
}

const entriesOf = (kind: keyof Unsent, conversation: string): readonly Entry[] =>
  unsent.get()[kind][conversation] ?? [];

function show(kind: keyof Unsent, conversation: string, entries: readonly Entry[]): void {
  const state = unsent.get();
  unsent.set({ ...state, [kind]: { ...state[kind], [conversation]: entries } });
}

function change(kind: keyof Unsent, conversation: string, changed: Change<Entry>): void {
  const known = entriesOf(kind, conversation);
  const next = changed(known);
  show(kind, conversation, next);
  for (const { id } of known) if (!next.some((entry) => entry.id === id)) storeDraft(placeOf(kind, id), null);
  const textOf = (entry?: Entry) => entry && JSON.stringify(toKept(entry));
  for (const entry of next) {
    // Another tab may have noted more about a message that it has sent, too.
    if (textOf(entry) !== textOf(known.find(({ id }) => id === entry.id)))
      storeDraft(placeOf(kind, entry.id), { conversation, ...toKept(entry) } satisfies Kept);
  }
}

/** Goes on with what other tabs and windows write and send. Answers what ends that. */
export function followUnsent(): () => void {
  const end = new AbortController();
  const { signal } = end;
  recallUnsent();
  document.addEventListener('visibilitychange', recallUnsent, { signal });
  // Two windows may stand side by side.
  addEventListener('storage', ({ key }) => key?.includes(UNSENT) && recallUnsent(), { signal });
  return () => end.abort();
}

/**
 * Brings back what other pages have left, and lets go of what they have sent since. Whoever wrote it decides whether it
 * is sent again.
 */
export function recallUnsent(): void {
  const stored = new Set(findDrafts(UNSENT));
  for (const kind of ['messages', 'files', 'recordings'] as const) {
    const isStored = ({ id }: { id: string }) => stored.has(placeOf(kind, id));
    for (const [conversation, entries] of Object.entries<readonly Entry[]>(unsent.get()[kind])) {
      if (!entries.every(isStored)) change(kind, conversation, (known) => known.filter(isStored));
      for (const { id } of entries) stored.delete(placeOf(kind, id));
    }
    for (const place of stored)
      if (place.startsWith(placeOf(kind, '')))
        void inTurn(place.slice(placeOf(kind, '').length), () => takeUp(kind, place));
  }
}

async function takeUp(kind: keyof Unsent, place: string): Promise<void> {
  const kept = readDraft<Kept>(place);
  if (!kept) return;
  const entry = 'key' in kept ? await restoreMessage(kept) : await findFile(kept);
  const known = entriesOf(kind, kept.conversation);
  // It is stored already, and may have been sent at this moment.
  if (!known.some(({ id }) => id === entry.id))
    show(kind, kept.conversation, [...known, entry].toSorted(byAge));
}

async function restoreMessage(kept: KeptMessage): Promise<PendingMessage> {
  const { outgoing, attachments = [], recording, ...message } = kept;
  const files = await Promise.all(attachments.map(findFile));
  const voice = recording && (await findFile(recording));
  return toPending({
    ...message,
    status: 'rejected',
    outgoing: { ...outgoing, attachments: files, recording: voice },
  });
}

const ageOf = (entry: Entry) => ('key' in entry ? entry.created : entry.id);
const byAge = (first: Entry, second: Entry) => (ageOf(first) < ageOf(second) ? -1 : 1);

const NO_FILES: readonly AttachmentHandle[] = [];

/** Files chosen for the next message of a conversation, or what was said for it. */
export const useChosenFiles = (key: string, kind: 'files' | 'recordings' = 'files') =>
  useObservableStore(unsent)[0][kind][key] ?? NO_FILES;

export const changeChosenFiles = (
  key: string,
  changed: Change<AttachmentHandle>,
  kind: 'files' | 'recordings' = 'files',
  // Each kind has entries of its own.
): void => change(kind, key, changed as Change<Entry>);

const changeMessages = (conversation: Conversation, changed: Change<PendingMessage>): void =>
  change('messages', conversationKey(conversation), changed as Change<Entry>);

const NO_MESSAGES: readonly PendingMessage[] = [];

/**
 * The messages of a conversation that are on their way or were refused. One that the platform has stored and that
 * already stands among the `stored` ones is left out.
 */
export function usePendingMessages(
  conversation: Pick<Conversation, 'id' | 'partner'>,
  stored: readonly ChatMessage[] = [],
): readonly PendingMessage[] {
  const pending = useObservableStore(unsent)[0].messages[conversationKey(conversation)] ?? NO_MESSAGES;
  const keys = pending.length > 0 && new Set(stored.map(messageKey));
  return keys ? pending.filter(({ key }) => !keys.has(key)) : pending;
}

export const getPendingMessages = (conversation: Conversation): readonly PendingMessage[] =>
  unsent.get().messages[conversationKey(conversation)] ?? NO_MESSAGES;

/** As it stands by now: another tab may have tried to send it, too. */
export function findPendingMessage(conversation: Conversation, key: string): PendingMessage | undefined {
  const message = getPendingMessages(conversation).find((one) => one.key === key);
  return message && { ...message, sent: readDraft<KeptMessage>(placeOf('messages', message.id))?.sent };
}

/** Shows a message at once; `key` is a fresh one for each send. */
export function addPendingMessage(
  senderID: string,
  conversation: Conversation,
  key: string,
  outgoing: OutgoingMessage,
): PendingMessage {
  const created = new Date().toISOString();
  const { id: conversationID } = conversation;
  const message = toPending({ key, status: 'pending', conversationID, senderID, outgoing, created });
  changeMessages(conversation, (messages) => [...messages, message]);
  return message;
}

const toPending = (
  message: Omit<KeptMessage, 'outgoing'> & Pick<PendingMessage, 'status' | 'outgoing'>,
): PendingMessage => ({
  ...message,
  id: `pending-${message.key}`,
  sender: { id: message.senderID, entityType: 'user', avatar: {} },
  parts: toMessageParts(message.outgoing),
  updated: message.created,
  entityType: 'message',
});

/** The platform has stored the message, and the lists have it; or its writer has given it up. */
export function removePendingMessage(conversation: Conversation, key: string): void {
  changeMessages(conversation, (messages) => {
    const { attachments = [], recording = [] } = messages.find((one) => one.key === key)?.outgoing ?? {};
    free(attachments.concat(recording));
    return messages.filter((message) => message.key !== key);
  });
}

export const changePendingMessage = (
  conversation: Conversation,
  key: string,
  fields: Partial<Pick<PendingMessage, 'status' | 'sent' | 'unusableFile'>>,
): void =>
  changeMessages(conversation, (messages) =>
    messages.map((message) => (message.key === key ? { ...message, ...fields } : message)),
  );

/** Goes on without the file that keeps a message from being sent. */
export const leaveOutUnusableFile = (conversation: Conversation, key: string): void =>
  changeMessages(conversation, (messages) =>
    messages.map((message) => {
      if (message.key !== key) return message;
      const { attachments = [] } = message.outgoing;
      free(attachments.filter(({ id }) => id === message.unusableFile));
      const left = attachments.filter(({ id }) => id !== message.unusableFile);
      const outgoing = { ...message.outgoing, attachments: left };
      return { ...message, outgoing, parts: toMessageParts(outgoing), unusableFile: undefined };
    }),
  );

/** Its owner has deleted the conversation: what was written for it is pointless. */
export function forgetUnsent(conversation: Conversation): void {
  const key = conversationKey(conversation);
  for (const message of getPendingMessages(conversation)) removePendingMessage(conversation, message.key);
  for (const kind of ['files', 'recordings'] as const) {
    free(unsent.get()[kind][key]);
    changeChosenFiles(key, () => [], kind);
  }
  keepMessageDraft(key);
}

const sentKeys = new Map<string, string>();

/** Says which message on its way a stored one was. */
export const keepMessageKey = (message: ChatMessage, key: string): unknown => sentKeys.set(message.id, key);

/** The React key of a message: it keeps its place on the screen when it turns from pending into stored. */
export const messageKey = (message: ChatMessage | PendingMessage): string =>
  'key' in message ? message.key : (sentKeys.get(message.id) ?? message.id);
