/*
 * Answers the chat's HTTP requests from the conversations kept in the tenant of the current
 * session, so that each change shows in later requests. Routes for one conversation go through
 * `within`, which finds it and checks membership before the handler runs; `asAdmin` and
 * `withMessage` add a further check to that. New messages take the path through `write`: read the
 * parts, store the message, count it as unread, push it to the members and give a colleague the
 * chance to answer. Edits, deletions and reactions are pushed to the members too. One more route
 * breaks, slows or mends the line by filling the session's list of faults.
 */
import type { Context } from 'hono';
import { answerAsColleague } from '../chat/colleagues';
import {
  chatUser,
  conversationRecord,
  countReactions,
  groupRecord,
  messageRecord,
  rightsOf,
  userRecord,
} from '../chat/records';
import { cutSockets, push } from '../chat/sockets';
import {
  addConversation,
  conversationsOf,
  createMessage,
  membersOf,
  reactionId,
  type StoredConversation,
  type StoredMessage,
  stateOf,
} from '../chat/state';
import { readRecord, refuse, router, type SandboxContext, signedIn } from '../state';
import type { Tenant } from '../tenant';
import { CHAT_ID } from '../tenant/conversations';
import { participantOf } from './chat';
import { uploadedFile } from './uploads';

/** The company's chat: who talks to whom, and what they say. */
export const conversations = router();

const INSTALLATION = `/api/installations/${CHAT_ID}`;
/**
 * Also taken when a limit is zero or not a number, because the handlers fall back with `||`.
 */
const PAGE_LENGTH = 20;

conversations.get(INSTALLATION, (c) =>
  c.json({
    id: CHAT_ID,
    entityType: 'installation',
    pluginID: 'chat',
    rights: ['CONTRIBUTE'],
    canEditMessages: true,
    canDeleteMessages: true,
    config: { localization: { en_US: { title: 'Chat' }, de_DE: { title: 'Chat' } } },
  }),
);

// Pages by time: passing the `changed` time of the last row as `before` brings the rows that
// follow it. The total counts only what lies before that time, so 45 conversations with different
// times are reported as 45, then 25, then 5. A `before` that is no date becomes NaN, with which no
// comparison holds, and the page is empty.
conversations.get(`${INSTALLATION}/conversations`, (c) => {
  const { tenant, me } = here(c);
  const { archived, before } = c.req.query();
  const found = conversationsOf(tenant)
    .filter((conversation) => membersOf(tenant, conversation).includes(me))
    .filter((conversation) => stateOf(conversation, me).archived === (archived === 'true'))
    .filter(({ changed }) => !before || changed < Date.parse(before))
    .sort((a, b) => b.changed - a.changed);
  const page = found.slice(0, Number(c.req.query('limit')) || PAGE_LENGTH);
  return c.json({
    data: page.map((conversation) => conversationRecord(tenant, conversation, me)),
    total: found.length,
  });
});

// Creates a group only when each ID is known. With one person and one unknown ID, 2 > 1 holds and
// the whole request is refused, so nobody is dropped silently. An ID given twice counts on both
// sides and passes.
conversations.post(`${INSTALLATION}/conversations`, async (c) => {
  const { tenant, me } = here(c);
  const body = await readRecord(c);
  const ids = Array.isArray(body?.participantIDs) ? body.participantIDs.map(String) : [];
  const people = ids.filter((id) => tenant.people.some((person) => person.id === id));
  const userGroups = ids.filter((id) => tenant.groups.some((group) => group.id === id));
  if (
    body?.type !== 'group' ||
    people.length + userGroups.length === 0 ||
    ids.length > people.length + userGroups.length
  )
    return refuse(c, 400, 'InvalidParameterException', 4003);
  // The founder joins and leads the group without being listed; the Set keeps people single if
  // they are.
  const members = { type: 'group' as const, people: [...new Set([me, ...people])], userGroups, admins: [me] };
  const conversation = addConversation(tenant, members);
  return c.json(conversationRecord(tenant, conversation, me));
});

