import type { Editor } from 'hugerte';
import type { Size } from '@/core/images';
import type { PluginServices } from '../../pluginServices';
import { addToolbarButton } from '../toolbarButton';
import { readCrop } from './crop';

/** Single pictures of a text. */
export function startPictures(editor: Editor): PluginServices['image'] {
  addToolbarButton(editor, {
    name: 'image',
    icon: 'image',
    tooltip: 'editor.field.rich-text.plugin.image.add',
    activeIn: 'img',
    press: () => editor.dispatch('image-upload'),
  });
  return {
    cropImage(element, onDialogClose, part) {
      const isItem = element.matches('.media-box-thumb-figure-container');
      const image = isItem ? element.querySelector('img') : (element as HTMLImageElement);
      const crop = image?.localName === 'img' ? readCrop(image.src, sizeOfSource(image)) : undefined;
      if (!image || !crop) return;
      return import('./pictureDialog').then(({ openPictureDialog }) =>
        openPictureDialog(editor, image, crop, onDialogClose, part),
      );
    },
  };
}

/** More than any picture has. */
const MANY = 100;

/** Older pictures do not say it; what shows of them may be a small rendition. All of it is chosen then. */
function sizeOfSource(image: HTMLImageElement): Size | undefined {
  const read = (side: 'width' | 'height') =>
    Number.parseInt(image.getAttribute(`data-src-${side}`) || image.getAttribute(`data-${side}`) || '', 10);
  const size = { width: read('width'), height: read('height') };
  if (size.width && size.height) return size;
  const { naturalWidth, naturalHeight } = image;
  return naturalWidth ? { width: naturalWidth * MANY, height: naturalHeight * MANY } : undefined;
}
