/*
 * Checks the app's shared query client together with what is built on it: user records, paging,
 * the answer kept for when there is no connection, and the copy in the native store. The tests
 * share one appQueryClient and do not empty it, so they keep apart by query keys. Network, native
 * bridge and session are faked, and promises resolved by hand fix the order in which answers
 * arrive.
 */
import { QueryObserver, useInfiniteQuery } from '@tanstack/react-query';
import { beforeEach, expect, test, vi } from 'vitest';
import { render } from 'vitest-browser-react';
import { App } from '@/core/app';
import { FlagMgr } from '@/core/flags';
import { bridge } from '@/native/bridge';
import { answerWith, json, session } from '../test-surroundings';
import { AppQueryProvider, appQueryClient } from './client';
import { loadNextPage } from './loadNextPage';
import { nativeQueryPersister, PersistentQueryProvider } from './persistence';
import { useUser } from './users';

beforeEach(() => {
  vi.restoreAllMocks();
  // restoreAllMocks does not undo this assignment, and one test below signs the user out. Without
  // a fresh id the persister would return before it writes, unless the app is public.
  Object.assign(session, { getUserId: () => '42' });
});

function Name({ id }: { id?: string }) {
  // The options type leaves out enabled, hence the cast. useUser spreads its own options last, so
  // a caller's true cannot start a request without an id.
  const { data, fetchStatus } = useUser<{ name: string }>(id, { enabled: true } as object);
  return <p>{data?.name ?? fetchStatus}</p>;
}

test('views that ask for the same user cause one request; without an id there is none', async () => {
  const fetched = answerWith(json({ name: 'Ada' }));
  const page = await render(
    <AppQueryProvider>
      <Name id="7" />
      <Name id="7" />
      <Name />
    </AppQueryProvider>,
  );
  await expect.element(page.getByText('Ada').nth(1)).toBeVisible();
  await expect.element(page.getByText('idle')).toBeVisible();
  expect(fetched).toHaveBeenCalledOnce();
});

test('a first answer that may not know of a change is followed by another', async () => {
  const replies = [Promise.withResolvers<string>(), Promise.withResolvers<string>()];
  const queryKey = ['canteen'];
  const observer = new QueryObserver(appQueryClient, {
    queryKey,
    queryFn: () => replies.shift()?.promise ?? '',
  });
  // Both are taken out before the subscription, because queryFn shifts them off the array as it
  // runs.
  const [first, second] = replies;
  // Invalidating refetches active queries only, so the key needs an observer.
  const end = observer.subscribe(() => {});
  const renewed = appQueryClient.invalidateQueries({ queryKey });
  first?.resolve('Lentil soup');
  // The second answer is held back until the first is in the cache; otherwise the test could not
  // tell that both were used.
  await vi.waitFor(() => expect(appQueryClient.getQueryData(queryKey)).toBe('Lentil soup'));
  second?.resolve('Sold out');
  await renewed;
  expect(appQueryClient.getQueryData(queryKey)).toBe('Sold out');
  end();
});

function Names({ fetchPage }: { fetchPage: (page: number) => Promise<string> }) {
  const list = useInfiniteQuery({
    queryKey: ['names'],
    queryFn: ({ pageParam }) => fetchPage(pageParam),
    initialPageParam: 1,
    // There is always a next page, so nothing but the fetch under way can keep loadNextPage from
    // asking.
    getNextPageParam: (_last, _pages, page) => page + 1,
  });
  return (
    <button type="button" aria-busy={list.isFetchingNextPage} onClick={() => loadNextPage(list)}>
      {list.data?.pages.join(' ')}
    </button>
  );
}

