/*
 * Answers for connected HR and ticketing accounts from the tenant's own data. One loop registers a
 * list route and a detail route for each kind of row, and all of them pass through the same
 * account check first, so their handlers only run for an account that is neither unknown, broken
 * nor waiting to be linked again.
 */
import type { MiddlewareHandler } from 'hono';
import { refuse, router, type SandboxContext, signedIn } from '../state';
import { personWithRole } from '../tenant/people';

/** HR and ticketing systems that the company is connected to, behind one service. */
export const hr = router();

const PROJECTS: Record<string, string[]> = {
  'workshop-board': ['Hall 2', 'Hall 3', 'Test benches'],
  'service-desk': ['Questions', 'Repairs'],
};

const records = (c: SandboxContext) => c.get('visit').tenant.hr;

hr.get('/api/merge-dev/accounts', (c) => c.json({ entries: records(c).accounts }));

/** None of the systems knows the administrator. */
hr.get('/api/merge-dev/accounts/discover', (c) => {
  const isKnown = signedIn(c)?.id !== personWithRole('admin');
  const category = c.req.query('category');
  return c.json({
    entries: records(c).accounts.filter((account) => isKnown && account.category === category),
  });
});

hr.get('/api/merge-dev/:account/ticketing/collections', (c) => {
  const names = PROJECTS[c.req.param('account')];
  if (!names) return refuse(c, 404, 'NotFoundException');
  // The id comes from the name: "Test benches" becomes "test-benches".
  const entries = names.map((name) => ({ id: name.toLowerCase().replaceAll(' ', '-'), name }));
  return c.json({ entries, nextCursor: null });
});

const needsAccount: MiddlewareHandler = async (context, next) => {
  const c = context as SandboxContext;
  const account = records(c).accounts.find(({ accountId }) => accountId === c.req.param('account'));
  if (!account) return refuse(c, 404, 'NotFoundException');
  // An account to be linked again answers 204 without a body, so clients must tell this apart from
  // an empty list.
  if (account.status.name === 'RELINK_NEEDED') return c.body(null, 204);
  if (account.status.name === 'BROKEN') return refuse(c, 500, 'InternalErrorException');
  await next();
};

/**
 * The path and the key in the data differ, as with "time-off" and `absences`. `as const` keeps the
 * keys literal, so that they can index the records.
 */
const LISTS = [
  ['payslips', 'payslips'],
  ['time-off-balance', 'balances'],
  ['time-off', 'absences'],
] as const;

for (const [path, kind] of LISTS) {
  const rowsOf = (c: SandboxContext) => records(c)[kind][c.req.param('account') ?? ''] ?? [];

  hr.get(`/api/merge-dev/:account/${path}`, needsAccount, (c) => {
    const { startedAfter, startedBefore, status, cursor, limit = '50' } = c.req.query();
    const length = Number(limit);
    // Written as a negation so that it also catches NaN: "abc", 0 and 101 are all refused.
    if (!(length > 0 && length <= 100)) return refuse(c, 400, 'BadRequestException');
    // Both bounds are exclusive: a row that starts exactly at `startedAfter` is left out. A start
    // that cannot be parsed gives NaN, fails both comparisons and stays in.
    const rows = rowsOf(c).filter(({ startTime, status: own }) => {
      const start = Date.parse(String(startTime));
      return (
        !(startedAfter && start <= Date.parse(startedAfter)) &&
        !(startedBefore && start >= Date.parse(startedBefore)) &&
        (!status || own === status)
      );
    });
    // With 120 rows and a limit of 50 the cursors are "50" and "100"; the third page would end at
    // 150, so it names no next one.
    const from = Number(cursor || 0);
    const end = from + length;
    return c.json({
      entries: rows.slice(from, end),
      nextCursor: end < rows.length ? String(end) : undefined,
    });
  });

  hr.get(`/api/merge-dev/:account/${path}/:id`, needsAccount, (c) => {
    const row = rowsOf(c).find(({ id }) => id === c.req.param('id'));
    return row ? c.json(row) : refuse(c, 404, 'NotFoundException');
  });
}
