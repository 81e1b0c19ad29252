/*
 * Checks the row of short films in a browser, from card sizes to the channel choice of the last
 * form. The size cases call plain functions; the others render components with the list calls of
 * the API client spied on. `show` puts a block of 400 px beside a paragraph and waits until its
 * list has been asked for, and the tests then look at what the block makes of the answer.
 */
import { createElement } from 'react';
import { afterEach, expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import { AppQueryProvider, appQueryClient } from '@/api/query/client';
import { AppApiClient } from '@/api/typed/client';
import { FinaliseShort, NEW_DRAFT } from './FinaliseShort';
import { ShortsVideo } from './ShortsVideo';
import { cardSizeFor, rowSizeFor } from './shortsList';

const film = (id: string) => ({ id, contents: { en_US: { title: id, video: { thumbnail: {} } } } });

afterEach(() => {
  // The tests ask for the same channel with the same limit, so a list left in the shared cache
  // could answer the next one.
  appQueryClient.clear();
  vi.restoreAllMocks();
});

// 375 px hold three cards, two gaps of 8 px and a tail of 0.2: (375 - 16) / 3.2 = 112.19, rounded
// up to 113, and the height is 113 · 16 / 9 = 200.89. At 480 px five cards would get only (480 -
// 32) / 5.5 = 81.45 px, so the least width of 110 applies.
test.each([
  [375, 113, 200.89, 3],
  [479, 145, 257.78, 3],
  [480, 110, 195.56, 5],
  [1000, 176, 312.89, 5],
  [1200, 154, 273.78, 7],
])('%i px hold cards of %i × %f px', (width, cardWidth, height, itemsPerPage) => {
  const size = cardSizeFor(width);
  expect([size.width, Number(size.height.toFixed(2)), rowSizeFor(width).itemsPerPage]).toEqual([
    cardWidth,
    height,
    itemsPerPage,
  ]);
});

/** A block in a text beside another paragraph. */
async function show(list: object) {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  vi.spyOn(AppApiClient.shorts, 'getRights').mockResolvedValue([]);
  const load = vi.spyOn(AppApiClient.shorts, 'list').mockImplementation(async () => {
    // An Error stands for a request that fails; anything else is the answer itself.
    if (list instanceof Error) throw list;
    return list as never;
  });
  const { container } = await render(
    <AppQueryProvider>
      <style>{'short-videos-block { display: block; width: 400px }'}</style>
      <p>Beside it</p>
      {createElement(
        'short-videos-block',
        null,
        <ShortsVideo source={{ channelId: 'c1' }} isInEditor={false} />,
      )}
    </AppQueryProvider>,
  );
  await vi.waitFor(() => expect(load).toHaveBeenCalled());
  // At 400 px a page has 3 cards; the first request asks for twice as many and has no cursor yet.
  expect(load.mock.lastCall?.[1]).toEqual({ limit: 6, cursor: undefined });
  return container.querySelector('short-videos-block') as HTMLElement;
}

test('films are shown, posts without one are not', async () => {
  // The first post has no contents at all and the last has a title but no video. `toRecord` drops
  // both, so the set size is 1.
  const block = await show({
    data: [{ id: 'w' }, film('Sea'), { id: 'x', contents: { en_US: { title: 'No film' } } }],
  });
  await expect.element(page.getByRole('button', { name: 'Sea' })).toBeVisible();
  expect(block.querySelectorAll('article')).toHaveLength(1);
  expect(block.querySelector('article')?.getAttribute('aria-setsize')).toBe('1');
});

test('a plain mouse reaches the films at the end of the row', async () => {
  // `cardSizeFor(400)` gives (400 - 16) / 3.2 = 120 px, so five cards with four gaps need 632 px
  // and the last one starts out of view.
  const names = ['1', '2', '3', '4', '5'];
  const block = await show({ data: names.map(film) });
  await expect.element(page.getByRole('button', { name: '5' })).toBeInTheDocument();
  const last = block.querySelector('article:last-of-type') as HTMLElement;
  // One pixel of tolerance absorbs fractions in the layout.
  const isInView = () => last.getBoundingClientRect().right <= block.getBoundingClientRect().right + 1;
  expect(isInView()).toBe(false);
  const [back, on] = block.querySelectorAll<HTMLButtonElement>('[aria-hidden] > button');
  await vi.waitFor(() => expect([back?.hidden, on?.hidden]).toEqual([true, false]));
  // One press may not lead all the way.
  const goOn = () => {
    on?.click();
    expect(on?.hidden).toBe(true);
  };
  // `waitFor` runs `goOn` again until its expectation holds, one press per attempt. The interval
  // of a second leaves the row time to scroll in between.
  await vi.waitFor(goOn, { timeout: 20_000, interval: 1000 });
  expect([isInView(), back?.hidden]).toEqual([true, false]);
});

test.each([{ data: [] }, new Error('gone')])(
  'a block without films leaves the rest of the text alone',
  async (list) => {
    const block = await show(list);
    // An empty list and a failed request end alike: the block element itself takes no room, not
    // just its content.
    await vi.waitFor(() => expect(getComputedStyle(block).display).toBe('none'));
    await expect.element(page.getByText('Beside it')).toBeVisible();
  },
);

test('in the editor a row of empty cards shows how much room there is, and asks for nothing', async () => {
  const load = vi.spyOn(AppApiClient.shorts, 'list');
  const { container } = await render(
    <div style={{ width: 768 }}>
      <ShortsVideo source={{ channelId: 'c1' }} isInEditor />
    </div>,
  );
  await vi.waitFor(() =>
    expect(container.querySelectorAll('[data-testid="shorts-card-placeholder"]')).toHaveLength(8),
  );
  expect(load).not.toHaveBeenCalled();
});

test('channels are offered as they come, and those that are missing can be asked for again', async () => {
  const channel = (title: string) => ({ id: title, config: { localization: { en_US: { title } } } });
  // The first page names a cursor, the second fails once, and the repeated request delivers it
  // without a further cursor.
  const load = vi
    .spyOn(AppApiClient.shorts, 'listChannels')
    .mockResolvedValueOnce({ data: [channel('Plants')], cursor: '5' } as never)
    .mockRejectedValueOnce(new Error('503'))
    .mockResolvedValue({ data: [channel('Sports')] } as never);
  await render(
    <AppQueryProvider>
      <FinaliseShort
        videoUrl="data:,"
        source={{ newspageId: 'n1' }}
        draft={NEW_DRAFT}
        onDraftChange={() => {}}
        handleShortSubmit={() => {}}
        onBackClick={() => {}}
      />
    </AppQueryProvider>,
  );
  // Escape closes the options after each look, so that the next click opens them again.
  const names = async () => {
    await page.getByRole('combobox').click();
    const options = page.getByRole('option').elements();
    const found = options.map(({ textContent }) => textContent);
    await userEvent.keyboard('{Escape}');
    return found;
  };
  const retry = page.getByRole('button', { name: 'feed.error.reload' });
  await expect.element(retry).toBeVisible();
  expect(await names()).toEqual(['Plants']);
  await retry.click();
  await vi.waitFor(() => expect(retry.query()).toBeNull());
  expect(await names()).toEqual(['Plants', 'Sports']);
  // Only the failed page is asked for again: the cursor '5' comes twice, the start at 0 once.
  expect(load.mock.calls.map(([, query]) => (query as { cursor: unknown }).cursor)).toEqual([0, '5', '5']);
});
