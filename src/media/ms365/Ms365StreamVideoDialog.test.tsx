import { expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import { appQueryClient } from '@/api/query/client';
import { Ms365StreamVideoDialog } from './Ms365StreamVideoDialog';
import { type Ms365Video, Ms365VideoService } from './Ms365VideoService';

test('a film is added only while the field names it', async () => {
  appQueryClient.setQueryData(['integrations', 'ms365', 'getIntegration'], { token: { accessToken: 't' } });
  const plan = { id: '1', name: 'plan.mp4', url: 'https://films.example/1', size: 5 } as Ms365Video;
  vi.spyOn(Ms365VideoService, 'getDefaultVideos').mockResolvedValue([plan]);
  vi.spyOn(Ms365VideoService, 'listVideos').mockResolvedValue([]);
  const add = vi.fn();
  await render(<Ms365StreamVideoDialog isOpen onCancel={() => {}} setSelectedM365Video={add} />);
  const field = page.getByRole('combobox');
  const save = page.getByRole('button', { name: 'ms365.add-stream-video.save' });
  const choose = async () => {
    await userEvent.clear(field);
    await field.click();
    await page.getByRole('option', { name: 'plan.mp4' }).click();
  };
  await choose();
  await userEvent.type(field, 'zzz');
  await save.click();
  expect(add).not.toHaveBeenCalled();
  await choose();
  await save.click();
  expect(add).toHaveBeenCalledOnce();
});
