/*
 * Holds API calls back with a 403 while the signed-in person has a question open, and closes the
 * question once the answer arrives. Questions queue up on the person, and the middleware looks at
 * the first one only, so several are put one after another. The two POST handlers at the end take
 * the answers and empty the queue through settle. The middleware holds back only handlers that are
 * registered after it, so its place in the order matters.
 */
import { sessionRecord, userRecord } from '../session-record';
import { readRecord, refuse, router, type SandboxContext, signedIn, type Visit } from '../state';
import type { legalConfig } from '../tenant/legal';
import type { Person, Question } from '../tenant/people';

const BLOCKED = /^\/(api\/|auth\/discover$)/;
/**
 * This list wins over BLOCKED. The paths for config and completion have to stay in it, or a
 * question would refuse its own answer. Only these two must match to the end; the others match as
 * beginnings.
 */
const NEVER_BLOCKED =
  /^\/api\/(media|slo|theming|domain-association|notifications\/discover|users\/me\/(config|completion)$)/;

/**
 * The Record type demands an entry for each Question, so a new kind does not compile until it has
 * a refusal here.
 */
const refusals: Record<Question, (c: SandboxContext, visit: Visit, person: Person) => Response> = {
  terms: (c, visit, person) =>
    refuse(c, 403, 'LegalNotificationNotConfirmedException', 40325, {
      csrfToken: visit.csrfToken,
      user: userRecord(visit.tenant, person),
      legalConfig: legalOf(visit),
    }),
  analytics: (c, visit, person) =>
    refuse(c, 403, 'AnalyticsOptInNotDecidedException', 40326, {
      csrfToken: visit.csrfToken,
      user: userRecord(visit.tenant, person),
      legalDocs: legalOf(visit).items,
    }),
  profile: (c, visit, person) =>
    refuse(c, 403, 'InputRequiredException', 403010, {
      csrfToken: visit.csrfToken,
      user: userRecord(visit.tenant, person),
      ref: person.id,
      links: {
        update: {
          href: `${visit.tenant.origin}/api/users/me/completion`,
          method: 'POST',
          contentType: 'application/json; charset=UTF-8',
          parameters: { firstName: { required: true }, lastName: { required: true } },
        },
      },
    }),
};

/** Terms to confirm, tracking to decide about and profiles to complete, for those who ask for them. */
export const questions = router();

questions.post('/sandbox/ask', (c) => {
  const person = signedIn(c);
  const question = c.req.query('for') as Question | undefined;
  if (!person || !question || !(question in refusals)) {
    return c.text('for=terms, for=analytics or for=profile, please, and signed in', 400);
  }
  // The same question may be queued twice; settle takes out both copies at once.
  person.questions.push(question);
  return c.body(null, 204);
});

questions.use(async (c, next) => {
  const person = signedIn(c);
  const [question] = person?.questions ?? [];
  const isBlocked = BLOCKED.test(c.req.path) && !NEVER_BLOCKED.test(c.req.path);
  // With terms and profile queued, a blocked call gets the refusal for terms until that is
  // settled, then the one for profile.
  return person && question && isBlocked ? refusals[question](c, c.get('visit'), person) : next();
});

/** The settings are kept where they always are; here they only answer the question. */
questions.post('/api/users/me/config', async (c, next) => {
  const person = signedIn(c);
  const settings = await readRecord(c);
  if (person && settings?.acceptedLegalNotification === true) settle(person, 'terms');
  // Either boolean is a decision, so false settles this as well as true, while the terms need a
  // plain true.
  if (person && typeof settings?.preventTracking === 'boolean') settle(person, 'analytics');
  return next();
});

questions.post('/api/users/me/completion', async (c) => {
  const person = signedIn(c);
  const { firstName, lastName } = (await readRecord(c)) ?? {};
  // Anything but two strings leaves the person unchanged and the question open.
  if (!person || typeof firstName !== 'string' || typeof lastName !== 'string') {
    return refuse(c, 422, 'InvalidParameterException', 4003);
  }
  Object.assign(person, { firstName, lastName });
  settle(person, 'profile');
  return c.json(sessionRecord(c.get('visit')));
});

function settle(person: Person, question: Question): void {
  person.questions = person.questions.filter((other) => other !== question);
}

function legalOf({ tenant }: Visit) {
  return tenant.branch.config.whitelabelConfig.legal as typeof legalConfig;
}
