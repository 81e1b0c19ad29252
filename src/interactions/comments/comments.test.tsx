/*
 * Runs the comment section in a real browser against a platform that is replaced at window.fetch.
 * Each test changes the table of answers, often halfway through, and then acts and looks as a
 * reader would; the recorded request keys show what was really sent. The query cache, the client
 * store and the storage live outside the React tree, so unmounting and opening again stands for
 * leaving the page and coming back. For the same reason they are reset before each test. Texts are
 * looked up by their keys, since those are what the page shows here.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { cleanup, render } from 'vitest-browser-react';
import { HypermediaLink, LinksStore } from '@/api/links';
import { appQueryClient } from '@/api/query/client';
import { clientStore, setCommentEditable, setCommentRepliable } from '@/api/store';
import { AuthMgr } from '@/auth/session/AuthMgr';
import { AppStorage } from '@/core/storage';
import { AppProviders } from '@/design/shared/AppProviders';
import { keepComment, usePostComments } from '@/news/data/comments';
import { newsKey } from '@/news/data/keys';
import type { CommentRecord } from '@/news/model/records';
import { CommentSection } from './CommentItem';

const POST = 'a1b2c3d4e5f6a1b2c3d4e5f6';
/**
 * The author is the user that beforeEach signs in, so this is the reader's own comment. The CREATE
 * right is there for the tests that answer it.
 */
const first: CommentRecord = {
  id: 'c1',
  parentID: POST,
  parentType: 'post',
  rootID: POST,
  text: 'The first comment',
  authorID: 'u1',
  comments: { total: 0, rights: ['CREATE'] },
};
const sent: CommentRecord = { ...first, id: 'c2', text: 'Half a comment' };

/**
 * A function and not a finished response, because the body of a Response can be read just once and
 * a thread is often loaded several times.
 */
type Answer = () => Response | Promise<Response>;

/** What the platform answers, by method and the end of the path. */
let answers: Record<string, Answer>;
const json = (body: object, status = 200) => Response.json(body, { status });
const failed: Answer = () => json({ type: 'InternalServerErrorException' }, 500);
const requests = vi.fn((key: string) => key);

beforeEach(async () => {
  // The tree of the previous test goes first, so that none of its components react while the
  // caches and the store are emptied.
  await cleanup();
  AppStorage.clear();
  appQueryClient.clear();
  requests.mockClear();
  clientStore.dispatch(setCommentEditable('', false));
  clientStore.dispatch(setCommentRepliable('', false));
  // The post is put straight into the cache, with commenting allowed, so the section has it
  // without a request.
  appQueryClient.setQueryData(newsKey('SINGLE_POST', POST), {
    id: POST,
    commentingAllowed: true,
    commentingEnabled: true,
  });
  vi.spyOn(AuthMgr, 'getUserId').mockReturnValue('u1');
  answers = { [`GET articles/${POST}/comments`]: () => json({ data: [first], total: 1 }) };
  // The query string is dropped and the first "/api/" cut out: a GET of "/api/comments/c1" becomes
  // "GET comments/c1". A path without that part keeps its slash, hence the key "POST
  // /upload/images" further down.
  vi.spyOn(window, 'fetch').mockImplementation(async (input, init) => {
    const path = new URL(input instanceof Request ? input.url : String(input)).pathname;
    const key = `${init?.method} ${path.replace('/api/', '')}`;
    requests(key);
    // Looked up when the request is made, so a test can swap an answer while the page is open.
    // Whatever has no answer gets an empty object with status 200, not an error.
    return (answers[key] ?? (() => json({})))();
  });
});

/**
 * Prints the status of the query beside the section, so a test can tell that loading has failed
 * even though the comments are still there.
 */
function Thread({ focusTarget }: { focusTarget?: string }) {
  const query = usePostComments(POST);
  return (
    <>
      <output>{query.status}</output>
      <CommentSection
        data={query}
        parentId={POST}
        parentType="post"
        sort="asc"
        allowEmpty
        focusTarget={focusTarget}
      />
    </>
  );
}

/**
 * The dialog is always on the page, next to the thread, and gives the test about opened dialogs
 * something outside the section to focus.
 */
const open = (focusTarget?: string) =>
  render(
    <AppProviders>
      <Thread focusTarget={focusTarget} />
      <div aria-modal="true" role="dialog">
        <button type="button">Choice</button>
      </div>
    </AppProviders>,
  );

