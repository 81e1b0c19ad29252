/*
 * Drives the administration link and the sign-in hint by clicks, with stubs in place of the
 * modules that load on demand. The stubbed dialog records its constructor arguments, so a test can
 * read the options and press the positive button itself. Both flows load their module
 * asynchronously after the click, which is why the expectations wait.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { we } from '../device';
import { i18n } from '../i18n';
import { provideOnDemand } from '../on-demand';
import { renderInto } from '../react/render';
import { DomUtil } from '../util/dom';
import { getPublicLoginHint } from './login-hint';
import { getPluginAdminLink } from './plugin-admin';

/**
 * Filled by the stub's constructor and not emptied between tests, so the expected lengths count on
 * from one click to the next.
 */
const dialogs: Dialog[] = [];
class Dialog {
  /**
   * The button gets a parent because `after`, which places the link to the full editor, does
   * nothing on an element without one.
   */
  okButton = DomUtil.createEl('button', null, null, null, document.createElement('div'));
  hide = vi.fn();
  constructor(
    public options: Record<string, unknown>,
    public positive: () => void,
  ) {
    dialogs.push(this);
  }
}
const SigninPage = { canSubmitWithoutShow: vi.fn(), submitWithoutShow: vi.fn(), show: vi.fn() };

beforeEach(() => {
  // The keys have to match the names given to `load`, such as `dialog` and `signinPage`.
  provideOnDemand({
    dialog: async () => ({ Dialog }),
    signinPage: async () => ({ SigninPage }),
    tolvaneLinkHelper: async () => ({ TolvaneLinkHelper: { appendOpenInPanelBtn: vi.fn() } }),
  } as never);
  we.authMgr = { getBranch: () => ({ colors: { backgroundColor: '#0066cc' } }) };
});

afterEach(() => {
  we.mobile = false;
  document.body.replaceChildren();
});

test('editors open the administration of a plugin in a dialog', async () => {
  // A height of 1000 less the margin of 300 gives the frame the 700 expected below, above the
  // minimum of 500.
  vi.spyOn(window, 'innerHeight', 'get').mockReturnValue(1000);
  const callback = vi.fn();
  const button = getPluginAdminLink({
    link: '/admin/x',
    buttonText: 'Edit',
    text: 'News',
    fullEditorLink: '/admin/full',
    callback,
  });
  // The text starts with "a" because the icon is a letter in a span before the label.
  expect([button?.getAttribute('aria-label'), button?.textContent, button?.position]).toEqual([
    'Edit',
    'aEdit',
    'right',
  ]);
  button?.click();
  await vi.waitFor(() => expect(dialogs).toHaveLength(1));
  const { options, hide, positive, okButton } = dialogs[0] as Dialog;
  expect(options).toMatchObject({ headline: 'News', cssClass: 'wide edit-plugin', onHide: callback });
  expect((options.content as HTMLIFrameElement).height).toBe('700');
  // The keyboard focus turns back to the top behind the dialog's own last element.
  await vi.waitFor(() => expect(okButton.nextElementSibling?.getAttribute('href')).toBe('/admin/full'));
  // The positive callback closes over the dialog it belongs to, so calling it by hand must reach
  // that instance's `hide`.
  positive();
  expect(hide).toHaveBeenCalledOnce();

  // The rendered component shares its click handler with the anchor, hence a second dialog from
  // the same options.
  await renderInto(document.body, button?.component);
  document.querySelector<HTMLElement>('.header-button-plugin-admin-link')?.click();
  await vi.waitFor(() => expect(dialogs).toHaveLength(2));
});

test('phones have no administration', () => {
  expect(getPluginAdminLink({})).toBeUndefined();
  we.mobile = true;
  expect(getPluginAdminLink({ link: '/admin/x' })).toBeUndefined();
});

test('visitors are led to the sign-in, and back to the button', async () => {
  i18n.set('feed.public.login', 'Sign in to {0}');
  i18n.set('app.title', 'Acme');
  const hint = getPublicLoginHint();
  expect(hint.querySelector('.description + button.positive')).not.toBeNull();
  expect(hint.textContent).toContain('Sign in to Acme');
  document.body.append(hint);
  const button = hint.querySelector('button');
  // `canSubmitWithoutShow` still returns undefined here, which counts as no, so this click shows
  // the page; the later one, after the mock returns true, submits directly.
  button?.click();
  await vi.waitFor(() => expect(SigninPage.show).toHaveBeenCalledOnce());
  SigninPage.show.mock.lastCall?.[0].onCloseCallback();
  expect(document.activeElement).toBe(button);
  SigninPage.canSubmitWithoutShow.mockReturnValue(true);
  button?.click();
  await vi.waitFor(() => expect(SigninPage.submitWithoutShow).toHaveBeenCalledOnce());
});