/** Whom one can write to, by their last names. */
conversations.get(`${INSTALLATION}/conversations/new/participants`, (c) => {
  const { tenant } = here(c);
  const { type, query = '' } = c.req.query();
  const offset = Number(c.req.query('offset')) || 0;
  const limit = Number(c.req.query('limit')) || PAGE_LENGTH;
  const isWanted = (name: string) => name.toLowerCase().includes(query.toLowerCase());
  // Any type but "groups" lists people. Filtering first makes a new array, so the sort leaves the
  // tenant's own order alone.
  const found =
    type === 'groups'
      ? tenant.groups
          .filter(({ kind, name }) => kind !== 'secret' && isWanted(name))
          .map((group) => groupRecord(tenant, group))
      : tenant.people
          .filter(({ firstName, lastName }) => isWanted([firstName, lastName].filter(Boolean).join(' ')))
          .sort((a, b) => (a.lastName ?? '').localeCompare(b.lastName ?? ''))
          .map(userRecord);
  return c.json({ data: found.slice(offset, offset + limit), limit, offset, total: found.length });
});

// Only looks: while the two have no direct conversation the reply is 404, and the POST below is
// what creates one.
conversations.get(`${INSTALLATION}/conversations/direct/:userId`, (c) => {
  const { tenant, me } = here(c);
  const conversation = findDirect(tenant, me, c.req.param('userId'));
  return conversation
    ? c.json(conversationRecord(tenant, conversation, me))
    : refuse(c, 404, 'NotFoundException');
});

/** The first message begins the conversation. */
conversations.post(`${INSTALLATION}/conversations/direct/:userId`, async (c) => {
  const { tenant, me } = here(c);
  const partner = c.req.param('userId');
  const user = chatUser(tenant, partner);
  // A record without a status cannot be written to and is treated like an unknown ID. This has to
  // come first, since the next line reads the status.
  if (!user || partner === me || !('status' in user)) return refuse(c, 404, 'NotFoundException', 40408);
  if (user.chatOptOut || user.status !== 'activated') return refuse(c, 403, 'ForbiddenException', 40308);
  const members = { type: 'direct' as const, people: [me, partner], userGroups: [], admins: [] };
  // Passed as a function because `write` calls it only once the message has proved valid; a
  // refused first message thus leaves no empty conversation behind. Later messages find the
  // existing one.
  return write(c, () => findDirect(tenant, me, partner) ?? addConversation(tenant, members));
});

conversations.get('/api/conversations/:id', (c) =>
  within(c, ({ tenant, me, conversation }) => c.json(conversationRecord(tenant, conversation, me))),
);

conversations.delete('/api/conversations/:id', (c) =>
  within(c, ({ tenant, me, conversation }) => {
    if (!rightsOf(conversation, me).includes('DELETE')) return refuse(c, 403, 'ForbiddenException');
    const all = conversationsOf(tenant);
    // `within` has just found the conversation in this list and nothing is awaited in between, so
    // the index cannot be -1, with which splice would remove the last entry.
    all.splice(all.indexOf(conversation), 1);
    return c.body(null, 204);
  }),
);

conversations.get('/api/conversations/:id/messages', (c) =>
  within(c, ({ tenant, me, conversation }) => {
    const { after, before } = c.req.query();
    const limit = Number(c.req.query('limit')) || PAGE_LENGTH;
    const { messages } = conversation;
    const known = after ?? before;
    // Messages are stored oldest first. Without an ID the place is one past the end, so the whole
    // list counts as older; an unknown ID gives -1 and a 404.
    const place = known ? messages.findIndex(({ id }) => id === known) : messages.length;
    if (place < 0) return refuse(c, 404, 'NotFoundException');
    const isInclusive = c.req.query('inclusive') === 'true';
    // "after" reads on in the order of the reply, in which the newest comes first.
    const left = before
      ? messages.slice(isInclusive ? place : place + 1)
      : messages.slice(0, isInclusive ? place + 1 : place);
    // The page is the part of the rest that lies nearest to the known message. With m1 to m5 and a
    // limit of 2, no ID gives m5, m4; "after" m4 leaves m1 to m3 and gives m3, m2; "before" m2
    // leaves m3 to m5 and gives m4, m3. The total is 3 in both of the latter cases, as it counts
    // the rest and not the page.
    const page = before ? left.slice(0, limit) : left.slice(-limit);
    const data = page.toReversed().map((message) => messageRecord(tenant, conversation, message, me));
    return c.json({ data, total: left.length });
  }),
);

conversations.post('/api/conversations/:id/messages', (c) => write(c));

conversations.get('/api/conversations/:id/messages/:messageId', (c) =>
  withMessage(c, ({ tenant, me, conversation, message }) =>
    c.json(messageRecord(tenant, conversation, message, me)),
  ),
);