const field = () => page.getByTestId('comment-creation-form').getByRole('textbox');
const submit = () => page.getByRole('button', { name: 'rendering.comments.compose.submit' });

test('a thread stays when it cannot be loaded again, and with it what somebody is writing', async () => {
  await open();
  await field().fill('Half a comment');
  answers[`GET articles/${POST}/comments`] = failed;
  // Resolves even though the request fails; the failure appears in the status, which the next line
  // waits for.
  await appQueryClient.refetchQueries({ queryKey: newsKey('POST_COMMENTS_LIST', POST) });
  await expect.element(page.getByText('error', { exact: true })).toBeVisible();
  await expect.element(page.getByText('The first comment')).toBeVisible();
  await expect.element(field()).toHaveValue('Half a comment');
});

test('a thread that cannot be loaded says so, and comes when it is asked for again', async () => {
  // The good answer is set aside so that it can be put back before the reload button is pressed.
  const answer = answers[`GET articles/${POST}/comments`] as Answer;
  answers[`GET articles/${POST}/comments`] = failed;
  await open();
  await expect.element(page.getByText('feed.error', { exact: true })).toBeVisible();
  answers[`GET articles/${POST}/comments`] = answer;
  await page.getByRole('button', { name: 'feed.error.reload' }).click();
  await expect.element(page.getByText('The first comment')).toBeVisible();
});

test('a comment that a newer one has moved to the next page stands in the thread once', async () => {
  // The older comment ends the first page and begins the second, as happens when a new one arrives
  // between the two requests.
  appQueryClient.setQueryData(newsKey('POST_COMMENTS_LIST', POST), {
    pages: [
      { data: [sent, first], total: 2 },
      { data: [first], total: 2 },
    ],
    pageParams: [undefined, undefined],
  });
  // The list was written into the cache by hand, so the records are also kept one by one, as
  // components read a comment by its id.
  for (const comment of [first, sent]) keepComment(comment);
  await open();
  await expect.element(page.getByText('Half a comment')).toBeVisible();
  expect(page.getByText('The first comment').elements()).toHaveLength(1);
});

test('the last of the older comments takes the button away, and the keyboard goes on with what has come', async () => {
  const next = { href: '/api/older', method: 'GET' };
  // One record of a total of two, with a next link, is what brings up the button for older
  // comments.
  answers[`GET articles/${POST}/comments`] = () => json({ data: [first], total: 2, links: { next } });
  vi.spyOn(HypermediaLink.prototype, 'performPromise').mockResolvedValueOnce({ data: [sent], total: 2 });
  await open();
  await page.getByTestId('comment-load-more').click();
  const older = page.getByText('Half a comment');
  await expect.element(older).toBeVisible();
  await expect.element(page.getByTestId('comment-load-more')).not.toBeInTheDocument();
  // Compares whole comments and not elements, as the focus may be on the article or on something
  // inside it.
  const commentOf = (element?: Element | null) => element?.closest('[data-comment-id]');
  await vi.waitFor(() => expect(commentOf(document.activeElement)).toBe(commentOf(older.element())));
});

test('a comment that the platform refuses waits in its form, also after the page was left', async () => {
  answers[`POST articles/${POST}/comments`] = failed;
  const thread = await open();
  await field().fill('Half a comment');
  await submit().click();
  // The button can be pressed again once the refused request is over; looking at the field before
  // that would prove little.
  await expect.element(submit()).toBeEnabled();
  await expect.element(field()).toHaveValue('Half a comment');
  await thread.unmount();
  await open();
  await expect.element(field()).toHaveValue('Half a comment');
});

test('two presses send one comment, which shows although its thread cannot be loaded again', async () => {
  // The answer is held back, so both presses fall into the time while the request is under way.
  const reply = Promise.withResolvers<Response>();
  answers[`POST articles/${POST}/comments`] = () => reply.promise;
  const thread = await open();
  await field().fill('Half a comment');
  // Set after the thread has loaded and before sending, so it is the loading afterwards that fails
  // and the new comment has to show from the reply alone.
  answers[`GET articles/${POST}/comments`] = failed;
  await submit().dblClick();
  await expect.element(field()).toHaveAttribute('readonly');
  reply.resolve(json(sent));
  await expect.element(page.getByText('Half a comment')).toBeVisible();
  await expect.element(field()).toHaveValue('');
  expect(requests.mock.calls.filter(([key]) => key.startsWith('POST'))).toHaveLength(1);
  // Opening once more shows that the draft has also gone from where it is kept, not just from the
  // field.
  await thread.unmount();
  await open();
  await expect.element(field()).toHaveValue('');
});

