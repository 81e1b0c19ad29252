import { refuse, router } from '../state';

/** HR and ticketing systems that the company is connected to, behind one service. */
export const hr = router();

const can = (...names: string[]) => names.map((name) => ({ name, enabled: true }));

const ACCOUNTS = [
  {
    accountId: 'people-suite',
    name: 'People suite',
    integration: 'People suite',
    category: 'hris',
    supportedFeatures: can('Payroll', 'Time-Off', 'Time-Off Balance'),
  },
  {
    accountId: 'workshop-board',
    name: 'Board of the workshop',
    integration: 'Boards',
    category: 'ticketing',
    supportedFeatures: can('Task Management'),
  },
  // Nobody has given it a name.
  {
    accountId: 'service-desk',
    name: null,
    integration: 'Service desk',
    category: 'ticketing',
    supportedFeatures: can('Task Management'),
  },
];

const PROJECTS: Record<string, string[]> = {
  'workshop-board': ['Hall 2', 'Hall 3', 'Test benches'],
  'service-desk': ['Questions', 'Repairs'],
};

hr.get('/api/merge-dev/accounts', (c) => c.json({ entries: ACCOUNTS }));

hr.get('/api/merge-dev/accounts/discover', (c) =>
  c.json({ entries: ACCOUNTS.filter(({ category }) => category === c.req.query('category')) }),
);

hr.get('/api/merge-dev/:account/ticketing/collections', (c) => {
  const names = PROJECTS[c.req.param('account')];
  if (!names) return refuse(c, 404, 'NotFoundException');
  const entries = names.map((name) => ({ id: name.toLowerCase().replaceAll(' ', '-'), name }));
  return c.json({ entries, nextCursor: null });
});
