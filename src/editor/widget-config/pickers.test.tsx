import { useState } from 'react';
import { afterEach, expect, test, vi } from 'vitest';
import { cleanup, render } from 'vitest-browser-react';
import { AppQueryProvider, appQueryClient } from '@/api/query/client';
import { json } from '@/api/test-surroundings';
import { FlagMgr } from '@/core/flags';
import type { MenuItem } from '@/frame/menu/MenuItem';
import { MenuStore } from '@/frame/menu/MenuStore';
import { SearchApi } from '@/search/SearchApi';
import { MenuFolderPicker } from './MenuFolderPicker';
import { PolicyMappingsEditor } from './policy-mappings/PolicyMappingsEditor';
import { ShortsSourcePicker } from './ShortsSourcePicker';
import { TasksSourcePicker } from './TasksSourcePicker';
import { createUserOptionLoader } from './UserPicker';

// Every feature flag counts as set, so no picker is hidden behind one.
vi.spyOn(FlagMgr, 'has').mockReturnValue(true);

let answers: Record<string, unknown> = {};
vi.spyOn(window, 'fetch').mockImplementation(async (input) => {
  const { pathname } = new URL(input instanceof Request ? input.url : String(input), location.origin);
  // A path without an entry fails with status 500. Tests use this to play a server that cannot
  // answer.
  return pathname in answers ? json(answers[pathname]) : json({}, 500);
});

afterEach(async () => {
  // The components go first, so that none of them is still watching the cache when it is cleared.
  await cleanup();
  appQueryClient.clear();
});

const stored = vi.fn();

/** The form around a field. */
function Kept({ Field, start }: { Field: typeof TasksSourcePicker; start?: string }) {
  const [value, setValue] = useState(start);
  // Recorded while rendering, so the last call holds the value that the form has now, including
  // the one it started with.
  stored(value);
  return (
    <AppQueryProvider>
      <Field value={value} onChange={setValue} />
    </AppQueryProvider>
  );
}

/**
 * The stored value is compared as a string, so the order of the keys matters here.
 */
const source = (account: string, project: string | null) =>
  JSON.stringify({ selectedLinkedAccountId: account, selectedCollectionId: project });
const account = (accountId: string) => ({
  accountId,
  integration: accountId,
  supportedFeatures: [{ name: 'Task Management', enabled: true }],
});

// The rows tell a certain loss from a mere failure. A missing account empties the value, a missing
// project keeps the account, and failed requests leave everything as it was.
test.each<[string, object, string | undefined]>([
  ['an account that is gone', { '/api/merge-dev/accounts': { entries: [account('b')] } }, undefined],
  [
    'a project that is gone',
    {
      '/api/merge-dev/accounts': { entries: [account('a')] },
      '/api/merge-dev/a/ticketing/collections': { entries: [] },
    },
    source('a', null),
  ],
  ['what nobody can tell', {}, source('a', 'p')],
])('the source of tasks with %s', async (_name, replies, expected) => {
  answers = replies as Record<string, unknown>;
  await render(<Kept Field={TasksSourcePicker} start={source('a', 'p')} />);
  // Waits until no query is running; otherwise the last case, whose value does not change, could
  // pass before the replies are in.
  await vi.waitFor(() => expect(appQueryClient.isFetching()).toBe(0));
  await vi.waitFor(() => expect(stored).toHaveBeenLastCalledWith(expected));
});

test('another kind of source empties the choice', async () => {
  answers = {
    '/api/installations/c': { id: 'c', config: { localization: { en_US: { title: 'Pictures' } } } },
    '/api/branch/channels': { data: [], cursor: '' },
    '/api/menu/restrictedPluginID/news': { data: [], total: 0 },
  };
  const start = JSON.stringify({ channelId: 'c' });
  const page = await render(<Kept Field={ShortsSourcePicker as typeof TasksSourcePicker} start={start} />);
  await expect.element(page.getByText('Pictures')).toBeVisible();
  await expect.element(page.getByTestId('RadioSelectButton_channel')).toBeChecked();
  await page.getByText('widgets.config.news-feed.source-type.page').click();
  // Both ids are written as null, so the earlier channel does not linger in the stored value.
  expect(stored).toHaveBeenLastCalledWith('{"channelId":null,"newspageId":null}');
  await expect.element(page.getByText('Pictures')).not.toBeInTheDocument();
});

