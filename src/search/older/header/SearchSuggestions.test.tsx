/*
 * Checks the suggestion list in a real browser page against a replaced fetch. The helper keeps a
 * pending answer for each searched text, so a test can look at the loading state first and then
 * choose the order in which answers arrive. The query client is the app's shared one, which makes
 * the clean-up after each test necessary.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { render } from 'vitest-browser-react';
import { AppQueryProvider, appQueryClient } from '@/api/query/client';
import { json } from '@/api/test-surroundings';
import { SearchSuggestions } from './SearchSuggestions';

afterEach(() => {
  // Puts the real fetch back and empties the shared query cache, so that neither answers nor data
  // reach the next test.
  vi.restoreAllMocks();
  appQueryClient.clear();
});

const panel = { ref: null, setTerm: vi.fn(), setIsOpen: vi.fn() };

/** Searches wait for their answer, which the test gives. All else is answered at once. */
function openPlatform() {
  const answers = new Map<string, (entries: object[]) => void>();
  vi.spyOn(window, 'fetch').mockImplementation(async (_address, options) => {
    const { q } = JSON.parse(String(options?.body ?? '{}'));
    // Requests without a search text, such as the one for integrations, get an empty list at once
    // and cannot hold up a test.
    if (!q) return json({ data: [] });
    return new Promise((resolve, reject) => {
      answers.set(q, (entries) => resolve(json({ entries, total: entries.length })));
      // Like the real fetch, the promise rejects when its signal is aborted, as can happen to a
      // search whose text has been replaced.
      options?.signal?.addEventListener('abort', () => reject(options.signal?.reason));
    });
  });
  return answers;
}

test('a text is searched for as it was typed, before the older list says that there is nothing', async () => {
  const answers = openPlatform();
  const { getByTestId } = await render(<SearchSuggestions {...panel} term="50% off" isOpen />, {
    wrapper: AppQueryProvider,
  });
  await expect.element(getByTestId('loader')).toBeInTheDocument();
  expect(getByTestId('search-results-not-found').query()).toBeNull();
  // The keys are the texts as they stood in the request body, so a percent sign that was encoded
  // or dropped on the way would show here.
  await vi.waitFor(() => expect([...answers.keys()]).toEqual(['50% off']));
  answers.get('50% off')?.([]);
  await expect.element(getByTestId('search-results-not-found')).toBeVisible();
});

test('the hits of an older text never come after those of a newer one, nor show when the list opens again', async () => {
  const answers = openPlatform();
  const hit = (title: string) => [{ id: title, type: 'post', title, link: '/' }];
  const { getByText, getByTestId, rerender } = await render(
    <SearchSuggestions {...panel} term="pum" isOpen />,
    { wrapper: AppQueryProvider },
  );
  await vi.waitFor(() => expect(answers.size).toBe(1));
  await rerender(<SearchSuggestions {...panel} term="pump" isOpen />);
  await vi.waitFor(() => expect(answers.size).toBe(2));
  // The newer text is answered first and the older one after it, the order in which a late answer
  // could overwrite the right hits. If the older request has been aborted by then, resolving it
  // has no effect.
  answers.get('pump')?.(hit('Feed pump'));
  answers.get('pum')?.(hit('Pumice'));
  await expect.element(getByText('Feed pump')).toBeVisible();
  expect(getByText('Pumice').query()).toBeNull();

  // Closing removes the inner list together with the hits it holds on to, so the next text has to
  // start from the loader.
  await rerender(<SearchSuggestions {...panel} term="pump" isOpen={false} />);
  await rerender(<SearchSuggestions {...panel} term="valve" isOpen />);
  await expect.element(getByTestId('loader')).toBeInTheDocument();
  expect(getByText('Feed pump').query()).toBeNull();
});
