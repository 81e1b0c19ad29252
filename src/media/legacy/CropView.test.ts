import { expect, test, vi } from 'vitest';
import { page } from 'vitest/browser';
import '@/auth/session/AuthMgr';
import { we } from '@/core/device';
import { i18n } from '@/core/i18n';
import { NavigationMgr } from '@/navigation/NavigationMgr';
import { CropView } from './CropView';

const src = `${location.origin}/api/media/halvern/image/upload/v1700000000/wind.jpg`;

test('what lies below the frame comes back in pixels of the picture', async () => {
  Object.assign(we, { mobile: true });
  i18n.set('save', 'Save');
  const onDone = vi.fn();
  const cropArea = { pos: { x: 400, y: 100 }, size: { width: 600, height: 600 } };
  const boundary = { width: 300, height: 300 };
  // The record knows the original, which is four times as large as what is shown here.
  const view = new CropView({ src, width: 6400, height: 3600, cropArea, boundary, onDone });
  // Known to the pages beneath: the keyboard comes here, and Back leads from here.
  expect(NavigationMgr.getAllOverlays()).toEqual([view]);
  const save = view.getWidget().querySelector<HTMLElement>('.save-button');
  await expect.element(page.getByRole('slider')).toBeVisible();
  await vi.waitFor(() => {
    save?.click();
    expect(onDone).toHaveBeenCalled();
  });
  const { offset, size } = onDone.mock.lastCall?.[0] ?? {};
  expect([offset.x, offset.y, size.width, size.height].map(Math.round)).toEqual([400, 100, 600, 600]);
});
