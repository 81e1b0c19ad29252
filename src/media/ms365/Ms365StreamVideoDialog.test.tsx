/*
 * Opens the dialog with an expired token in the query cache and a fetch that answers with a fresh
 * one, then follows a film from the list to the host's callback.
 */
import { expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import { appQueryClient } from '@/api/query/client';
import { Ms365StreamVideoDialog } from './Ms365StreamVideoDialog';
import { type Ms365Video, Ms365VideoService } from './Ms365VideoService';

test('films come with a token that lives, and one is added only while the field names it', async () => {
  const connection = (accessToken: string, time: number) => ({
    credentials: { accessToken, accessTokenExpiresAt: new Date(Date.now() + time).toISOString() },
  });
  // Expired a millisecond ago. Both cache entries hold it, so the picker shows at once, yet no
  // request may use it.
  const ended = connection('ended', -1);
  appQueryClient.setQueryData(['integrations', 'ms365'], ended);
  appQueryClient.setQueryData(['integrations', 'ms365', 'getIntegration'], { token: ended.credentials });
  vi.spyOn(window, 'fetch').mockImplementation(async () => Response.json(connection('new', 60_000)));
  const plan = { id: '1', name: 'plan.mp4', url: 'https://films.example/1', size: 5 } as Ms365Video;
  const find = vi.spyOn(Ms365VideoService, 'getDefaultVideos').mockResolvedValue([plan]);
  vi.spyOn(Ms365VideoService, 'listVideos').mockResolvedValue([]);
  const add = vi.fn();
  await render(<Ms365StreamVideoDialog isOpen onCancel={() => {}} setSelectedM365Video={add} />);
  const field = page.getByRole('combobox');
  const save = page.getByRole('button', { name: 'ms365.add-stream-video.save' });
  // Clearing comes first: a name left in the field would become a search, and listVideos finds
  // nothing here.
  const choose = async () => {
    await userEvent.clear(field);
    await field.click();
    await page.getByRole('option', { name: 'plan.mp4' }).click();
  };
  await choose();
  expect(find).toHaveBeenCalledExactlyOnceWith('new');
  // Typing drops the choice, so saving hands over nothing. The dialog stays, as isOpen is fixed.
  await userEvent.type(field, 'zzz');
  await save.click();
  expect(add).not.toHaveBeenCalled();
  await choose();
  await save.click();
  expect(add).toHaveBeenCalledOnce();
});