conversations.put('/api/conversations/:id/messages/:messageId', (c) =>
  withMessage(c, async ({ tenant, me, conversation, message }) => {
    const text = (await readRecord(c))?.text;
    // A message without parts has been deleted, and even its author cannot bring it back by
    // editing.
    if (message.by !== me || message.parts.length === 0) return refuse(c, 403, 'ForbiddenException');
    if (typeof text !== 'string' || !text.trim()) return refuse(c, 400, 'InvalidParameterException', 4003);
    // Only text parts have a `body`. Attachments, voice messages and the reference to an answered
    // message survive the edit, and the new text goes behind them.
    const others = message.parts.filter((part) => !('body' in part));
    message.parts = [...others, { mimeType: 'text/plain', body: text }];
    message.edited = true;
    message.updated = new Date().toISOString();
    announce(tenant, conversation, 'messageUpdate', message);
    return c.json(messageRecord(tenant, conversation, message, me));
  }),
);

conversations.delete('/api/conversations/:id/messages/:messageId', (c) =>
  withMessage(c, ({ tenant, me, conversation, message }) => {
    if (message.by !== me) return refuse(c, 403, 'ForbiddenException');
    // The emptied message stays in the list, so its ID still works as a place to page from and as
    // the target of replies. Members receive it as an update, not as a removal.
    message.parts = [];
    message.reactions = [];
    announce(tenant, conversation, 'messageUpdate', message);
    return c.body(null, 204);
  }),
);

conversations.get('/api/conversations/:id/messages/:messageId/reactors', (c) =>
  withMessage(c, ({ message }) => {
    const wanted = c.req.query('reactionType');
    return c.json({
      reactorIds: message.reactions.filter(({ type }) => type === wanted).map(({ by }) => by),
    });
  }),
);

conversations.post('/api/conversations/:id/messages/:messageId/reactions', (c) =>
  withMessage(c, async ({ tenant, me, conversation, message }) => {
    const type = (await readRecord(c))?.type;
    if (typeof type !== 'string') return refuse(c, 400, 'InvalidParameterException', 4003);
    // One reaction per person and message: whoever wants another one changes the first with PUT,
    // or deletes it.
    if (message.reactions.some(({ by }) => by === me)) return refuse(c, 409, 'ConflictException');
    const reaction = { id: reactionId(), by: me, type, createdAt: new Date().toISOString() };
    message.reactions.push(reaction);
    // The author's state holds the same object as the message, so a later change of its type shows
    // in both. Reacting to one's own message leaves no such trace.
    if (message.by !== me) stateOf(conversation, message.by).lastReceivedReaction = reaction;
    announceReactions(tenant, conversation, message, me);
    return c.json(reaction.id);
  }),
);

conversations.on(['PUT', 'DELETE'], '/api/conversations/:id/messages/:messageId/reactions/:reactionId', (c) =>
  withMessage(c, async ({ tenant, me, conversation, message }) => {
    const reaction = message.reactions.find(({ id }) => id === c.req.param('reactionId'));
    // Covers a missing reaction and somebody else's alike: both look as if there were none.
    if (reaction?.by !== me) return refuse(c, 404, 'NotFoundException');
    if (c.req.method === 'PUT') reaction.type = String((await readRecord(c))?.type);
    else message.reactions.splice(message.reactions.indexOf(reaction), 1);
    announceReactions(tenant, conversation, message, me);
    return c.body(null, 204);
  }),
);

// Changes the asker's own state only, so archiving a conversation does not move it in the lists of
// others. A field that is missing or not a boolean keeps its value.
conversations.put('/api/conversations/:id/status', (c) =>
  within(c, async ({ tenant, me, conversation }) => {
    const { muted, archived } = (await readRecord(c)) ?? {};
    const state = stateOf(conversation, me);
    if (typeof muted === 'boolean') state.muted = muted;
    if (typeof archived === 'boolean') state.archived = archived;
    return c.json(conversationRecord(tenant, conversation, me).status);
  }),
);

conversations.put('/api/conversations/:id/settings', (c) =>
  within(c, async ({ tenant, me, conversation }) => {
    const { title, image } = (await readRecord(c)) ?? {};
    if (!rightsOf(conversation, me).includes('UPDATE')) return refuse(c, 403, 'ForbiddenException');
    if (typeof title === 'string') conversation.title = title;
    if (image && typeof image === 'object') conversation.image = image;
    return c.json(conversationRecord(tenant, conversation, me).meta);
  }),
);

