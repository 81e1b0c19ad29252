/*
 * Clicks and tabs through a collapsed gallery of ten pictures, with the native viewer replaced by
 * a spy. It checks the list the viewer gets, then that the gallery opens and the focus stays in
 * place.
 */
import { expect, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import { i18n } from '@/core/i18n';
import { bridge } from '@/native/bridge';
import '@/auth/session/AuthMgr';
import { GridGallery } from './GridGallery';

test('a long gallery opens in its place, and each picture among all of them', async () => {
  i18n.set('feed.collapse-media-items.true', 'Show all');
  const openGallery = vi.spyOn(bridge, 'openGallery').mockResolvedValue();
  const data = Array.from({ length: 10 }, (_, index) => ({
    type: 'image' as const,
    filename: `/img/favicon.svg?${index}`,
    width: 300,
    height: 200,
    alt: `Picture ${index}`,
  }));
  const onCard = vi.fn();
  const page = await render(
    // biome-ignore lint/a11y: the card around a gallery
    <div onClick={onCard}>
      <GridGallery data={data} collapsible preventCollapse />
    </div>,
  );
  await page.getByRole('button', { name: 'Picture 1' }).click();
  expect(openGallery.mock.lastCall?.[0]).toHaveLength(10);
  expect(openGallery.mock.lastCall?.[1]).toBe(1);
  expect(onCard).not.toHaveBeenCalled();

  // Three pictures and this tile make up the short form. From Picture 1 the first Tab reaches
  // Picture 2 and the second this tile, at index 3, where Picture 3 stands once the gallery is
  // open.
  await expect.element(page.getByText('+ 7')).toBeVisible();
  await userEvent.keyboard('{Tab}{Tab}{Enter}');
  await expect.element(page.getByRole('button', { name: 'Picture 3' })).toHaveFocus();
  await expect.element(page.getByRole('button', { name: 'Picture 9' })).toBeVisible();
  // Ten pictures and no eleventh button: preventCollapse leaves no tile for closing it again.
  expect(page.getByRole('button').elements()).toHaveLength(10);
});
