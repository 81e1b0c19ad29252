import { userRecord } from '../session-record';
import { router, type SandboxContext } from '../state';

/** Who may read a post or a channel, and can therefore be mentioned there. */
export const accessors = router();

const LIST_LENGTH = 20;

/** The best match first: names that begin with what was typed. */
function find(c: SandboxContext) {
  const { tenant } = c.get('visit');
  const query = (c.req.query('query') ?? '').toLowerCase();
  const found = tenant.people.flatMap((person) => {
    const name = ` ${person.firstName} ${person.lastName}`.toLowerCase();
    const position = name.indexOf(` ${query}`);
    return position < 0 || person.status !== 'activated' ? [] : [{ person, position }];
  });
  found.sort((a, b) => a.position - b.position);
  const data = found.slice(0, LIST_LENGTH).map(({ person }) => userRecord(tenant, person));
  return c.json({ data, total: found.length });
}

accessors.get('/api/articles/:id/accessors', find);
accessors.get('/api/installations/:id/accessors', (c, next) =>
  c.req.query('query') === undefined ? next() : find(c),
);
