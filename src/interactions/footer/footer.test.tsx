/*
 * Runs the real footer in a browser against a replaced `fetch`, and checks its layout, its numbers
 * and what its buttons do. Each test may swap single entries of `replies`, while `calls` records
 * which requests went out and in what order. Answers held back by promises let a test look at the
 * state between a press and its reply. The query cache, the flags and the notices outlive a
 * render, so they are reset after each test.
 */
import { afterEach, beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { render } from 'vitest-browser-react';
import { appQueryClient } from '@/api/query/client';
import { AuthMgr } from '@/auth/session/AuthMgr';
import { FlagMgr } from '@/core/flags';
import { i18n } from '@/core/i18n';
import { returnFocusToButtons } from '@/core/ui/busy-buttons';
import { AppProviders } from '@/design/shared/AppProviders';
import { createMemoryHistory } from '@/navigation/history';
import { PageHostRouter } from '@/navigation/pages/PageHostRouter';
import { PostModel } from '@/news/model/PostModel';
import type { PostRecord } from '@/news/model/records';
import { PostSocialFooter, type PostSocialFooterProps } from './PostSocialFooter';
import { socialFooterHeight } from './socialFooterHeight';

/**
 * A post on which everything is permitted. Tests spread it and turn single fields off.
 */
const ALL: Partial<PostRecord> = {
  likingAllowed: true,
  likingEnabled: true,
  commentingAllowed: true,
  commentingEnabled: true,
  internalSharingAllowed: true,
  internalSharingEnabled: true,
};

/** What the platform answers, by method and path; calls that are not listed get an empty record. */
let replies: Record<string, () => Response | Promise<Response>>;
/**
 * Entries look like `GET /api/reactions`: the method and the path, without the query.
 */
let calls: string[];

// Set up once for the whole file; the bookmark test counts on the focus coming back to a button
// that was disabled for a while.
beforeAll(returnFocusToButtons);
beforeEach(() => {
  replies = {
    'GET /api/reactions-count': () =>
      Response.json({
        data: [
          { type: 'THANKS', count: 1 },
          { type: 'LIKE', count: 3 },
          { type: 'SUPPORT', count: 0 },
        ],
      }),
    'GET /api/comments-count': () => Response.json({ total: 1 }),
  };
  calls = [];
  // Texts come back as their keys, so the expectations below name keys and depend on no language.
  vi.spyOn(i18n, 'get').mockImplementation((key: string) => key);
  vi.spyOn(AuthMgr, 'getUserId').mockReturnValue('me');
  vi.spyOn(window, 'fetch').mockImplementation(async (input, options) => {
    const request = new Request(input, options);
    const call = `${request.method} ${new URL(request.url).pathname}`;
    // Noted before the reply is awaited, so a request that is still hanging already counts as
    // made. The reply is looked up at the time of the call, which lets a test change it halfway.
    calls.push(call);
    return (await replies[call]?.()) ?? Response.json({});
  });
  // Flags are deployed in lower case here, while the components ask for them in upper case, as
  // with `REACTIONS`.
  FlagMgr.setDeployedFlags(['reactions', 'news_sharing']);
});

afterEach(() => {
  vi.restoreAllMocks();
  FlagMgr.setDeployedFlags([]);
  // The tests share the post id `p1`, so a cached reaction or count would otherwise show up in the
  // next test.
  appQueryClient.clear();
  for (const notice of document.querySelectorAll('.growl')) notice.remove();
});

/**
 * `fields` replaces `ALL` instead of adding to it: an empty object gives a post on which nothing
 * is permitted.
 */
const show = (fields = ALL, props: Partial<PostSocialFooterProps> = {}) =>
  render(<PostSocialFooter post={new PostModel({ id: 'p1', entityType: 'post', ...fields })} {...props} />, {
    wrapper: ({ children }) => <AppProviders>{children}</AppProviders>,
  });

const button = (name: string) => document.querySelector<HTMLButtonElement>(`button.action-${name}`);
const notice = () => document.querySelector('.growl')?.textContent;

test('in a narrow column beside a text all buttons stand in one row', async () => {
  const { container } = await show();
  // Buttons with the same top edge form one row, so the number of different tops is the number of
  // rows.
  const rows = () => new Set([...container.querySelectorAll('.social-button')].map(topOf)).size;
  // The width stays at 250 px for both expectations. Only the two classes added in between bring
  // the buttons into one row.
  container.style.width = '250px';
  expect(rows()).toBeGreaterThan(1);
  document.body.classList.add('column-33');
  container.classList.add('news-feed-widget');
  expect(rows()).toBe(1);
  // The body outlives the rendered container, so its class has to be taken off by hand.
  document.body.classList.remove('column-33');
});

const topOf = (element: Element) => element.getBoundingClientRect().top;

// The columns are the case, the fields of the post, the deployed flags, whether it is the post's
// own page, and the expected buttons from left to right. Without the reactions flag the first
// button is `like` instead of `reaction`.
test.each<[string, Partial<PostRecord>, string[], boolean, string]>([
  ['everything', ALL, ['reactions', 'bookmark_in_newsfeed'], false, 'reaction comment share bookmark'],
  ['no bookmark without its flag', ALL, ['reactions'], false, 'reaction comment share'],
  ['a bookmark on its own page', ALL, [], true, 'like comment share bookmark'],
  ['what the channel allows', { ...ALL, likingAllowed: false }, [], false, 'comment share'],
  ['nothing at all', {}, ['reactions'], false, ''],
])('a post offers %s, and keeps the room for it', async (_what, fields, flags, isDetail, names) => {
  FlagMgr.setDeployedFlags(flags);
  const { container } = await show(fields, { isDetail });
  const bar = () => container.querySelector('.news-feed-post-social-actions');
  // The name is read from the end of the class attribute, so `action-…` has to be the last class
  // of each button.
  const shown = () =>
    [...(bar()?.querySelectorAll('button') ?? [])].map(
      ({ className }) => /(?:action-)(\w+)$/.exec(className)?.[1],
    );
  await vi.waitFor(() => expect(shown().join(' ')).toBe(names));
  // The bar counts its children in a layout effect after rendering, and the style sheets lay the
  // buttons out by that number.
  await vi.waitFor(() => expect(bar()?.getAttribute('data-count')).toBe(String(shown().length)));
  const post = new PostModel({ id: 'p1', ...fields });
  // The same function also sets the `min-height`, so equality shows that the real content needs no
  // more than was reserved. With everything on offer, a mouse and one row that is 24 + 9 + 8 + 36
  // = 77 px; with nothing on offer it is 0.
  expect(container.firstElementChild?.clientHeight).toBe(socialFooterHeight({ post, isDetail }));
});

test('the numbers stand in their order and in the right form', async () => {
  await show();
  const text = () => document.querySelector('.news-feed-post-social-counts')?.textContent;
  // 3 likes, 1 thanks and 0 support make 4, and the single comment takes the singular form.
  await vi.waitFor(() => expect(text()).toBe('4•1 post.comments.count-only.single'));
  const icons = [...document.querySelectorAll('a.likes svg')].map((icon) => icon.getAttribute('class'));
  // The reply names THANKS first, yet the like stands in front. SUPPORT has a count of 0 and gets
  // no icon.
  expect(icons).toEqual(['reaction-like', 'reaction-thanks']);
  expect(document.querySelector('a.likes')?.getAttribute('aria-label')).toBe('4 post.like.count.reactions');
});

test('"Comment" shows that it was heard until there is a field, and who presses again goes there once', async () => {
  const history = createMemoryHistory('/');
  const push = vi.spyOn(history, 'push');
  await render(
    <AppProviders>
      <PageHostRouter history={history}>
        <PostSocialFooter post={new PostModel({ id: 'p1', ...ALL })} isDetail />
      </PageHostRouter>
    </AppProviders>,
  );
  const comment = button('comment');
  comment?.click();
  comment?.click();
  // Read right after the two clicks, without waiting: the button is already busy, and both presses
  // together made one entry in the history.
  expect([comment?.ariaBusy, push.mock.calls.length]).toEqual(['true', 1]);
  await vi.waitFor(() => expect(comment?.ariaBusy).toBeNull());
});

test('a reaction shows at once, and goes with a word when the platform refuses it', async () => {
  // Held back until the choice has been seen on the button, which proves that it shows before the
  // platform answers.
  const refusal = Promise.withResolvers<Response>();
  replies['POST /api/reactions'] = () => refusal.promise;
  await show();
  await vi.waitFor(() => expect(calls).toContain('GET /api/reactions'));
  button('reaction')?.click();
  // The picker focuses its first item from a timer, so this also tells that it is open.
  await vi.waitFor(() => expect(document.activeElement?.className).toContain('reaction-like'));
  document.querySelector<HTMLElement>('.reaction-picker .reaction-thanks')?.click();
  await vi.waitFor(() => expect(button('reaction')?.textContent).toBe('reactions.thanks.title'));
  expect(document.activeElement).toBe(button('reaction'));

  // What is stored cannot be asked for again either.
  replies['GET /api/reactions'] = () => Promise.reject(new TypeError('Failed to fetch'));
  // With the stored reaction out of reach too, the button can only return to unpressed through the
  // value that `useReact` kept from before the choice.
  refusal.resolve(Response.json({ type: 'ForbiddenException', message: 'Not here' }, { status: 403 }));
  await vi.waitFor(() => expect(button('reaction')?.getAttribute('aria-pressed')).toBe('false'));
  await vi.waitFor(() => expect(notice()).toBeTruthy());
});

test('quick presses reach the platform one after the other, and an early one outlives the first answer', async () => {
  // Without the flag a press on the plain like button sets or takes back the like, with no picker
  // in between.
  FlagMgr.setDeployedFlags([]);
  const firstAnswer = Promise.withResolvers<Response>();
  const stored = Promise.withResolvers<Response>();
  replies['GET /api/reactions'] = () => firstAnswer.promise;
  replies['POST /api/reactions'] = () => stored.promise;
  await show();
  await vi.waitFor(() => expect(calls).toContain('GET /api/reactions'));
  const isPressed = () => button('like')?.getAttribute('aria-pressed');
  // Pressed while the first answer is still out. `useReact` cancels that query, so the empty list
  // that follows does not wipe out the like.
  button('like')?.click();
  firstAnswer.resolve(Response.json({ data: [] }));
  await vi.waitFor(() => expect(calls).toContain('POST /api/reactions'));
  expect(isPressed()).toBe('true');
  button('like')?.click();
  await vi.waitFor(() => expect(isPressed()).toBe('false'));
  // The second choice already shows, but its request waits behind the unfinished POST, because
  // both mutations have the same scope.
  expect(calls).not.toContain('DELETE /api/reactions');
  stored.resolve(Response.json({}));
  await vi.waitFor(() => expect(calls).toContain('DELETE /api/reactions'));
});

test('a bookmark turns while it is on its way, and stays as it was when it is refused', async () => {
  const bookmark = { id: 'b1', targetID: 'p1', targetType: 'post' };
  // The first outcome answers the POST that sets the bookmark, the second the DELETE that should
  // remove it.
  const outcomes = [Response.json(bookmark), Response.json({ type: 'X' }, { status: 500 })];
  replies['POST /api/posts/p1/bookmark'] = async () => {
    // The reply waits until the disabled button has dropped the focus to the body. Answering
    // sooner could let the test pass without the focus ever having been lost.
    await vi.waitFor(() => expect(document.activeElement).toBe(document.body), 20_000);
    return outcomes[0] as Response;
  };
  replies['DELETE /api/bookmarks/b1'] = () => outcomes[1] as Response;
  await show(ALL, { isDetail: true });
  const state = () => [button('bookmark')?.getAttribute('aria-pressed'), button('bookmark')?.disabled];
  await vi.waitFor(() => expect(state()).toEqual(['false', false]));
  button('bookmark')?.focus();
  button('bookmark')?.click();
  await vi.waitFor(() => expect(state()).toEqual(['true', false]));
  // Waiting, the button had lost the keyboard's place.
  await vi.waitFor(() => expect(document.activeElement).toBe(button('bookmark')));
  button('bookmark')?.click();
  await vi.waitFor(() => expect(notice()).toBeTruthy());
  // The refused DELETE leaves the bookmark pressed, and the button can be used again.
  await vi.waitFor(() => expect(state()).toEqual(['true', false]));
});
