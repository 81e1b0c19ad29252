/*
 * Renders the directory's results in a browser and plays the platform behind them. Each test hands
 * open() a function that gets path, body and query of a request and returns the reply, while the
 * profile fields are answered for all tests alike. Flags decide which service the list asks, so
 * they have to be set before open(). Query cache, flags and session outlive a test and are
 * therefore reset before each one.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import { appQueryClient } from '@/api/query/client';
import { AuthMgr } from '@/auth/session/AuthMgr';
import { FlagMgr } from '@/core/flags';
import { FocusMgr } from '@/core/focus';
import { AnalyticsMgr } from '@/core/tracking';
import { AppProviders } from '@/design/shared/AppProviders';
import { DirectoryResults } from './DirectoryResults';
import { updateDirectoryPerson } from './search';

/**
 * null stands for a failure: open() turns it into a reply with status 500.
 */
type Reply = object | Promise<object> | null;
type Platform = (path: string, body: Record<string, unknown>, query: URLSearchParams) => Reply;

const fields = { schema: { department: { filterable: true }, position: { primary: true } } };

// Lists never go stale by themselves, so without clearing the cache a test could show the people
// of the one before it. The department given to the user here is what the own-department filter is
// built from.
beforeEach(() => {
  vi.restoreAllMocks();
  appQueryClient.clear();
  FlagMgr.reset();
  FlagMgr.useDeployedFlags = false;
  AuthMgr.setSessionInfo({ user: { id: 'u1', department: 'Sales' } });
  FocusMgr.setupGlobalListeners();
  vi.spyOn(AnalyticsMgr, 'trackActivity').mockReturnValue();
});

async function open(platform: Platform, search = '') {
  // Has to be in place before the rendering below, which sends the first requests.
  vi.spyOn(window, 'fetch').mockImplementation(async (input, options) => {
    const request = new Request(input, options);
    const { pathname, searchParams } = new URL(request.url);
    if (pathname.endsWith('/profilefields')) return Response.json(fields);
    // Only a POST has its body read as JSON; other requests reach the platform with an empty one.
    const body = request.method === 'POST' ? await request.json() : {};
    const reply = await platform(pathname, body, searchParams);
    return reply ? Response.json(reply) : Response.json({}, { status: 500 });
  });
  return render(
    <AppProviders>
      <DirectoryResults installation={{ id: 'd1' }} title="Who is who" search={search} />
    </AppProviders>,
  );
}

const hit = (id: string) => ({ id, title: `Hit ${id}`, content: 'Cook' });

test('people of an older search never come back, and one broken profile hides nobody', async () => {
  FlagMgr.addUserFlag('EMPLOYEE_DIRECTORY_V3');
  // Holds back one profile. A page of hits is complete only when all its profiles have been
  // answered, so the first search stays unfinished until this is resolved.
  const late = Promise.withResolvers<object>();
  const askedForLate = vi.fn(() => late.promise);
  const screen = await open((path, { q }) => {
    if (path.endsWith('/late')) return askedForLate();
    if (path.endsWith('/broken')) return null;
    if (path.endsWith('/ok')) return { id: 'ok', firstName: 'Ada', lastName: 'Berg', avatarUrl: null };
    return { entries: q === 'R&D' ? [hit('broken'), hit('ok')] : [hit('late')], total: q ? 2 : 1 };
  });
  // The older search must already be waiting for its profile when the new term is typed, or
  // nothing late would be left to come back.
  await vi.waitFor(() => expect(askedForLate).toHaveBeenCalled());
  await screen.getByRole('searchbox').fill('R&D');
  await expect.element(screen.getByText('Ada Berg')).toBeVisible();
  late.resolve({ id: 'late', firstName: 'Late' });
  // The profile of this hit fails with a 500, so the title of the hit takes the place of the name.
  await expect.element(screen.getByText('Hit broken')).toBeVisible();
  await expect.element(screen.getByText('Late')).not.toBeInTheDocument();
});