test('what somebody writes on before a late answer stays, and a second press sends nothing twice', async () => {
  const reply = Promise.withResolvers<Response>();
  answers[`POST articles/${POST}/comments`] = () => reply.promise;
  const thread = await open();
  await field().fill('Half a comment');
  await submit().click();
  // The request has to be on its way before the form unmounts; otherwise the second press might be
  // the first to send.
  await vi.waitFor(() => expect(requests).toHaveBeenCalledWith(`POST articles/${POST}/comments`));
  await thread.unmount();
  const second = await open();
  await submit().click();
  await second.unmount();
  await open();
  // The third form differs from what was sent, so the late answer may add the comment to the
  // thread but must not empty the field.
  await field().fill('Half a comment, and more');
  reply.resolve(json(sent));
  await expect.element(page.getByText('Half a comment', { exact: true })).toBeVisible();
  await expect.element(field()).toHaveValue('Half a comment, and more');
  expect(requests.mock.calls.filter(([key]) => key.startsWith('POST'))).toHaveLength(1);
});

test('a comment whose answer was lost is not sent a second time, unless somebody says the same again', async () => {
  const posted = () => requests.mock.calls.filter(([key]) => key.startsWith('POST'));
  // A rejected fetch tells nothing about whether the comment was stored, unlike the status 500 of
  // the failed answer.
  answers[`POST articles/${POST}/comments`] = () => Promise.reject(new TypeError('Failed to fetch'));
  const thread = await open();
  await field().fill('Half a comment');
  await submit().click();
  await expect.element(submit()).toBeEnabled();
  await thread.unmount();
  await open();
  await expect.element(field()).toHaveValue('Half a comment');
  // What was stored comes back with markup and a time of its own, so it has to be recognised
  // although its text is not the same string as the draft.
  const stored = { ...sent, id: 'lost', text: '<p>Half a comment</p>', created: new Date().toISOString() };
  answers[`GET articles/${POST}/comments`] = () => json({ data: [stored, first], total: 2 });
  // This press finds the comment in the thread and takes it for the one sent before, which empties
  // the field while the count stays at one.
  await submit().click();
  await expect.element(field()).toHaveValue('');
  await expect.element(page.getByText('Half a comment')).toBeVisible();
  expect(posted()).toHaveLength(1);

  // The same words once more are a new comment. The stored one is already accounted for, so this
  // goes out as the second request and fails, and the press after that makes the third.
  await field().fill('Half a comment');
  await submit().click();
  await vi.waitFor(() => expect(posted()).toHaveLength(2));
  await expect.element(submit()).toBeEnabled();
  answers[`POST articles/${POST}/comments`] = () => json({ ...stored, id: 'again' });
  await submit().click();
  await expect.element(field()).toHaveValue('');
  expect(posted()).toHaveLength(3);
});

test.each([
  ['corrects it, while the thread does not show it', false, ['A whole comment']],
  ['is another comment, once the thread shows it', true, ['Half a comment', 'A whole comment']],
])('what follows a comment whose answer was lost %s', async (_, isShown, texts) => {
  answers[`POST articles/${POST}/comments`] = () => Promise.reject(new TypeError('Failed to fetch'));
  await open();
  await field().fill('Half a comment');
  await submit().click();
  await expect.element(submit()).toBeEnabled();
  // Each case has an id of its own, lost-false or lost-true, so nothing remembered about the first
  // can touch the second.
  let there: CommentRecord[] = [
    { ...sent, id: `lost-${isShown}`, created: new Date().toISOString(), rights: ['MODIFY'] },
    first,
  ];
  const [stored] = there as [CommentRecord];
  const whole = { ...stored, text: 'A whole comment' };
  answers[`GET articles/${POST}/comments`] = () => json({ data: there, total: 2 });
  // Changes the comment that is there, so the list still has two entries; the answer for a new
  // comment below adds one and makes it three. Both replace the list that the next GET returns.
  answers[`POST comments/${stored.id}`] = () => {
    there = [whole, first];
    return json(whole);
  };
  answers[`POST articles/${POST}/comments`] = () => {
    there = [{ ...whole, id: 'next' }, ...there];
    return json({ ...whole, id: 'next' });
  };
  // Loading the thread here is the whole difference between the cases: once the writer can see the
  // first comment, other words are no longer a correction of it.
  if (isShown) {
    await appQueryClient.refetchQueries({ queryKey: newsKey('POST_COMMENTS_LIST', POST) });
    await expect.element(page.getByText('Half a comment')).toBeVisible();
  }
  await field().fill('A whole comment');
  await submit().click();
  await expect.element(field()).toHaveValue('');
  const shown = () => page.getByTestId('comment-content').elements();
  // The records arrive with the newest first, while the section sorts ascending, so the first
  // comment leads.
  await vi.waitFor(() =>
    expect(shown().map(({ textContent }) => textContent)).toEqual(['The first comment', ...texts]),
  );
});

