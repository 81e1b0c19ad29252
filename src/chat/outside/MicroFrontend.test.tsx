/*
 * Runs MicroFrontend in a real browser page against a faked discovery answer. The script address
 * is a tiny data URL that defines nothing, so a test puts the mounting function on `window` itself
 * under the name after the "#". The first test follows one front end from mounting to removal; the
 * table after it breaks one step at a time and expects the error at the surrounding component.
 */
import { Component, type ReactNode } from 'react';
import { afterEach, expect, test, vi } from 'vitest';
import { render } from 'vitest-browser-react';
import { AppQueryProvider, appQueryClient } from '@/api/query/client';
import { answerWith } from '@/api/test-surroundings';
import { MicroFrontend } from './MicroFrontend';

/**
 * Loads without a server and leaves no global behind, which is what the case of the missing
 * function relies on.
 */
const script = `data:text/javascript,0`;
const mount = vi.fn();
const page = window as unknown as Record<string, unknown>;

// The discovery answer never goes stale, so without clearing the cache the next test would get the
// entry of the one before.
afterEach(() => {
  appQueryClient.clear();
  vi.restoreAllMocks();
});

/**
 * Only "chat" is known to this platform; the address varies from test to test.
 */
const discover = (frontend: string) =>
  answerWith(Response.json({ chat: { frontend, backend: 'https://chat.example' } }));

test('a front end is mounted, hears of each change and is taken away again', async () => {
  const asked = discover(`${script}#otherChat`);
  const unmount = vi.fn();
  page.otherChat = mount.mockReturnValue(unmount);
  // The copy gives each rendering a new properties object, so only a comparison by content can
  // prevent a second mount.
  const chat = (properties: object) => <MicroFrontend name="chat" properties={{ ...properties }} />;
  const screen = await render(chat({ ids: { user: 'a' }, unread: false }), { wrapper: AppQueryProvider });
  await vi.waitFor(() => expect(mount).toHaveBeenCalledOnce());
  const [element, properties] = mount.mock.calls[0] as [Element, object];
  expect(element.isConnected).toBe(true);
  expect(properties).toEqual({ backendUrl: 'https://chat.example', ids: { user: 'a' }, unread: false });

  // `ids` is a new record with the same content here, which must not count as a change; `unread`
  // turning true afterwards must, and has to reach the same element.
  await screen.rerender(chat({ ids: { user: 'a' }, unread: false }));
  expect(mount).toHaveBeenCalledOnce();
  await screen.rerender(chat({ ids: { user: 'a' }, unread: true }));
  expect(mount).toHaveBeenLastCalledWith(element, expect.objectContaining({ unread: true }));
  expect(asked).toHaveBeenCalledOnce();
  await screen.unmount();
  expect(unmount).toHaveBeenCalledOnce();
});

/** Stands for the page around it. */
class Page extends Component<{ children: ReactNode }, { failure?: string }> {
  override state: { failure?: string } = {};
  /**
   * React calls this with an error thrown below, and the page then shows its message as text in
   * place of the children.
   */
  static getDerivedStateFromError = ({ message }: Error) => ({ failure: message });
  override render = () => this.state.failure ?? this.props.children;
}

// The rows fail at different points: looking up the name, reading the part after "#", and finding
// the global once the script has loaded. The last one throws in an effect, not while rendering.
test.each([
  ['that the platform does not know', 'other', `${script}#otherChat`, 'not found'],
  ['whose address names no entry', 'chat', `${script}#`, 'entry point was missing'],
  ['whose script does not hold it', 'chat', `${script}#noChat`, 'has not brought noChat'],
])('a front end %s is a failure of the page', async (_, name, frontend, failure) => {
  // React logs errors that a boundary catches, which would clutter the output of a passing test.
  vi.spyOn(console, 'error').mockImplementation(() => {});
  discover(frontend);
  const page = (
    <Page>
      <MicroFrontend name={name} properties={{}} />
    </Page>
  );
  const screen = await render(page, { wrapper: AppQueryProvider });
  await expect.element(screen.getByText(failure)).toBeInTheDocument();
});
