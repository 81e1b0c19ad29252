/*
 * Runs the dialog of the news feed in a real browser page, from stored values to the code handed
 * over on confirming. Requests are answered by a fake fetch and the user's role is mocked, so each
 * test decides what can be loaded and who is editing. A test sets up its replies first, because
 * opening the dialog may already load the news page and the groups. The checks then read
 * attributes from the submitted code.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { api } from '@/api/legacy/client';
import { AuthMgr } from '@/auth/session/AuthMgr';
import { parseInert } from '@/core/util/dom';
import { NewsFeed } from '@/news/widgets/NewsFeed';
import type { WidgetValues } from './options';
import type { DialogContext } from './widget';

/**
 * The title is stored with an HTML entity, so finding "R&D" in the dialog shows that the text was
 * decoded.
 */
const NEWS_PAGE = { id: 'n', config: { localization: { en_US: { title: 'R&amp;D' } } } };

/** The platform answers by path; what it does not know is a server error. */
function serve(replies: Record<string, [status: number, body: unknown]>) {
  // Only the path is compared; query and method play no part. Each call builds a new Response,
  // since a body can be read only once.
  vi.spyOn(window, 'fetch').mockImplementation(async (request) => {
    const { pathname } = new URL(request instanceof Request ? request.url : String(request));
    const [status, body] = replies[pathname] ?? [500, { type: 'InternalServerErrorException' }];
    return Response.json(body, { status });
  });
}

/**
 * Null values stand for a new widget. The role is mocked before the dialog is rendered, as it
 * influences what the form offers.
 */
async function openDialog(values: WidgetValues | null, role = 'editor', context?: DialogContext) {
  vi.spyOn(AuthMgr, 'getUser').mockReturnValue({ id: 'u', role: { type: role } });
  const feed = new NewsFeed();
  const onSubmit = vi.fn<(code: string) => void>();
  const onClosed = vi.fn();
  await feed.renderDialog(onSubmit, onClosed, values, context);
  // Looks at the code submitted last, so a test has to wait for the submission before it relies on
  // an option.
  const option = (name: string) =>
    parseInert(onSubmit.mock.lastCall?.[0] ?? '').firstElementChild?.getAttribute(`data-widget-${name}`);
  return {
    feed,
    onSubmit,
    onClosed,
    option,
    confirm: () => page.getByRole('button', { name: 'ok-button' }).click(),
  };
}

afterEach(async () => {
  // Waiting for the modal to go keeps a fading form from being found by the queries of the next
  // test.
  vi.restoreAllMocks();
  // A confirmed form fades.
  await vi.waitFor(() => expect(document.getElementById('widget-config-modal')).toBeNull());
});

test('a feed that is confirmed as it was stays as it was, whatever could not be loaded', async () => {
  serve({ '/api/menu/n': [200, NEWS_PAGE], '/api/groups/gone': [404, { type: 'NotFoundException' }] });
  // The list has a stray space and a duplicate on purpose. "gone" is answered with 404 and is
  // dropped, whereas "lost" has no reply, gets the 500 and must be kept, once: the result is
  // "lost".
  const stored = { newspageId: 'n', endlessScrolling: true, offset: 2, groupVisibility: 'lost, gone,lost' };
  const { confirm, option, onClosed } = await openDialog(stored);
  await expect.element(page.getByRole('dialog')).toHaveTextContent('R&D');
  await expect.element(page.getByText('group-visibility.not-loaded')).toBeVisible();
  await confirm();
  await vi.waitFor(() => expect(onClosed).toHaveBeenCalledOnce());
  expect(document.getElementById('widget-config-modal')).toBeNull();
  expect(option('visible-onlyif-groups')).toBe('lost');
  expect(option('conf-newspage-id')).toBe('n');
  expect(option('conf-endless-scrolling')).toBe('true');
  expect(option('conf-offset')).toBe('2');
  // Without a layout of its own a feed shows its first post large.
  expect(option('conf-primary-media-layout')).toBe('big-first');
});

test('what goes without saying is not written when nothing else has changed', async () => {
  serve({ '/api/menu/n': [200, NEWS_PAGE] });
  const stored = { newspageId: 'n', limit: 3 };
  const { feed, confirm, onSubmit } = await openDialog(stored);
  await confirm();
  // Compares with the code made directly from the stored values, so any default that the form
  // filled in and wrote out would make the test fail.
  await vi.waitFor(() => expect(onSubmit).toHaveBeenCalledWith(feed.getCode(stored)));
});

test('a fault in the closed part of the form opens it and takes the focus', async () => {
  serve({ '/api/menu/n': [200, NEWS_PAGE] });
  // A single blank is a truthy text, so the form begins with the link switched on, yet the
  // required check does not accept it as a label.
  const { feed, confirm, onSubmit, option } = await openDialog({
    newspageId: 'n',
    limit: 3,
    showAllLink: ' ',
  });
  await confirm();
  const text = page.getByRole('textbox', { name: 'link-text.label' });
  await expect.element(text).toHaveFocus();
  await expect.element(page.getByRole('alert')).toHaveTextContent('mixed.required');
  expect(onSubmit).not.toHaveBeenCalled();
  await userEvent.fill(text, 'More');
  await expect.element(page.getByRole('alert')).not.toBeInTheDocument();
  await confirm();
  await vi.waitFor(() => expect(option('conf-show-all-link')).toBe('More'));
  // The form was confirmed just before; after dispose the modal must be gone at once, hence no
  // waiting here.
  feed.dispose();
  expect(document.getElementById('widget-config-modal')).toBeNull();
});

test('who may not choose groups leaves them as they are', async () => {
  serve({ '/api/menu/n': [200, NEWS_PAGE], '/api/groups/gone': [404, { type: 'NotFoundException' }] });
  // The same 404 that removes a group in the first test must not do so here. The new title makes
  // sure that there is a real change to submit.
  const stored = { newspageId: 'n', groupVisibility: 'gone' };
  const { confirm, option } = await openDialog(stored, 'employee');
  await userEvent.fill(page.getByRole('textbox').first(), 'New');
  await confirm();
  await vi.waitFor(() => expect(option('title')).toBe('New'));
  expect(option('visible-onlyif-groups')).toBe('gone');
});

test('who administers only the space limits the widget to groups of that space', async () => {
  serve({ '/api/search': [200, { entries: [{ id: 'g', title: 'Gardeners' }] }] });
  // The space answers with its id although the user is a mere employee; the group search is then
  // expected to be filtered by that space.
  vi.spyOn(api, 'getSpace').mockResolvedValue({ id: 's' });
  const { feed } = await openDialog(null, 'employee', { contentMetadata: { spaceId: 's' } });
  await page.getByRole('radio', { name: 'type.selected' }).click();
  await page.getByRole('combobox', { name: 'group-visibility.placeholder' }).click();
  await page.getByRole('option', { name: 'Gardeners' }).click();
  await page.getByRole('button', { name: 'remove-item' }).click();
  const bodies = vi.mocked(window.fetch).mock.calls.map(([, options]) => String(options?.body));
  // The body is compared as a whole string, so the order of its keys counts too.
  expect(bodies).toContain('{"q":"","types":["adminUserGroup"],"filters":{"space":["s"]}}');
  feed.dispose();
});
