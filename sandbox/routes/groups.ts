import { readRecord, refuse, router, type SandboxContext, signedIn } from '../state';
import { groupRecord } from '../tenant/groups';

/** The groups that people may join and leave by themselves. */
export const groups = router();

const PAGE_LENGTH = 10;

groups.get('/api/groups', (c) => {
  const person = signedIn(c);
  if (!person) return refuse(c, 403, 'ForbiddenException');
  const term = c.req.query('query')?.toLowerCase() ?? '';
  const data = c
    .get('visit')
    .tenant.groups.filter(({ config }) =>
      Object.values(config.localization).some(({ title }) => title.toLowerCase().includes(term)),
    )
    .map((group) => groupRecord(group, person));
  return c.json({ data, total: data.length, offset: 0, limit: data.length });
});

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
  if (!String(request?.types).includes('adminUserGroup')) return next();
  const person = signedIn(c);
  const term = String(request?.q ?? '').toLowerCase();
  const start = Number(request?.cursor) || 0;
  const end = start + PAGE_LENGTH;
  const found = c
    .get('visit')
    .tenant.groups.filter(({ kind }) => kind !== 'secret' && person?.rights.includes('ACCESS_ADMIN'))
    .map(({ id, config }) => {
      const { en_US, de_DE } = config.localization;
      const title = (person?.config.locale === 'de_DE' ? de_DE : en_US)?.title ?? '';
      return { id, type: 'adminUserGroup', title };
    })
    .filter(({ title }) => title.toLowerCase().includes(term));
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
  person.groupIDs = person.groupIDs.filter((other) => other !== id);
  if (isMember) person.groupIDs.push(group.id);
  return c.json({});
}
