/*
 * Answers editors' questions about the reach of a post, and exports who has confirmed it. The
 * figures are not counted but derived from the post's id and the number of people, so the same
 * post gives the same numbers while the staff is unchanged. Visits, shares and video views all
 * start from that one visitor figure. The export reads the stored interactions instead.
 */
import { refuse, router, type SandboxContext, signedIn } from '../state';
import { opinionsOn } from '../tenant/interactions';
import { findPost } from './news';

/** How posts are read. Only editors get to know. */
export const statistics = router();

// Must be registered before the routes it protects, since handlers run in order. Visitors without
// a session fail the test too and get 403.
for (const path of ['/api/branch/analytics/*', '/api/posts/:id/acknowledgements/csv']) {
  statistics.use(path, async (c, next) =>
    signedIn(c)?.rights.includes('ACCESS_ADMIN') ? next() : refuse(c, 403, 'AccessDeniedException'),
  );
}

/** Where visits come from: platform, source and medium of the link, and how many of a thousand. */
const ORIGINS: Array<[platform: string, source: string | null, medium: string | null, share: number]> = [
  ['web', 'feed', 'feed', 240],
  ['ios', 'feed', 'feed', 160],
  ['android', 'feed', 'feed', 120],
  ['ios', 'push', 'push-notification', 110],
  ['android', 'push', 'push-notification', 90],
  ['web', 'pelmora', 'email-notification', 70],
  ['web', 'ms-teams', 'tab', 50],
  ['web', 'ms-sharepoint', 'widget', 40],
  ['ios', 'screencloud', 'qr', 35],
  ['web', 'copylink', 'sharing', 30],
  ['web', 'search', 'search', 20],
  ['android', 'quicklinks', 'quicklinkwidget', 15],
  ['kiosk', null, null, 12],
  ['web', 'somewhere', 'Feed', 5],
  ['web', 'home-page', 'billboard', 3],
];

/** Drafts have no readers, and nobody knows why one post is read more than another. */
function visitorsOf(c: SandboxContext, id?: string): number {
  const post = findPost(c, id);
  const { people } = c.get('visit').tenant;
  if (!post?.published) return 0;
  // Between 40 and 89 percent of the people, chosen by the 24th character of the id. If that is
  // "3", code 51, then 357 % 50 is 7, the share is 0.47, and 100 people give 47 visitors. A
  // shorter id would give NaN.
  return Math.round(people.length * (0.4 + ((post.id.charCodeAt(23) * 7) % 50) / 100));
}

statistics.get('/api/branch/analytics/posts/stats', (c) => {
  const { filter = '', since = '', until = '' } = c.req.query();
  // One form of filter is understood: post.id eq "abc" yields abc, and anything else ends in a
  // 400.
  const id = /^post\.id eq "(\w+)"$/.exec(filter)?.[1];
  // Both dates must be in UTC with a final Z; an offset such as +02:00 is refused. The period is
  // checked but does not change the figures.
  const areDates = [since, until].every((date) => /^\d{4}-\d\d-\d\dT[\d:.]+Z$/.test(date));
  if (!id || !areDates) return refuse(c, 400, 'InvalidParameterException', 4003);
  if (!findPost(c, id)) return refuse(c, 404, 'NotFoundException');
  const registeredVisitors = visitorsOf(c, id);
  return c.json({ registeredVisitors, shares: Math.round(registeredVisitors / 9) });
});

statistics.get('/api/branch/analytics/post/:id/visits', (c) => {
  if (!findPost(c)) return refuse(c, 404, 'NotFoundException');
  if (c.req.query('groupBy') !== 'platform,utmSource,utmMedium') {
    return refuse(c, 400, 'InvalidParameterException', 4003);
  }
  // Twelve visits for each visitor: 47 visitors make 564 visits.
  const total = visitorsOf(c, c.req.param('id')) * 12;
  // The shares add up to 1000. Of 564 visits, 240 thousandths are 135.36, so 135. As rows are
  // rounded one by one, their sum may differ slightly from the total.
  const rows = ORIGINS.map(([platform, utmSource, utmMedium, share]) => ({
    platform,
    utmSource,
    utmMedium,
    visits: Math.round((total * share) / 1000),
  }));
  // Rows that round to zero are left out, so a draft gets an empty list.
  return c.json(rows.filter(({ visits }) => visits > 0));
});

statistics.get('/api/branch/analytics/post/:id/primaryVideoViews', (c) => {
  if (!findPost(c)) return refuse(c, 404, 'NotFoundException');
  const views = visitorsOf(c, c.req.param('id'));
  // The second part is what the first leaves over, so both add up to the total: 47 views split
  // into 15 and 32.
  return c.json({
    total: { views },
    'news feed item': { views: Math.floor(views / 3) },
    'in post': { views: views - Math.floor(views / 3) },
  });
});

statistics.get('/api/posts/:id/acknowledgements/csv', (c) => {
  const post = findPost(c);
  if (!post) return refuse(c, 404, 'NotFoundException');
  const { people, interactions } = c.get('visit').tenant;
  // One line for each person in the tenant, with true or false at the end, whether or not they
  // have reacted.
  const lines = people.map(({ id, firstName, lastName }) =>
    [firstName, lastName, opinionsOn(interactions, post.id, id).acknowledgements.isAcknowledged].join(';'),
  );
  c.header('Content-Type', 'text/csv; charset=utf-8');
  c.header('Content-Disposition', 'attachment; filename="acknowledgements.csv"');
  return c.body(['First name;Last name;Confirmed', ...lines].join('\n'));
});
