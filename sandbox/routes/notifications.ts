/*
 * Keeps a notification inbox for each tenant and lets clients page through it, mark entries and
 * change settings. Each route that needs the inbox gets it from `inboxOf`, which creates it on
 * first use, and then changes that object directly. Timestamps carry the state: `seenAt` divides
 * old from new entries, `readAt` marks a single one as read, and `nextMoment` hands out times that
 * keep changes in order. They are ISO strings in UTC, so comparing them as text compares the
 * times.
 */
import { randomUUID } from 'node:crypto';
import { readRecord, refuse, router, type SandboxContext, signedIn } from '../state';
import { createInbox, type Inbox, type InboxEntry, type Texts } from '../tenant/inbox';

/** The inbox behind the bell, its receipts and its settings. */
export const notifications = router();

const PAGE_LENGTH = 15;
const ORDERS = { created: 'createdAt', updated: 'updatedAt' } as const;
const SETTINGS = 'application/vnd.corvantel.notifications.usersettings.v1+json';

function inboxOf(c: SandboxContext): Inbox {
  const { tenant } = c.get('visit');
  // Created once and then kept with the tenant. Creating it for each request would lose receipts,
  // settings and added entries.
  tenant.inbox ??= createInbox(tenant.posts, tenant.comments);
  return tenant.inbox;
}

notifications.get('/api/notifications/inbox', (c) => {
  const inbox = inboxOf(c);
  const time = ORDERS[(c.req.query('orderBy') ?? 'created') as keyof typeof ORDERS];
  const limit = Number(c.req.query('limit') ?? PAGE_LENGTH);
  // Written as `!(limit > 0)` so that NaN is refused too; `limit <= 0` would let it through. An
  // unknown `orderBy` finds no field name and is refused here as well.
  if (!time || !(limit > 0)) return refuse(c, 400, 'InvalidParameterException', 4003);
  const sorted = inbox.entries.toSorted((a, b) => b[time].localeCompare(a[time]));
  // The cursor names the last entry of the page before.
  const start = sorted.findIndex(({ id }) => id === decodeCursor(c.req.query('cursor'))) + 1;
  // A missing, unreadable or outdated cursor matches no entry, so `findIndex` gives -1, the start
  // becomes 0 and the first page is sent.
  const page = sorted.slice(start, start + limit);
  // Set only while entries remain. With 20 entries and a limit of 15, the first reply names the
  // 15th entry; the second starts at 15, and since 30 is past the end it carries no cursor.
  const last = start + limit < sorted.length ? page.at(-1) : undefined;
  return c.json({
    data: page.map((entry) => recordOf(c, entry)),
    unseen: inbox.entries.filter(({ createdAt }) => createdAt > inbox.seenAt).length,
    newestId: newestOf(inbox)?.id,
    ...(last && { cursor: btoa(last.id) }),
  });
});

notifications.post('/api/notifications/inbox/receipts', async (c) => {
  const inbox = inboxOf(c);
  const receipt = await readRecord(c);
  // The receipt must name an entry that exists, because its creation time becomes the new
  // boundary.
  const newest = inbox.entries.find(({ id }) => id === receipt?.newestId);
  if (receipt?.type !== 'seen' || !newest) return refuse(c, 400, 'InvalidParameterException', 4003);
  // The boundary moves forward only, so a late receipt for an older entry doesn't make seen
  // entries count as unseen again.
  if (newest.createdAt > inbox.seenAt) inbox.seenAt = newest.createdAt;
  return c.body(null, 204);
});

notifications.post('/api/notifications/inbox/:id/receipts', async (c) => {
  const inbox = inboxOf(c);
  const entry = inbox.entries.find(({ id }) => id === c.req.param('id'));
  const type = (await readRecord(c))?.type;
  if (!entry) return refuse(c, 404, 'NotFoundException');
  if (type !== 'read' && type !== 'unread') return refuse(c, 400, 'InvalidParameterException', 4003);
  // Marking as unread counts as a change too, so either way the entry moves to the top of a list
  // ordered by `updated`.
  entry.updatedAt = nextMoment(inbox);
  entry.readAt = type === 'read' ? entry.updatedAt : undefined;
  return c.body(null, 204);
});

notifications.post('/api/notifications/events', async (c) => {
  const event = await readRecord(c);
  if (typeof event?.name !== 'string') return refuse(c, 400, 'InvalidParameterException', 4003);
  c.get('visit').tenant.events.push({ path: c.req.path, ...event });
  return c.body(null, 204);
});

