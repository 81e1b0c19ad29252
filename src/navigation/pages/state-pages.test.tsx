/*
 * Checks the error page, the update notice, the tutorial and the links of page content through
 * what ends up in the document. The pages themselves run for real, while calls that would reach
 * the server, reload the app or navigate are replaced by spies. Pages, session and navigation are
 * shared by all tests of the module, so the hooks put them back between tests. Expected texts are
 * mostly text keys, since the lookups answer with the key here.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { api } from '@/api/legacy/client';
import { LegalDocuments } from '@/api/legal/documents';
import { AuthMgr } from '@/auth/session/AuthMgr';
import { App } from '@/core/app';
import { Deferred } from '@/core/deferred';
import { we } from '@/core/device';
import { FlagMgr } from '@/core/flags';
import { renderInto, safeUnmount } from '@/core/react/render';
import { getTopMostDialog } from '@/design/legacy/openDialogs';
import { AppThemeScope } from '@/design/shared/theme';
import { NavigationMgr } from '../NavigationMgr';
import { AppUpdatePage } from './download/AppUpdatePage';
import { PageContent } from './PageContent';
import { requestErrorPage } from './RequestErrorPage';
import { showWelcome } from './welcome/showWelcome';
import { onContinue } from './welcome/steps';

/**
 * Replaced once for the whole module. clearAllMocks forgets the calls but keeps the
 * implementation, so no later test navigates either.
 */
const goTo = vi.spyOn(NavigationMgr, 'goTo').mockImplementation(() => {});

beforeEach(() => {
  vi.spyOn(LegalDocuments, 'getLegalLinks').mockResolvedValue([]);
  AuthMgr.setSessionInfo(null);
});

afterEach(() => {
  vi.clearAllMocks();
  requestErrorPage.dispose();
  // The page is a single instance that keeps its widget, and show would otherwise reuse the one
  // from the test before, with its old texts.
  AppUpdatePage.dispose();
  NavigationMgr.history = [];
  NavigationMgr.page = undefined;
  we.mobile = false;
  FlagMgr.reset();
});

// The first type is not among RequestErrors and is expected under the headline for a server that
// is down. The other two have headlines of their own.
test.each([
  ['req-abort-by-user', 'error.page.headline.req-abort-server-down'],
  ['req-abort-bad-connection', 'error.page.headline.req-abort-bad-connection'],
  ['req-abort-cf-challenged', 'error.page.headline.req-abort-cf-challenged'],
])(
  'a start that failed with %s can be tried again, and is when the platform answers',
  async (type, headline) => {
    const reload = vi.spyOn(App, 'reload').mockReturnValue();
    vi.spyOn(window, 'reportError').mockReturnValue();
    // Only the first answer is a failure; the platform stays unreachable until the mock is given a
    // new one below.
    const discover = vi.spyOn(api, 'discover').mockReturnValueOnce(new Deferred().reject({ type }) as never);
    await requestErrorPage.show({ type });
    const widget = requestErrorPage.getWidget();
    expect(widget.querySelector('h1')?.textContent).toBe(headline);
    widget.querySelector('button')?.click();
    expect(reload).toHaveBeenCalledOnce();

    discover.mockReturnValue(new Deferred().resolve({}) as never);
    // The event is sent again with every attempt, because the page may not be ready for the first
    // one. The count is two since the button has already reloaded once.
    await vi.waitFor(() => {
      window.dispatchEvent(new Event('online'));
      expect(reload).toHaveBeenCalledTimes(2);
    });
  },
);

test('an update that can no longer wait takes its way out', () => {
  we.mobile = true;
  AppUpdatePage.show({ optional: true, title: 'New' });
  // Reads the widget anew at each call, so the same helper shows the buttons before and after the
  // change.
  const buttons = () =>
    [...(AppUpdatePage.widget?.querySelectorAll('button') ?? [])].map((b) => b.textContent);
  expect(buttons()).toEqual(['update.action', 'update.close']);
  // The widget from the first call stays and only loses its close button. A new one is not built,
  // which is why the action is still there.
  AppUpdatePage.show({ optional: false });
  // A call without options stands for the device's Back. It would close an optional update, but
  // without a close button it does nothing.
  AppUpdatePage._onClose();
  expect(buttons()).toEqual(['update.action']);
});

