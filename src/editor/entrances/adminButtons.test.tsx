/*
 * Checks who gets the edit, statistics and create buttons in the header, and what a click on the
 * edit button opens. Rights come from three sources: the installation and the post in the client
 * store, the user's own list behind the mocked `hasRight`, and the server's reply for the create
 * button. The tests fill these, render the hooks through small components and look at the buttons
 * or at the spies on editor, navigation, window and tracking.
 */
import type { ComponentType, ReactNode } from 'react';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { render } from 'vitest-browser-react';
import { AppQueryProvider } from '@/api/query/client';
import { cacheInstallation, clearPostCache, clientStore, StoreActionType, updatePost } from '@/api/store';
import { AuthMgr } from '@/auth/session/AuthMgr';
import { we } from '@/core/device';
import { provideOnDemand } from '@/core/on-demand';
import { AnalyticsMgr } from '@/core/tracking';
import { NavigationMgr } from '@/navigation/NavigationMgr';
import { onDemand } from '@/startup/on-demand';
import { usePageAdminButtons } from './adminButtons';
import { type PostPlace, useCreatePostHeaderButtons } from './createPostButtons';
import type { HeaderPlacement } from './placeHeaderButtons';

const editor = { show: vi.fn() };
/**
 * Everything loaded on demand stays real except the post editor and the statistics, which are
 * replaced by stubs.
 */
const built = {
  ...onDemand,
  postEditor: async () => ({ editor }) as never,
  postStatistics: async () => ({}) as never,
};
beforeEach(() => provideOnDemand(built));

const track = vi.spyOn(AnalyticsMgr, 'trackActivity').mockReturnValue();
const goTo = vi.spyOn(NavigationMgr, 'goTo').mockReturnValue();
const openWindow = vi.spyOn(window, 'open').mockReturnValue(null);
let userRights: string[] = [];
// A check that passes a list of rights is answered from that list, any other from `userRights`.
vi.spyOn(AuthMgr, 'hasRight').mockImplementation((right, rights) => (rights ?? userRights).includes(right));
vi.spyOn(AuthMgr, 'hasUser').mockReturnValue(true);

// The store, the device flag and the user's rights are shared by all tests and have to be reset.
// `clearAllMocks` forgets the calls but keeps the mocked behaviour, so the spies above serve every
// test.
afterEach(() => {
  we.mobile = false;
  userRights = [];
  clientStore.dispatch(clearPostCache());
  clientStore.dispatch({ type: StoreActionType.INSTALLATION_FLUSH });
  vi.clearAllMocks();
});

/**
 * Hooks run only inside a component, so the small components below call them and hand the
 * resulting buttons to this one.
 */
const Placed = ({ left = [], right = [] }: HeaderPlacement): ReactNode => [...left, ...right];
const Page = (props: Partial<Parameters<typeof usePageAdminButtons>[0]>) => (
  <Placed {...usePageAdminButtons({ pluginId: 'page', installationId: 'i', ...props })} />
);
const Create = (place: PostPlace) => <Placed {...useCreatePostHeaderButtons(place)} />;
const Post = () => <Page pluginId="post" postId="p" />;

/**
 * The page shows its admin buttons by default here; a test passes an empty config to have them
 * hidden.
 */
const store = (rights: string[], config: object = { showAdminActions: true }) =>
  clientStore.dispatch(cacheInstallation({ id: 'i', rights, config } as { id: string }));
const storePost = (rights: string[]) =>
  clientStore.dispatch(updatePost({ id: 'p', rights } as { id: string }));

const show = async (content: ReactNode) => {
  const page = await render(content, { wrapper: AppQueryProvider });
  return {
    page,
    names: page
      .getByRole('button')
      .elements()
      .map((button) => button.textContent),
  };
};

const EDIT = 'epage.admin-link';
const STATISTICS = '%post.statistics-link';

