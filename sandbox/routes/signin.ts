/*
 * Handles the steps around a session: one-time codes, further questions, recovery, invitations, an
 * identity provider and passkeys. When something is missing, the server stores a callback under a
 * reference and refuses with a form; posting that form runs the callback, which returns undefined
 * to keep the question open or a response to close it. Passkeys work with signed challenges that
 * expire and serve once. Open questions, waiting codes, used challenges and passkeys live in this
 * module's memory and are lost on a restart.
 */
import { createHmac, type KeyObject, randomBytes, randomUUID } from 'node:crypto';
import { html } from 'hono/html';
import { objectId } from '../ids';
import { sessionRecord, userRecord } from '../session-record';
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
  type Visit,
} from '../state';
import { CODE, INVITATION, type Person } from '../tenant/people';
import { isValidAssertion, readRegistration } from '../webauthn';

/** The ways in beside a plain password: what else an account asks for, recovery, invitations, outside sign-in. */
export const signin = router();

type Values = Record<string, unknown>;

/** Questions that are still open, by the reference that the form sends back. */
const questions = new Map<string, (c: SandboxContext, values: Values) => Response | undefined>();
/** Browsers whose password was right and whose code is still to come. */
const awaitingCode = new WeakMap<Visit, string>();

/** What an account asks for after the password, or nothing. */
export function askFurther(c: SandboxContext, person: Person): Response | undefined {
  // Returning undefined tells the caller that nothing more is needed. An account marked "code"
  // moves to a waiting visit, one marked "profile" gets a question.
  const visit = c.get('visit');
  if (person.signIn === 'code') {
    // The waiting visit has no person, so the right password alone signs nobody in. The person's
    // id is kept beside it in awaitingCode until the code arrives.
    const waiting = openVisit(new URL(c.req.url).origin, null, visit);
    awaitingCode.set(waiting, person.id);
    giveSession(c, waiting);
    // Keeps the first character and everything from the @ on, so "anna@" becomes "a…@".
    const email = person.emails[0]?.value.replace(/^(.).*@/, '$1…@');
    return refuse(c, 401, 'MultiFactorAuthRequiredException', 40327, { email });
  }
  if (person.signIn !== 'profile') return undefined;
  const { firstName, lastName } = person;
  // The known names are sent along to fill in the form; the e-mail address is what must be
  // supplied.
  const parameters = { firstName: { value: firstName }, lastName: { value: lastName }, ...REQUIRED_EMAIL };
  return ask(c, parameters, (answer, values) => {
    if (!String(values['emails/primary'] ?? '').includes('@')) return undefined;
    // Clearing the mark comes before entering, so that the next sign-in asks for nothing more.
    person.signIn = undefined;
    person.emails = [{ value: String(values['emails/primary']), primary: true }];
    return enter(answer, person);
  });
}

signin.post('/api/sessions/current/otp', async (c) => {
  const body = await readRecord(c);
  // The entry hangs on the visit that askFurther handed out. A browser without one gets the same
  // refusal as a wrong code.
  const personId = awaitingCode.get(c.get('visit'));
  if (!personId || body?.otp !== CODE) return refuse(c, 401, 'InvalidOneTimePasswordException', 40328);
  signIn(c, personId);
  return c.json({});
});

/** An unknown name gets the same answer as a known one. */
signin.post('/api/recoveries', async (c) => {
  const body = await readRecord(c);
  if (typeof body?.identifier !== 'string') return refuse(c, 400, 'InvalidParameterException', 4003);
  const { identifier, recoveryCode } = body;
  // The first of two steps on this route: without a code the answer is fixed, and no person is
  // looked up. The second step sends the identifier again, together with the code.
  if (!recoveryCode) return c.json({ identifier: 'emails/primary' });
  const person = findPerson(c, identifier);
  // An unknown person and a wrong code share one refusal, so the answer does not tell which it
  // was.
  if (!person || recoveryCode !== CODE) return refuse(c, 401, 'InvalidRecoveryCodeException', 40106);
  // The right code does not sign in yet. The password changes and the session starts when the
  // question is answered with a new password that isPassword accepts.
  return ask(c, { secret: { required: true } }, (answer, values) => {
    if (!isPassword(values.secret)) return undefined;
    person.password = values.secret;
    return enter(answer, person);
  });
});

