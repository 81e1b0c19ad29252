/*
 * Runs the lists of people in a real browser against a replaced `fetch`: first `ReactorsList` by
 * itself, then the dialog that `UserList.show` opens. `answer` also makes `i18n.get` return its
 * key, so the tests look for keys and not for translations. `likes` plays a server with 45 entries
 * in pages of 20. After each test the spies are undone and the shared query client is emptied, so
 * no answer is carried over to the next.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { page } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import { appQueryClient } from '@/api/query/client';
import { AppProviders } from '@/design/shared/AppProviders';
import '@/auth/session/AuthMgr';
import { i18n } from '@/core/i18n';
import { ReactorsList } from './ReactorsList';
import { UserList } from './UserList';

afterEach(() => {
  vi.restoreAllMocks();
  appQueryClient.clear();
});

const counts = [{ type: 'LIKE', count: 45 }];
/** Some platforms leave out which page they answer. After the first one somebody reacts, which moves all others. */
const likes = (url: URL) => {
  const offset = Number(url.searchParams.get('offset'));
  // Offset 0 starts with u0, but offset 20 starts with u19, which the first page has already
  // brought. Offset 40 gives the last five, u39 to u43.
  const first = offset && offset - 1;
  const data = Array.from({ length: Math.min(20, 45 - offset) }, (_, index) => ({
    user: first + index === 3 ? null : { id: `u${first + index}`, firstName: 'Ada' },
  }));
  return { data, total: 45 };
};

function answer(reply: (url: URL) => object | null): void {
  vi.spyOn(i18n, 'get').mockImplementation((key: string) => key);
  vi.spyOn(window, 'fetch').mockImplementation(async (input, options) => {
    // `Request` turns whatever form the caller used into a full address, so `reply` can read path
    // and query.
    const record = reply(new URL(new Request(input, options).url));
    // A null from `reply` stands for a failed request.
    return record ? Response.json(record) : Response.json({ type: 'X' }, { status: 500 });
  });
}

const show = async (countReply: object, likesReply: (url: URL) => object | null) => {
  answer((url) => (url.pathname.endsWith('reactions-count') ? countReply : likesReply(url)));
  // The fixed height gives the list something to scroll in.
  const { container } = await render(
    <AppProviders>
      <div style={{ display: 'flex', flexDirection: 'column', height: 500 }}>
        <ReactorsList parentId="p1" parentType="post" />
      </div>
    </AppProviders>,
  );
  return container;
};

// Missing counts are enough for the empty text, even though `likes` has people to show. In the
// last case the message and the label of its button run together in `textContent`.
test.each<[string, object, (url: URL) => object | null, string]>([
  ['nobody', { data: counts }, () => ({ data: [], total: 0 }), 'reactions.list.empty.description'],
  ['no counts', {}, likes, 'reactions.list.empty.description'],
  ['a failure', { data: counts }, () => null, 'reactions.list.fail.descriptionfeed.error.reload'],
])('%s is told in words', async (_what, countReply, likesReply, text) => {
  const container = await show(countReply, likesReply);
  await vi.waitFor(() => expect(container.textContent).toBe(text));
});

test('people come page by page, each of them once, down to the last one', async () => {
  const container = await show({ data: counts }, likes);
  const rows = () => container.querySelectorAll('[data-testid$="-row"], [data-testid^="user-row-"]');
  await vi.waitFor(() => expect(rows()).toHaveLength(20));
  // The fourth entry has no user, so its row is a div and not a link.
  expect(rows()[3]?.localName).toBe('div');
  await vi.waitFor(() => {
    // Scrolls again on each try, because each new page moves the end further down.
    rows()[rows().length - 1]?.scrollIntoView();
    // 45 entries came, but u19 came twice and is shown once.
    expect(rows()).toHaveLength(44);
  });
  await vi.waitFor(() => expect(container.querySelector('[data-testid=loader]')).toBeNull());
});

test.each([
  ['likes', '/api/posts/x/likes'],
  ['commentLikes', '/api/comments/x/likes'],
  ['acknowledges', '/api/posts/x/acknowledgements'],
])('the list of %s asks %s, says what fails, and keeps who has come', async (type, path) => {
  // Each of these offsets fails once: `delete` returns true the first time and false from then on,
  // so a retry gets its page. A request to another path fails every time.
  const failing = new Set(['0', '20']);
  answer((url) => {
    const hasFailed = url.pathname !== path || failing.delete(url.searchParams.get('offset') ?? '');
    return hasFailed ? null : likes(url);
  });
  await new UserList().show({ postID: 'x', type });
  const dialog = page.getByRole('dialog', { name: `userList.${type}.dialog.title` });
  const retry = dialog.getByRole('button', { name: 'feed.error.reload' });
  const people = () => dialog.getByRole('link').elements();
  await expect.element(dialog).toHaveTextContent(`userList.${type}.error`);
  await retry.click();
  // The first page has 20 rows, and the one without a user is no link.
  await vi.waitFor(() => expect(people()).toHaveLength(19));
  people().at(-1)?.scrollIntoView();
  await expect.element(dialog).toHaveTextContent('list.more.failed');
  expect(people()).toHaveLength(19);
  await retry.click();
  // The first new link is u20, at index 19, since the repeated u19 is left out.
  await vi.waitFor(() => expect(people().length).toBeGreaterThan(19));
  // The keyboard goes on with the next person.
  await vi.waitFor(() => expect(people()[19]).toBe(document.activeElement));
  await dialog.getByTestId('cancel').click();
  await expect.element(dialog).not.toBeInTheDocument();
});
