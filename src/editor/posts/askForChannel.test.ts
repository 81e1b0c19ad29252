/*
 * Checks that the dialog gives way when a refetch leaves a single channel: the editor opens for it
 * without a click.
 */
import { expect, test, vi } from 'vitest';
import { page } from 'vitest/browser';
import { appQueryClient } from '@/api/query/client';
import { answerWith, json } from '@/api/test-surroundings';
import { provideOnDemand } from '@/core/on-demand';
import { AnalyticsMgr } from '@/core/tracking';
import { newsKey } from '@/news/data/keys';
import { onDemand } from '@/startup/on-demand';
import { askForChannel } from './askForChannel';

const editor = { show: vi.fn() };
// Only the editor is replaced by a stub, so the call to show() can be observed.
provideOnDemand({ ...onDemand, postEditor: async () => ({ editor }) } as never);

test('when all channels but one have gone, that one is taken without a question', async () => {
  const list = (...titles: string[]) =>
    json({ data: titles.map((id) => ({ id, config: { localization: { en_US: { title: id } } } })) });
  vi.spyOn(AnalyticsMgr, 'trackActivity').mockReturnValue();
  // The first answer offers two channels and brings up the question; the second serves the refetch
  // and leaves only "Company".
  answerWith(list('Plant', 'Company'), list('Company'));
  await askForChannel('n');
  await expect.element(page.getByRole('button', { name: 'Plant' })).toBeVisible();
  await appQueryClient.refetchQueries({ queryKey: newsKey('CONTRIBUTABLE_CHANNELS', 'n') });
  await vi.waitFor(() => expect(editor.show).toHaveBeenCalledOnce());
  expect(editor.show.mock.lastCall?.[0]).toMatchObject({ channelID: 'Company' });
});
