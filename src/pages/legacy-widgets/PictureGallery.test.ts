/*
 * Puts real galleries into the document to check two things. The text for an empty gallery has to
 * appear as characters, and a finger may move the page only where there is nothing to slide
 * through, that is, over a single picture.
 */
import { expect, test, vi } from 'vitest';
import { followDrags } from '@/navigation/drawer';
import { PictureGallery } from './PictureGallery';

test('what stands in place of pictures is text, also when it looks like markup', async () => {
  const gallery = new PictureGallery({ blankslate: '&lt;img src="x" onerror="alert(1)"&gt;' });
  const widget = gallery.getWidget();
  document.body.append(widget);
  const slate = () => widget.querySelector('.blank-slate')?.textContent;
  // The gallery fills itself in an animation frame after getWidget, so the text is not there at
  // once.
  await vi.waitFor(() => expect(slate()).toBe('<img src="x" onerror="alert(1)">'));
  gallery.dispose();
  widget.remove();
});

test.each([
  [1, true],
  [2, false],
])('a finger that moves over %i pictures may push the page away: %s', async (count, isPushed) => {
  const pictures = Array.from({ length: count }, () => ({ url: '/a.jpg', width: 16, height: 9 }));
  const page = document.createElement('div');
  page.append(new PictureGallery({ data: JSON.stringify(pictures) }).getWidget());
  document.body.append(page);
  const begins = vi.fn(() => true);
  followDrags(page, { begins, moves() {}, ends() {} });
  // Before Swiper has started, the gallery could not yet claim the movement for itself.
  await vi.waitFor(() => expect(page.querySelector('.swiper-initialized')).not.toBeNull());
  const finger = { isPrimary: true, pointerType: 'touch', bubbles: true };
  // The press has to bubble from the figure to reach the page. The move goes to the window and
  // ends 50 pixels to the right of the press.
  page.querySelector('figure')?.dispatchEvent(new PointerEvent('pointerdown', finger));
  window.dispatchEvent(new PointerEvent('pointermove', { ...finger, clientX: 50 }));
  expect(begins.mock.calls.length > 0).toBe(isPushed);
});
