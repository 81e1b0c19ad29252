/*
 * Lists the outside systems and plays through signing in to them. Being signed in means only that
 * the target stands in the tenant's `search.signedInTo`: the connect page adds it, deleting the
 * credentials removes it, and every record shows credentials accordingly. The list belongs to the
 * tenant, not to a single person.
 */
import { refuse, router, type SandboxContext, signedIn } from '../state';
import { type OutsideSystem, SYSTEMS } from '../tenant/search';
import { deskToken } from './service-desk';

/** Outside systems that the company is connected to, and the way to sign in to them. */
export const integrations = router();

const HOUR = 60 * 60 * 1000;

type ConnectedSystem = Pick<OutsideSystem, 'target' | 'title' | 'features'>;

/** At the last two one can sign in, but the search finds nothing there. */
const CONNECTED: ConnectedSystem[] = [
  ...Object.values(SYSTEMS),
  { target: 'googleWorkspace', title: ['Google', 'Google'], features: [] },
  { target: 'serviceNow', title: ['ServiceNow', 'ServiceNow'], features: ['tickets'] },
];

integrations.on('GET', ['/api/integrations', '/api/integrations/'], (c) =>
  c.json({ data: CONNECTED.map((system) => integrationRecord(c, system)) }),
);

integrations.get('/api/integrations/:target', (c) => {
  const system = CONNECTED.find(({ target }) => target === c.req.param('target'));
  return system ? c.json(integrationRecord(c, system)) : refuse(c, 404, 'NotFoundException');
});

// Answers with a bare JSON string, the address of the connect page below. `searchParams.set`
// encodes the return address, so its own query survives the trip.
integrations.get('/api/integrations/auth/:target/authorizeUrl', (c) => {
  const { origin } = c.get('visit').tenant;
  const address = new URL(`/sandbox/connect/${c.req.param('target')}`, origin);
  address.searchParams.set('returnUrl', c.req.query('returnUrl') ?? origin);
  return c.json(address.href);
});

/** The outside system's sign-in page, which asks nothing and leads back into the client. */
integrations.get('/sandbox/connect/:target', (c) => {
  const { origin, search } = c.get('visit').tenant;
  const target = c.req.param('target');
  // Checked first, so that signing in again does not enter the target twice.
  if (!search.signedInTo.includes(target)) search.signedInTo.push(target);
  // A relative address such as "/search" is resolved against the tenant's origin, and an address
  // of another origin leads to the tenant's own. The comparison needs `origin` written as `URL`
  // writes it, without a closing slash.
  const back = new URL(c.req.query('returnUrl') ?? '/', origin);
  return c.redirect(back.origin === origin ? back.href : origin);
});

integrations.get('/api/integrations/auth/:target/me', (c) => {
  const { signedInTo } = c.get('visit').tenant.search;
  if (!signedInTo.includes(c.req.param('target'))) return refuse(c, 404, 'NotFoundException');
  return c.json({ email: signedIn(c)?.emails[0]?.value });
});

integrations.delete('/api/integrations/:target/credentials', (c) => {
  const { search } = c.get('visit').tenant;
  const target = c.req.param('target');
  if (!search.signedInTo.includes(target)) return refuse(c, 404, 'NotFoundException');
  search.signedInTo = search.signedInTo.filter((other) => other !== target);
  return c.body(null, 204);
});

/**
 * Whether `credentials` is present tells the client if it is connected. The expiry is counted anew
 * at each request, one hour ahead, and is stored nowhere. The title pair holds English first, then
 * German.
 */
function integrationRecord(c: SandboxContext, { target, title, features }: ConnectedSystem) {
  const { origin, search, desk } = c.get('visit').tenant;
  const isDesk = target === 'serviceNow';
  const accessTokenExpiresAt = new Date(Date.now() + HOUR).toISOString();
  return {
    id: target,
    target,
    title: { en_US: title[0], de_DE: title[1] },
    features,
    imageUrl: `${origin}/api/media/halvern/image/upload/v1700000300/app-${target}.png`,
    // Its pages are none of the client's.
    ...(isDesk && { instanceUrl: `${origin}/api/desk/` }),
    ...(search.signedInTo.includes(target) && {
      credentials: { accessToken: isDesk ? deskToken(desk) : 'sandbox-token', accessTokenExpiresAt },
    }),
  };
}
