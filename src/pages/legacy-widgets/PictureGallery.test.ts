import { expect, test, vi } from 'vitest';
import { PictureGallery } from './PictureGallery';

test('what stands in place of pictures is text, also when it looks like markup', async () => {
  const gallery = new PictureGallery({ blankslate: '&lt;img src="x" onerror="alert(1)"&gt;' });
  const widget = gallery.getWidget();
  document.body.append(widget);
  const slate = () => widget.querySelector('.blank-slate')?.textContent;
  await vi.waitFor(() => expect(slate()).toBe('<img src="x" onerror="alert(1)">'));
  gallery.dispose();
  widget.remove();
});