// The rights say what the asker may do to each entry. An admin may remove others and promote or
// demote them, but gets no rights over their own entry; groups can only be removed, since admins
// are single people. IDs that have no chat user are left out of the total too.
conversations.get('/api/conversations/:id/participants', (c) =>
  within(c, ({ tenant, me, conversation }) => {
    const { people, userGroups, admins } = conversation;
    const isAdmin = admins.includes(me);
    const change = (id: string) => (admins.includes(id) ? 'DEMOTE' : 'PROMOTE');
    const data = [
      ...people.flatMap((id) => {
        const user = chatUser(tenant, id);
        return user ? [{ ...user, rights: isAdmin && id !== me ? ['REMOVE', change(id)] : [] }] : [];
      }),
      ...tenant.groups
        .filter(({ id }) => userGroups.includes(id))
        .map((group) => ({ ...groupRecord(tenant, group), rights: isAdmin ? ['REMOVE'] : [] })),
    ];
    return c.json({ data, total: data.length });
  }),
);

// Skips IDs that are unknown or already in, unlike the creation of a group, which refuses them
// when unknown. Sending the same list twice therefore changes nothing.
conversations.put('/api/conversations/:id/participants', (c) =>
  asAdmin(c, async ({ tenant, conversation }) => {
    const ids = ((await readRecord(c))?.participantIDs as string[] | undefined) ?? [];
    const { people, userGroups } = conversation;
    for (const id of ids) {
      if (tenant.people.some((person) => person.id === id) && !people.includes(id)) people.push(id);
      if (tenant.groups.some((group) => group.id === id) && !userGroups.includes(id)) userGroups.push(id);
    }
    return c.json({});
  }),
);

conversations.delete('/api/conversations/:id/participants/:userId', (c) =>
  within(c, ({ me, conversation }) => {
    const id = c.req.param('userId') === 'me' ? me : (c.req.param('userId') ?? '');
    if (id !== me && !conversation.admins.includes(me)) return refuse(c, 403, 'ForbiddenException');
    // The ID may belong to a person or a group, so all lists are filtered. People go first because
    // the new admin is taken from them: when a leaves people a, b, c with a as the only admin, b
    // takes over. If nobody is left, there is no admin either.
    conversation.people = conversation.people.filter((other) => other !== id);
    conversation.userGroups = conversation.userGroups.filter((other) => other !== id);
    conversation.admins = conversation.admins.filter((other) => other !== id);
    // Somebody has to lead the group.
    if (conversation.admins.length === 0) conversation.admins = conversation.people.slice(0, 1);
    return c.body(null, 204);
  }),
);

conversations.on(['POST', 'DELETE'], '/api/conversations/:id/admins/:userId', (c) =>
  asAdmin(c, ({ conversation }) => {
    const id = c.req.param('userId') ?? '';
    if (!conversation.people.includes(id)) return refuse(c, 404, 'NotFoundException');
    // Taking the ID out before adding it keeps it single when somebody is promoted twice.
    conversation.admins = conversation.admins.filter((other) => other !== id);
    if (c.req.method === 'POST') conversation.admins.push(id);
    return c.json({});
  }),
);

conversations.post('/api/conversations/:id/receipts', (c) =>
  within(c, async ({ tenant, me, conversation }) => {
    const body = await readRecord(c);
    if (body?.type !== 'READ' || typeof body.messageId !== 'string')
      return refuse(c, 400, 'InvalidParameterException', 4003);
    // The message ID in the body only has to be a string; `markRead` itself picks the newest
    // message of the others.
    markRead(tenant, conversation, me);
    return c.json({});
  }),
);

conversations.get('/api/conversations/:id/read-receipts', (c) =>
  within(c, ({ conversation }) => {
    if (conversation.type === 'group') return refuse(c, 403, 'ForbiddenException');
    const receipts = conversation.people.map((id) => receiptOf(conversation, id));
    // Whoever has not yet left a receipt has no message ID and is dropped.
    return c.json(receipts.filter(({ messageId }) => messageId));
  }),
);

/** Front ends of other makers. With the flag "disable_chat_migration" the chat is this one. */
conversations.get('/api/branch/microfrontends', (c) => {
  const { origin } = c.get('visit').tenant;
  return c.json({ chat: { frontend: `${origin}/widgets/chat.mjs#halvernChat`, backend: `${origin}/api` } });
});

conversations.get('/widgets/chat.mjs', (c) => {
  c.header('Content-Type', 'text/javascript');
  // The global has the name that follows the "#" in the front end's address above, so the two must
  // change together. Calling the returned function empties the element again.
  return c.body(`window.halvernChat = (element, { basePath, onOpenProfile }) => {
  const text = Object.assign(document.createElement('p'), { textContent: 'Another chat at ' + basePath });
  const button = Object.assign(document.createElement('button'), { type: 'button', textContent: 'My profile' });
  button.onclick = () => onOpenProfile('me');
  text.style.padding = '24px';
  element.replaceChildren(text, button);
  return () => element.replaceChildren();
};`);
});