test('an answer that somebody writes to a comment that is deleted goes on below the others', async () => {
  const older = { ...first, created: '2027-01-01T08:00:00Z' };
  const asked = { ...sent, created: '2027-01-01T09:00:00Z', comments: first.comments };
  const next = { next: { href: '/api/next' } };
  // Nine in total with a next link: the thread is known in part only, both before and after the
  // comment disappears.
  answers[`GET articles/${POST}/comments`] = () => json({ data: [asked, older], total: 9, links: next });
  answers[`GET comments/${asked.id}/comments`] = () => json({ data: [], total: 0 });
  await open();
  // The last button belongs to the comment of nine o'clock, since the older one stands above it.
  await page.getByRole('button', { name: 'rendering.comments.actions.replying' }).last().click();
  await page.getByTestId('comment-reply-form').getByRole('textbox').fill('In the drawer');
  answers[`GET articles/${POST}/comments`] = () => json({ data: [older], total: 8, links: next });
  await appQueryClient.refetchQueries({ queryKey: newsKey('POST_COMMENTS_LIST', POST) });
  // With its comment gone, the answer has no form of its own left; the text and the focus move to
  // the form of the thread.
  await expect.element(field()).toHaveValue('In the drawer');
  await expect.element(field()).toHaveFocus();
  // Its late answer takes nobody away from what they write by then.
  const reply = Promise.withResolvers<Response>();
  answers[`POST articles/${POST}/comments`] = () => reply.promise;
  await submit().click();
  await page.getByRole('button', { name: 'rendering.comments.actions.replying' }).first().click();
  const elsewhere = page.getByTestId('comment-reply-form').getByRole('textbox');
  // The focus is in another form before the held reply arrives. The sent text must leave its field
  // without drawing the focus back there.
  await elsewhere.click();
  reply.resolve(json({ ...sent, id: 'moved' }));
  await expect.element(field()).toHaveValue('');
  await expect.element(elsewhere).toHaveFocus();
});

test('an empty comment is not sent', async () => {
  await open();
  await field().fill(' \n ');
  await submit().click();
  expect(requests.mock.calls.filter(([key]) => key.startsWith('POST'))).toEqual([]);
});

test('a picture that arrives leaves the writer alone, and nothing is sent before', async () => {
  const reply = Promise.withResolvers<Response>();
  // Holding the upload keeps the picture pending, which is the time in which sending has to be
  // barred.
  answers['POST /upload/images'] = () => reply.promise;
  await open();
  const data = new DataTransfer();
  data.items.add(new File(['x'], 'a.png', { type: 'image/png' }));
  await field().fill('Half a comment');
  document
    .querySelector('.image-upload-area')
    ?.dispatchEvent(new DragEvent('drop', { bubbles: true, dataTransfer: data }));
  await expect.element(submit()).toBeDisabled();
  await field().click();
  reply.resolve(json({ original: { url: 'https://a.example/a.png', width: 4, height: 3 } }));
  await expect.element(submit()).toBeEnabled();
  // Types into whatever has the focus, so the mark reaches the field only if the arriving picture
  // has not taken the focus away.
  await userEvent.keyboard('!');
  await expect.element(field()).toHaveValue('Half a comment!');
});

test.each(['stream', 'create'])(
  'whoever has opened a dialog keeps their place when the address leads to "%s"',
  async (target) => {
    await open(target);
    const choice = page.getByRole('button', { name: 'Choice' });
    choice.element().focus();
    // The focus is right at once, so the check would pass too early; waiting gives a delayed move
    // the time to happen.
    await new Promise((resolve) => setTimeout(resolve, 700));
    await expect.element(choice).toHaveFocus();
  },
);

