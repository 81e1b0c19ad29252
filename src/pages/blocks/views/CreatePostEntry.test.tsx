/*
 * Renders the entry in a real page, with a signed-in user and a fetch whose answers each test
 * chooses. The tests cover who gets to see the entry, what the editor shows, and how the floating
 * button behaves during scrolling.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { render } from 'vitest-browser-react';
import { appQueryClient } from '@/api/query/client';
import { json } from '@/api/test-surroundings';
import { AuthMgr } from '@/auth/session/AuthMgr';
import { CreatePostEntry } from './CreatePostEntry';

vi.spyOn(AuthMgr, 'hasUser').mockReturnValue(true);
const asked = vi.spyOn(window, 'fetch');
const setIsHidden = vi.fn();

// The query cache is shared by the tests. Both rows below ask about news page "n", so rights kept
// from the first could answer for the second. Clearing the mocks forgets their calls but keeps
// hasUser returning true.
afterEach(() => {
  appQueryClient.clear();
  vi.clearAllMocks();
});

test.each([
  [['CONTRIBUTE'], false],
  [[], true],
])('with the rights %o to a news page the entry is hidden: %s', async (rights, isHidden) => {
  asked.mockImplementation(async () => json(rights));
  const place = { newsPageId: 'n', channelId: 'c' };
  const page = await render(
    <CreatePostEntry type="field" text="Write" {...place} setIsHidden={setIsHidden} />,
  );
  await vi.waitFor(() => expect(appQueryClient.isFetching()).toBe(0));
  await vi.waitFor(() => expect(setIsHidden).toHaveBeenLastCalledWith(isHidden));
  expect(page.getByRole('button').elements()).toHaveLength(isHidden ? 0 : 1);
  // A channel is given too, yet the single request goes to the news page, which proves that it
  // takes precedence.
  expect(asked.mock.calls.map(([address]) => new URL(String(address)).pathname)).toEqual([
    '/api/client/newspages/n/rights',
  ]);
});

test('without a place there is an entry in the editor alone, where nothing can be pressed', async () => {
  const page = await render(<CreatePostEntry type="fab" text="Write" />);
  await expect.element(page.getByText('Write')).not.toBeInTheDocument();
  await page.rerender(<CreatePostEntry type="fab" text="Write" isEditor />);
  await expect.element(page.getByText('Write')).toBeVisible();
  expect(page.getByRole('button').elements()).toHaveLength(0);
});

test('the floating button makes way while the page scrolls', async () => {
  asked.mockImplementation(async () => json({ id: 'c', rights: ['CONTRIBUTE'] }));
  const scrollEl = document.createElement('div');
  const page = await render(<CreatePostEntry type="fab" channelId="c" text="Write" scrollEl={scrollEl} />);
  const button = page.getByRole('button', { name: 'Write' });
  await expect.element(button).toBeVisible();
  // An event every 50 ms is well within the 250 ms pause, so the button stays hidden until the
  // interval is cleared.
  const scrolling = setInterval(() => scrollEl.dispatchEvent(new Event('scroll')), 50);
  await expect.element(page.getByRole('button', { includeHidden: true })).not.toBeVisible();
  clearInterval(scrolling);
  await expect.element(button).toBeVisible();
});
