/*
 * Runs the portfolio and link forms in a browser with uploads that the tests finish by hand. That
 * makes it possible to move, remove, submit or close while a picture is still on its way, and to
 * see what becomes of it. The file request and the upload are replaced, whereas the forms, the
 * sortable list and the icon menu are the real ones.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { cleanup, render } from 'vitest-browser-react';
import { FlagMgr } from '@/core/flags';
import { ModalContainer } from '@/design/shared/controls/ModalContainer';
import { mediaLibraryApi } from '@/media/MediaLibraryApi';
import type { MediaUploadResult } from '@/media/values';
import { WebFileHandle } from '@/native/files';
import { getRuntimeAdapter } from '@/native/runtime';
import { NavigationMgr } from '@/navigation/NavigationMgr';
import { PortfolioWidgetConfig } from './PortfolioWidgetConfig';
import { LinkListWidgetConfig } from './QuickLinksWidgetConfig';

const CHOICE = { isAdmin: false, loadGroups: async () => ({ options: [], hasMore: false }) };
/**
 * Higher than 16:9 at 160 by 180, so the automatic cut has to leave out some of the height.
 */
const PICTURE = "data:image/svg+xml,%3Csvg xmlns='http://www.w3.org/2000/svg' width='160' height='180'/%3E";
const upload = vi.spyOn(mediaLibraryApi, 'uploadAndRegister');
const ok = page.getByRole('button', { name: 'ok-button' });

/** A picture whose upload ends when the test says so. */
function choosePicture() {
  // The file is handed over at once, and only the upload stays open. Results given with
  // mockReturnValueOnce queue up, so two calls in a row serve two uploads in that order.
  const pending = Promise.withResolvers<MediaUploadResult>();
  upload.mockReturnValueOnce(pending.promise);
  vi.spyOn(getRuntimeAdapter(), 'requestFile').mockImplementation((_, take) =>
    take(new WebFileHandle(new File(['a'], 'a.png', { type: 'image/png' }), 'a.png')),
  );
  const resourceInfo = { url: PICTURE, bytes: 1, type: 'image' };
  return { ...pending, arrive: () => pending.resolve({ id: 'm', created: '2027-01-01', resourceInfo }) };
}

async function add(position: number) {
  await page.getByRole('button', { name: 'menu-button' }).nth(position).click();
  await page.getByRole('menuitem').first().click();
}

// Clears the recorded calls but leaves replaced implementations in place, so a test that needs
// another file request has to set it again.
afterEach(async () => {
  await cleanup();
  vi.clearAllMocks();
});

test('a picture that arrives late finds its panel, and the form waits for it', async () => {
  const onSubmit = vi.fn();
  const panels = ['c', 'a', 'b'].map((id) => ({ id, title: id }));
  const form = (
    <PortfolioWidgetConfig {...CHOICE} initialValues={{ panels }} onSubmit={onSubmit} onCancel={() => {}} />
  );
  await render(form);
  const [first, second] = [choosePicture(), choosePicture()];
  await add(1);
  // The same position now means panel b: the menu button of a is gone while its picture uploads.
  await add(1);
  page.getByRole('button', { name: 'list.move' }).nth(1).element().focus();
  await userEvent.keyboard('[Space]');
  // Keys count once the rows are measured.
  await vi.waitFor(async () => {
    await userEvent.keyboard('{ArrowDown}');
    expect(document.querySelector('[style*="translateY(-"]')).not.toBeNull();
  });
  await userEvent.keyboard('[Space]');
  const titles = () => [...document.querySelectorAll('input')].map(({ value }) => value).join('');
  // The address inputs are empty, so the joined values spell the order of the titles. Panel a has
  // moved below b.
  await vi.waitFor(() => expect(titles()).toContain('cba'));
  // The second one has no place any more.
  const remove = page.getByRole('button', { name: 'list.remove' }).nth(1);
  await remove.click();
  // The locator is resolved again, so this is the button of a, which has moved up into the place
  // of b.
  await expect.element(remove).toHaveFocus();
  // Both uploads are still open, so the click must not hand anything over yet.
  await ok.click();
  expect(onSubmit).not.toHaveBeenCalled();
  first.arrive();
  second.arrive();
  await vi.waitFor(() => expect(onSubmit).toHaveBeenCalled());
  // Arrays have to match in length, so b must be gone. The picture for a was started at index 1,
  // before the moves, and the cut begins at (180 - 90) / 2 = 45.
  expect(onSubmit.mock.lastCall?.[0].panels).toMatchObject([
    { id: 'c' },
    { id: 'a', imageUrl: PICTURE, cropInfo: { x: 0, y: 45, width: 160, height: 90 } },
  ]);
});

