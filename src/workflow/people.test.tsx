/*
 * Checks that a person row shows no text while the profile is being fetched, and the full name
 * once it has come.
 */
import { expect, test, vi } from 'vitest';
import { render } from 'vitest-browser-react';
import { firstPageApi } from '@/api/typed/app-client';
import { AppProviders } from '@/design/shared/AppProviders';
import { PersonRow } from './people';

test('nothing stands for a name and a picture until it is known whose they are', async () => {
  // Held open by hand, so that the waiting state can be looked at before the answer is given.
  const answer = Promise.withResolvers<unknown>();
  vi.spyOn(firstPageApi.publicProfiles, 'get').mockReturnValue(answer.promise as Promise<never>);
  const { container } = await render(
    <AppProviders>
      <PersonRow userId="706f73740000000000000010" />
    </AppProviders>,
  );
  // The row holds a non-breaking space meanwhile, which trim removes as well.
  expect(container.textContent?.trim()).toBe('');
  answer.resolve({ id: '706f73740000000000000010', firstName: 'Ada', lastName: 'Byron' });
  await vi.waitFor(() => expect(container.textContent).toContain('Ada Byron'));
});