test('a page that is on its way is not asked for again', async () => {
  const second = Promise.withResolvers<string>();
  const fetchPage = vi.fn((page: number) => (page === 1 ? Promise.resolve('Ada') : second.promise));
  const { getByRole } = await render(
    <AppQueryProvider>
      <Names fetchPage={fetchPage} />
    </AppQueryProvider>,
  );
  await getByRole('button', { name: 'Ada' }).click();
  await expect.element(getByRole('button')).toHaveAttribute('aria-busy', 'true');
  await getByRole('button').click();
  second.resolve('Ben');
  await expect.element(getByRole('button', { name: 'Ada Ben' })).toBeVisible();
  // A second request for the pending page would show here as another [2].
  expect(fetchPage.mock.calls).toEqual([[1], [2]]);
});

test('only without a connection does what the native app has kept stand for a failed answer', async () => {
  vi.spyOn(App, 'isNative', 'get').mockReturnValue(true);
  vi.spyOn(FlagMgr, 'has').mockReturnValue(true);
  const network = vi.spyOn(bridge, 'getNetworkStatus');
  appQueryClient.setQueryData(['rota'], 'Early shift');
  const ask = () =>
    appQueryClient.fetchQuery({
      queryKey: ['rota'],
      // The request fails each time, so 'Early shift' can only come from the cache. The stale time
      // of 0 makes fetchQuery ask although it has that value.
      queryFn: () => Promise.reject(new Error('refused')),
      staleTime: 0,
    });
  network.mockReturnValue({ connected: false, connectionType: 'none' });
  expect(await ask()).toBe('Early shift');
  network.mockReturnValue({ connected: true, connectionType: 'wifi' });
  await expect(ask()).rejects.toThrow('refused');
});

test('the copy in the native app belongs to one user and survives a failing store', async () => {
  const store = new Map<string, string>();
  const write = vi.spyOn(bridge, 'setItem').mockImplementation(async ({ key, value }) => {
    store.set(key, value as string);
  });
  const read = vi
    .spyOn(bridge, 'getItem')
    .mockImplementation(async ({ key }) => ({ value: store.get(key) }) as never);
  const copy = { buster: '1', timestamp: 1, clientState: { mutations: [], queries: [] } };
  await nativeQueryPersister.persistClient(copy);
  // The persister throttles its writes, so the test waits for the store itself.
  await vi.waitFor(() => expect(write).toHaveBeenCalled());
  expect(write.mock.lastCall?.[0]).toMatchObject({ key: 'offline_query_cache_42', encrypt: true });
  // The value was turned into JSON twice, by the persister and by setItem. getItem undoes the
  // outer layer and the persister the inner one.
  expect(await nativeQueryPersister.restoreClient()).toEqual(copy);

  // Whoever signs in next would find what is written under no name.
  Object.assign(session, { getUserId: () => null });
  await nativeQueryPersister.persistClient(copy);
  expect([...store.keys()]).toEqual(['offline_query_cache_42']);

  vi.spyOn(console, 'error').mockReturnValue();
  // guarded turns the rejection into undefined, which the persister takes for an absent copy.
  read.mockRejectedValue(new Error('no store'));
  expect(await nativeQueryPersister.restoreClient()).toBeUndefined();
});

test('neither tokens of outside systems nor what somebody earns are part of the copy', async () => {
  const write = vi.spyOn(bridge, 'setItem').mockResolvedValue(undefined as never);
  vi.spyOn(bridge, 'getItem').mockResolvedValue({} as never);
  // All three answers are in the cache before the provider mounts, so the save in its onSuccess
  // has to write them without a further change.
  appQueryClient.setQueryData(['canteen'], 'Lentil soup');
  appQueryClient.setQueryData(['integrations', 'box'], { credentials: { accessToken: 'secret' } });
  await appQueryClient.fetchQuery({
    queryKey: ['pay'],
    queryFn: () => 'secret as well',
    meta: { staysInPage: true },
  });
  await render(<PersistentQueryProvider>Home</PersistentQueryProvider>);
  await vi.waitFor(() => expect(write.mock.lastCall?.[0].value).toContain('Lentil soup'));
  // Both withheld values contain this word, so one check covers the rule on the key and the one on
  // meta. Waiting for the soup first shows that the copy is not merely empty.
  expect(write.mock.lastCall?.[0].value).not.toContain('secret');
});
