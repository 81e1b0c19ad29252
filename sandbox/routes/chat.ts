/*
 * Answers where the chat is, how to reach a person in it, and what that person has set for
 * themselves. Settings are kept beside the people, not in them, and participantOf fills in the
 * defaults for whoever has saved none.
 */
import { objectId } from '../ids';
import { readRecord, refuse, router, signedIn } from '../state';
import { CHAT_ID, OPTED_OUT } from '../tenant/conversations';
import type { Person } from '../tenant/people';

/** The company's chat, as far as profiles and settings ask for it. */
export const chat = router();

interface Participant {
  optOut: boolean;
  readReceiptsEnabled: boolean;
}

/**
 * Keyed by the person object, not its id: another object for the same person starts again with the
 * defaults.
 */
const participants = new WeakMap<Person, Participant>();
/**
 * The indexes count from 0 and the ids from 1, so index 4 stands for user 5.
 */
const leavers = OPTED_OUT.map((index) => objectId('user', index + 1));
export const participantOf = (person: Person): Participant =>
  participants.get(person) ?? { optOut: leavers.includes(person.id), readReceiptsEnabled: true };

chat.get('/api/plugins/chat/installations', (c) =>
  c.json({ data: [{ id: CHAT_ID, pluginID: 'chat', readReceiptsEnabled: true }], total: 1 }),
);

chat.get(`/api/chat/${CHAT_ID}/participants/user/:userId`, (c) => {
  const person = c.get('visit').tenant.people.find(({ id }) => id === c.req.param('userId'));
  // Whoever has opted out gets the same answer as an unknown person.
  if (!person || participantOf(person).optOut) return refuse(c, 404, 'NotFoundException');
  const entry = c.get('visit').tenant.menu.nodes.find(({ pluginID }) => pluginID === 'chat');
  return c.json({ id: person.id, conversationLink: `/content/chat/${entry?.id}/direct/${person.id}` });
});

chat.get(`/api/chat/${CHAT_ID}/participant-settings/me`, (c) => {
  const person = signedIn(c);
  return person ? c.json(participantOf(person)) : refuse(c, 403, 'ForbiddenException');
});

chat.patch(`/api/chat/${CHAT_ID}/participant-settings/me`, async (c) => {
  const person = signedIn(c);
  const changes = await readRecord(c);
  if (!person) return refuse(c, 403, 'ForbiddenException');
  if (!changes || Object.values(changes).some((value) => typeof value !== 'boolean'))
    return refuse(c, 400, 'InvalidParameterException', 4003);
  // Laid over the present settings, so { optOut: true } alone leaves readReceiptsEnabled as it
  // was.
  const stored = { ...participantOf(person), ...changes };
  participants.set(person, stored);
  return c.json(stored);
});
