/*
 * Serves the tenant's groups as sorted and paged lists, one by one and as search hits, and lets
 * people join or leave. Both list routes check who is signed in and then share one function that
 * filters, sorts and pages. Membership is kept on the person, in `groupIDs`, so joining or leaving
 * changes the person and never the group.
 */
import { readRecord, refuse, router, type SandboxContext, signedIn } from '../state';
import { type Group, groupRecord } from '../tenant/groups';
import type { Person } from '../tenant/people';

/** The groups that people may join and leave by themselves. */
export const groups = router();

const PAGE_LENGTH = 10;

/**
 * Each order takes the person first, because names sort by the title that this person sees. Dates
 * compare as text with `b` first, which puts the latest on top.
 */
const ORDERS: Record<string, (person: Person) => (a: Group, b: Group) => number> = {
  name_ASC: (person) => (a, b) => titleFor(person, a).localeCompare(titleFor(person, b)),
  created_DESC: () => (a, b) => b.created.localeCompare(a.created),
  updated_DESC: () => (a, b) => b.updated.localeCompare(a.updated),
};

const titleFor = ({ config }: Person, group: Group): string =>
  group.config.localization[config.locale]?.title ?? group.name;

groups.get('/api/groups', (c) => {
  const person = signedIn(c);
  return person ? list(c, person) : refuse(c, 403, 'ForbiddenException');
});

/** Those that the person manages. */
groups.get('/api/branch/groups', (c) => {
  const person = signedIn(c);
  if (!person?.rights.includes('ACCESS_ADMIN')) return refuse(c, 403, 'ForbiddenException');
  return list(c, person);
});

function list(c: SandboxContext, person: Person) {
  const { query = '', sort, limit, offset } = c.req.query();
  // Titles in every language are searched, not only the reader's. An empty query matches every
  // group that has at least one localized title.
  const found = c
    .get('visit')
    .tenant.groups.filter(({ config }) =>
      Object.values(config.localization).some(({ title }) =>
        title.toLowerCase().includes(query.toLowerCase()),
      ),
    );
  const order = ORDERS[sort ?? ''];
  const start = Number(offset) || 0;
  // `toSorted` copies, so the tenant's own order survives; an unknown sort keeps that order. A
  // missing or zero limit runs to the end. With 25 found, offset 20 and limit 10, five groups come
  // back and `limit` says 5.
  const data = (order ? found.toSorted(order(person)) : found)
    .slice(start, start + (Number(limit) || found.length))
    .map((group) => groupRecord(group, person));
  return c.json({ data, total: found.length, offset: start, limit: data.length });
}

groups.get('/api/groups/:id', (c) => {
  const person = signedIn(c);
  const group = c.get('visit').tenant.groups.find(({ id }) => id === c.req.param('id'));
  if (!group) return refuse(c, 404, 'NotFoundException');
  if (!person || group.kind === 'secret') return refuse(c, 403, 'ForbiddenException', 40308);
  return c.json(groupRecord(group, person));
});

/** The groups that those who write may limit a widget to, a few at a time. */
groups.post('/api/search', async (c, next) => {
  const request = await readRecord(c);
  // `String` joins an array with commas, so the name is found whether `types` is a list or a
  // single text. Other searches pass on to a later handler of the same path.
  if (!String(request?.types).includes('adminUserGroup')) return next();
  const person = signedIn(c);
  const term = String(request?.q ?? '').toLowerCase();
  const start = Number(request?.cursor) || 0;
  const end = start + PAGE_LENGTH;
  // Without the right the filter lets nothing through, so the answer is an empty list and not a
  // refusal.
  const found = c
    .get('visit')
    .tenant.groups.filter(({ kind }) => kind !== 'secret' && person?.rights.includes('ACCESS_ADMIN'))
    .map((group) => ({
      id: group.id,
      type: 'adminUserGroup',
      title: person ? titleFor(person, group) : group.name,
    }))
    .filter(({ title }) => title.toLowerCase().includes(term));
  // With 23 hits and start 10, `end` is 20 and the cursor "20"; the next page ends at 30 and has
  // none.
  const cursor = end < found.length ? String(end) : undefined;
  return c.json({ entries: found.slice(start, end), total: found.length, cursor, request });
});

groups.post('/api/groups/:id/users/:userId', (c) => change(c, true));
groups.delete('/api/groups/:id/users/:userId', (c) => change(c, false));

function change(c: SandboxContext, isMember: boolean) {
  const { id, userId } = c.req.param();
  const person = signedIn(c);
  const group = c.get('visit').tenant.groups.find((candidate) => candidate.id === id);
  if (!group) return refuse(c, 404, 'NotFoundException');
  if (!person || group.kind !== 'open' || (userId !== 'me' && userId !== person.id))
    return refuse(c, 403, 'ForbiddenException');
  // Taking the id out first makes repeats harmless: joining twice leaves one entry, and leaving
  // without being a member changes nothing.
  person.groupIDs = person.groupIDs.filter((other) => other !== id);
  if (isMember) person.groupIDs.push(group.id);
  return c.json({});
}
