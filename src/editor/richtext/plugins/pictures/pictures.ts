import type { Editor } from 'hugerte';
import type { Size } from '@/core/images';
import { DomUtil } from '@/core/util/dom';
import { fieldOf } from '../../component';
import { place } from '../../place';
import type { PluginServices } from '../../pluginServices';
import type { RichTextField } from '../../RichTextField';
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
    insertImage(image, _inMediaBox, placeholder) {
      const field = fieldOf(editor);
      if (field) place(field, createPicture(field, image), placeholder);
    },
    cropImage(element, _isPost, onDialogClose) {
      const isItem = element.matches('.media-box-thumb-figure-container');
      const image = isItem ? element.querySelector('img') : (element as HTMLImageElement);
      const crop = image?.localName === 'img' ? readCrop(image.src, sizeOfSource(image)) : undefined;
      if (!image || !crop) return false;
      void import('./pictureDialog').then(({ openPictureDialog }) =>
        openPictureDialog(editor, image, crop, onDialogClose),
      );
      return true;
    },
  };
}

/**
 * The picture with all that is known of its size: as shown, as the address has it, and of the source. In a text it has
 * a paragraph of its own.
 */
export function createPicture(field: RichTextField, { src, width, height }: { src: string } & Partial<Size>) {
  const picture = DomUtil.createEl('img', null, null, {
    width,
    height,
    'data-original-width': width,
    'data-original-height': height,
    'data-src-width': width,
    'data-src-height': height,
    src,
  });
  if (field._mediaBox) return picture;
  const paragraph = DomUtil.createEl('p');
  paragraph.append(picture);
  return paragraph;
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
