/*
 * Checks which links the list of documents shows and whether a single document recovers from a
 * failed request. The pages run with their real query, and only the API call beneath it is mocked.
 * The route parameter is handed in through its provider instead of a router.
 */
import { QueryClient, QueryClientProvider } from '@tanstack/react-query';
import type { ReactNode } from 'react';
import { afterEach, expect, test, vi } from 'vitest';
import { render } from 'vitest-browser-react';
import { AppApiClient } from '@/api/typed/client';
import { App } from '@/core/app';
import { AppThemeScope } from '@/design/shared/theme';
import { RouteParameters } from '@/navigation/pages/PageHostRouter';
import { LegalDocumentsPage } from './LegalDocumentsPage';
import { LegalPage } from './LegalPage';

/**
 * One record has text of its own and the other an address, so that both kinds of link are covered:
 * a page under /legal/ with the slug, and the address as it is.
 */
const items = [
  { id: 'd1', slug: 'imprint', localization: { en_US: { title: 'Imprint', content: '<p>Kassel</p>' } } },
  { id: 'd2', slug: 'terms', localization: { en_US: { title: 'Terms', url: 'https://a.example/terms' } } },
];
const getLegal = vi.spyOn(AppApiClient.auth.legal, 'get');

// Forgets the recorded calls but leaves mocked answers in place.
afterEach(() => vi.clearAllMocks());

/**
 * The list needs no id; the page of one document gets its slug here. Without retries, the first
 * rejection brings up the error page directly.
 */
const open = (page: ReactNode, id?: string) =>
  render(
    <AppThemeScope>
      <QueryClientProvider client={new QueryClient({ defaultOptions: { queries: { retry: false } } })}>
        <RouteParameters value={{ id }}>{page}</RouteParameters>
      </QueryClientProvider>
    </AppThemeScope>,
  );

test('a tenant lists its own documents, the platform its two', async () => {
  const links = (container: Element) =>
    [...container.querySelectorAll('a')].map((link) => link.getAttribute('href'));
  const platform = await open(<LegalDocumentsPage />);
  // The expected addresses are text keys, because the platform's links come from the texts.
  expect(links(platform.container)).toEqual(['legal.terms.url', 'legal.privacy.url']);
  expect(getLegal).not.toHaveBeenCalled();

  // The getter is read during rendering, so it has to be replaced before the second page opens.
  vi.spyOn(App, 'isWhitelabelApp', 'get').mockReturnValue(true);
  getLegal.mockResolvedValue({ items });
  const tenant = await open(<LegalDocumentsPage />);
  await vi.waitFor(() =>
    expect(links(tenant.container)).toEqual(['/legal/imprint', 'https://a.example/terms']),
  );
});

test('a document that could not be loaded can be asked for again', async () => {
  // Only the first request fails; the one that the reload button starts finds the documents.
  getLegal.mockRejectedValueOnce(new Error('offline')).mockResolvedValue({ items });
  const screen = await open(<LegalPage />, 'imprint');
  await screen.getByRole('button', { name: 'feed.error.reload' }).click();
  await expect.element(screen.getByText('Kassel')).toBeVisible();
});
