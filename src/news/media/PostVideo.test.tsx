/*
 * Renders PostVideo in a browser and checks which player an address gets, and how players start,
 * stop and fail. Flags, fetch and the whitelabel option are replaced before each test, and the
 * flags and the phone setting are shared state that is reset afterwards. Players load on demand,
 * so tests that need one wait for its element.
 */
import { createRef } from 'react';
import { afterEach, beforeEach, expect, type Mock, test, vi } from 'vitest';
import { render } from 'vitest-browser-react';
import { appQueryClient } from '@/api/query/client';
import { App } from '@/core/app';
import { we } from '@/core/device';
import { FlagMgr } from '@/core/flags';
import { MediaRenderEnvironment } from '@/core/tracking';
import { showGrowl } from '@/design/legacy/Growl';
import { AppProviders } from '@/design/shared/AppProviders';
import { isMs365Url } from '@/media/ms365/Ms365VideoService';
import { NavigationMgr } from '@/navigation/NavigationMgr';
import type { NavigablePage } from '@/navigation/types';
import { PostVideo, type PostVideoHandle, type PostVideoProps } from './PostVideo';

// With spy the module keeps its real behaviour while its calls can be counted.
vi.mock(import('@/design/legacy/Growl'), { spy: true });

/** One that plays: others give way to their picture at once. */
const FILM = `${location.origin}/api/media/halvern/video/upload/v1700002000/wind-film.webm`;
const GRAPH_FILM = 'https://graph.microsoft.com/v1.0/drives/1/items/2';

const flags = new Set<string>();
let fetched: Mock<typeof fetch>;
/**
 * Builds a new Response for each request, because a body can be read only once.
 */
const answerWith = (body: object) => fetched.mockImplementation(async () => Response.json(body));

beforeEach(() => {
  fetched = vi.spyOn(window, 'fetch');
  // Looks into the set at the time of the call, so a test can still add flags before it renders.
  vi.spyOn(FlagMgr, 'has').mockImplementation((flag) => flags.has(flag));
  vi.spyOn(App, 'getWhitelabelOption').mockReturnValue(['films.example']);
});

afterEach(() => {
  flags.clear();
  // A plain assignment, which restoring the mocks would not undo.
  we.mobile = false;
  // Drops cached answers, so that the next test fetches its own.
  appQueryClient.clear();
  vi.restoreAllMocks();
});

/**
 * The props come last, so a test can replace the film, the styling or the surroundings.
 */
const show = (url: string, props: PostVideoProps = {}) =>
  render(
    <AppProviders>
      <PostVideo
        video={{ url, width: 1080, height: 1920 }}
        styling="DETAIL"
        renderEnvironment={MediaRenderEnvironment.IN_POST}
        {...props}
      />
    </AppProviders>,
  );

// The columns are the case, the address, the flags that are on, and the test id or class of the
// expected player. In the fourth case the service is named only in the query, which does not make
// it the host, so the address falls through to the older player.
test.each([
  ['the older player', FILM, [], 'video-player'],
  ['the newer one', FILM, ['VIDEO_SUBTITLES'], 'corvantel-video-player'],
  ['the frame of a service', 'https://films.example/1', ['EXTENDED_VIDEO_EMBEDDING'], 'iframely-container'],
  ['none for others that name it', `${FILM}?films.example`, ['EXTENDED_VIDEO_EMBEDDING'], 'video-player'],
  [
    'a phone, where the film fills the screen',
    FILM,
    ['NEWS_POST_PORTRAIT_VIDEO_DISPLAY'],
    'mobile-video-element',
  ],
])('%s', async (_case, url, on, player) => {
  for (const flag of on) flags.add(flag);
  we.mobile = on.includes('NEWS_POST_PORTRAIT_VIDEO_DISPLAY');
  answerWith({ html: '' });
  const { container } = await show(url, { autoPlay: true });
  await vi.waitFor(() =>
    expect(container.querySelector(`[data-testid="${player}"], .${player}`)).not.toBeNull(),
  );
});