test('a kind of absence needs a name that is not there yet', async () => {
  // Starts without a value, so the list of mappings is empty.
  const page = await render(<Kept Field={PolicyMappingsEditor as typeof TasksSourcePicker} />);
  const texts = 'widgets.config.user-absence.policy-type-settings';
  const name = page.getByLabelText(`${texts}.original-value`);
  const save = page.getByRole('button', { name: 'save' });
  await page.getByRole('button', { name: `${texts}.add-new-mapping` }).click();
  // Saving with an empty name shows the message and leads the focus back to the field.
  await save.click();
  await expect.element(page.getByText(/required$/)).toBeVisible();
  await expect.element(name).toHaveFocus();
  await name.fill('PTO');
  await save.click();
  await expect.element(page.getByRole('listitem')).toHaveTextContent('PTO');
  await page.getByRole('button', { name: `${texts}.add-new-mapping` }).click();
  // The same name a second time is refused while typing, before anything is saved.
  await name.fill('PTO');
  await expect.element(page.getByText(/already-exists/)).toBeVisible();
  await expect.element(save).toBeDisabled();
});

test('people are found ten at a time, by name', async () => {
  const search = vi.spyOn(SearchApi.prototype, 'search');
  // One entry of 11 with a cursor stands for a first page that has a successor.
  search.mockResolvedValue({ entries: [{ id: 'u', type: 'user', title: 'Ada' }], total: 11, cursor: 'next' });
  const load = createUserOptionLoader(new SearchApi());
  const first = await load('', []);
  expect(first).toEqual({ options: [{ id: 'u', name: 'Ada' }], hasMore: true, additional: 'next' });
  await load('a', first.options, first.additional);
  const order = { types: ['user'], limit: 10, sort: [{ type: 'alphabetical', asc: true }] };
  // The first call has neither a query nor a cursor: an empty search text is left out, not sent as
  // an empty string.
  expect(search.mock.calls).toEqual([[order], [{ ...order, q: 'a', cursor: 'next' }]]);
});

test('folders are named with their place, and one that the editor may not open stays', async () => {
  const folder = (id: string, hasChildren = false) =>
    ({ id, title: id, hasChildren, nodeType: 'folder' }) as unknown as MenuItem;
  vi.spyOn(MenuStore, 'getOrFetchRootMenuItems').mockResolvedValue([
    folder('Work', true),
    folder('Lost', true),
  ]);
  vi.spyOn(MenuStore, 'fetchSubMenuItems').mockImplementation(async (id) => {
    // One folder fails to load its children. It must still be offered itself, and must not keep
    // the others from appearing.
    if (id === 'Lost') throw new Error('503');
    return [folder('Plans')];
  });
  const page = await render(<Kept Field={MenuFolderPicker as typeof TasksSourcePicker} start="secret" />);
  // The stored id is in none of the loaded folders. The picker shows a text for the unknown folder
  // and leaves the value alone until another one is chosen.
  await expect.element(page.getByText('folder-id.unknown')).toBeVisible();
  expect(stored).toHaveBeenLastCalledWith('secret');
  await page.getByRole('combobox').click();
  await expect.element(page.getByRole('option', { name: 'Lost' })).toBeVisible();
  // The option is named by its path, but only the id of the folder is stored.
  await page.getByRole('option', { name: 'Work / Plans' }).click();
  expect(stored).toHaveBeenLastCalledWith('Plans');
});
