import { readRecord, refuse, router, signedIn, signIn } from '../state';
import { personWithRole } from '../tenant/people';

/** What native apps ask: their push channel, whose app they are, and the sign-in of support staff. */
export const devices = router();

const SUPPORT_CODE = '424242';

devices.get('/api/notifications/discover', (c) => {
  const person = signedIn(c);
  return c.json(person ? { pushChannel: `user-${person.id}` } : {});
});

devices.post('/api/domain-association/:platform', async (c) => {
  const body = await readRecord(c);
  const isApp = c.req.param('platform') === 'ios' ? body?.appID : body?.packageName;
  return isApp ? c.body(null, 204) : refuse(c, 400, 'InvalidParameterException', 4003);
});

devices.get('/auth/supportlogin', (c) => {
  if (c.req.query('otp') !== SUPPORT_CODE) return refuse(c, 401, 'InvalidCredentialsException', 40101);
  signIn(c, personWithRole('admin'));
  return c.json({});
});
