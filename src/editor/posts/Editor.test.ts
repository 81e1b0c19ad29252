/*
 * Opens the one shared editor on a mocked post or page, writes and presses save as a user would,
 * and reads from the spies what was sent. The helper edit prepares cache, platform answer and
 * channel, shows the post and returns the spy on updateArticle, which a test can then make fail.
 * Since the editor is a single instance that remembers saves without an answer, each test has to
 * close it completely before the next one starts.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { page } from 'vitest/browser';
import { api } from '@/api/legacy/operations';
import { cacheInstallation, clientStore } from '@/api/store';
import { AuthMgr } from '@/auth/session/AuthMgr';
import { Deferred } from '@/core/deferred';
import { FlagMgr } from '@/core/flags';
import { showGrowl } from '@/design/legacy/Growl';
import { cacheMgr } from '@/news/model/cacheMgr';
import { startSandboxSession } from '../../../tests/session';
import type { RichTextField } from '../richtext/RichTextField';
import { editor } from './Editor';
import type { EditedChannel, EditedPost } from './records';

/**
 * The cast to never lets one helper stand in for the replies of differently typed API calls.
 */
const answer = (record: object) => new Deferred().resolve(record) as never;
const button = (name: string) => page.getByRole('button', { name: `editor.action.${name}` });

beforeEach(async () => {
  await startSandboxSession();
  FlagMgr.useDeployedFlags = false;
  FlagMgr.addUserFlag('BLOCKING_APPROVALS');
});

afterEach(async () => {
  // Closes with the same arguments the editor uses after a successful save. The dialog has to be
  // gone before the next test looks for buttons by name, and the spies are restored last because
  // an editor with an unanswered save asks for the latest record once more when it is disposed of.
  editor._onClose(null, undefined, true);
  await vi.waitFor(() => expect(document.querySelector('.editor-dialog')).toBeNull());
  vi.restoreAllMocks();
});

/** A post in a channel, which somebody has read in French. */
function edit(channel: Partial<EditedChannel>) {
  const contents = {
    en_US: { title: 'Wind', content: '<p>It blows</p>' },
    fr_FR: { title: 'Vent', content: '<p>Il souffle</p>', translated: true },
  };
  // What a test passes is spread last, so it can add approval rules or rights to the channel or
  // replace its defaults.
  const settings = { commentingAllowed: true, channel: { id: 'c', contentType: 'articles', ...channel } };
  const post = { id: 'p', updated: '2027', contents, ...settings } as EditedPost;
  // A colleague has changed it since it was read.
  cacheMgr.savePost({ ...post, contents: { ...contents, en_US: { title: 'Calm' } } });
  // The platform still answers with the title Wind while the cache holds Calm, which shows which
  // of the two the editor takes.
  vi.spyOn(api, 'getArticle').mockReturnValue(answer(post));
  editor.show({ postID: 'p' });
  return vi.spyOn(api, 'updateArticle').mockReturnValue(answer({ id: 'p' }));
}

test.each([
  ['nobody else has to agree', true, { approvalRequired: false }],
  ['somebody else has to agree', false, { approvalRequired: true, approvers: { userIds: ['ada'] } }],
  ['the writer is asked for others', true, { approvalRequired: true, approvers: { userIds: ['me'] } }],
  ['the writer’s group is asked', true, { approvalRequired: true, approvers: { groupIds: ['press'] } }],
])('where %s a change appears at once: %s', async (_, appears, approval) => {
  // Matches the third row by user id and the fourth by group; ada in the second row is somebody
  // else.
  AuthMgr.updateUser({ ...AuthMgr.getUser(), id: 'me', groupIDs: ['press'] });
  const save = edit(approval);
  await page.getByRole('textbox').nth(1).fill('Sun');
  await expect.element(button('save')).toBeEnabled();
  await button('save').click();
  const refusal = () => document.querySelector('.approval-banner .ds-banner--critical');
  // Waits for either result. Checking at once for zero saves would pass before the press had any
  // effect.
  await vi.waitFor(() => expect(save.mock.calls.length > 0 || refusal() !== null).toBe(true));
  expect([save.mock.calls.length, refusal() === null]).toEqual(appears ? [1, true] : [0, false]);
});

