import { sessionRecord, userRecord } from '../session-record';
import { readRecord, refuse, router, type SandboxContext, signedIn, type Visit } from '../state';
import type { Person } from '../tenant/people';

/** What the platform may want from a person before it answers anything else. */
type Question = 'terms' | 'analytics' | 'profile';

const open = new WeakMap<Person, Set<Question>>();

const BLOCKED = /^\/(api\/|auth\/discover$)/;
const NEVER_BLOCKED =
  /^\/api\/(media|theming|domain-association|notifications\/discover|users\/me\/(config|completion)$)/;

const refusals: Record<Question, (c: SandboxContext, visit: Visit, person: Person) => Response> = {
  terms: (c, visit, person) =>
    refuse(c, 403, 'LegalNotificationNotConfirmedException', 40325, {
      csrfToken: visit.csrfToken,
      user: userRecord(visit.tenant, person),
      legalConfig: {
        items: documentsOf(visit).map((document) => ({ ...document, confirmable: true })),
        confirmation: {
          enabled: true,
          localization: {
            en_US: { content: 'To use this app you need to agree to our {privacy} & house rules.' },
            de_DE: {
              content: 'Um diese App zu nutzen, stimmen Sie bitte unserem {privacy} & der Hausordnung zu.',
            },
          },
        },
      },
    }),
  analytics: (c, visit, person) =>
    refuse(c, 403, 'AnalyticsOptInNotDecidedException', 40326, {
      csrfToken: visit.csrfToken,
      user: userRecord(visit.tenant, person),
      legalDocs: documentsOf(visit),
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
  open.set(person, new Set([...(open.get(person) ?? []), question]));
  return c.body(null, 204);
});

questions.use(async (c, next) => {
  const person = signedIn(c);
  const [question] = (person && open.get(person)) ?? [];
  const isBlocked = BLOCKED.test(c.req.path) && !NEVER_BLOCKED.test(c.req.path);
  return person && question && isBlocked ? refusals[question](c, c.get('visit'), person) : next();
});

/** The settings are kept where they always are; here they only answer the question. */
questions.post('/api/users/me/config', async (c, next) => {
  const person = signedIn(c);
  const settings = await readRecord(c);
  const asked = person && open.get(person);
  if (settings?.acceptedLegalNotification === true) asked?.delete('terms');
  if (typeof settings?.preventTracking === 'boolean') asked?.delete('analytics');
  return next();
});

questions.post('/api/users/me/completion', async (c) => {
  const person = signedIn(c);
  const { firstName, lastName } = (await readRecord(c)) ?? {};
  if (!person || typeof firstName !== 'string' || typeof lastName !== 'string') {
    return refuse(c, 422, 'InvalidParameterException', 4003);
  }
  Object.assign(person, { firstName, lastName });
  open.get(person)?.delete('profile');
  return c.json(sessionRecord(c.get('visit')));
});

function documentsOf({ tenant }: Visit): object[] {
  const legal = tenant.branch.config.whitelabelConfig.legal as { items: object[] };
  return legal.items;
}
