/*
 * Runs one film through a failed publish and a retry, with upload, post creation and the list of
 * posts mocked. The two cases differ in what the list returns at the retry: nothing, so that the
 * post is created a second time, or a post with the same author and title, which is taken as the
 * arrived one. In both, the upload from the first try is reused.
 */
import { expect, test, vi } from 'vitest';
import { AppApiClient } from '@/api/typed/client';
import { AuthMgr } from '@/auth/session/AuthMgr';
import { i18n } from '@/core/i18n';
import { AnalyticsMgr } from '@/core/tracking';
import { WebFileHandle } from '@/native/files';
import { mediaLibraryApi } from '../MediaLibraryApi';
import { publishing, publishShort, retryFailedShorts } from './publishShort';

test.each([
  ['was lost on the way', [], 2],
  // It appears once.
  ['has arrived although its answer was lost', [{ id: 'q', authorID: 'me', title: 'Wind' }], 1],
])('a film that %s waits for another try, without another upload', async (_, there, sent) => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  vi.spyOn(AnalyticsMgr, 'trackSimpleEvent').mockReturnValue();
  vi.spyOn(AuthMgr, 'getUserId').mockReturnValue('me');
  vi.spyOn(i18n, 'getClientLanguage').mockReturnValue(i18n.getLanguage('de_DE'));
  const resourceInfo = { url: 'a.mp4', bytes: 5, type: 'video' };
  const result = { id: 'm', created: '', resourceInfo, transformations: { t_mp4: { resourceInfo } } };
  // Calls counted in an earlier case are dropped, since the exact counts below are per case.
  const upload = vi.spyOn(mediaLibraryApi, 'uploadAndRegister').mockClear().mockResolvedValue(result);
  const create = vi.spyOn(AppApiClient.channels.posts, 'create').mockClear();
  // The first create call fails and later ones answer. If the post has arrived, the retry never
  // gets here, hence one call in all.
  create.mockRejectedValueOnce(new Error('gone')).mockResolvedValue({ id: 'p' });
  const film = new WebFileHandle(new Blob(['x'], { type: 'video/mp4' }), 'a.mp4');
  const data = { channelId: 'c', title: 'Wind', likingEnabled: true, notificationChannels: [] };
  await publishShort(film, data);
  expect(publishing.get()).toMatchObject({ running: 0, status: { variant: 'critical' } });

  const published = new Date().toISOString();
  // The title moves under the locale that the mocked client language gives, the same one under
  // which the film was sent.
  const stored = there.map(({ title, ...post }) => ({ ...post, published, contents: { de_DE: { title } } }));
  vi.spyOn(AppApiClient.shorts, 'list').mockResolvedValue({ data: stored });
  // Returns before the new try is done, hence the wait below.
  retryFailedShorts();
  // Whoever looks at another page hears of it in a notice.
  await vi.waitFor(() => expect(publishing.get()).toMatchObject({ running: 0, status: undefined }));
  expect(upload).toHaveBeenCalledOnce();
  expect(create).toHaveBeenCalledTimes(sent);
  expect(create.mock.lastCall).toMatchObject(['c', { contents: { de_DE: { title: 'Wind' } } }]);
});
