import { ImagePreviewGallery } from '@/news/media/ImagePreviewGallery';
import type { ChatContract } from './contract';

/** Shows a picture of a message in the viewer of the device. */
export const openImage = (image: Parameters<ChatContract['onOpenImage']>[0]): ImagePreviewGallery => {
  const gallery = new ImagePreviewGallery([{ ...image, title: '', alt: '' }]);
  void gallery.show(image.src);
  return gallery;
};
