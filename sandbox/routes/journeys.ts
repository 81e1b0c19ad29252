/*
 * Serves the steps of journeys, together or one by one, and notes which have been read. Texts are
 * stored in pairs, English at 0 and German at 1, so a locale is first turned into a position. A
 * step counts as delivered once it has `receivedAt`; only then can it be read or marked as read.
 */
import { refuse, router, type SandboxContext, signedIn } from '../state';
import { type Journey, type JourneyStep, NAVIGATOR } from '../tenant/journeys';

/** Steps that reach an employee one after the other. */
export const journeys = router();

journeys.get('/api/journeys/overview', (c) => {
  const language = languageOf(c);
  return c.json({
    journeys: c.get('visit').tenant.journeys.map((journey) => {
      // The first step in the journey's order that has arrived but is unread. If the first of
      // three is read, the second received and the third still to come, the marker names the
      // second.
      const unread = journey.steps.find((step) => step.receivedAt && !step.readAt);
      return {
        journeyId: journey.id,
        title: journey.title[language],
        steps: journey.steps.map((step) => ({
          id: step.id,
          ...textsOf(step, language),
          receivedAt: step.receivedAt,
          readAt: step.readAt,
        })),
        unreadMarker: { present: unread !== undefined, firstUnreadId: unread?.id },
      };
    }),
  });
});

journeys.post('/api/journeys/:id/receipts', (c) => {
  const journey = c.get('visit').tenant.journeys.find(({ id }) => id === c.req.param('id'));
  if (!journey) return refuse(c, 404, 'NotFoundException');
  markRead(journey.steps);
  return c.body(null, 204);
});

journeys.get('/api/journey/posts/:id', (c) => {
  const step = findStep(c);
  // A step that has not arrived yet is answered like one that does not exist.
  if (!step?.receivedAt) return refuse(c, 404, 'NotFoundException');
  return c.json({ postId: step.id, ...textsOf(step, languageOf(c)), receivedAt: step.receivedAt });
});

/** Editors see what nobody has received yet. */
journeys.get('/api/journey/posts/:id/preview', (c) => {
  const step = findStep(c);
  if (!step) return refuse(c, 404, 'NotFoundException');
  const locale = c.req.query('locale');
  // "de-DE" becomes "de_DE" and position 1; any other locale gives English. Without a locale the
  // person's own language counts.
  const language = locale ? positionOf(locale.replace('-', '_')) : languageOf(c);
  return c.json({ postId: step.id, ...textsOf(step, language) });
});

journeys.post('/api/journey/posts/:id/receipts', (c) => {
  const step = findStep(c);
  if (!step) return refuse(c, 404, 'NotFoundException');
  markRead([step]);
  return c.body(null, 204);
});

journeys.get('/api/journey/posts/:id/translations/:locale', (c) => {
  const step = findStep(c);
  if (!step) return refuse(c, 404, 'NotFoundException');
  const language = positionOf(c.req.param('locale'));
  return c.json({ title: step.title[language], content: step.content[language] });
});

journeys.get('/api/branch/journeys/navigator', (c) => c.json(NAVIGATOR));

const positionOf = (locale: string): 0 | 1 => (locale === 'de_DE' ? 1 : 0);
const languageOf = (c: SandboxContext): 0 | 1 => positionOf(signedIn(c)?.config.locale ?? '');

function textsOf({ title, content, only }: JourneyStep, language: 0 | 1) {
  // `only` fixes the language of a step that exists in just one. `??` matters here, because `only`
  // may be 0, which `||` would skip.
  return { title: title[only ?? language], content: content[only ?? language] };
}

function markRead(steps: Journey['steps']): void {
  // `??=` keeps the time of the first reading, so repeated receipts change nothing. Steps not yet
  // received are passed over.
  for (const step of steps) if (step.receivedAt) step.readAt ??= new Date().toISOString();
}

function findStep(c: SandboxContext): JourneyStep | undefined {
  // Steps of all journeys are searched as one list and the first match wins, so ids must be unique
  // across journeys.
  const steps = c.get('visit').tenant.journeys.flatMap((journey) => journey.steps);
  return steps.find(({ id }) => id === c.req.param('id'));
}
