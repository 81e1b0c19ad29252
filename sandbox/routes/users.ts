import { userRecord } from '../session-record';
import { readRecord, refuse, router, type SandboxContext, signedIn } from '../state';

/** People and the signed-in person's own settings. */
export const users = router();

const find = (c: SandboxContext) => {
  const id = c.req.param('id');
  return id === 'me' ? signedIn(c) : c.get('visit').tenant.people.find((person) => person.id === id);
};

users.get('/api/users/:id', (c) => {
  const person = find(c);
  return person ? c.json(userRecord(c.get('visit').tenant, person)) : refuse(c, 404, 'NotFoundException');
});

/** Whoever brings a widget of their own may list people, all or by name. By name, whatever order is asked for. */
users.get('/api/users', (c) => {
  const { tenant } = c.get('visit');
  const limit = Number(c.req.query('limit')) || 25;
  const offset = Number(c.req.query('offset')) || 0;
  const words = (c.req.query('query') ?? '').trim().toLowerCase();
  const found = tenant.people.filter(({ firstName, lastName }) =>
    ` ${firstName} ${lastName}`.toLowerCase().includes(` ${words}`),
  );
  const data = found
    .map((person) => userRecord(tenant, person))
    .sort((a, b) => `${a.lastName} ${a.firstName}`.localeCompare(`${b.lastName} ${b.firstName}`))
    .slice(offset, offset + limit);
  return c.json({ data, limit, offset, total: found.length });
});

/** Settings are merged; the reply is the whole configuration, which replaces the client's copy. */
users.post('/api/users/:id/config', async (c) => {
  const person = find(c);
  const changes = await readRecord(c);
  if (!changes) return refuse(c, 400, 'InvalidParameterException', 4003);
  if (!person || person !== signedIn(c)) return refuse(c, 403, 'ForbiddenException');
  Object.assign(person.config, changes);
  return c.json(person.config);
});
