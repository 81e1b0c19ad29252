import { refuse, router } from '../state';

/** Outside systems that the company is connected to. Nobody has signed in to the second one yet. */
export const integrations = router();

const TARGETS = ['ms365', 'atlassian'];
const HOUR = 60 * 60 * 1000;

integrations.on('GET', ['/api/integrations', '/api/integrations/'], (c) =>
  c.json({ data: TARGETS.map(describe) }),
);

integrations.get('/api/integrations/:target', (c) => {
  const target = c.req.param('target');
  return TARGETS.includes(target) ? c.json(describe(target)) : refuse(c, 404, 'NotFoundException');
});

function describe(target: string) {
  const accessTokenExpiresAt = new Date(Date.now() + HOUR).toISOString();
  const credentials = { accessToken: 'sandbox-token', accessTokenExpiresAt };
  return { id: target, target, features: ['search'], ...(target === 'ms365' && { credentials }) };
}
