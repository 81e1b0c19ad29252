/*
 * Lets the other person of a direct conversation react to a message: it is marked as read after
 * 1.5 seconds, and a prepared answer is delivered after 3.5. Both deeds are left to the functions
 * that the caller hands in.
 */
import type { Tenant } from '../tenant';
import { ANSWERS } from '../tenant/conversations';
import { isPresent } from './sockets';
import { createMessage, type StoredConversation, type StoredMessage } from './state';

const READING = 1500;
const WRITING = 3500;

interface Deeds {
  deliver(tenant: Tenant, conversation: StoredConversation, message: StoredMessage): void;
  markRead(tenant: Tenant, conversation: StoredConversation, reader: string): void;
}

/** Some colleagues read and answer by themselves, unless somebody has signed in as them. */
export function answerAsColleague(
  tenant: Tenant,
  conversation: StoredConversation,
  writer: string,
  { deliver, markRead }: Deeds,
): void {
  const partner = conversation.people.find((id) => id !== writer) ?? '';
  const answers = ANSWERS[tenant.people.findIndex(({ id }) => id === partner)];
  if (conversation.type !== 'direct' || !answers || isPresent(tenant, partner)) return;
  // Chosen now, by the length of the conversation: with 7 messages and 3 answers, 7 % 3 = 1 picks
  // the second.
  const text = answers[conversation.messages.length % answers.length];
  // Without `unref` a waiting answer would keep the process alive.
  setTimeout(() => markRead(tenant, conversation, partner), READING).unref();
  setTimeout(() => {
    deliver(tenant, conversation, createMessage(partner, [{ mimeType: 'text/plain', body: text }]));
  }, WRITING).unref();
}