// The class comes from the choice of player and not from the player's own code, so it can be
// checked without waiting. A page of a service is recognised before the phone is considered; the
// second address is a film file and goes to the phone's player.
test.each([
  ['https://youtu.be/12345678_-x', true],
  ['https://vimeo.com/progressive_redirect/1.mp4', false],
])('%s is for the older player, on phones too: %s', async (url, expected) => {
  flags.add('NEWS_POST_PORTRAIT_VIDEO_DISPLAY');
  we.mobile = true;
  const { container } = await show(url);
  expect(container.querySelector('figure')?.matches('.legacy-video-player')).toBe(expected);
});

test.each(['m3u8', 'mpd'])('a stream (%s) plays where the browser cannot do it alone', async (kind) => {
  flags.add('VIDEO_SUBTITLES');
  // An empty answer means that the browser cannot play the type. That sends the stream to the
  // older player, although the flag for the newer one is on.
  vi.spyOn(HTMLMediaElement.prototype, 'canPlayType').mockReturnValue('');
  const stream = `${location.origin}/api/media/halvern/video/upload/v1700002000/wind-film.${kind}`;
  const { container } = await show(stream, { autoPlay: true });
  // A time above 0 proves that the film really runs and that more than its element is there.
  await vi.waitFor(() => expect(container.querySelector('video')?.currentTime).toBeGreaterThan(0), 10_000);
});

test('every frame of a service is noticed when its film starts', async () => {
  flags.add('EXTENDED_VIDEO_EMBEDDING');
  answerWith({ html: '<iframe src="https://films.example/p">' });
  // Both frames are on the page in the second round, and the later film must still be noticed.
  for (const name of ['first', 'second']) {
    const onPlayVideo = vi.fn();
    const { container } = await show(`https://films.example/${name}`, { onPlayVideo });
    await vi.waitFor(() => {
      // Clicks inside a frame from another origin do not reach the page, so focus stands for the
      // press. It is repeated until the callback has run, as the frame may not be there at first.
      container.querySelector('iframe')?.focus();
      expect(onPlayVideo).toHaveBeenCalledOnce();
    });
  }
});

test('the frame of a service keeps its address and nothing that could act in the page, or cover it', async () => {
  flags.add('EXTENDED_VIDEO_EMBEDDING');
  // A link laid over the whole window: if it were kept, it would be what the point near the lower
  // edge finds below.
  const cover = '<a href="https://films.example" style="position: fixed; inset: 0; z-index: 9999"></a>';
  answerWith({
    html: `${cover}<img src="x" onerror="alert(1)"><iframe src="https://films.example/p" onload="alert(1)">`,
  });
  const { container } = await show('https://films.example/1');
  const frame = await vi.waitFor(() => {
    const found = container.querySelector('iframe');
    expect(found).not.toBeNull();
    return found;
  });
  // The answer says nothing about full screen, so that permission has to come from the player.
  expect([frame?.getAttribute('src'), frame?.allowFullscreen]).toEqual(['https://films.example/p', true]);
  expect(container.innerHTML).not.toMatch(/alert/);
  expect(document.elementFromPoint(1, innerHeight - 1)?.closest('a')).toBeNull();
});

test('a film in Microsoft 365 plays in the player of that service', async () => {
  // One body serves both requests: the first reads the token from it, the preview request the
  // address of the player.
  answerWith({ credentials: { accessToken: 'secret' }, getUrl: 'https://player.example/' });
  const { container } = await show(GRAPH_FILM);
  await vi.waitFor(() => expect(container.querySelector('iframe')?.src).toBe('https://player.example/'));
  const [address, options] = fetched.mock.lastCall ?? [];
  expect([address, options?.headers]).toEqual([`${GRAPH_FILM}/preview`, { authorization: 'Bearer secret' }]);
});

