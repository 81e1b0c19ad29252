/*
 * Takes the hook through two films in turn, each of which fails at its first create call, and
 * retries each through the function in its critical status. The first retry publishes with another
 * create call; the second finds the post already in the channel and creates none. The second half
 * builds on the hook and the spies set up in the first.
 */
import { expect, test, vi } from 'vitest';
import { renderHook } from 'vitest-browser-react';
import { AppApiClient } from '@/api/typed/client';
import { AuthMgr } from '@/auth/session/AuthMgr';
import { i18n } from '@/core/i18n';
import { AnalyticsMgr } from '@/core/tracking';
import { WebFileHandle } from '@/native/files';
import { mediaLibraryApi } from '../MediaLibraryApi';
import { usePublishShort } from './usePublishShort';

test('a film that could not be published waits for another try, and comes in the language of its maker', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  vi.spyOn(AnalyticsMgr, 'trackSimpleEvent').mockReturnValue();
  vi.spyOn(i18n, 'getClientLanguage').mockReturnValue(i18n.getLanguage('de_DE'));
  const resourceInfo = { url: 'a.mp4', bytes: 5, type: 'video' };
  const result = { id: 'm', created: '', resourceInfo, transformations: { t_mp4: { resourceInfo } } };
  vi.spyOn(mediaLibraryApi, 'uploadAndRegister').mockResolvedValue(result);
  const create = vi.spyOn(AppApiClient.channels.posts, 'create').mockRejectedValueOnce(new Error('gone'));
  // Answers the calls that follow the one rejection queued above.
  create.mockResolvedValue({ id: 'p' });
  const refresh = vi.fn();
  const { result: hook, act } = await renderHook(() => usePublishShort(refresh));
  const film = new WebFileHandle(new Blob(['x'], { type: 'video/mp4' }), 'a.mp4');
  const data = { channelId: 'c', title: 'Wind', likingEnabled: true, notificationChannels: [] };
  await act(() => hook.current.publish(film, data));
  expect(hook.current).toMatchObject({ isUploading: false, status: { variant: 'critical' } });
  expect(refresh).not.toHaveBeenCalled();

  const { status } = hook.current;
  // Only the critical variant has a retry, so the check narrows the union. The retry returns
  // before its work is done, hence the wait below.
  await act(() => status?.variant === 'critical' && status.retry?.());
  await vi.waitFor(() => expect(hook.current.status).toEqual({ variant: 'success', postId: 'p' }));
  // Without a client language the locale would be en_US; the mocked one puts the title under
  // de_DE.
  expect(create.mock.lastCall).toMatchObject(['c', { contents: { de_DE: { title: 'Wind' } } }]);
  expect(refresh).toHaveBeenCalledOnce();

  // One that has arrived although its answer was lost appears once.
  create.mockClear().mockRejectedValueOnce(new Error('gone'));
  await act(() => hook.current.publish(film, data));
  const contents = { de_DE: { title: 'Wind' } };
  // The id differs from the 'p' that a create call would give, so the final status shows which way
  // was taken.
  const stored = { id: 'q', authorID: 'me', published: new Date().toISOString(), contents };
  vi.spyOn(AuthMgr, 'getUserId').mockReturnValue('me');
  vi.spyOn(AppApiClient.client.channel.posts, 'list').mockResolvedValue({ data: [stored] });
  const { status: failure } = hook.current;
  await act(() => failure?.variant === 'critical' && failure.retry?.());
  await vi.waitFor(() => expect(hook.current.status).toEqual({ variant: 'success', postId: 'q' }));
  // The one call is the rejected first try of the second film: those for the first film were
  // cleared, and the retry took the post it found.
  expect(create).toHaveBeenCalledOnce();
});
