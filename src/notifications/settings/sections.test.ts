/*
 * Checks which sections findSections offers for given settings, plugins, flags and email address.
 * Each row feeds the spies, and the result is flattened to strings such as 'posts push+ email-',
 * so that order, channels and state are compared at once.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { AuthMgr } from '@/auth/session/AuthMgr';
import { FlagMgr } from '@/core/flags';
import { findSections } from './sections';

const on = { enabled: true };
/**
 * No rule knows 'unheard', so it must not turn up in a result. 'message' is absent, so the chat
 * plugin alone brings no chat section.
 */
const types = {
  'broadcast.message': { channels: { sms: on, email: { enabled: false } } },
  comment: { channels: { push: on } },
  mentioned: { channels: { push: on } },
  post: { channels: { push: on } },
  unheard: { channels: { push: on } },
};
/**
 * Hangs on no plugin or flag, so it is expected wherever there are types.
 */
const BROADCAST = 'broadcast sms+ email-';

afterEach(() => vi.restoreAllMocks());

test.each([
  ['nothing installed', { types }, [], [], false, [BROADCAST]],
  ['news without an address', { types }, ['news'], [], false, ['posts push+', 'comments push+', BROADCAST]],
  [
    'everything',
    { types },
    ['news', 'chat'],
    ['MENTIONS_POC', 'NO_COMMENT_NOTIFICATIONS'],
    true,
    ['posts push+ email-', 'mentions push+', BROADCAST],
  ],
  ['no settings', { types: null }, ['news'], [], true, []],
])('%s', (_name, settings, plugins: string[], flags: string[], hasEmail, expected) => {
  vi.spyOn(AuthMgr, 'hasPlugin').mockImplementation((id) => plugins.includes(id) && { id });
  vi.spyOn(AuthMgr, 'hasEmailAddress').mockReturnValue(hasEmail);
  vi.spyOn(FlagMgr, 'has').mockImplementation((flag) => flags.includes(flag));
  const sections = findSections(settings).map(({ id, switches }) =>
    [id, ...switches.map(({ channel, enabled }) => channel + (enabled ? '+' : '-'))].join(' '),
  );
  expect(sections).toEqual(expected);
});