test.each(['has read it', 'waits for it'])(
  'whoever %s and goes elsewhere is not brought back to the comment that the address names',
  async (reader) => {
    const reply = Promise.withResolvers<Response>();
    answers[`GET articles/${POST}/comments`] = () => reply.promise;
    answers[`GET comments/${first.id}`] = () => json(first);
    // A promise settles once. Where the thread has already arrived, the second call further down
    // does nothing; it counts for the reader who still waits.
    const arrive = () => reply.resolve(json({ data: [first], total: 1 }));
    if (reader === 'has read it') arrive();
    await open(first.id);
    if (reader === 'has read it') await expect.element(page.getByText('The first comment')).toBeVisible();
    // The sign that the reader has gone elsewhere. In one case it comes after the comment is
    // drawn, in the other before.
    window.dispatchEvent(new WheelEvent('wheel'));
    // Cleared after the wheel has turned, so a scroll that rightly came before it is not held
    // against the thread.
    const bring = vi.spyOn(Element.prototype, 'scrollIntoView').mockClear();
    arrive();
    await expect.element(page.getByText('The first comment')).toBeVisible();
    // Makes the comment render anew, which must not set off the scrolling again.
    keepComment({ ...first, text: 'The first comment, liked' });
    await expect.element(page.getByText('liked')).toBeVisible();
    await new Promise(requestAnimationFrame);
    // The contexts are the elements that the method was called on; scrolling of anything but an
    // article is let pass.
    expect(bring.mock.contexts.filter((element) => (element as Element).matches('article'))).toEqual([]);
  },
);

test('a translation stays until the original is asked for, and the form holds what was written', async () => {
  const german = { ...first, text: 'Endlich', links: { translate: { href: '' } } };
  const english = { ...german, text: 'At last', links: { retranslate: { href: '' } } };
  answers[`GET articles/${POST}/comments`] = () => json({ data: [german], total: 1 });
  // Two results in order: the first press gets the English text, the second the German one. The
  // list itself keeps answering in German.
  vi.spyOn(LinksStore, 'performActionPromise').mockResolvedValueOnce(english).mockResolvedValueOnce(german);
  await open();
  await page.getByTestId('comment-translation-link').click();
  await expect.element(page.getByText('At last')).toBeVisible();
  // As after a like, or a comment of one's own.
  await appQueryClient.refetchQueries({ queryKey: newsKey('POST_COMMENTS_LIST', POST) });
  await expect.element(page.getByText('At last')).toBeVisible();

  // The page shows "At last" at this point, yet the form must offer "Endlich", or saving would
  // replace the original by its translation.
  clientStore.dispatch(setCommentEditable('c1', true));
  await expect.element(page.getByTestId('comment-edit-form').getByRole('textbox')).toHaveValue('Endlich');
  clientStore.dispatch(setCommentEditable('c1', false));
  await page.getByTestId('comment-translation-link').click();
  await expect.element(page.getByText('Endlich')).toBeVisible();
});

test('a form takes the focus when it opens, not when somebody comes back to it', async () => {
  const thread = await open();
  await expect.element(page.getByText('The first comment')).toBeVisible();
  // Opened through the store, which survives the unmounting below; the second mount therefore
  // begins with the form open and leaves the focus alone.
  clientStore.dispatch(setCommentEditable('c1', true));
  const editForm = page.getByTestId('comment-edit-form').getByRole('textbox');
  await expect.element(editForm).toHaveFocus();
  await thread.unmount();
  await open();
  await expect.element(editForm).toBeVisible();
  await expect.element(editForm).not.toHaveFocus();
});

test('a comment of any length is drawn bit by bit, and can be read to its end', async () => {
  // 1200 lines of ten characters and an end of three, 12003 in all. The first drawing must hold
  // fewer than 1000 of the 1200 breaks, and two presses must bring the rest.
  const text = `${'a.example\n'.repeat(1200)}end`;
  answers[`GET articles/${POST}/comments`] = () => json({ data: [{ ...first, text }], total: 1 });
  await open();
  const content = page.getByTestId('comment-content');
  await expect.element(content).toBeVisible();
  expect(content.element().querySelectorAll('br').length).toBeLessThan(1000);
  const more = page.getByRole('button', { name: 'feed.load-more' });
  for (const _press of [1, 2]) await more.click();
  await expect.element(more).not.toBeInTheDocument();
  // A br adds nothing to textContent, so the newlines are taken out of the expected text; what is
  // left shows that no portion is lost or drawn twice.
  expect(content.element().textContent).toBe(text.replaceAll('\n', ''));
});
