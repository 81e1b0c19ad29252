/*
 * Renders the embed page with a faked fetch, then lets the requests fail and checks that the same
 * iframe element is still in the document.
 */
import { expect, test, vi } from 'vitest';
import { render } from 'vitest-browser-react';
import { appQueryClient } from '@/api/query/client';
import { AuthMgr } from '@/auth/session/AuthMgr';
import { AppProviders } from '@/design/shared/AppProviders';
import { RouteParameters } from '@/navigation/pages/PageHostRouter';
import { PluginEmbedPage } from './PluginEmbedPage';

test('what was begun in an outside page stays when the entry of the menu cannot be asked for anew', async () => {
  vi.spyOn(AuthMgr, 'getPlugin').mockReturnValue({ id: 'embed', sandboxed: true });
  const records = [
    { id: 'm', installationID: 'i', config: {} },
    {
      id: 'i',
      pluginID: 'embed',
      targetURL: 'https://machines.example/',
      sandboxFlags: ['allow-modals'],
    },
  ];
  const answers = vi.spyOn(window, 'fetch').mockImplementation(async (input, options) => {
    // The last segment of the path picks the record: 'm' gives the menu item, 'i' the installation
    // it names, and other requests get an empty object.
    const id = new URL(new Request(input, options).url).pathname.split('/').at(-1);
    return Response.json(records.find((record) => record.id === id) ?? {});
  });
  const { container } = await render(
    <AppProviders>
      <RouteParameters value={{ menuItemId: 'm' }}>
        <PluginEmbedPage />
      </RouteParameters>
    </AppProviders>,
  );
  // waitFor tries again after a rejection, whereas a null would count as the result.
  const frame = await vi.waitFor(() => container.querySelector('iframe') ?? Promise.reject());
  expect(frame.sandbox.value, 'what the company allows this one').toMatch(/allow-scripts .*allow-modals$/);
  answers.mockImplementation(async () => Response.json({}, { status: 500 }));
  await appQueryClient.refetchQueries();
  // The page hears of it a moment later.
  await new Promise((done) => setTimeout(done, 100));
  // toBe compares identity: a frame drawn anew would look alike but would have lost what people
  // began in it.
  expect(container.querySelector('iframe')).toBe(frame);
});
