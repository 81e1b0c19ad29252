/*
 * Checks three parts of the settings: the text of a feedback mail, the entries of the menu, and a
 * sign-out that fails. The flags and the session are shared by the whole page, so they are set
 * afresh before each test and then changed step by step within it.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { render } from 'vitest-browser-react';
import { api } from '@/api/legacy/client';
import { AuthMgr } from '@/auth/session/AuthMgr';
import { App } from '@/core/app';
import { Deferred } from '@/core/deferred';
import { FlagMgr } from '@/core/flags';
import { buildFeedbackBody, type FeedbackFacts } from './FeedbackMailLink';
import { logoutFromSettings } from './logoutFromSettings';
import { SettingsMenu } from './SettingsMenu';

beforeEach(() => {
  vi.restoreAllMocks();
  FlagMgr.reset();
  AuthMgr.setSessionInfo({ user: { id: 'u1' } });
});

const facts = { version: '2.1', locale: 'de_DE', clientLocale: 'de_DE' };

// The first sender has a slug, a user and one locale. The second has an OS version in place of a
// user agent, no user, which gives "-", and two different locales, which are joined as
// "de_DE/en_US".
test.each<[FeedbackFacts, string[]]>([
  [
    { ...facts, platform: 'web', userAgent: 'Browser 7', slug: 'halvern', user: { id: 'u1' } },
    ['App version: 2.1 (halvern)', 'Browser info: Browser 7', 'Account info: u1', 'Language: de_DE'],
  ],
  [
    { ...facts, platform: 'ios', osVersion: '19', clientLocale: 'en_US' },
    ['App version: 2.1', 'Device OS: iOS 19', '', 'Account info: -', 'Language: de_DE/en_US'],
  ],
])('the support team reads where feedback comes from', (sender, lines) => {
  expect(buildFeedbackBody(sender)).toBe(['', '', '----------', ...lines].join('\n'));
});

/**
 * Reads from the container of its own render, so a second call within one test does not pick up
 * the entries of the first menu.
 */
const readEntries = async () => {
  const { container } = await render(<SettingsMenu />);
  return [...container.querySelectorAll('.item')].map(({ textContent }) => textContent);
};

test('the menu offers what the company and the session have', async () => {
  expect(await readEntries()).toEqual([
    'settings.notifications.configuration',
    'settings.language.title',
    'settings.account.title',
    'about.legaldocument',
    'about.feedback',
    'about.appinfo',
    'settings.account.logout',
  ]);
  FlagMgr.useDeployedFlags = false;
  FlagMgr.addUserFlag('HIDE_DISABLED_LANGUAGES');
  FlagMgr.addUserFlag('DISABLE_SUPPORT_EMAIL');
  vi.spyOn(App, 'isWhitelabelApp', 'get').mockReturnValue(true);
  expect(await readEntries()).toEqual([
    'settings.notifications.configuration',
    'settings.account.title',
    'about.appinfo',
    'settings.account.logout',
  ]);
  // Without a session even the logout goes; the app info alone needs no user.
  AuthMgr.setSessionInfo(null);
  expect(await readEntries()).toEqual(['about.appinfo']);
});

test('a sign-out that fails can be tried again', async () => {
  const failure = { type: 'req-abort-by-user' };
  vi.spyOn(api, 'logout').mockReturnValue(new Deferred().reject(failure) as never);
  const item = document.createElement('button');
  item.className = 'item with-arrow';
  const event = { target: item, preventDefault: vi.fn() } as unknown as Event;
  const signOut = logoutFromSettings(event);
  // An async function runs synchronously up to its first await, so the entry is already marked as
  // loading here, before the rejection arrives.
  expect(item.className).toBe('item loading');
  await expect(signOut).rejects.toBe(failure);
  expect(item.className).toBe('item with-arrow');
  // No child element left means that the loader has been taken out again.
  expect(item.childElementCount).toBe(0);
  expect(api.logout).toHaveBeenCalledWith('settings: normal logout');
});
