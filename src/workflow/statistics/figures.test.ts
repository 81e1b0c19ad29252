/*
 * Pins down the rounding, source naming and summing behind the post statistics, with small tables
 * of input and expected output. The functions are called directly, without rendering or requests.
 */
import { expect, test } from 'vitest';
import type { PostRecord } from '@/news/model/records';
import { hasPrimaryVideo, isActive, percentReached, roundPercent, videoClicks } from './figures';
import { getTrafficSourceName, sumVisits, type VisitRow } from './trafficSources';

// 3 of 7 is 42.9 and goes up to 43, while an exact 7 must not become 8. The third row shows that
// there is no cap at 100.
test.each([
  [3, 7, 43],
  [7, 100, 7],
  [12, 10, 120],
  [0, 9, 0],
])('%i readers of %i are %i percent', (part, whole, percentage) => {
  expect(percentReached(part, whole)).toBe(percentage);
});

// 199 of 200 is 99.5, which plain rounding would turn into 100. True 0 and true 100 stay as they
// are.
test.each([
  [1, 200, 1],
  [199, 200, 99],
  [2, 3, 67],
  [0, 3, 0],
  [3, 3, 100],
])('a share of %i in %i reads %i percent', (part, whole, percentage) => {
  expect(roundPercent(part, whole)).toBe(percentage);
});

// The source can refine a medium or replace it, as with ms-teams; a longer name that merely begins
// alike does not match. The case of the medium is kept.
test.each([
  ['pelmora', 'email-notification', 'newsletter.email-notification'],
  ['x', 'email-notification', 'email-notification'],
  ['screencloud', 'qr', 'digital-signage.qr'],
  ['poster', 'qr', 'qr'],
  ['ms-teams', 'anything', 'ms-sharepoint.teams'],
  ['ms-teams-notifications', 'anything', 'other'],
  ['x', 'sharing', 'sharing.shareonx'],
  ['elsewhere', 'sharing', 'sharing'],
  ['home', 'Feed', 'Feed'],
  [null, null, 'other'],
])('source %s and medium %s belong to %s', (utmSource, utmMedium, name) => {
  expect(getTrafficSourceName({ utmSource, utmMedium })).toBe(name);
});

test('the visits of unknown clients count, and both platforms add up to everything', () => {
  const row = (platform: string, utmMedium: string, visits: number): VisitRow => ({
    platform,
    utmMedium,
    visits,
  });
  // The kiosk belongs to neither platform, so the feed group has 2 visits but only 1 on mobile.
  // Desktop reads 67 with a total of 1 of 3, which makes both percentages add up to 100.
  const sums = sumVisits([row('web', 'sms', 1), row('ios', 'feed', 1), row('kiosk', 'feed', 1)]);
  expect(sums.platforms).toEqual({
    desktop: { total: 1, percentage: 67 },
    mobile: { total: 1, percentage: 33 },
  });
  // The order matters too: feed comes first with more visits, though sms was passed in first.
  expect(sums.groups).toEqual([
    { name: 'feed', desktop: 0, mobile: 1, totalVisits: 2 },
    { name: 'sms', desktop: 1, mobile: 0, totalVisits: 1 },
  ]);
  // Without visits, 0 / 0 would be NaN; the expected share is 0.
  expect(sumVisits([row('web', 'feed', 0)]).platforms.desktop.percentage).toBe(0);
});

test.each([
  [{ commentingAllowed: true, commentingEnabled: true }, true],
  [{ commentingAllowed: true, commentingEnabled: false }, false],
  [{ commentingAllowed: false, commentingEnabled: true }, false],
])('a post with %o has figures of its comments: %s', (post, expected) => {
  expect(isActive(post as PostRecord, 'commenting')).toBe(expected);
});

test('only the films that stand for a post are counted', () => {
  const post = (contentType: string) =>
    ({ contentType, contents: { de_DE: { video: null } } }) as unknown as PostRecord;
  // The key alone decides: an article whose video is null still counts as having one.
  expect([hasPrimaryVideo(post('articles')), hasPrimaryVideo(post('updates'))]).toEqual([true, false]);
  // Views from 'in post' are not added to the feed figure, and the absent slide entry counts as 0.
  expect(
    videoClicks({ total: { views: 9 }, 'news feed item': { views: 2 }, 'in post': { views: 7 } }),
  ).toEqual({
    total: 9,
    newsFeedPlus: 2,
  });
});
