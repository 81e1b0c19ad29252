/*
 * Checks how blocks draw and answer clicks once their markup is put into the document. One sign-in
 * at the sandbox serves all tests, and the feature flags come from a shared array that is reset
 * before each of them. The word rules of hashtags are tested as plain functions; the other tests
 * go through show, which waits for the first drawings, and use vi.waitFor for what arrives later.
 */
import { objectId } from '@sandbox/ids';
import { beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { RequestBuilder, setRequestBuilder } from '@/api/service/request-builder';
import { AppApiClient } from '@/api/typed/client';
import { AuthMgr } from '@/auth/session/AuthMgr';
import { we } from '@/core/device';
import { FlagMgr } from '@/core/flags';
import { NavigationMgr } from '@/navigation/NavigationMgr';
import { blocksStand } from '../drawings';
import '../registry';
import { cleanHashtag, findHashtag, isValidHashtag } from './hashtag';

const flags: string[] = [];

// The steps build on each other: the sign-in comes before discover asks for the session, and the
// session info is set before the CSRF token is read for the request builder.
beforeAll(async () => {
  await fetch('/sandbox/sign-in?as=employee', { method: 'POST' });
  AuthMgr.setSessionInfo(await AppApiClient.auth.discover());
  const csrfToken = AuthMgr.getCsrfToken();
  setRequestBuilder(new RequestBuilder({ baseUrl: location.origin, corvantelApp: 'test', csrfToken }));
  // The mock reads the array at every call, so a test can switch a flag between two drawings. The
  // array must therefore be changed in place, as splice does.
  vi.spyOn(FlagMgr, 'has').mockImplementation((name) => flags.includes(name));
});
beforeEach(() => {
  flags.splice(0, flags.length, 'HASHTAGS');
});

async function show(html: string): Promise<HTMLElement> {
  document.body.innerHTML = `<div class="page">${html}</div>`;
  const page = document.body.firstElementChild as HTMLElement;
  await blocksStand(page);
  return page;
}

// _a passes the cleaning untouched but is invalid, as a word may not begin with an underscore;
// #a-b! is invalid as it stands and valid once cleaned.
test.each([
  ['café', true, 'café'],
  ['2027_plan', true, '2027_plan'],
  ['_a', false, '_a'],
  ['#a-b!', false, 'ab'],
  ['ветер', true, 'ветер'],
  ['', false, ''],
])('as the word of a hashtag "%s" is valid: %s', (text, isValid, clean) => {
  expect([isValidHashtag(text), cleanHashtag(text)]).toEqual([isValid, clean]);
});

// In "##a b" the first sign has no letter behind it, so the match starts at the second; a blank
// right after the only sign gives no match.
test.each([
  ['##a b', { before: '#', hashtag: '#a', after: ' b' }],
  ['say #wind-park', { before: 'say ', hashtag: '#wind', after: '-park' }],
  ['# a', null],
])('in "%s" the first hashtag is found', (text, expected) => {
  expect(findHashtag(text)).toEqual(expected);
});

test('a hashtag leads to what carries it; what is none is text', async () => {
  const hashtags =
    '<hashtag-block label="café">#café</hashtag-block>, <hashtag-block label="#a-b">#a-b</hashtag-block>, <hashtag-block label="_c">#x</hashtag-block>';
  const page = await show(`${hashtags}<hashtag-block label="">#</hashtag-block>`);
  // The label counts, not the text inside: #a-b is cleaned to ab, _c stays invalid and shows as
  // #_c instead of #x, and the empty label leaves nothing.
  expect(page.textContent).toBe('#café, #ab, #_c');
  expect(page.querySelector('a')?.getAttribute('href')).toBe('/search/caf%C3%A9');
  flags.push('HASHTAGS_EXPLORE_PAGE');
  expect((await show(hashtags)).querySelector('a')?.getAttribute('href')).toBe('/hashtag/caf%C3%A9');
  flags.length = 0;
  expect((await show(hashtags)).querySelector('a')).toBeNull();
});

test('a mention leads to the profile, and nowhere else', async () => {
  const goTo = vi.spyOn(NavigationMgr, 'goTo').mockReturnValue();
  const page = await show(`
    <mention-block user-id="u/../admin" label="@Ann &lt;b&gt;"></mention-block>
    <mention-block user-id=" " label="@Bob"></mention-block>
    <mention-block user-id="${AuthMgr.getUserId()}" label="@Former Name"></mention-block>`);
  const [someone, gone, self] = [...page.querySelectorAll('mention-block')];
  someone?.querySelector('a')?.click();
  // The slashes of the id are encoded, so it stays one segment of the path.
  expect(goTo.mock.calls).toEqual([['/profile/u%2F..%2Fadmin']]);
  expect(someone?.textContent).toBe('@Ann');
  expect([gone?.querySelector('a'), gone?.textContent]).toEqual([null, '@user.deleted']);
  expect(self?.textContent).not.toBe('@Former Name');
});

test('a framed page is bound before it loads, and is never a script', async () => {
  const frames = ['https://a.example/', 'javascript:alert(1)', ''].map(
    (url) => `<embedded-block url="${url}" enable-interaction="false"></embedded-block>`,
  );
  const page = await show(frames.join(''));
  // The view is loaded on demand, so the frames can come after show has returned.
  await vi.waitFor(() => expect(page.querySelectorAll('iframe')).toHaveLength(3));
  const shown = [...page.querySelectorAll('iframe')];
  expect(shown.map((frame) => frame.getAttribute('src'))).toEqual(['https://a.example/', null, null]);
  expect(shown[0]?.getAttribute('scrolling')).toBe('no');
});

test('a button lets readers join a group, also where the page cannot be refreshed', async () => {
  vi.spyOn(window, 'reportError').mockReturnValue();
  const page = await show(
    `<group-subscription-block group-id="${objectId('group', 11)}" join-label="Join us"></group-subscription-block>`,
  );
  // Looked up anew at each use, since drawing again may put another element in its place.
  const button = () => page.querySelector('button');
  await vi.waitFor(() => expect(button()?.disabled).toBe(false));
  expect(button()?.textContent).toBe('Join us');
  button()?.click();
  await vi.waitFor(() => expect(button()?.textContent).toBe('widgets.group-subscription.label.leave'));
  const notice = () => document.querySelector('.growl')?.textContent;
  await vi.waitFor(() => expect(notice()).toBe('widgets.group-subscription.status.join'));
});

test('an animation plays over the page, but not in a feed, and ends with its text', async () => {
  const overlays = () => document.querySelectorAll('.animation-wrapper');
  const animation = '<joyful-animation-block type="rain"></joyful-animation-block>';
  // Two equal animations, one of them in a feed: the single overlay counted below belongs to the
  // one outside.
  await show(`<div class="news-feed-list">${animation}</div>${animation}`);
  await vi.waitFor(() => expect(overlays()[0]?.querySelector('svg')).toBeTruthy());
  expect(overlays()).toHaveLength(1);
  document.querySelector('.page')?.replaceChildren();
  await vi.waitFor(() => expect(overlays()).toHaveLength(0));
});

test('phones show an animation above the overlay in which its text is read', async () => {
  we.mobile = true;
  const page = await show('<joyful-animation-block></joyful-animation-block>');
  page.classList.add('overlay');
  // A missing element counts as 0, and a z-index of auto becomes NaN, with which no comparison
  // holds.
  const layerOf = (element: Element | null) => Number(element && getComputedStyle(element).zIndex);
  expect(layerOf(document.querySelector('.animation-wrapper'))).toBeGreaterThan(layerOf(page));
  we.mobile = false;
});
