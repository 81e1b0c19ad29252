/*
 * Checks which flags `FlagMgr` consults before and after a session is known, and how it answers
 * for several flags at once. The instance is shared, so its sets are emptied after each test.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { FLAGS_CHANGED, FlagMgr } from './flags';

afterEach(() => {
  FlagMgr.reset();
  FlagMgr.setDeployedFlags([]);
});

test('the flags of the tenant count until a session is known, those of user and branch afterwards', () => {
  FlagMgr.setDeployedFlags(['launchpad']);
  expect([FlagMgr.has('LAUNCHPAD'), FlagMgr.has('LAUNCHPAD', true)]).toEqual([true, false]);

  const heard = vi.fn();
  const stop = FlagMgr.on(FLAGS_CHANGED, heard);
  const session = { user: { config: { flags: ['TASKS'] }, branch: { config: { flags: ['hashtags'] } } } };
  FlagMgr.parseFromSessionInfo(session);
  // The same session again changes neither set, so no second event follows.
  FlagMgr.parseFromSessionInfo(session);
  stop();
  expect(heard).toHaveBeenCalledTimes(1);
  expect((['tasks', 'HASHTAGS', 'launchpad'] as const).map((flag) => FlagMgr.has(flag))).toEqual([
    true,
    true,
    false,
  ]);

  // Ending the session brings back the deployed flags, which were kept but not consulted
  // meanwhile.
  FlagMgr.parseFromSessionInfo(null);
  expect(FlagMgr.currentFlags).toEqual(new Set(['launchpad']));
});

test('a visitor of the public area has the flags of its branch', () => {
  FlagMgr.parseFromSessionInfo({ token: { branch: { config: { flags: ['hashtags'] } } } });
  expect([FlagMgr.hasOne(['HASHTAGS', 'TASKS']), FlagMgr.hasAll(['HASHTAGS', 'TASKS'])]).toEqual([
    true,
    false,
  ]);
  // For an empty list `some` answers false and `every` true.
  expect([FlagMgr.hasOne([]), FlagMgr.hasAll([])]).toEqual([false, true]);
});
