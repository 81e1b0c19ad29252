import { settle } from '@/api/sent';
import type { ChatApi } from '../data/ChatApi';
import { PAGE_SIZE } from '../data/pages';
import type { ChatMessage, Conversation, PendingMessage } from '../data/types';
import { isNewConversation } from '../format/conversations';
import { getIdTimestamp, getMessageText, isAttachmentPart } from '../format/messages';
import { changePendingMessage, findPendingMessage, getPendingMessages, keepMessageKey } from '../unsent';

/** What was sent into a dead spot may have been stored all the same: nobody shall get it twice. */
export async function findArrived(
  chatApi: ChatApi,
  conversation: Conversation,
  key: string,
): Promise<ChatMessage | undefined> {
  const lost = findPendingMessage(conversation, key);
  return lost && findAmong(lost, () => fetchNewest(chatApi, conversation, lost.sent?.after));
}

/** The stored message that an unsent one has become. */
export async function findAmong(
  lost: PendingMessage,
  /** The newest first. */
  fetchStored: () => Promise<ChatMessage[]>,
): Promise<ChatMessage | undefined> {
  const { sent, senderID } = lost;
  if (!sent) return undefined;
  const { after, others = [] } = sent;
  // A log that is only partly loaded may not go back to the message before it.
  const isNewer = (id: string) => !after || getIdTimestamp(id) >= getIdTimestamp(after);
  const content = contentOf(lost);
  const fate = await settle([{ ...sent, content }], content, {
    fetchNewest: fetchStored,
    isOwn: (stored) => stored.senderID === senderID && isNewer(stored.id) && !others.includes(stored.id),
    isSame,
  });
  return fate.state === 'missing' ? undefined : fate.record;
}

/** Says which message on its way a stored one was. After a reload nobody would know that it was no equal one. */
export function keepAnswer(conversation: Conversation, message: ChatMessage, key: string): void {
  keepMessageKey(message, key);
  for (const other of getPendingMessages(conversation)) {
    const { sent } = other;
    if (other.key === key || !sent || !isSame(message, contentOf(other))) continue;
    const others = [...(sent.others ?? []), message.id];
    changePendingMessage(conversation, other.key, { sent: { ...sent, others } });
  }
}

async function fetchNewest(
  chatApi: ChatApi,
  { id, partner }: Conversation,
  before?: string,
): Promise<ChatMessage[]> {
  const page = { limit: PAGE_SIZE, inclusive: true };
  if (before) return (await chatApi.getMessages(id, { before, ...page })).data ?? [];
  const isDraft = isNewConversation({ id }) && partner;
  const current = await (isDraft ? chatApi.getDirectConversation(partner.id) : chatApi.getConversation(id));
  const after = current?.lastMessage?.id;
  return after ? ((await chatApi.getMessages(current.id, { after, ...page })).data ?? []) : [];
}

/** What tells a message from others of the same person. */
const contentOf = (message: ChatMessage) => ({
  text: getMessageText(message),
  /** Their names; not every file has one. */
  files: message.parts?.filter(isAttachmentPart).map(({ attachment }) => attachment.name ?? '') ?? [],
  /** With what it answers, and what was said. */
  partCount: message.parts?.length ?? 0,
});

/** Pictures mostly come without a text. */
export function isSame(message: ChatMessage, sent: ReturnType<typeof contentOf>): boolean {
  const { text, files, partCount } = contentOf(message);
  const isSameFile = (name: string, index: number) =>
    !name || !sent.files[index] || name === sent.files[index];
  return (
    text === sent.text &&
    partCount === sent.partCount &&
    files.length === sent.files.length &&
    files.every(isSameFile)
  );
}
