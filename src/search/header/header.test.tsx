/*
 * Drives the header's search field, the flyout, its results hook and the recent searches in a
 * browser, with replies that the tests hand out in place of the network. Small probe components
 * show or record what a hook or a handle gives, so that each test can wait for visible text before
 * it checks. The tests with queries work on the one `appQueryClient`, seeding it or rendering
 * inside `AppQueryProvider`. The order of the prepared replies has to match the order in which the
 * components ask.
 */
import { useImperativeHandle } from 'react';
import { afterEach, expect, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import { AppQueryProvider, appQueryClient } from '@/api/query/client';
import { answerWith, json, showGrowl } from '@/api/test-surroundings';
import { searchDiscoveryQuery, searchIntegrationsQuery, searchSettingsQuery } from '../definitions/queries';
import { useSearchHistory } from '../history';
import { SearchField, type SearchPanelProps } from './SearchField';
import { SearchFlyout } from './SearchFlyout';
import { useFlyoutResults } from './useFlyoutResults';

// Both tests of the recent searches use the same query key, so a list left in the cache by the
// first would already be there when the second begins.
afterEach(() => {
  vi.restoreAllMocks();
  appQueryClient.clear();
});

/**
 * It is not emptied between the two halves of the first test: the same single entry at the end
 * shows that the second panel heard nothing.
 */
const heard: string[] = [];

/**
 * Plays the panel that is fetched late. It notes each call on its handle, and shows the term so
 * that a test can tell when it has been mounted.
 */
function Listener({ ref, term }: SearchPanelProps) {
  useImperativeHandle(ref, () => ({
    type: (text) => heard.push(`type ${text}`),
    press: () => heard.push('press'),
    submit: (text) => heard.push(`submit ${text}`),
  }));
  return <p>{term}</p>;
}

test('what is done before the panel is there reaches it, unless somebody has turned away', async () => {
  const open = async () => {
    // The promise stays open until `arrive` is called, which puts all the typing before the
    // arrival of the panel.
    const { promise, resolve } = Promise.withResolvers<typeof Listener>();
    const screen = await render(
      <SearchField placeholder="Search" fetchPanel={() => promise} hasList={false} />,
    );
    await userEvent.type(screen.getByRole('searchbox'), 'pump{Enter}');
    return { screen, arrive: () => resolve(Listener) };
  };
  const first = await open();
  expect(heard).toEqual([]);
  first.arrive();
  await expect.element(first.screen.getByText('pump')).toBeVisible();
  // Four letters and Enter come as one `submit pump`; neither the single letters nor a `press` are
  // played back.
  expect(heard).toEqual(['submit pump']);
  await first.screen.unmount();

  const second = await open();
  // Losing the focus is the turning away. The panel still shows the term, but the waiting submit
  // is dropped.
  (document.activeElement as HTMLElement).blur();
  second.arrive();
  await expect.element(second.screen.getByText('pump')).toBeVisible();
  expect(heard).toEqual(['submit pump']);
});

test('the flyout searches for the word that is being typed when its code comes, not for its beginning', async () => {
  appQueryClient.setQueryData(searchSettingsQuery.queryKey, {});
  appQueryClient.setQueryData(searchDiscoveryQuery.queryKey, { types: [] });
  appQueryClient.setQueryData(searchIntegrationsQuery.queryKey, { data: [] });
  // A set, since several queries may ask for the same word; only which words were sent matters
  // here.
  const words = new Set<string>();
  vi.spyOn(window, 'fetch').mockImplementation(async (input, init) => {
    // A request without a JSON body ends in the catch and gives no `q`, so only searches are
    // noted.
    const { q } = await new Request(input, init).json().catch(() => ({}));
    if (q) words.add(q);
    return json({ entries: [], total: 0 });
  });
  const panel = {
    container: { current: null },
    setTerm: vi.fn(),
    ref: null,
    isOpen: true,
    setIsOpen: vi.fn(),
  };
  const { getByText, rerender } = await render(<SearchFlyout {...panel} term="ka" />, {
    wrapper: AppQueryProvider,
  });
  await rerender(<SearchFlyout {...panel} term="kassel" />);
  await expect.element(getByText('searchResult.no-results.title')).toBeVisible();
  expect([...words]).toEqual(['kassel']);
  // `query()` looks once and does not wait: the message about the former word has to be gone as
  // soon as the term changes, before a new reply.
  await rerender(<SearchFlyout {...panel} term="kassel 3" />);
  expect(getByText('searchResult.no-results.title').query()).toBeNull();
});

function Hits({ term }: { term: string }) {
  const { content } = useFlyoutResults(term, true);
  return content.data?.entries.map(({ id, title }) => <p key={id}>{title}</p>);
}

test('the flyout never shows the hits of another text', async () => {
  // Both hits have the id 1, so they differ only in their titles.
  const hit = (title: string) => json({ entries: [{ id: '1', type: 'post', title, link: '/' }], total: 1 });
  answerWith(hit('Feed pump'), hit('Relief valve'));
  const { getByText, rerender } = await render(<Hits term="pump" />, { wrapper: AppQueryProvider });
  await expect.element(getByText('Feed pump')).toBeVisible();
  await rerender(<Hits term="valve" />);
  await expect.element(getByText('Relief valve')).toBeVisible();
});

function History() {
  const { results, deleteQuery } = useSearchHistory();
  return results.map(({ id, query }) => (
    <button key={id} type="button" onClick={() => deleteQuery(id)}>
      {query}
    </button>
  ));
}

test('the keyboard goes on beside a recent search that it has deleted', async () => {
  answerWith(json({ data: ['pump', 'valve'].map((query) => ({ id: query, query })) }), json({}));
  const screen = await render(<History />, { wrapper: AppQueryProvider });
  const valve = screen.getByRole('button', { name: 'valve' });
  await expect.element(valve).toBeVisible();
  // Enter on the focused button deletes the very element that has the focus. Without further care
  // the focus would fall back to the document's body.
  (valve.element() as HTMLElement).focus();
  await userEvent.keyboard('{Enter}');
  await expect.element(screen.getByRole('button', { name: 'pump' })).toHaveFocus();
  expect(valve.query()).toBeNull();
});

test('a recent search that could not be deleted comes back, and no other one', async () => {
  const refusal = Promise.withResolvers<Response>();
  const data = ['pump', 'valve', 'seal'].map((query) => ({ id: query, query }));
  // Handed out in the order of the calls: the list, the deletion of valve, which is held back, and
  // the deletion of pump. The clicks below have to keep this order.
  const replies = [json({ data }), refusal.promise, json({})];
  vi.spyOn(window, 'fetch').mockImplementation(async () => replies.shift() as Response);
  const screen = await render(
    <AppQueryProvider>
      <History />
    </AppQueryProvider>,
  );
  await screen.getByText('valve').click();
  await screen.getByText('pump').click();
  await expect.element(screen.getByText('pump')).not.toBeInTheDocument();
  // The refusal comes when pump has already gone too. Putting back the whole list from before the
  // first click would revive pump, which the last line rules out.
  refusal.resolve(json({ identifier: 1 }, 500));
  await vi.waitFor(() => expect(showGrowl).toHaveBeenCalledOnce());
  await expect.element(screen.getByText('valve')).toBeVisible();
  expect(screen.getByText('pump').query()).toBeNull();
});
