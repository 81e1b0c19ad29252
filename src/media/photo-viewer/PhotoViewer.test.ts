/*
 * Runs the real viewer in a document and checks its life from opening to closing: a single
 * instance, the caption, the focus and the buttons. The open viewer is shared through the page, so
 * a test must not begin before the previous one's viewer has gone.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { openPhotoViewer } from '@/core/ui/state';
import { NavigationMgr } from '@/navigation/NavigationMgr';
import { PhotoViewer } from './PhotoViewer';

/**
 * Replaced for all tests, so that opening and closing leave the real history alone.
 */
const followLayers = vi.spyOn(NavigationMgr, 'followLayers').mockReturnValue();
const items = ['a', 'b'].map((name) => ({
  src: `#${name}`,
  w: 20,
  h: 10,
  title: ` ${name} <script>1</script>`,
}));
const caption = () => document.querySelector('.pswp__caption')?.innerHTML;

/** Also right after the opening. */
const close = () => {
  openPhotoViewer()?.close();
  return vi.waitFor(() => expect(openPhotoViewer()).toBeUndefined());
};

// Does no harm where a test has closed its viewer already: the call is skipped and the wait ends
// at once.
afterEach(close);

test('one viewer at a time, with an entry of its own in the history', async () => {
  const onClose = vi.fn();
  new PhotoViewer([]);
  expect(openPhotoViewer()).toBeUndefined();

  new PhotoViewer(items, { index: 1, onClose });
  const first = openPhotoViewer();
  expect(caption()).toBe('<span>b</span>');
  expect(followLayers).toHaveBeenCalledOnce();

  new PhotoViewer(items);
  expect(openPhotoViewer()).toBe(first);
  await close();
  expect(onClose).toHaveBeenCalledOnce();
});

test('the focus comes back to where it was', async () => {
  const button = document.createElement('button');
  document.body.append(button);
  button.focus();
  new PhotoViewer(items);
  expect(document.querySelector('.pswp')?.contains(document.activeElement)).toBe(true);
  await close();
  expect(document.activeElement).toBe(button);
  button.remove();
});

test('who presses another button on the way out does not stay in the viewer', async () => {
  // Larger than the window, so that the viewer allows zooming and the zoom button has an effect to
  // test.
  new PhotoViewer([{ ...items[0]!, w: 4000, h: 2000 }]);
  const press = (name: string) => document.querySelector<HTMLElement>(`.pswp__button--${name}`)?.click();
  await vi.waitFor(() => expect(document.querySelector('.pswp--zoom-allowed')).not.toBeNull());
  press('close');
  press('zoom');
  await vi.waitFor(() => expect(openPhotoViewer()).toBeUndefined());
});