test('texts that the platform sends along bring no markup that acts', async () => {
  // An image has no text, so textContent ends after the space, while the attribute would still be
  // found if it had come through.
  const title = 'Hello <img src="x" onerror="alert(1)">';
  AppUpdatePage.show({ title, text: title, action: title });
  const contents = { en_US: { title } };
  const config = { tutorialParts: [{ contents }] };
  AuthMgr.setSessionInfo({ user: { id: 'u1', branch: { id: 'b1', slug: 'halvern', config } } });
  // The configuration does not set tutorialActive, so without forceActive no dialog would open.
  await showWelcome({ forceActive: true });
  expect(document.querySelector('.dialog.welcome h3')?.textContent).toBe('Hello ');
  expect(AppUpdatePage.widget?.querySelector('h1')?.textContent).toBe('Hello ');
  expect(document.querySelector('.dialog [onerror]')).toBeNull();
  expect(AppUpdatePage.widget?.querySelector('[onerror]')).toBeNull();
  // Takes the dialog away, so that the next test does not find it with its own selectors.
  getTopMostDialog()?.hide();
});

test('the dialog of a tutorial bears the title of the part that it shows', async () => {
  const tutorialParts = ['One', 'Two'].map((title) => ({ contents: { en_US: { title, content: title } } }));
  const branch = { id: 'b1', slug: 'halvern', config: { tutorialParts } };
  AuthMgr.setSessionInfo({ user: { id: 'u1', branch } });
  await showWelcome({ forceActive: true });
  const find = (selector: string) =>
    document.querySelector<HTMLButtonElement>(`.dialog.multi-page ${selector}`);
  // The back button is disabled only once the dialog has followed the carousel for the first time,
  // which happens after showWelcome has returned.
  await vi.waitFor(() => expect(find('.cancel-button')?.disabled).toBe(true));
  expect(find('h3')?.textContent).toBe('One');
  // On the first of two parts this button moves the carousel on instead of closing, and the slide
  // change then brings the new headline.
  find('.ok-button')?.click();
  await vi.waitFor(() => expect(find('h3')?.textContent).toBe('Two'));
  getTopMostDialog()?.hide();
});

test('a tutorial whose end cannot be saved stays open and says so', async () => {
  // Both the user and the branch need the flag. With one of them missing nothing would be saved,
  // and leave would be called without any failure.
  const isActive = { config: { tutorialActive: true } };
  AuthMgr.setSessionInfo({
    user: { id: 'u1', ...isActive, branch: { id: 'b1', slug: 'halvern', ...isActive } },
  });
  const failure = { type: 'req-abort-bad-connection' };
  vi.spyOn(api, 'updateUserConfig').mockReturnValue(new Deferred().reject(failure) as never);
  const leave = vi.fn();
  // Without a carousel in the document onContinue goes straight to saving.
  await onContinue(leave);
  await vi.waitFor(() => expect(document.querySelector('.growl.error')).not.toBeNull());
  expect(leave).not.toHaveBeenCalled();
});

test('links in a page stay inside the client where they can, and say where they come from', async () => {
  const container = document.createElement('div');
  document.body.append(container);
  await renderInto(
    container,
    <AppThemeScope>
      <PageContent scrolling={false}>
        <a href="/content/page/1">inside</a>
        <a href="/content/page/2?utm_medium=feed">inside from the feed</a>
        <a href="https://outside.example">outside</a>
        <p className="rich-text">
          <a href="/content/page/3">left to the text</a>
        </p>
      </PageContent>
    </AppThemeScope>,
  );
  expect(container.querySelector('.page-content')?.classList).not.toContain('scrolling');
  const leftToBrowser: string[] = [];
  // A click that nobody has prevented by the time it arrives here would go to the browser. It is
  // noted and then prevented, so that the test page itself does not navigate.
  container.addEventListener('click', (event) => {
    if (!event.defaultPrevented) leftToBrowser.push((event.target as HTMLElement).textContent);
    event.preventDefault();
  });
  for (const anchor of container.querySelectorAll('a')) anchor.click();
  safeUnmount(container);
  container.remove();
  // The second link keeps the medium from its own address, the first gets the default one. The
  // other two links never reach goTo.
  expect(goTo.mock.calls).toEqual([
    ['/content/page/1?utm_source=in-app&utm_medium=link', { forceOverlay: false }],
    ['/content/page/2?utm_medium=feed&utm_source=in-app', { forceOverlay: false }],
  ]);
  expect(leftToBrowser).toEqual(['outside', 'left to the text']);
});
