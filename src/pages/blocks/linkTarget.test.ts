/*
 * Checks both directions of a button's target: typed input completed for storage, and a stored
 * address split into its type and the text that a form shows.
 */
import { expect, test, vi } from 'vitest';
import { AuthMgr } from '@/auth/session/AuthMgr';
import { type LinkTargetType, splitTargetUrl, toStoredTargetUrl } from './linkTarget';

// The fourth row is typed as an email, yet internal paths are recognised before the type counts,
// so it gets no "mailto:".
test.each<[LinkTargetType, string, string]>([
  ['link', 'halvern.example/a', 'https://halvern.example/a'],
  ['link', 'ftp://halvern.example', 'ftp://halvern.example'],
  ['link', '{{user.profile.website}}', '{{user.profile.website}}'],
  ['email', '/Content/Page/1?A=b#Rules', 'https://intranet.example/content/page/1?A=b#Rules'],
  ['link', 'https://intranet.example/Content#Rules', 'https://intranet.example/content#Rules'],
  ['email', 'a@halvern.example', 'mailto:a@halvern.example'],
  ['phone', 'tel:112', 'tel:112'],
])('as %s "%s" is stored as "%s"', (type, typed, stored) => {
  // With this base fixed, internal rows expect a lower-case path behind it, while "A=b" and
  // "#Rules" keep their case.
  vi.spyOn(AuthMgr, 'getWebURL').mockReturnValue('https://intranet.example');
  expect(toStoredTargetUrl(type, typed)).toBe(stored);
});

test.each([
  ['mailto:a@b.example', { targetType: 'email', targetUrl: 'a@b.example' }],
  ['tel:112', { targetType: 'phone', targetUrl: '112' }],
  ['halvern.example', { targetType: 'link', targetUrl: 'halvern.example' }],
])('a form shows "%s" as %j', (stored, shown) => {
  expect(splitTargetUrl(stored)).toEqual(shown);
});
