import { readRecord, refuse, router, signedIn, signOut } from '../state';

/** What people do with their own account, beside their profile. */
export const account = router();

account.put('/api/users/me', async (c, next) => {
  const address = (await readRecord(c))?.['emails/primary'];
  if (address === undefined || /^\S+@\S+\.\S+$/.test(String(address))) return next();
  const extended = { parameterName: 'emails/primary', cause: 'format' };
  return refuse(c, 422, 'InvalidParameterException', 4003, { extended });
});

/** Whoever deletes their account leaves with it. */
account.delete('/api/users/me', (c) => {
  const person = signedIn(c);
  if (!person) return refuse(c, 403, 'ForbiddenException');
  const { people } = c.get('visit').tenant;
  people.splice(people.indexOf(person), 1);
  signOut(c);
  return c.json({ status: 'deleted' });
});