test('the values of a field come page by page, and keys choose them', async () => {
  const asked: Array<string | null> = [];
  const screen = await open((path, { filter }, query) => {
    // The filter comes back as somebody's first name, which lets the test read on the screen what
    // the list was asked for.
    if (path.endsWith('/users')) return { data: [{ id: 'u2', firstName: String(filter) }], total: 1 };
    asked.push(query.get('after'));
    return query.get('after')
      ? { results: ['Sales'] }
      : { results: ['Stores', null, 'Board'], after_key: 'k' };
  });
  await screen.getByRole('button', { name: 'network.filters 0' }).click();
  await screen.getByRole('button', { name: 'department' }).click();
  const names = () => [...document.querySelectorAll('[role=checkbox]')].map((box) => box.ariaLabel);
  // Sales arrives with the second page and still stands between the two values of the first; the
  // null among them gets no checkbox.
  await vi.waitFor(() => expect(names()).toEqual(['Board', 'Sales', 'Stores']));
  expect(asked).toEqual([null, 'k']);

  const sales = screen.getByRole('checkbox', { name: 'Sales' });
  (sales.element() as HTMLElement).focus();
  await userEvent.keyboard(' ');
  await expect.element(sales).toBeChecked();
  await expect.element(screen.getByText('(profile.department eq "Sales")')).toBeVisible();
  // Without exact, the text would also match the person whose name is the filter with "Sales" in
  // it.
  await screen.getByText('Sales', { exact: true }).click();
  await expect.element(sales).not.toBeChecked();
  const toggle = screen.getByRole('button', { name: 'department' });
  await toggle.click();
  await expect.element(sales).not.toBeInTheDocument();
  await toggle.click();
  await expect.element(sales).toBeVisible();
  await userEvent.keyboard('{Escape}');
  await expect.element(sales).not.toBeInTheDocument();
  await expect.element(toggle).toHaveFocus();
});

test('one begins with colleagues of the own department, unless the address asks for others', async () => {
  FlagMgr.addUserFlag('EMPLOYEE_DIRECTORY_MY_DIVISION_PREVIEW');
  const filters: unknown[] = [];
  // The request for the overall size has limit 0 and an empty filter. Recorded as well, it could
  // pass for the last filter of the list.
  const platform: Platform = (_path, { filter, limit }) => {
    if (limit) filters.push(filter);
    return { data: [], total: 0 };
  };
  history.replaceState(null, '', '/content/network/d1');
  const first = await open(platform);
  await vi.waitFor(() => expect(filters.at(-1)).toBe('(profile.department eq "Sales")'));
  // Who has cleared the choice finds it so after a look at a profile.
  await first.getByRole('button', { name: 'network.filters 1' }).click();
  await first.getByRole('button', { name: 'network.clear-all' }).click();
  await vi.waitFor(() => expect(filters.at(-1)).toBeFalsy());
  await first.unmount();
  // With the cache emptied, the second rendering has to learn of the cleared choice from the
  // address.
  appQueryClient.clear();
  const second = await open(platform, location.search);
  await expect.element(second.getByRole('button', { name: 'network.filters 0' })).toBeVisible();
  expect(filters.at(-1)).toBeFalsy();
  await second.unmount();
  appQueryClient.clear();
  const screen = await open(platform, '?filter={"location":["Leeds"]}');
  await screen.getByRole('button', { name: 'network.filters 1' }).click();
  await expect.element(screen.getByRole('switch')).not.toBeChecked();
  // The own department is not added to what the address asks for: one filter is counted, and Sales
  // is missing from it.
  expect(filters.at(-1)).toBe('(profile.location eq "Leeds")');
});

test('whoever takes another name stands under it at once', async () => {
  const screen = await open(() => ({ data: [{ id: 'u1', firstName: 'Ada' }, { id: 'u2' }], total: 2 }));
  await expect.element(screen.getByText('Ada')).toBeVisible();
  // The platform would still answer Ada, so Ida can come only from the cached list that is changed
  // here.
  updateDirectoryPerson({ id: 'u1', firstName: 'Ida' });
  await expect.element(screen.getByText('Ida')).toBeVisible();
});

test('a failure is no empty directory', async () => {
  const screen = await open(() => null);
  await expect.element(screen.getByRole('button', { name: 'feed.error.reload' })).toBeVisible();
  await expect.element(screen.getByText('network.blank-slate.search')).not.toBeInTheDocument();
  await expect.element(screen.getByText(/pagination.showing/)).not.toBeInTheDocument();
});
