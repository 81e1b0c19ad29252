import { passingTexts } from '@/api/legacy/interruption';
import { ObservableStore, useObservableStore } from '@/core/adapters';
import type { AttachmentHandle, OutgoingMessage } from './actions/sendMessage';
import { keepMessageDraft } from './composer/drafts';
import { findFile, free } from './composer/keptFiles';
import { toMessageParts } from './composer/outgoing';
import type { ChatMessage, Conversation, PendingMessage } from './data/types';
import { conversationKey } from './store';

type ByConversation<Entry> = Readonly<Record<string, readonly Entry[]>>;

interface Unsent {
  /** Messages that the platform has not stored, in the order in which they were sent. */
  messages: ByConversation<PendingMessage>;
  /** Files that were chosen for the next one. */
  files: ByConversation<AttachmentHandle>;
}

/** What was written and has not arrived. It outlives the chat's page and, as the texts in its fields, the session. */
export const unsent = new ObservableStore<Unsent>({ messages: {}, files: {} });

const PLACE = 'chat-unsent';

function change<Kind extends keyof Unsent, Entry extends Unsent[Kind][string][number]>(
  kind: Kind,
  key: string,
  changed: (known: readonly Entry[]) => readonly Entry[],
): void {
  const state = unsent.get();
  const known = state[kind] as ByConversation<Entry>;
  const next = { ...state, [kind]: { ...known, [key]: changed(known[key] ?? []) } };
  unsent.set(next);
  // Of the files only their names: `keptFiles` has what is in them.
  const toText = (name: string, value: unknown) =>
    name === 'file' ? ((value as AttachmentHandle['file']).fileName() ?? '') : value;
  keepMessageDraft(PLACE, JSON.stringify(next, toText));
}

let isRestored = false;

/** Brings back what a page that was loaded anew has left. Whoever wrote it decides whether it is sent again. */
export async function restoreUnsent(): Promise<void> {
  if (isRestored) return;
  isRestored = true;
  const text = passingTexts.get()[PLACE];
  if (!text) return;
  const { messages, files } = JSON.parse(text) as Unsent;
  const restore = (attachments: readonly AttachmentHandle[] = []) => Promise.all(attachments.map(findFile));
  for (const [key, chosen] of Object.entries(files)) {
    const restored = await restore(chosen);
    changeChosenFiles(key, (known) => [...restored, ...known]);
  }
  for (const [key, lost] of Object.entries(messages)) {
    const restored: PendingMessage[] = [];
    for (const message of lost) {
      const outgoing = { ...message.outgoing, attachments: await restore(message.outgoing.attachments) };
      const mayHaveArrived = message.mayHaveArrived || message.status === 'pending';
      const parts = toMessageParts(outgoing);
      restored.push({ ...message, outgoing, parts, mayHaveArrived, status: 'rejected' });
    }
    change('messages', key, (known) => [...restored, ...known]);
  }
}

const NO_FILES: readonly AttachmentHandle[] = [];

export const useChosenFiles = (key: string): readonly AttachmentHandle[] =>
  useObservableStore(unsent)[0].files[key] ?? NO_FILES;

export const changeChosenFiles = (
  key: string,
  changed: (known: readonly AttachmentHandle[]) => readonly AttachmentHandle[],
): void => change('files', key, changed);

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

/** Shows a message at once; `key` is a fresh one for each send. */
export function addPendingMessage(
  senderId: string,
  conversation: Conversation,
  key: string,
  outgoing: OutgoingMessage,
): PendingMessage {
  const now = new Date().toISOString();
  const message: PendingMessage = {
    id: `pending-${key}`,
    key,
    status: 'pending',
    conversationID: conversation.id,
    senderID: senderId,
    sender: { id: senderId, entityType: 'user', avatar: {} },
    parts: toMessageParts(outgoing),
    outgoing,
    created: now,
    updated: now,
    entityType: 'message',
  };
  change('messages', conversationKey(conversation), (messages) => [...messages, message]);
  return message;
}

/** The platform has stored the message, and the lists have it; or its writer has given it up. */
export function removePendingMessage(conversation: Conversation, key: string): void {
  change('messages', conversationKey(conversation), (messages) => {
    free(messages.find((message) => message.key === key)?.outgoing.attachments);
    return messages.filter((message) => message.key !== key);
  });
}

export const changePendingMessage = (
  conversation: Conversation,
  key: string,
  fields: Pick<PendingMessage, 'status' | 'mayHaveArrived'>,
): void =>
  change('messages', conversationKey(conversation), (messages) =>
    messages.map((message) => (message.key === key ? { ...message, ...fields } : message)),
  );

const sentKeys = new Map<string, string>();

/** Says which message on its way a stored one was. */
export const keepMessageKey = (message: ChatMessage, key: string): unknown => sentKeys.set(message.id, key);

/** The React key of a message: it keeps its place on the screen when it turns from pending into stored. */
export const messageKey = (message: ChatMessage | PendingMessage): string =>
  'key' in message ? message.key : (sentKeys.get(message.id) ?? message.id);