// CONTENT on the channel brings both buttons for a post, MODIFY on the post itself only the edit
// button. One case stores nothing at all, and then no button may appear.
test.each<[string, () => unknown, ComponentType, string[]]>([
  ['an editor of the page', () => store(['CONTENT']), Page, [EDIT]],
  ['a reader', () => store([]), Page, []],
  ['an editor where the page hides it', () => store(['CONTENT'], {}), Page, []],
  ['nobody knows whom', () => {}, Page, []],
  ['an editor of the channel', () => [store(['CONTENT']), storePost([])], Post, [STATISTICS, EDIT]],
  ['the author of a post', () => [store([]), storePost(['MODIFY'])], Post, [EDIT]],
  ['a reader of a post', () => [store([]), storePost([])], Post, []],
])('%s gets the buttons for it', async (_name, prepare, Content, expected) => {
  // The rights must be in the store before rendering, because the names are read right after it.
  prepare();
  const { names } = await show(<Content />);
  // Drops one leading character unless it is a small letter or "%", so the "e" and "%" that begin
  // the expected names stay.
  expect(names.map((name) => name?.replace(/^[^a-z%]/, ''))).toEqual(expected);
});

test.each([
  [['ACCESS_ADMIN'], '/admin/plugin/news/i/p/edit'],
  [[], undefined],
])('somebody with the rights %o edits a post with the link %s', async (rights, fullEditorLink) => {
  // CONTENT on the channel brings the button in both cases; the user's own rights only decide
  // whether the editor gets a link to the full one.
  userRights = rights;
  store(['CONTENT']);
  storePost([]);
  const { page } = await show(<Post />);
  await page.getByText('page.admin-link').click();
  // The editor is loaded on demand, so it is shown some time after the click.
  await vi.waitFor(() => expect(editor.show).toHaveBeenCalled());
  const [parameters] = editor.show.mock.calls[0] ?? [];
  expect(parameters).toMatchObject({ contentType: 'post', channelID: 'i', postID: 'p' });
  expect(parameters.fullEditorLink).toBe(fullEditorLink);
  const start = { action: 'start', type: 'navigation', article: 'p', channel: 'i' };
  expect(track).toHaveBeenCalledWith('EditArticleClient', start);
});

test('phones open the editor as a page; pages of the designer open in a window of their own', async () => {
  store(['CONTENT']);
  const { page } = await show(<Page isCreatedWithNewEditor />);
  await page.getByRole('button').click();
  expect(openWindow).toHaveBeenCalledWith('/tolvane/content/page/i/edit', '_blank');

  // The same page is drawn again as on a phone: first with the new editor, where no button is
  // left, then with the ordinary one, which opens by navigation instead of `show`.
  we.mobile = true;
  await page.rerender(<Page isCreatedWithNewEditor useDSButtons />);
  expect(page.getByRole('button').elements()).toHaveLength(0);
  await page.rerender(<Page />);
  await page.getByRole('button').click();
  expect(goTo).toHaveBeenCalledWith('/editor', expect.objectContaining({ installationID: 'i' }));
  expect(editor.show).not.toHaveBeenCalled();
});

// A channel answers with an object that holds the rights, a newspage with the bare list.
test.each<['channel' | 'newspage', reply: unknown, count: number]>([
  ['channel', { id: 'c', rights: ['CONTRIBUTE'] }, 1],
  ['channel', { id: 'c', rights: [] }, 0],
  ['newspage', ['CONTRIBUTE'], 1],
  ['newspage', [], 0],
])('people may write in a %s that answers %j with %i button', async (type, reply, count) => {
  // Each case has an id of its own, such as "channel-1", so that no answer kept from an earlier
  // case can count.
  const id = `${type}-${count}`;
  // A body can be read only once, so each call gets a new response.
  const asked = vi.spyOn(window, 'fetch').mockImplementation(async () => Response.json(reply));
  const { page } = await show(<Create id={id} type={type} />);
  // Zero buttons would be found at once, even before anything was asked; so the request has to be
  // seen first.
  await vi.waitFor(() => expect(asked).toHaveBeenCalled());
  await expect
    .poll(() => page.getByTestId(`header-button-create-post-${type}`).elements())
    .toHaveLength(count);
});