/** Somebody new comes with the code of an invitation. */
export function acceptInvitation(c: SandboxContext, { slug, secret }: Values): Response {
  const { branch, people } = c.get('visit').tenant;
  // The slug may be typed in any case, the secret must match exactly.
  if (String(slug).toLowerCase() !== branch.slug || secret !== INVITATION) {
    return refuse(c, 401, 'InvalidAccessCodeException', 40106);
  }
  const required = { required: true };
  const parameters = { firstName: required, lastName: required, ...REQUIRED_EMAIL, secret: required };
  return ask(c, parameters, (answer, values) => {
    const { firstName, lastName, secret: password } = values as Record<string, string>;
    const email = values['emails/primary'];
    // Any gap leaves the question open, so the same form can be sent again.
    if (!firstName || !lastName || !email || !isPassword(password)) return undefined;
    // The last person in the list is the template for fields that the form does not ask for. The
    // deep clone keeps nested objects apart: without it, a change to the newcomer's settings would
    // also change the other person's.
    const newcomer: Person = {
      ...structuredClone(people.at(-1) as Person),
      id: objectId('user', people.length + 1),
      firstName,
      lastName,
      userName: { value: String(email) },
      emails: [{ value: String(email), primary: true }],
      avatar: null,
      profile: { firstName, lastName },
      password,
    };
    answer.get('visit').tenant.people.push(newcomer);
    return enter(answer, newcomer);
  });
}

signin.post('/api/sessions/questions/:ref', async (c) => {
  const ref = c.req.param('ref');
  const values = await readRecord(c);
  // An unreadable body, an unknown reference and an answer that the callback turns down all end in
  // the same 400.
  const answer = values && questions.get(ref)?.(c, values);
  if (!answer) return refuse(c, 400, 'InvalidParameterException', 4003);
  // Deleted after a successful answer, not before: a rejected one may be corrected under the same
  // reference, while an accepted one cannot be replayed.
  questions.delete(ref);
  return answer;
});

const REQUIRED_EMAIL = { 'emails/primary': { required: true } };

/**
 * Eight characters are the least: seven are refused. As a type guard it also lets callers store
 * the value as a string without a cast.
 */
const isPassword = (value: unknown): value is string => typeof value === 'string' && value.length >= 8;

/**
 * Parks the callback under a fresh reference and answers 403 with the form: where to post, and
 * which fields are wanted. The callback receives the context of the later request, not this one,
 * so the session goes to the browser that answers.
 */
function ask(
  c: SandboxContext,
  parameters: Record<string, { value?: string; required?: boolean }>,
  take: (c: SandboxContext, values: Values) => Response | undefined,
): Response {
  const ref = randomUUID();
  questions.set(ref, take);
  const href = `${new URL(c.req.url).origin}/api/sessions/questions/${ref}`;
  return refuse(c, 403, 'InputRequiredException', 403010, {
    ref,
    csrfToken: c.get('visit').csrfToken,
    links: { update: { href, method: 'POST', parameters } },
  });
}

/**
 * The common end of the question flows: signs the person in and answers with the session record.
 */
function enter(c: SandboxContext, person: Person): Response {
  return c.json(sessionRecord(signIn(c, person.id)));
}

/** By user name or e-mail address. */
export function findPerson(c: SandboxContext, identifier: string): Person | undefined {
  // Spaces around the name and capitals in it do not matter: " Anna " finds the user name "anna".
  const name = identifier.trim().toLowerCase();
  return c
    .get('visit')
    .tenant.people.find(
      ({ userName, emails }) => userName.value === name || emails.some(({ value }) => value === name),
    );
}

/** A new password needs the old one; other changes of a person belong to the routes of people. */
signin.post('/api/users/me', async (c, next) => {
  const body = await readRecord(c);
  const person = signedIn(c);
  // Without a new secret in the body, or without a signed-in person, the request passes to the
  // next handler for this path.
  if (!person || body?.secret === undefined) return next();
  // The old password is checked before the policy, so a wrong one is refused whatever the new one
  // looks like.
  if (body.oldPassword !== person.password) return refuse(c, 403, 'InvalidCredentialsException', 40101);
  if (!isPassword(body.secret)) return refuse(c, 400, 'PasswordPolicyException', 40002);
  person.password = body.secret;
  return c.json(userRecord(c.get('visit').tenant, person));
});

