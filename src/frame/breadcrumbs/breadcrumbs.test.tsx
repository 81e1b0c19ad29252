import { QueryClient, QueryClientProvider } from '@tanstack/react-query';
import { expect, test, vi } from 'vitest';
import { render } from 'vitest-browser-react';
import { userQueryKeys } from '@/api/query/users';
import { AuthMgr } from '@/auth/session/AuthMgr';
import { AppThemeScope } from '@/design/shared/theme';
import { NavigationMgr } from '@/navigation/NavigationMgr';
import { SearchResultBreadcrumbs } from '@/search/older/entries/SearchResultBreadcrumbs';
import { BreadcrumbsList } from './BreadcrumbsList';
import { type Breadcrumb, getBreadcrumbTarget, withHome } from './breadcrumbs';

vi.spyOn(AuthMgr, 'getWebURL').mockReturnValue('https://halvern.example');

test.each([
  [
    { id: 'menuPage', menuItemID: 'm', installationID: 'i' },
    { type: 'menu', id: 'm' },
  ],
  [
    { id: 'archive', channelID: 'c' },
    { type: 'installations', id: 'c' },
  ],
  [
    { id: 'post', post: { channelID: 'p' } },
    { type: 'installations', id: 'p' },
  ],
  [{ id: 'chat', menuItemID: 'm' }, null],
  [{ id: 'settings' }, null],
])('the page %o is found at %o', (page, target) => {
  expect(getBreadcrumbTarget(page)).toEqual(target);
});

const steps = (...titles: string[]): Breadcrumb[] =>
  titles.map((title) => ({ title, link: `/content/menu/${title.toLowerCase()}` }));

test.each([
  ['Work Safety', 'Home Work Safety'],
  ['Home Work', 'Home Work'],
  ['Home', ''],
  ['', ''],
])('the way "%s" begins at the home page: "%s"', (way, shown) => {
  const [home] = steps('Home');
  const trail = withHome(steps(...way.split(' ').filter(Boolean)), home);
  expect(trail.map(({ title }) => title).join(' ')).toBe(shown);
});

test('a long way shows its ends until all of it is wanted', async () => {
  const goTo = vi.spyOn(NavigationMgr, 'goTo').mockReturnValue();
  const outside = { title: 'Wiki', link: 'https://wiki.example/' };
  const way = [...steps('One', 'Two', 'R&amp;D', 'Four'), outside, ...steps('Six')];
  const list = (breadcrumbs: Breadcrumb[]) => (
    <AppThemeScope>
      <BreadcrumbsList breadcrumbs={breadcrumbs} />
    </AppThemeScope>
  );
  const screen = await render(list(way));
  const texts = () => [...screen.container.querySelectorAll('.breadcrumb-item')].map((el) => el.textContent);
  expect(texts()).toEqual(['One', '...', 'Four', 'Wiki', 'Six']);
  await screen.getByRole('button').click();
  expect(texts()).toEqual(['One', 'Two', 'R&D', 'Four', 'Wiki', 'Six']);
  // The page itself and what lies outside are no links.
  expect(screen.container.querySelectorAll('a')).toHaveLength(4);
  await screen.getByRole('link', { name: 'Two' }).click();
  expect(goTo).toHaveBeenCalledWith('/content/menu/two');

  // The same way again, as after a look at another window.
  await screen.rerender(list([...way]));
  expect(texts()).toHaveLength(6);
  // Folders may have no address of their own.
  for (const titles of [
    ['Home', 'Six', 'Seven'],
    ['Home', 'Four', 'Five'],
  ]) {
    await screen.rerender(list(titles.map((title) => ({ title, link: '' }))));
    expect(texts()).toEqual(titles);
  }
  await screen.rerender(list(way));
  expect(texts()).toHaveLength(5);
});

test('below a search hit the path folds where it does not fit, and can be scrolled', async () => {
  const entry = {
    type: 'page',
    updatedAt: '2026-03-01T10:00:00Z',
    breadcrumbs: steps('Organisation', 'Departments', 'Purchasing'),
  };
  const client = new QueryClient();
  const follow = vi.fn((event) => event.preventDefault());
  const trail = (width: number, more = {}) => (
    <AppThemeScope>
      <QueryClientProvider client={client}>
        <div style={{ width }}>
          <SearchResultBreadcrumbs
            key={width}
            entry={{ ...entry, ...more }}
            layout="result-page"
            clickHandler={() => follow}
          />
        </div>
      </QueryClientProvider>
    </AppThemeScope>
  );
  const screen = await render(trail(600));
  await expect
    .element(screen.getByTestId('breadcrumbs-container'))
    .toHaveTextContent('Organisation›Departments›Purchasing•Mar 1, 2026');
  await screen.getByRole('link', { name: 'Purchasing' }).click();
  expect(follow).toHaveBeenCalledOnce();

  await screen.rerender(trail(200));
  await expect
    .element(screen.getByTestId('breadcrumbs-container'))
    .toHaveTextContent('Organisation›...•Mar 1, 2026');
  await screen.getByTestId('show-collapsed-breadcrumbs').click();
  const end = screen.getByText('Mar 1, 2026');
  await expect.element(end).not.toBeInViewport();
  await screen.getByTestId('scroll-to-end-label').click();
  await expect.element(end).toBeInViewport();

  // A single step has no middle to leave out.
  await screen.rerender(trail(60, { breadcrumbs: steps('Organisation'), updatedAt: undefined }));
  await expect.element(screen.getByTestId('breadcrumbs-container')).toHaveTextContent(/^Organisation$/);

  // The name of the author comes later, and may be long.
  client.setQueryDefaults(userQueryKeys.user('ada'), { staleTime: Number.POSITIVE_INFINITY });
  client.setQueryData(userQueryKeys.user('ada'), { firstName: 'Ada' });
  await screen.rerender(trail(590, { type: 'post', authorId: 'ada' }));
  await expect.element(screen.getByText('Departments')).toBeVisible();
  client.setQueryData(userQueryKeys.user('ada'), {
    firstName: 'Ada',
    lastName: 'Featherstonehaugh'.repeat(3),
  });
  await expect.element(screen.getByText('Departments')).not.toBeInTheDocument();
});