// Only the first address passes. The others carry the name in the query, as the start of a longer
// host or as a user name before the @, lack https, or have the right host with a path that is not
// a film's.
test.each([
  [GRAPH_FILM, true],
  ['https://films.example/?graph.microsoft.com', false],
  ['https://graph.microsoft.com.films.example/', false],
  ['https://graph.microsoft.com@films.example/', false],
  ['http://graph.microsoft.com/v1.0/drives/1/items/2', false],
  ['https://graph.microsoft.com/v1.0/me/revokeSignInSessions?a=', false],
])('%s may see the token for Microsoft 365: %s', (address, expected) => {
  expect(isMs365Url(address)).toBe(expected);
});

test('a film in a gallery plays above the colours that fill its tile', async () => {
  flags.add('VIDEO_SUBTITLES');
  const film = { url: FILM, thumbnail: { url: '/img/favicon.svg' } };
  const { container } = await show(FILM, { autoPlay: true, video: film, styling: 'NAKED' });
  // Gives the container a height, as a gallery tile would have one.
  container.style.height = '300px';
  await vi.waitFor(() => expect(container.querySelector('video')).not.toBeNull());
  const { x, y, width, height } = (container.querySelector('video') as Element).getBoundingClientRect();
  // Whatever lies on top in the middle of the film is found here, so a poster above it would fail
  // the test.
  expect(document.elementFromPoint(x + width / 2, y + height / 2)?.localName).toBe('video');
});

test('a film stops when something covers it, not when its own page comes up', async () => {
  flags.add('VIDEO_SUBTITLES');
  const onStopVideo = vi.fn();
  const { container } = await show(FILM, { autoPlay: true, onStopVideo });
  const getPage = vi.spyOn(NavigationMgr, 'getPage');
  // The current page contains the film, as on a phone where the post opens as an overlay itself;
  // the film has to go on.
  getPage.mockReturnValue({ widget: container } as NavigablePage);
  await NavigationMgr.emit('onOverlayOpened');
  expect(onStopVideo).not.toHaveBeenCalled();
  // Now the page on top does not contain the film, so the same event has to stop it.
  getPage.mockReturnValue({ widget: document.createElement('div') } as NavigablePage);
  await NavigationMgr.emit('onOverlayOpened');
  expect(onStopVideo).toHaveBeenCalledOnce();
});

test('the older player shows its poster before the film and after a stop', async () => {
  const player = createRef<PostVideoHandle>();
  const onPlayVideo = vi.fn();
  const { getByRole, container } = await show(FILM, { ref: player, onPlayVideo });
  await getByRole('button', { name: 'video.play' }).click();
  expect(onPlayVideo).toHaveBeenCalledOnce();
  await vi.waitFor(() => expect(container.querySelector('video')).not.toBeNull());
  // The handle leads through PostVideo to the older player, which takes its video element away and
  // shows the poster again.
  player.current?.pause();
  await expect.element(getByRole('button', { name: 'video.play' })).toBeVisible();
  expect(container.querySelector('video')).toBeNull();
});

test.each([
  ['the older player', []],
  ['the newer one', ['VIDEO_SUBTITLES']],
  ['a phone', ['NEWS_POST_PORTRAIT_VIDEO_DISPLAY']],
])('a film that cannot be played can be started again: %s', async (_case, on: string[]) => {
  for (const flag of on) flags.add(flag);
  we.mobile = on.includes('NEWS_POST_PORTRAIT_VIDEO_DISPLAY');
  // Calls from earlier cases would otherwise add to the count expected below.
  vi.mocked(showGrowl).mockClear();
  // The address ends like a film file but holds no film, so playing fails without a request to a
  // server.
  const { container } = await show('data:video/mp4,none.mp4');
  // The second round needs the button back after the first failure. Waiting until the video
  // element is gone keeps the next press from coming too early.
  for (const times of [1, 2]) {
    container.querySelector('button')?.click();
    await vi.waitFor(() => expect(showGrowl).toHaveBeenCalledTimes(times));
    await vi.waitFor(() => expect(container.querySelector('video')).toBeNull());
  }
});
