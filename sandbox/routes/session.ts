/*
 * Tells who is there and signs people in and out. Both password routes, one with a JSON record and
 * one with a form, end in enter, which settles the company before it checks the password. An
 * untidy sign-in opens a visit with a company of its own, while other accounts are looked up in
 * the present one. The remaining routes hand out parts of the visit's tenant.
 */
import { sessionRecord } from '../session-record';
import {
  giveSession,
  openVisit,
  readRecord,
  refuse,
  router,
  type SandboxContext,
  signedIn,
  signIn,
  signOut,
} from '../state';
import { ACCOUNTS, personWithRole } from '../tenant/people';
import { createUntidyTenant } from '../tenant/untidy';
import { UNTIDY_ACCOUNT } from '../tenant/untidy/people';
import { acceptInvitation, askFurther, findPerson } from './signin';

/** Who is there: discovery, signing in with a password, signing out. */
export const session = router();

session.get('/auth/discover', (c) => c.json(sessionRecord(c.get('visit'))));

session.get('/api/branch', (c) =>
  signedIn(c) ? c.json(c.get('visit').tenant.branch) : refuse(c, 403, 'ForbiddenException'),
);

session.post('/api/sessions', async (c) => {
  const body = await readRecord(c);
  if (!body) return refuse(c, 400, 'InvalidParameterException', 4003);
  // A slug marks the answer to an invitation, which takes its own path without enter.
  return body.slug ? acceptInvitation(c, body) : enter(c, body.identifier, body.secret);
});

session.post('/auth/login', async (c) => {
  // A form that cannot be read becomes an empty record, which enter answers with a 400.
  const body = await c.req.parseBody().catch(() => ({}) as Record<string, unknown>);
  return enter(c, body.identifier, body.password);
});

session.post('/auth/logout', (c) => {
  signOut(c);
  return c.json({});
});

session.get('/auth/legal', (c) => {
  const { legal } = c.get('visit').tenant.branch.config.whitelabelConfig;
  return c.json(legal as object);
});

session.post('/auth/mediatoken', (c) =>
  signedIn(c) ? c.json({ token: 'sandbox-media' }) : refuse(c, 401, 'NotLoggedInException', 40100),
);

function enter(c: SandboxContext, identifier: unknown, password: unknown) {
  if (typeof identifier !== 'string' || typeof password !== 'string') {
    return refuse(c, 400, 'InvalidParameterException', 4003);
  }
  // This account is checked before the present company is searched. Each sign-in creates the
  // untidy company anew, so changes from an earlier one do not carry over.
  if (identifier === UNTIDY_ACCOUNT.identifier && password === UNTIDY_ACCOUNT.password) {
    const { origin } = new URL(c.req.url);
    // She brings her own company along.
    const company = { tenant: createUntidyTenant(origin), faults: [] };
    giveSession(c, openVisit(origin, personWithRole('employee'), company));
    return c.json(sessionRecord(c.get('visit')));
  }
  // Whoever comes from the untidy company finds the other one again.
  const belongsElsewhere = ACCOUNTS.some((account) => account.identifier === identifier);
  // The new visit starts with nobody signed in, since the password is checked only afterwards. The
  // person has to be looked up again below, because the search now runs in the other company.
  if (belongsElsewhere && !findPerson(c, identifier))
    giveSession(c, openVisit(new URL(c.req.url).origin, null));
  const person = findPerson(c, identifier);
  if (!person || person.password !== password) return refuse(c, 401, 'InvalidCredentialsException', 40101);
  // If askFurther has an answer of its own, it is sent and signIn is not reached.
  return askFurther(c, person) ?? c.json(sessionRecord(signIn(c, person.id)));
}
