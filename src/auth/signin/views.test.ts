/*
 * Checks which sign-in views are drawn, how a recovery leads back, how exceptions become forms and
 * what is kept for the fields. The functions under test share module-level state: the drawn views,
 * the kept values, the device storage and the session. The last three are set anew before each
 * test; the drawn views are not, so a test that reads them has to draw first.
 */
import { beforeEach, expect, test } from 'vitest';
import { AppStorage } from '@/core/storage';
import { AuthMgr } from '../session/AuthMgr';
import { restoreCredentials, storeCredentials } from './credentials';
import { createExceptionView } from './exceptionView';
import { focusFirstField } from './SigninContent';
import { viewLabel } from './texts';
import { takeUrlAction } from './urlActions';
import { drawnViews, drawViews, getRecoveryView, getShownLink, keptValues, type SigninView } from './views';

const link = { href: '/' };
const recovery = { id: 'email', links: { create: link } };
/**
 * Only the first view can be drawn: `access` is on the list of ids that are never shown,
 * `passkeys` must pass two further checks, and `broken` has no links.
 */
const views: SigninView[] = [
  { id: 'signin', display: 'embedded', links: { old: link, create: link }, recovery },
  { id: 'access', links: { create: link } },
  { id: 'passkeys', enabled: true, links: { create: link } },
  { id: 'broken' },
];

beforeEach(() => {
  keptValues.clear();
  AppStorage.clear();
  AuthMgr.setSessionInfo({ app: { onboarding: { views } } });
});

test('only views that can be used are drawn, each with its last action', () => {
  drawViews(views);
  expect(drawnViews.get().views.map(({ id }) => id)).toEqual(['signin']);
  expect(getShownLink(views[0]!)?.action).toBe('create');
});

test('a recovery leads back to where it was opened', () => {
  expect(getRecoveryView(views[0])).toMatchObject({ id: 'recovery_email', previousViews: views });
  // Opened from a button, the way back has two steps: first the opener alone, then the full list.
  // The `previousViews` passed in here is dropped and set again from the session's views.
  const opened = getRecoveryView({ ...views[0]!, display: 'button', previousViews: views });
  expect(opened?.previousViews).toMatchObject([{ id: 'signin', previousViews: views }]);
});

// Each row holds the parameters as they are asked for, then the fields as the form must order
// them.
test.each([
  [
    ['secret', 'firstName'],
    ['firstName', 'secret'],
  ],
  [
    ['department', 'secret', 'site', 'emails/primary'],
    ['emails/primary', 'site', 'department', 'secret'],
  ],
  [
    ['site', 'lastName'],
    ['lastName', 'site'],
  ],
])('an exception that asks for %s becomes a form', (parameters, expected) => {
  // The object keeps the order of the names, so the form really receives them unsorted.
  const asked = Object.fromEntries(parameters.map((name) => [name, {}]));
  const view = createExceptionView({
    type: 'InputRequiredException',
    links: { update: { ...link, parameters: asked } },
  });
  expect(view.links?.update?.form?.map(({ id }) => id)).toEqual(expected);
});

test('a link that signs in fills the fields, but only when it is complete', () => {
  expect(takeUrlAction({ action: 'signin', identifier: 'lena' })?.id).toBe('signin');
  // Without a password the view is still returned, but nothing is kept for its fields.
  expect(keptValues.size).toBe(0);
  takeUrlAction({ action: 'signin', identifier: 'lena', password: 'secret' });
  expect(keptValues.get('signin')).toMatchObject({ identifier: 'lena', secret: 'secret' });
  expect(takeUrlAction({ action: 'recovery' })?.id).toBe('recovery_email');
  expect(takeUrlAction({ action: 'verify-email' })).toBeUndefined();
  // Plain objects inherit a `constructor` property, so a lookup by action name must not mistake it
  // for an action.
  expect(takeUrlAction({ action: 'constructor' })).toBeUndefined();
});

test('the device remembers who signed in, never the password', () => {
  storeCredentials({ view: 'signin', identifier: 'lena', secret: 'heat-pumps' });
  storeCredentials({ view: 'InputRequiredException', 'emails/primary': 'lena@halvern.example' });
  storeCredentials({ view: 'recovery_email', identifier: 'tom' });
  restoreCredentials();
  // An extra field would fail this comparison, so the password is proven absent. The e-mail
  // address joins the same entry, and `tom` from the recovery does not replace `lena`.
  expect(keptValues.get('signin')).toEqual({ identifier: 'lena', 'emails/primary': 'lena@halvern.example' });
});

test.each([
  ['Halvern ID', 'new-signin.sso.label.using-name'],
  [undefined, 'new-signin.sso.label'],
])('the button of a provider with the name %s', (displayName, text) => {
  expect(viewLabel({ id: 'sso', type: 'sso', configKey: 'saml', displayName })).toBe(text);
});

test('the focus goes to the first field that can be filled, unless somebody was quicker', () => {
  // The hidden and the disabled input stand before `code`, so taking simply the first input would
  // fail.
  document.body.innerHTML = `<form><div hidden><input></div><input disabled><input id="code"><input id="next"></form>`;
  focusFirstField(document.body);
  expect(document.activeElement?.id).toBe('code');
  document.getElementById('next')?.focus();
  focusFirstField(document.body);
  expect(document.activeElement?.id).toBe('next');
});