test.each([
  ['the session has ended', () => new Deferred().reject(null), 'Please sign in'],
  ['somebody on the way has answered', () => new Deferred().resolve(''), 'error'],
])('when %s the editor says so and keeps the text', async (_, end, notice) => {
  const save = edit({});
  // Replaces the successful answer from edit. The Deferred is made only when the save is sent, so
  // a rejected one does not exist before somebody handles it.
  save.mockImplementation(() => {
    // As the session does before the save fails.
    if (notice !== 'error') showGrowl(notice);
    return end() as never;
  });
  await page.getByRole('textbox').nth(1).fill('Sun');
  await expect.element(button('save')).toBeEnabled();
  await button('save').click();
  const alert = page.getByRole('alert').filter({ hasText: notice });
  await expect.element(alert).toBeVisible();
  // A failed save gives the button back and does not schedule the closing that follows a success.
  await expect.element(button('save')).toBeEnabled();
  // One that is going away is still there for a moment.
  expect((alert.element() as HTMLElement).style.opacity).toBe('1');
  await expect.element(page.getByRole('textbox').nth(1)).toHaveValue('Sun');
});

test.each([
  ['holds what was sent', { en_US: { title: 'Sun', content: '<p>It blows</p>' } }, {}, false],
  ['holds another text', { en_US: { title: 'Sun', content: '<p>It shines</p>' } }, {}, true],
  [
    'has another setting',
    { en_US: { title: 'Sun', content: '<p>It blows</p>' } },
    { highlighted: true },
    true,
  ],
])('after a save without an answer the newer post %s: whether somebody is asked', async (...row) => {
  const [, contents, settings, isAsked] = row;
  // Without this flag the save goes ahead without looking for a newer version.
  FlagMgr.addUserFlag('OUTDATED_CONTENT_WARNING');
  const save = edit({ rights: ['CONTENT'] });
  // Only the first save stays without an answer; later ones get the one from edit.
  save.mockReturnValueOnce(new Deferred().reject({ type: 'req-abort-server-down' }) as never);
  const title = page.getByRole('textbox').nth(1);
  await title.fill('Sun');
  await expect.element(button('save')).toBeEnabled();
  await button('save').click();
  await vi.waitFor(() => expect(save).toHaveBeenCalledOnce());
  // The failed save must have let go of the editor, since a press during a save is refused.
  await expect.element(button('save')).toBeEnabled();
  // 2028 is newer than the 2027 the editor was opened with. In the first row the only differences
  // are those the lost save had sent, so the editor adopts this version as its own and asks
  // nothing.
  const stored = { id: 'p', updated: '2028', contents, commentingAllowed: true, ...settings };
  vi.spyOn(api, 'getArticle').mockReturnValue(answer(stored));
  // What was written first is a change by now.
  await title.fill('Wind');
  await button('save').click();
  const question = () => document.querySelector<HTMLElement>('.outdated-editor-warning .action-cancel');
  // Either a second save or the question has to come first; only then does the absence of the
  // question mean anything.
  await vi.waitFor(() => expect(save.mock.calls.length > 1 || question() !== null).toBe(true));
  expect(question() !== null).toBe(isAsked);
  question()?.click();
  // Whoever is asked and cancels sends nothing more, so the last call is still the first save with
  // Sun. Otherwise the second save carries Wind, a change against the adopted Sun.
  expect(save.mock.lastCall?.[1]).toEqual({ contents: { en_US: { title: isAsked ? 'Sun' : 'Wind' } } });
});

/**
 * The platform may have stored this save, so what it contained counts as unsettled until an answer
 * comes.
 */
const lost = { type: 'req-abort-server-down' };
/**
 * This is an answer, though a refusal: nothing of that save has to be taken back.
 */
const refusal = { type: 'InvalidParameterException' };

