/*
 * Runs the share button in a real browser, with texts, session, network and tracking replaced by
 * spies. With the flag 'news_sharing' the tests go through the menu, and without it through the
 * older button with the device's sheet or the list of networks. Each test sets its spies first and
 * then calls show, which renders the button in a card and presses it. Menu, dialog and notices
 * appear later, so the checks wait for them.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import { appQueryClient } from '@/api/query/client';
import { AuthMgr } from '@/auth/session/AuthMgr';
import { we } from '@/core/device';
import { FlagMgr } from '@/core/flags';
import { i18n } from '@/core/i18n';
import { load } from '@/core/on-demand';
import { AnalyticsMgr } from '@/core/tracking';
import { AppProviders } from '@/design/shared/AppProviders';
import { getRuntimeAdapter } from '@/native/runtime';
import { PostModel } from '@/news/model/PostModel';
import { PostShareButton } from './PostShareButton';

/**
 * The title holds an entity on purpose: the share sheet must receive it decoded, as 'Q&A'. Just
 * internal sharing is switched on, so the menu has no section for the networks.
 */
const post = new PostModel({
  id: 'p1',
  channelID: 'c1',
  entityType: 'post',
  contentType: 'articles',
  contents: { en_US: { title: 'Q&amp;A' } },
  internalSharingAllowed: true,
  internalSharingEnabled: true,
});

/**
 * The tests write another browser into the shared object we; this copy puts the old values back
 * afterwards.
 */
const facts = { ...we };
const openPost = vi.fn();
let tracked: ReturnType<typeof vi.fn>;

beforeEach(() => {
  // Texts come back as their keys, so the checks do not depend on a language.
  vi.spyOn(i18n, 'get').mockImplementation((key: string) => key);
  vi.spyOn(AuthMgr, 'hasUser').mockReturnValue(true);
  vi.spyOn(AuthMgr, 'getWebURL').mockReturnValue(location.origin);
  // Builds a new Response for each request, because a body can be read only once.
  vi.spyOn(window, 'fetch').mockImplementation(async () =>
    Response.json({ credentials: { accessToken: 'token' } }),
  );
  tracked = vi.spyOn(AnalyticsMgr, 'trackActivity').mockReturnValue(undefined as never) as never;
  openPost.mockClear();
});

afterEach(() => {
  // The device facts, flags and query cache outlive a test. A notice or dialog left in the
  // document would be found by the next test and could make it pass or fail wrongly.
  Object.assign(we, facts);
  vi.restoreAllMocks();
  FlagMgr.setDeployedFlags([]);
  appQueryClient.clear();
  for (const element of document.querySelectorAll('.growl, .dialog')) element.remove();
});

/** The button inside a card, which opens the post when it is pressed. */
const show = async (...flags: string[]) => {
  // The flags have to be set before rendering, since PostShareButton picks its form from them
  // while it renders.
  FlagMgr.setDeployedFlags(flags);
  await render(
    <AppProviders>
      {/* biome-ignore lint/a11y/noStaticElementInteractions: stands for a card */}
      {/* biome-ignore lint/a11y/useKeyWithClickEvents: as above */}
      <div onClick={(event) => (event.target as Element).closest('button') || openPost()}>
        <PostShareButton post={post} />
      </div>
    </AppProviders>,
  );
  await userEvent.click(document.querySelector('.action-share') as Element);
};

/**
 * The ids without their prefix, in document order: 'share-copy-link' becomes 'copy-link'.
 */
const items = () =>
  [...document.querySelectorAll('[role=menuitem]')].map(({ id }) => id.replace('share-', ''));
const item = (name: string) => document.querySelector<HTMLElement>(`#share-${name}`);
const notice = () => document.querySelector('.growl')?.textContent;

// Teams takes both the flag and a suitable browser: the second row has the flag but 'moz', the
// third has 'chrome' but no flag, and both end at mail.
test.each([
  ['chrome', ['news_sharing', 'm365_enable_teams_collaboration'], 'copy-link email teams'],
  ['moz', ['news_sharing', 'm365_enable_teams_collaboration'], 'copy-link email'],
  ['chrome', ['news_sharing'], 'copy-link email'],
])('in %s with %j colleagues are reached by %s', async (browser, flags, expected) => {
  Object.assign(we, { browser });
  vi.spyOn(getRuntimeAdapter(), 'isShareAvailable').mockReturnValue(false);
  await show(...flags);
  await vi.waitFor(() => expect(items().join(' ')).toBe(expected));
});

