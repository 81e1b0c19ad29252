/*
 * Checks the news block in a real browser, from the settings panel to the stored document, and
 * then the elements and picture addresses that readers get. The first two tests work through a
 * whole designer that a helper opens, using its controls and reading the last document it
 * reported. The others render the views or call the picture function directly, without an editor.
 */
import { expect, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import { PLATFORM_DOMAIN } from '@/core/app';
import { Designer } from '../../Designer';
import type { BlockDocument } from '../../document/types';
import { type NewsItem, type NewsOptions, placeholderItems } from './items';
import { News } from './News';
import { DEFAULT_SETTINGS, type NewsBlockSettings } from './settings';
import { NewsCard } from './views/NewsCard';
import { NewsFeedList } from './views/NewsFeedList';
import { renditionsOf } from './views/NewsImage';
import { NewsStage } from './views/NewsStage';

/**
 * One complete post with the id "1"; everything but the title comes from the placeholder.
 */
const posts = (title: string): NewsItem[] => placeholderItems(1).map((item) => ({ ...item, title }));

/**
 * Opens a designer with a single news block and its settings panel. The block is clicked first and
 * the edit button of its toolbar after that.
 */
async function open(options: Partial<NewsOptions> = {}) {
  // A copy, so that nothing done to this document can reach the defaults shared by all tests.
  const settings = structuredClone(DEFAULT_SETTINGS);
  const onChange = vi.fn<(document: BlockDocument) => void>();
  // The title names the source, so a test can see on the page whose posts are shown.
  const fetchItems = vi.fn<NewsOptions['fetchItems']>(async (_type, source) => posts(`From ${source}`));
  const fetchSources = async () => [
    { id: '1', label: 'Kassel' },
    { id: '2', label: 'Malmö' },
  ];
  // The given options come last and win over the mocks made here. The `fetchItems` returned below
  // is still the one from here, so a test that passes its own has to watch its own.
  const screen = await render(
    <Designer
      mode="fullscreen"
      extensions={[News.configure({ fetchItems, fetchSources, ...options })]}
      initialDocument={{ content: ['news'], blocks: { news: { type: 'news', config: { settings } } } }}
      onChange={onChange}
    />,
  );
  // The first of several: without a source, the default settings show two example cards.
  await userEvent.click(screen.getByTestId('news-card').first());
  await userEvent.click(screen.getByTestId('news-edit-button'));
  // Reads the latest reported document at each call; there is nothing to read before the first
  // change.
  const stored = () => onChange.mock.lastCall?.[0].blocks.news?.config?.settings as NewsBlockSettings;
  return { ...screen, stored, fetchItems };
}

test('examples stand there until a source is chosen, and its late answers do not come back', async () => {
  // Replaced at once when the promise below is made, so it can settle the first request whenever
  // the test wants.
  let answer: (items: NewsItem[]) => void = () => {};
  // Only the first request hangs. That is the one for Kassel, because nothing is fetched while no
  // source is chosen; the one for Malmö is answered straight away.
  const fetchItems = vi
    .fn<NewsOptions['fetchItems']>(async (_type, source) => posts(`From ${source}`))
    .mockReturnValueOnce(new Promise((resolve) => (answer = resolve)));
  const { getByRole, getByText, getByTestId, stored } = await open({ fetchItems });
  expect(getByTestId('news-card').elements()).toHaveLength(2);
  const source = getByRole('combobox');
  // Capitals on purpose: the search must find "Kassel" all the same.
  await userEvent.fill(source, 'KAS');
  await userEvent.click(getByRole('option', { name: 'Kassel' }));
  await userEvent.fill(source, 'mal');
  await userEvent.click(getByRole('option', { name: 'Malmö' }));
  await expect.element(getByText('From 2')).toBeVisible();
  // Kassel answers only now, after Malmö's posts are on the page, and must not replace them.
  answer(posts('Too late'));
  await expect.element(getByText('From 2')).toBeVisible();
  // Type, source, number of posts and posts to skip, the last two from the defaults.
  expect(fetchItems).toHaveBeenLastCalledWith('channel', '2', 2, 0);

  await userEvent.click(getByRole('radio', { name: 'News page' }));
  // The old source is gone. `toEqual` passes over fields that are undefined, so it makes no
  // difference whether the key itself is still there.
  expect(stored().content).toEqual({ sourceType: 'page', showAllPostsLink: true, skipPosts: 0 });
  // The locator looks the field up again, so this is the field of the newly mounted list.
  await expect.element(source).toHaveValue('');
});

test('as many posts as fit: four in a row, and a number that was cleared comes back within its bounds', async () => {
  const { getByRole, getByTestId, stored } = await open();
  await userEvent.click(getByRole('tab', { name: 'Design' }));
  const total = getByTestId('total-posts-displayed');
  // Vertical feeds allow up to 31, so 10 is stored as it is.
  await userEvent.fill(total, '10');
  expect(stored().design.totalPosts).toBe(10);
  // The same click lowers the 10 to the 4 that fit in a row.
  await userEvent.click(getByRole('button', { name: 'Horizontal' }));
  expect(stored().design).toMatchObject({ direction: 'horizontal', totalPosts: 4 });
  await userEvent.fill(total, '99');
  expect(stored().design.totalPosts).toBe(4);
  // While the field is empty, 0 is stored; leaving it brings the minimum of 1.
  await userEvent.clear(total);
  expect(stored().design.totalPosts).toBe(0);
  await userEvent.tab();
  expect(stored().design.totalPosts).toBe(1);
  // Of the seven toggles, the image and the interaction buttons are for feeds only, which leaves
  // five.
  await userEvent.click(getByRole('button', { name: 'Stage' }));
  expect(getByRole('checkbox').elements()).toHaveLength(5);
});

test('a finished document holds elements that draw the posts for readers', async () => {
  const [item] = posts('Wind');
  // Only for the type, which allows for an empty list; `posts` gives exactly one item.
  if (!item) return;
  // One flag is turned off, so that the expected attributes prove both values are passed on.
  const design = { ...DEFAULT_SETTINGS.design, teaser: false };
  const { container } = await render(
    <>
      <NewsFeedList items={[item, item]} design={{ ...design, totalPosts: 1 }} />
      <NewsStage appearance="wide" items={[item]} flags={design} />
      <NewsCard item={{ ...item, likingEnabled: true }} flags={design} />
    </>,
  );
  // The first matching element's attributes as a plain object, so that `toEqual` also fails on one
  // that nobody expected. An element that is missing gives an empty object.
  const attributes = (name: string) =>
    Object.fromEntries([...(container.querySelector(name)?.attributes ?? [])].map((a) => [a.name, a.value]));
  // What feed and stage items have in common. Objects are written as JSON, and the target is the
  // one for readers because no context is set around the views.
  const common = {
    'show-author': 'true',
    'show-avatar': 'false',
    'show-channel-name': 'true',
    'show-publication': 'true',
    'show-interaction-counters': 'true',
    'show-teaser': 'false',
    item: JSON.stringify(item),
    'rendering-context': '{"target":"html-renderer"}',
  };
  // Only feed items also carry the image flag, the look and the direction. The last two are JSON
  // strings, hence the inner quotes.
  expect(attributes('kx-news-feed-item')).toEqual({
    ...common,
    'data-testid': 'news-item-component',
    'show-image': 'true',
    'feed-appearance': '"card"',
    direction: '"vertical"',
  });
  expect(attributes('kx-news-stage-wide-item')).toEqual(common);
  // Checks a part of the attributes only. The types keep the order of the placeholder, and the
  // counts of 0 add up to 0.
  expect(attributes('kx-news-reactions-and-comments')).toMatchObject({
    'post-id': '1',
    'reactions-count': '0',
    'reaction-types': '["LIKE","CELEBRATE","INSIGHTFUL","SUPPORT","THANKS"]',
  });
});

const address = `https://media.${PLATFORM_DOMAIN}/acct/image/upload/v1/a.png`;

test('pictures come in the sizes that boxes need, and as they are when nobody knows their size', () => {
  // The query at the end of the address must be gone from the results, which are compared with the
  // bare address below.
  const renditions = renditionsOf({ url: `${address}?x=1`, width: 1200, height: 675 });
  // Each range begins where the one before ends, so every width has exactly one picture; the last
  // has no upper end.
  expect(renditions.map(({ from = 0, below }) => [from, below])).toEqual([
    [0, 10],
    [10, 200],
    [200, 350],
    [350, 500],
    [500, 750],
    [750, undefined],
  ]);
  // Heights follow the 1200 to 675 shape and are rounded: 500 wide gives 281.25, so 281, and 1000
  // wide gives 562.5, so 563.
  expect(renditions[3]?.url).toBe(address.replace('v1', 'c_limit,w_500,h_281/v1'));
  expect(renditions[5]?.url).toBe(address.replace('v1', 'c_blurpad,w_1000,h_563,b_rgb:ffffff/v1'));
  // Neither picture has a width or height here, so each comes back as a single entry with its
  // address unchanged and no range.
  for (const url of [address, 'https://elsewhere.example/a.png'])
    expect(renditionsOf({ url })).toEqual([{ url }]);
});
