/*
 * Opens the gallery dialog from a toolbar button or through the returned service, for the gallery
 * around a given or selected element or for a new one. Pictures and type are read from that
 * gallery's markup and handed to the dialog, whose answer becomes fresh markup for the field,
 * together with the old element if there was one.
 */
import type { Editor } from 'hugerte';
import { scrollToSelection } from '../../../utilities/scroll';
import { fieldOf } from '../../component';
import type { PluginServices } from '../../pluginServices';
import { chosenNode } from '../../writingPlace';
import { showOlderMedia } from '../olderMedia';
import { addToolbarButton } from '../toolbarButton';
import { createGallery, readGallery, readGalleryType } from './galleryMarkup';

const GALLERY = '.picture-gallery';

/** Several pictures that are shown together. */
export function startGallery(editor: Editor): PluginServices['gallery'] {
  const addGallery = async (target?: Element) => {
    const field = fieldOf(editor);
    if (!field) return;
    const gallery = (target ?? chosenNode(editor))?.closest(GALLERY);
    scrollToSelection(editor, true);
    const { openGalleryDialog } = await import('./galleryDialog');
    openGalleryDialog(field, {
      images: gallery ? readGallery(gallery) : [],
      type: readGalleryType(gallery),
      isNew: !gallery,
      onClose(images, type) {
        // Cancelling and confirming an empty list look alike here: both leave the text untouched.
        if (images.length > 0) field.insertHTML(withCaret(createGallery(images, type)), gallery);
      },
    });
  };
  showOlderMedia(editor);
  addToolbarButton(editor, {
    name: 'gallery',
    icon: 'gallery',
    tooltip: 'editor.field.rich-text.plugin.image-gallery.add',
    activeIn: GALLERY,
    press: () => addGallery(),
  });
  return { addGallery };
}

/** The gallery is selected then; behind it the editor would begin an empty paragraph for the caret. */
function withCaret(gallery: Element): string {
  // The editor replaces this marker with the caret, so it has to sit inside the gallery before it
  // is serialized.
  gallery.lastElementChild?.append('{$caret}');
  return gallery.outerHTML;
}
