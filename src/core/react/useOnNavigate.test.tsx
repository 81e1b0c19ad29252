/*
 * Checks that `useCloseOnNavigate` goes by a change of page or data, not by the navigation event
 * alone.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { renderHook } from 'vitest-browser-react';
import { NavigationMgr } from '@/navigation/NavigationMgr';
import type { NavigablePage } from '@/navigation/types';
import { useCloseOnNavigate } from './useOnNavigate';

afterEach(() => {
  vi.restoreAllMocks();
  NavigationMgr._currentData = undefined;
});

test('what opens on a page that is still arriving stays until people go on', async () => {
  const page: NavigablePage = { id: 'post' };
  vi.spyOn(NavigationMgr, 'getPage').mockReturnValue(page);
  // Compared by identity: the later `{}` has the same content, yet counts as other data and
  // closes.
  NavigationMgr._currentData = {};
  const close = vi.fn();
  await renderHook(() => useCloseOnNavigate(close));
  const arrive = () => NavigationMgr.emit('onNavigate', { page, targetURL: '' });
  arrive();
  expect(close).not.toHaveBeenCalled();
  // The same page may show another post.
  NavigationMgr._currentData = {};
  arrive();
  expect(close).toHaveBeenCalledOnce();
});
