import { refuse, router } from '../state';

/** Outside systems that the company is connected to. Nobody has signed in to the second one yet. */
export const integrations = router();

const HOUR = 60 * 60 * 1000;

integrations.get('/api/integrations/:target', (c) => {
  const target = c.req.param('target');
  if (target !== 'ms365' && target !== 'atlassian') return refuse(c, 404, 'NotFoundException');
  const accessTokenExpiresAt = new Date(Date.now() + HOUR).toISOString();
  const credentials = { accessToken: 'sandbox-token', accessTokenExpiresAt };
  return c.json({ id: target, target, features: ['search'], ...(target === 'ms365' && { credentials }) });
});