test.each([
  [
    'whose answer was lost says it once more',
    lost,
    { contents: { en_US: { title: 'Wind' } }, commentingEnabled: false },
  ],
  ['that was refused says nothing', refusal, { contents: {} }],
])('what is taken back after a save %s', async (_, failure, body) => {
  const save = edit({ rights: ['CONTENT'] });
  save.mockReturnValueOnce(new Deferred().reject(failure) as never);
  const title = page.getByRole('textbox').nth(1);
  // Found even while hidden, and therefore clicked through the element itself, which does not wait
  // for it to be visible.
  const comments = page.getByRole('switch', { includeHidden: true });
  await expect.element(comments).toBeInTheDocument();
  // The second round restores the title Wind and, with its second click, the switch. Compared with
  // the opened post nothing has changed, yet after a lost answer both values must be sent to
  // overwrite what may be stored.
  for (const text of ['Wrong', 'Wind']) {
    await title.fill(text);
    (comments.element() as HTMLElement).click();
    await expect.element(button('save')).toBeEnabled();
    await button('save').click();
    await vi.waitFor(() => expect(save).toHaveBeenCalledTimes(text === 'Wind' ? 2 : 1));
  }
  expect(save.mock.lastCall?.[1]).toEqual(body);
});

test('a post is edited as it was written, not as its reader had it translated', async () => {
  AuthMgr.setSessionInfo({ ...AuthMgr.getSessionInfo(), rights: ['CONTENT'] });
  edit({});
  await expect.element(button('save')).toBeEnabled();
  // fr_FR is marked as translated in edit and is left out, so a save cannot store a translation as
  // if somebody had written it.
  expect(editor.editor?.getLocales()).toEqual(['en_US']);
  // Wind comes from the platform's answer, not Calm from the cache.
  expect(editor.editor?.getContents().en_US).toMatchObject({ title: 'Wind' });
  // What somebody may do elsewhere says nothing of this channel.
  await expect.element(page.getByText('editor.advanced-settings.toggle')).not.toBeInTheDocument();
});

test.each<[what: string, change: (comments: HTMLElement) => void]>([
  ['has changed a setting alone', (comments) => comments.click()],
  ['waits for an upload', () => editor.editor?.getField('video')?.block()],
])('whoever %s is asked before it is lost', async (_, change) => {
  edit({ rights: ['CONTENT'] });
  const comments = page.getByRole('switch', { includeHidden: true });
  await expect.element(comments).toBeInTheDocument();
  change(comments.element() as HTMLElement);
  // Once, however often they press.
  for (const _press of [1, 2]) (button('cancel').element() as HTMLElement).click();
  // The locator must match exactly one element, so a second question from the second press would
  // fail here.
  const keep = page.getByRole('button', { name: 'dialog.discard.cancel' });
  await expect.element(keep).toBeVisible();
  (keep.element() as HTMLElement).click();
  await expect.element(button('save')).toBeVisible();
});

test('of the settings of a page the last choice is saved', async () => {
  const stored = {
    id: 'i',
    updated: '2027',
    contents: { en_US: { title: 'Wind', content: '<p>It blows</p>' } },
  };
  // A page is an installation: it is read and saved through calls of its own, not through those
  // that edit mocks.
  clientStore.dispatch(cacheInstallation(stored));
  vi.spyOn(api, 'getInstallation').mockReturnValue(answer(stored));
  const save = vi.spyOn(api, 'updateInstallation').mockReturnValue(answer(stored));
  editor.show({ contentType: 'page', installationID: 'i' });
  await expect.element(button('save')).toBeEnabled();
  const text = editor.editor?.getField('content') as RichTextField;
  // Turned on and off again before the save, so the request must carry false, the later of the
  // two.
  for (const hasBackground of [true, false]) text.onShowPageBackgroundChange(hasBackground);
  await button('save').click();
  await vi.waitFor(() => expect(save).toHaveBeenCalledOnce());
  expect(save.mock.lastCall).toMatchObject(['i', { config: { showPageBackground: false } }]);
});