/** The company's identity provider: it knows everybody and asks for no password. */
signin.get('/auth/saml/:id', (c) => {
  // The return address travels through the form in a hidden field; the html template escapes it
  // and the names.
  const returnURL = c.req.query('returnURL') ?? '/';
  const { people } = c.get('visit').tenant;
  return c.html(html`<!doctype html>
    <html lang="en">
      <meta charset="utf-8" />
      <meta name="viewport" content="width=device-width" />
      <title>Halvern ID</title>
      <style>
        body { max-width: 360px; margin: 15vh auto; padding: 0 24px; font: 16px/1.5 system-ui; }
        button { display: block; width: 100%; margin: 8px 0; padding: 12px; border: 1px solid #86868c;
          border-radius: 8px; background: #fff; font: inherit; text-align: start; cursor: pointer; }
      </style>
      <h1>Halvern ID</h1>
      <p>Who are you?</p>
      <form method="post">
        <input type="hidden" name="returnURL" value="${returnURL}" />
        ${people
          .slice(0, 3)
          .map(
            ({ id, firstName, lastName }) =>
              html`<button name="person" value="${id}">${firstName} ${lastName}</button>`,
          )}
      </form>
    </html>`);
});

signin.post('/auth/saml/:id', async (c) => {
  const { person, returnURL } = await c.req.parseBody();
  const { origin } = new URL(c.req.url);
  // A relative address is resolved against this origin: "/news" stays here, while a full address
  // keeps its own origin and is turned away below if that differs.
  const target = new URL(String(returnURL), origin);
  const isKnown = c.get('visit').tenant.people.some(({ id }) => id === person);
  if (!isKnown || target.origin !== origin) return refuse(c, 400, 'InvalidParameterException', 4003);
  signIn(c, String(person));
  // set replaces an sso parameter that is already there. Status 303 makes the browser follow with
  // GET instead of repeating the POST.
  target.searchParams.set('sso', 'true');
  return c.redirect(target.href, 303);
});

/** Ends the session here and at the identity provider, for whoever goes there: no picture and no frame does. */
signin.get('/api/slo', (c) => {
  // Browsers name the purpose of a request in this header: "image" for a picture, "iframe" for a
  // frame. Both are refused, or embedding this address would sign people out. A client that does
  // not send the header counts as a page visit.
  const destination = c.req.header('Sec-Fetch-Dest') ?? 'document';
  if (destination !== 'document') return refuse(c, 403, 'ForbiddenException');
  signOut(c);
  return c.redirect('/');
});

/**
 * A registered passkey. key checks later signatures; visit ties the passkey to its owner and must
 * not reach the client.
 */
interface Passkey {
  id: string;
  credentialId: string;
  key: KeyObject;
  /** The company and the person that it opens. */
  visit: Visit;
  device: { browser: string; device: string; os: string };
  createdAt: string;
  lastUsed?: string;
}

const CHALLENGE_LIFETIME = 5 * 60 * 1000;
/**
 * Drawn anew at each start, so challenges signed before a restart are no longer accepted.
 */
const signingKey = randomBytes(32);
const usedChallenges = new Set<string>();
let passkeys: Passkey[] = [];

/**
 * The tenant is compared as an object and the person by id, because the same person id could occur
 * in two tenants.
 */
const ownPasskeys = (c: SandboxContext) =>
  passkeys.filter(({ visit }) => {
    const { tenant, personId } = c.get('visit');
    return visit.tenant === tenant && visit.personId === personId;
  });

signin.post('/api/passkeys/challenge', (c) => {
  const challenge = randomBytes(32).toString('base64url');
  // The server stores nothing at this point: the challenge and its expiry travel in the signed
  // token and come back with the answer.
  return c.json({ challenge, jwt: signed({ challenge, expires: Date.now() + CHALLENGE_LIFETIME }) });
});