test('a copied link is told once it lies on the clipboard; the card below hears nothing', async () => {
  // The first attempt fails on both ways to the clipboard, writeText and execCommand, and must
  // lead to the error notice. The second one gets the resolved value queued next.
  const write = vi.spyOn(navigator.clipboard, 'writeText').mockRejectedValueOnce(new Error('no'));
  write.mockResolvedValueOnce();
  vi.spyOn(document, 'execCommand').mockReturnValueOnce(false);
  await show('news_sharing');
  // The menu takes the focus a moment after it stands there, and would close without it.
  await vi.waitFor(() =>
    expect(document.activeElement?.closest('[role=menu], [role=menuitem]')).toBeTruthy(),
  );
  item('copy-link')?.click();
  await vi.waitFor(() => expect(notice()).toBe('link.copied-to-clipboard.error'));
  // A failed copy must not be counted as a share.
  expect(tracked).not.toHaveBeenCalled();
  item('copy-link')?.click();
  await vi.waitFor(() => expect(notice()).toBe('link.copied-to-clipboard'));
  expect(write).toHaveBeenLastCalledWith(
    `${location.origin}/openlink/content/news/post/p1?utm_source=copylink&utm_medium=sharing`,
  );
  expect(tracked).toHaveBeenCalledWith('ShareArticle', {
    article: 'p1',
    channel: 'c1',
    provider: 'copyLink',
  });
  expect(openPost).not.toHaveBeenCalled();

  await userEvent.keyboard('{Escape}');
  await vi.waitFor(() => expect(items()).toEqual([]));
  // Closing gives the focus back to the share button, so that keyboard users go on where they
  // were.
  expect(document.activeElement?.className).toContain('action-share');
});

// The first two failures mean that somebody closed the sheet, told by the name AbortError or by
// the message 'Share canceled', and bring no notice. The third is a real failure and must be told.
test.each([
  ['closed again', new DOMException('', 'AbortError'), false],
  ['closed again in the app', new Error('Share canceled'), false],
  ['that fails', new Error('broken'), true],
])('a share sheet %s', async (_what, failure, isTold) => {
  const runtime = getRuntimeAdapter();
  vi.spyOn(runtime, 'isShareAvailable').mockReturnValue(true);
  const share = vi.spyOn(runtime, 'share').mockRejectedValue(failure);
  await show();
  await vi.waitFor(() => expect(share).toHaveBeenCalledOnce());
  expect(share.mock.calls[0]?.[0]).toMatchObject({ title: 'Q&A' });
  // A notice would stand there by now.
  await load('growl').then(() => new Promise(requestAnimationFrame));
  expect(document.querySelector('.growl') !== null).toBe(isTold);
});

test('without a share sheet the networks are listed', async () => {
  vi.spyOn(getRuntimeAdapter(), 'isShareAvailable').mockReturnValue(false);
  // Keeps a real window from opening and records the address and window name for the checks below.
  const open = vi.spyOn(window, 'open').mockReturnValue(null);
  await show();
  const entries = () => [...document.querySelectorAll<HTMLElement>('.dialog .item')];
  await vi.waitFor(() =>
    expect(entries().map((entry) => entry.getAttribute('select-item-id'))).toEqual([
      'facebook',
      'x',
      'linkedin',
      'email',
      'ms-teams',
    ]),
  );
  // The last entry is 'ms-teams', as the list above has just confirmed.
  entries().at(-1)?.click();
  const [address, name] = open.mock.calls[0] ?? [];
  expect(name).toBe('ms-teams-share-dialog');
  // Reading the parameter decodes it once. The question mark is then plain again, which shows that
  // the address was encoded exactly once on its way into the Teams link.
  expect(new URL(String(address)).searchParams.get('href')).toContain(
    '/openlink/content/news/post/p1?utm_source',
  );
});