/**
 * What the line to the chat is like, for the whole company: "cut" drops all requests and sockets, "slow" lets each
 * answer wait, "open" mends it.
 */
conversations.post('/sandbox/line', (c) => {
  const { tenant, faults } = c.get('visit');
  const state = c.req.query('state');
  if (!state || !['cut', 'slow', 'open'].includes(state))
    return c.text('state=cut, slow or open, please', 400);
  // Each state replaces the one before, and "open" needs no more than this. It also removes the
  // faults set through /sandbox/fail. The array is emptied in place, so whoever else holds it sees
  // the change.
  faults.length = 0;
  if (state === 'cut') {
    // Patterns are matched against "METHOD /path", so the leading space ties this one to the start
    // of the path. "GET /api/x" is caught while "POST /sandbox/line" gets through, without which
    // the line could not be mended.
    faults.push({ request: ' /(api|upload|ws)/' });
    // The fault concerns new requests only; sockets that are already open have to be closed
    // separately.
    cutSockets(tenant);
  }
  if (state === 'slow') faults.push({ request: ' /(api|upload)/', delay: 2000 });
  return c.body(null, 204);
});

type Reply = Response | Promise<Response>;

interface Place {
  tenant: Tenant;
  /** Who asks. */
  me: string;
}

interface Room extends Place {
  conversation: StoredConversation;
}

function here(c: Context): Place {
  const { tenant, personId } = (c as SandboxContext).get('visit');
  // Signed-out visitors get an empty ID, so handlers that use `here` without `within` do not learn
  // from it whether somebody is signed in.
  return { tenant, me: personId ?? '' };
}

/** Nobody learns of conversations that they do not belong to. */
function within(c: SandboxContext, answer: (room: Room) => Reply): Reply {
  const { tenant, me } = here(c);
  const conversation = conversationsOf(tenant).find(({ id }) => id === c.req.param('id'));
  // As a constant, this condition also tells the compiler that `conversation` is defined in the
  // line below.
  const isMember = signedIn(c) && conversation && membersOf(tenant, conversation).includes(me);
  return isMember ? answer({ tenant, me, conversation }) : refuse(c, 404, 'NotFoundException');
}

/**
 * Outsiders already get a 404 from `within`; the 403 is for members who do not lead the
 * conversation.
 */
const asAdmin = (c: SandboxContext, answer: (room: Room) => Reply): Reply =>
  within(c, (room) =>
    room.conversation.admins.includes(room.me) ? answer(room) : refuse(c, 403, 'ForbiddenException'),
  );

/**
 * Searches this conversation only, so the ID of a message from another one is answered with 404
 * even if the asker belongs to both.
 */
const withMessage = (c: SandboxContext, answer: (room: Room & { message: StoredMessage }) => Reply): Reply =>
  within(c, (room) => {
    const message = room.conversation.messages.find(({ id }) => id === c.req.param('messageId'));
    return message ? answer({ ...room, message }) : refuse(c, 404, 'NotFoundException');
  });

/**
 * The type has to be compared as well, since a group may hold the same two people. Who began the
 * conversation makes no difference.
 */
const findDirect = (tenant: Tenant, me: string, partner: string): StoredConversation | undefined =>
  conversationsOf(tenant).find(
    ({ type, people }) => type === 'direct' && people.includes(me) && people.includes(partner),
  );

/**
 * Stores a message in the conversation that `find` supplies or, without it, in the one named by
 * the path. Only the second way needs the membership check in `within`, because `find` returns a
 * conversation that includes the asker.
 */
async function write(c: SandboxContext, find?: () => StoredConversation): Promise<Response> {
  const parts = readParts(await readRecord(c));
  if (!parts) return refuse(c, 400, 'InvalidParameterException', 4003);
  const store = ({ tenant, me, conversation }: Room) => {
    const message = createMessage(me, parts);
    deliver(tenant, conversation, message);
    // Runs after the delivery, so the message is already in the conversation. The two functions
    // are handed over so that the colleague's side can store, announce and read in the same way as
    // a request does.
    answerAsColleague(tenant, conversation, me, { deliver, markRead });
    return c.json(messageRecord(tenant, conversation, message, me));
  };
  return find ? store({ ...here(c), conversation: find() }) : within(c, store);
}