notifications.get('/api/notifications/settings', (c) => {
  // The header must equal the media type exactly; a list of types or a wildcard is refused.
  if (c.req.header('Accept') !== SETTINGS) return refuse(c, 400, 'InvalidParameterException', 4003);
  // Wraps each stored flag in an object: `{ a: { b: true } }` becomes `{ a: { channels: { b: {
  // enabled: true } } } }`.
  const types = Object.entries(inboxOf(c).settings).map(([type, channels]) => [
    type,
    { channels: Object.fromEntries(Object.entries(channels).map(([name, enabled]) => [name, { enabled }])) },
  ]);
  return c.json({ types: Object.fromEntries(types) });
});

notifications.put('/api/notifications/settings/types/:type/channels/:channel', async (c) => {
  const channels = inboxOf(c).settings[c.req.param('type')];
  const enabled = (await readRecord(c))?.enabled;
  if (!channels) return refuse(c, 404, 'NotFoundException');
  if (typeof enabled !== 'boolean') return refuse(c, 400, 'InvalidParameterException', 4003);
  // Changes the stored settings object itself, so the next GET reports the new value.
  channels[c.req.param('channel')] = enabled;
  return c.body(null, 204);
});

/**
 * Adds a notification to the inbox of this browser's company. The body may give `caption`, `text`, `source` and
 * `link`; `entries` empties the inbox first when it is 0.
 */
notifications.post('/sandbox/notify', async (c) => {
  const inbox = inboxOf(c);
  const { caption, text, source, link, entries } = (await readRecord(c)) ?? {};
  if (entries === 0) {
    // Empties the array in place and ends the request: a body with `entries` 0 adds no
    // notification, even when it has a caption.
    inbox.entries.length = 0;
    return c.body(null, 204);
  }
  // Uses the one given text for English and German alike. Anything but a string leaves the field
  // out.
  const both = (value: unknown): Texts | undefined =>
    typeof value === 'string' ? [value, value] : undefined;
  const createdAt = nextMoment(inbox);
  const entry: InboxEntry = {
    id: randomUUID().replaceAll('-', '').slice(0, 24),
    createdAt,
    updatedAt: createdAt,
    caption: both(caption),
    text: both(text),
    source: both(source),
    link: typeof link === 'string' ? link : undefined,
  };
  inbox.entries.unshift(entry);
  return c.json({ id: entry.id }, 201);
});

/** Texts come in the language of the person, each under its locale. */
function recordOf(c: SandboxContext, entry: InboxEntry) {
  const { id, createdAt, updatedAt, readAt, caption, text, source, icon, image, authorId, link } = entry;
  // Locales other than `de_DE` read English. The pair holds English at index 0 and German at index
  // 1.
  const locale = signedIn(c)?.config.locale === 'de_DE' ? 'de_DE' : 'en_US';
  const localized = (texts?: Texts) => texts && { [locale]: texts[locale === 'de_DE' ? 1 : 0] };
  return {
    id,
    createdAt,
    updatedAt,
    readAt,
    content: {
      caption: localized(caption),
      text: localized(text),
      source: localized(source),
      icon: icon && { [locale]: icon },
      image: image && { [locale]: image },
      author: authorId && { type: 'user', id: authorId },
      link,
    },
  };
}

/**
 * Sorts by creation, since a receipt changes `updatedAt` but doesn't make an entry newer. An empty
 * inbox gives undefined, and the JSON reply then has no `newestId`.
 */
const newestOf = ({ entries }: Inbox) =>
  entries.toSorted((a, b) => b.createdAt.localeCompare(a.createdAt))[0];

/** No two changes share a moment. */
function nextMoment({ entries }: Inbox): string {
  // The 0 keeps `Math.max` from giving -Infinity for an empty inbox. If the clock still shows the
  // latest stored millisecond, say 1000, the result is 1001.
  const latest = Math.max(0, ...entries.map(({ updatedAt }) => Date.parse(updatedAt)));
  return new Date(Math.max(Date.now(), latest + 1)).toISOString();
}

function decodeCursor(cursor?: string): string | undefined {
  try {
    // `atob` throws on text that is not Base64. The catch turns that into undefined, which the
    // inbox route treats like no cursor.
    return cursor && atob(cursor);
  } catch {
    return undefined;
  }
}