// Registered before the guard for passkey paths below, as is the challenge route: whoever signs in
// with a passkey has no session yet.
signin.post('/api/passkeys/validate', async (c) => {
  const body = await readRecord(c);
  const passkey = passkeys.find(({ credentialId }) => credentialId === body?.credentialId);
  // Spends the challenge even if the passkey is unknown or the signature fails, so each attempt
  // needs a new one.
  const challenge = takeChallenge(body?.challengeJwt);
  const { origin } = new URL(c.req.url);
  const isValid =
    body &&
    passkey &&
    challenge &&
    attempt(() => isValidAssertion(body, passkey.key, { type: 'webauthn.get', challenge, origin }));
  if (!isValid) return refuse(c, 401, 'InvalidPasskeyException', 40330);
  passkey.lastUsed = new Date().toISOString();
  // The person comes from the visit stored at registration, not from the visit that makes this
  // request.
  giveSession(c, openVisit(origin, passkey.visit.personId, passkey.visit));
  return c.json({});
});

// Handlers run in the order of registration, so this guards the routes for listing, adding and
// deleting below. The pattern also matches the path without a further segment.
signin.use('/api/passkeys/*', async (c, next) =>
  signedIn(c) ? next() : refuse(c, 401, 'NotLoggedInException', 40100),
);

// Takes the key, the visit and the credential id out of each entry before it is sent.
signin.get('/api/passkeys', (c) =>
  c.json(ownPasskeys(c).map(({ key, visit, credentialId, ...shown }) => shown)),
);

signin.post('/api/passkeys', async (c) => {
  const body = await readRecord(c);
  const challenge = takeChallenge(body?.challengeJwt);
  const { origin } = new URL(c.req.url);
  const expected = { type: 'webauthn.create', challenge: challenge ?? '', origin } as const;
  // The chain stops at the first missing part, so the registration is not read without a valid
  // challenge. attempt turns an exception while reading into a refusal.
  const key = body && challenge && attempt(() => readRegistration(body, expected));
  if (!key) return refuse(c, 400, 'InvalidPasskeyException', 40030);
  passkeys.push({
    id: randomUUID(),
    credentialId: String(body.credentialId),
    key,
    visit: c.get('visit'),
    device: deviceOf(c.req.header('User-Agent') ?? ''),
    createdAt: new Date().toISOString(),
  });
  return c.json({});
});

signin.delete('/api/passkeys/:id', (c) => {
  // Searching among the person's own passkeys makes somebody else's id answer 404, just like an
  // unknown one.
  const passkey = ownPasskeys(c).find(({ id }) => id === c.req.param('id'));
  if (!passkey) return refuse(c, 404, 'NotFoundException');
  passkeys = passkeys.filter((other) => other !== passkey);
  return c.body(null, 204);
});

signin.get('/api/domain-association/current', (c) => c.json({ enabled: true }));

/**
 * The token is the content in base64url, a dot, and an HMAC over that text. The base64url alphabet
 * has no dot, so takeChallenge can split there.
 */
function signed(content: { challenge: string; expires: number }): string {
  const text = Buffer.from(JSON.stringify(content)).toString('base64url');
  return `${text}.${createHmac('sha256', signingKey).update(text).digest('base64url')}`;
}

/** The challenge inside a token that this server has signed; each serves once. */
/** Whatever cannot be read is refused, not a failure of the platform. */
function attempt<Result>(read: () => Result): Result | undefined {
  try {
    return read();
  } catch {
    return undefined;
  }
}

function takeChallenge(token: unknown): string | undefined {
  const [text = ''] = String(token).split('.');
  const content = attempt(() => JSON.parse(Buffer.from(text, 'base64url').toString()));
  // Signs the parsed content again and compares the whole token. JSON keeps the order of the keys,
  // so a genuine token comes out identical, and a change to either half does not.
  if (!content || signed(content) !== token || content.expires < Date.now() || usedChallenges.has(text))
    return undefined;
  // Marked after all checks have passed, so forged or expired tokens do not fill the set.
  usedChallenges.add(text);
  return content.challenge;
}

function deviceOf(agent: string): Passkey['device'] {
  // The first name found wins, so order matters: Chrome's agent string also contains "Safari", an
  // iPhone's also "Mac", and Android's also "Linux". A string with "Version/17.4 Safari/605" gives
  // "Safari 17".
  const pick = (...names: string[]) => names.find((name) => agent.includes(name)) ?? 'Other';
  return {
    browser:
      `${pick('Firefox', 'Chrome', 'Safari')} ${/(?:Firefox|Chrome|Version)\/(\d+)/.exec(agent)?.[1] ?? ''}`.trim(),
    device: pick('iPhone', 'iPad', 'Mac'),
    os: pick('Windows', 'Android', 'Mac', 'Linux'),
  };
}