/** The parts of a message, or nothing when it holds none or names files that are not there. */
function readParts(body?: Record<string, unknown>): object[] | undefined {
  const { message, attachmentIds = [], replyingToMessageId, voiceMessageId } = body ?? {};
  const files = (attachmentIds as string[]).map(uploadedFile);
  const voice = voiceMessageId ? uploadedFile(String(voiceMessageId)) : undefined;
  // A single missing file refuses the whole message, so nothing is sent with half of its
  // attachments.
  if (files.some((file) => !file) || (voiceMessageId && !voice)) return undefined;
  const parts = [
    ...(replyingToMessageId ? [{ type: 'REPLYING_TO_MESSAGE_ID', id: replyingToMessageId }] : []),
    ...(voice
      ? [
          {
            type: 'VOICE_MESSAGE',
            voiceMessage: { mediumId: voice.id, url: voice.resourceInfo.url, size: voice.resourceInfo.bytes },
          },
        ]
      : []),
    ...(typeof message === 'string' && message ? [{ mimeType: 'text/plain', body: message }] : []),
    ...files.flatMap((file) => {
      // Cannot happen after the check above, but the compiler does not know that.
      if (!file) return [];
      const { fileName, resourceInfo, transformations } = file;
      // If there is an MP4 version, the attachment points to it, while `mimeType` remains that of
      // the uploaded file.
      const { t_mp4, t_preview } = transformations;
      return {
        mimeType: resourceInfo.mimeType,
        attachment: {
          name: fileName,
          resourceInfo: t_mp4?.resourceInfo ?? resourceInfo,
          ...(t_preview && { preview: { url: t_preview.resourceInfo.url } }),
        },
      };
    }),
  ];
  // A reference to another message is no content by itself: alone it gives 1 > 1 and is refused,
  // with a text 2 > 1 passes. Without a reference, one part is enough.
  return parts.length > (replyingToMessageId ? 1 : 0) ? parts : undefined;
}

function deliver(tenant: Tenant, conversation: StoredConversation, message: StoredMessage): void {
  conversation.messages.push(message);
  // Moves the conversation to the top of the list, which is sorted by this time.
  conversation.changed = Date.parse(message.created);
  for (const id of membersOf(tenant, conversation)) {
    const state = stateOf(conversation, id);
    // Writing counts as having read everything. For the others the oldest unread message stays
    // while the count grows: after m7 and m8 the state is oldest m7, count 2.
    if (id === message.by) state.unread = null;
    else state.unread = { oldest: state.unread?.oldest ?? message.id, count: (state.unread?.count ?? 0) + 1 };
  }
  announce(tenant, conversation, 'message', message);
}

function markRead(tenant: Tenant, conversation: StoredConversation, reader: string): void {
  const state = stateOf(conversation, reader);
  state.unread = null;
  const person = tenant.people.find(({ id }) => id === reader);
  // Clearing the unread count is private and happens in any case. People who have switched
  // receipts off stop here, and their last receipt stays as it was.
  if (!person || !participantOf(person).readReceiptsEnabled) return;
  // One's own messages do not count: if A wrote m1 and m3 and B wrote m2, A's receipt names m2 and
  // B's names m3. It stays undefined when nobody else has written.
  state.read = conversation.messages.findLast(({ by }) => by !== reader)?.id;
  if (conversation.type === 'direct') {
    push(tenant, conversation.people, 'readReceipt', () => receiptOf(conversation, reader));
  }
}

const receiptOf = (conversation: StoredConversation, participantId: string) => ({
  conversationId: conversation.id,
  participantId,
  messageId: stateOf(conversation, participantId).read,
});

/**
 * Builds the record anew for each member, because it depends on who is looking.
 */
const announce = (
  tenant: Tenant,
  conversation: StoredConversation,
  type: string,
  message: StoredMessage,
): void =>
  push(tenant, membersOf(tenant, conversation), type, (viewer) =>
    messageRecord(tenant, conversation, message, viewer),
  );

/**
 * Sends the same content to everybody: full counts rather than the difference, and whose reaction
 * has changed.
 */
const announceReactions = (
  tenant: Tenant,
  conversation: StoredConversation,
  message: StoredMessage,
  reactorId: string,
): void =>
  push(tenant, membersOf(tenant, conversation), 'reactionsUpdate', () => ({
    messageId: message.id,
    conversationId: conversation.id,
    reactorId,
    reactionCounts: countReactions(message),
  }));