test('a form whose picture is lost stays, and one that was closed meanwhile hands nothing over', async () => {
  const onSubmit = vi.fn();
  const panels = [{ id: 'a', title: 'a' }];
  const form = (
    <PortfolioWidgetConfig {...CHOICE} initialValues={{ panels }} onSubmit={onSubmit} onCancel={() => {}} />
  );
  await render(<ModalContainer render={() => form} />);
  const lost = choosePicture();
  await add(0);
  await ok.click();
  lost.reject(new Error('lost'));
  await expect.element(page.getByRole('alert')).toBeVisible();
  // The failed upload ends the waiting without submitting, and the form can be used again.
  await expect.element(ok).toBeEnabled();

  const late = choosePicture();
  await add(0);
  await ok.click();
  // Agrees at once to discard the changes, so that Escape closes the form while its submission is
  // still waiting.
  vi.spyOn(NavigationMgr, 'confirmChangeDiscard').mockImplementation(async (close) =>
    (close as () => void)(),
  );
  await userEvent.keyboard('{Escape}');
  late.arrive();
  await expect.element(page.getByRole('dialog', { includeHidden: true })).not.toBeInTheDocument();
  expect(onSubmit).not.toHaveBeenCalled();
});

test('the menu of icons can be closed whatever became of a picture', async () => {
  vi.spyOn(FlagMgr, 'has').mockReturnValue(true);
  const onSubmit = vi.fn();
  const links = [{ id: 'a', title: 'a', link: 'a' }];
  await render(
    <LinkListWidgetConfig {...CHOICE} initialValues={{ links }} onSubmit={onSubmit} onCancel={() => {}} />,
  );
  const control = page.getByRole('button', { name: 'icon-picker.label' });
  const menu = page.getByRole('tablist');
  const openTab = async () => {
    await control.click();
    await page.getByRole('tab', { name: 'tabstyle.custom' }).click();
  };
  await openTab();
  // A request that never calls back, as when no file is chosen. It must not keep the menu open.
  vi.spyOn(getRuntimeAdapter(), 'requestFile').mockImplementation(() => {});
  await add(0);
  await userEvent.keyboard('{Escape}');
  await expect.element(menu).not.toBeInTheDocument();

  await openTab();
  const failing = choosePicture();
  await add(0);
  await userEvent.keyboard('{Escape}');
  // Escape has no effect while the upload runs. Once it has failed, the same key closes the menu.
  await expect.element(menu).toBeVisible();
  failing.reject(new Error('lost'));
  await expect.element(page.getByRole('alert')).toBeVisible();
  await userEvent.keyboard('{Escape}');
  await expect.element(menu).not.toBeInTheDocument();

  await openTab();
  const good = choosePicture();
  await add(0);
  good.arrive();
  // A picture that arrives closes the menu without a key, and its address becomes the icon of the
  // link.
  await expect.element(menu).not.toBeInTheDocument();
  await ok.click();
  await vi.waitFor(() => expect(onSubmit.mock.lastCall?.[0].links[0].icon).toBe(PICTURE));
});
