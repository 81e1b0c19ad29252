/*
 * Checks the decision to lock with the native app and all flags switched on, so that only the
 * passcode and the excluded accessors make a difference.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { App } from '@/core/app';
import { FlagMgr } from '@/core/flags';
import { bridge } from '@/native/bridge';
import { shouldLockApp } from './lock';
import { AuthMgr } from './session/AuthMgr';

afterEach(() => void vi.restoreAllMocks());

// The person is `u1` in group `g1`. `u2` and `g2` match neither, so the lock stays; `u1` or `g1`
// alone is enough to lift it.
test.each<[string, boolean, hasPasscode: boolean, excluded: string[]]>([
  ['a device without a passcode', true, false, ['u2', 'g2']],
  ['one with a passcode', false, true, []],
  ['somebody whose data may stand there', false, false, ['u1']],
  ['somebody of such a group', false, false, ['g1']],
])('the native app is locked for %s: %s', async (_case, expected, hasPasscode, applockExcludedAccessors) => {
  vi.spyOn(App, 'isNative', 'get').mockReturnValue(true);
  vi.spyOn(FlagMgr, 'has').mockReturnValue(true);
  vi.spyOn(bridge, 'deviceHasPasscode').mockResolvedValue(hasPasscode);
  const branch = { id: 'b1', slug: 'halvern', config: { applockExcludedAccessors } };
  AuthMgr.setSessionInfo({ user: { id: 'u1', groupIDs: ['g1'], branch } });
  expect(await shouldLockApp()).toBe(expected);
});
