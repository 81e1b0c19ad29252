/*
 * Opens a dialog that crops a picture already standing in the text and, in some kinds of content,
 * edits its alternative text. Applying first preloads the cropped rendition, then writes the
 * attributes in one undo step, reports back and closes. Applying and cancelling end in the same
 * `close`, which also tells a load that is still running that nobody waits for it.
 */
import type { Editor } from 'hugerte';
import { i18n } from '@/core/i18n';
import { ImageUtils, type Size } from '@/core/images';
import { preloadImgProm } from '@/core/ui/content-images';
import { DomUtil } from '@/core/util/dom';
import { confirmByEnter } from '@/design/legacy/confirmByEnter';
import { Dialog } from '@/design/legacy/Dialog';
import { showGrowl } from '@/design/legacy/Growl';
import { beginIn, headlineFor, isWide, type PicturePart } from '@/media/fields/cropDialog';
import { Cropbox } from '@/media/legacy/Cropbox';
import { ContentMode, hasMode } from '../../ContentMode';
import { fieldOf } from '../../component';
import { placeCaretBehind } from '../../regions';
import { createAltTextField } from './altTextField';
import type { Crop } from './crop';

const hasAltText = hasMode(ContentMode.ArticlePost, ContentMode.UpdatePost, ContentMode.StaticPage);
const LEAST_HEIGHT = 200;
/** What the rest of the dialog takes: its buttons shall be in view. */
const ROOM = 480;

/** Cuts a picture where it stands, and describes it. It changes once the new rendition is there. */
export function openPictureDialog(
  editor: Editor,
  image: HTMLImageElement,
  crop: Crop,
  onDone: () => void,
  part?: PicturePart,
): void {
  const content = DomUtil.createEl('div');
  // Pictures of other places can only be described.
  const cropbox = ImageUtils.imgIsTransformable(image.src)
    ? createCropbox(image.src, crop, () => dialog.recalcPos())
    : undefined;
  if (cropbox) content.append(cropbox.wrapper);
  const altText = hasAltText(fieldOf(editor)?.options) ? createAltTextField(image.alt) : undefined;
  if (altText) content.append(altText.altTextContainer);
  confirmByEnter(content, () => dialog.okButton);

  let isOpen = true;
  const close = () => {
    isOpen = false;
    // The picture may have left the text while the dialog was open; the caret is only placed where
    // it still stands.
    if (editor.getBody()?.contains(image)) placeCaretBehind(editor, image);
    dialog.hide();
  };
  const apply = async () => {
    // Without a cropbox there is no cut: nothing is loaded, and the alternative text alone is
    // written.
    const cut = cropbox?.getCropData();
    if (cut) {
      dialog.okButtonLoading(true, i18n.get('save.loading'), true);
      // A failed load becomes undefined, so the dialog stays open with a message and the picture
      // keeps its old address.
      const loaded = await preloadImgProm(cut.src).catch(() => undefined);
      if (!isOpen) return;
      dialog.okButtonLoading(false);
      if (!loaded) {
        showGrowl(i18n.get('media.viewer.error'));
        return;
      }
    }
    editor.undoManager.transact(() => {
      // The editor stores `data-mce-src` in place of `src`, so both must change together. The size
      // is written only when the selection has moved.
      editor.dom.setAttribs(image, {
        ...(cut && { src: cut.src, 'data-mce-src': cut.src }),
        ...(cut && cropbox?.hasSelectionChanged() && shownSize(cut.size)),
        ...(altText && { alt: altText.altTextField.value.trim() }),
      });
    });
    onDone();
    close();
  };
  // The callbacks above name this constant before it is declared, so none of them may run before
  // this line.
  const dialog: Dialog = new Dialog({
    type: 'confirm',
    cssClass: 'crop',
    headline: headlineFor(part),
    preventFocus: part === 'altText',
    content,
    cancelButtonText: i18n.get('cancel'),
    okButtonText: i18n.get('editor.action.apply'),
    autoHide: false,
    nativeUI: false,
    positive: () => void apply(),
    isFilledIn: () =>
      cropbox?.hasSelectionChanged() === true || (altText?.altTextField.value ?? image.alt) !== image.alt,
    negative: close,
  });
  if (part === 'altText') beginIn(altText?.altTextField);
}

const shownSize = ({ width, height }: Size) => ({
  width,
  height,
  'data-original-width': width,
  'data-original-height': height,
});

function createCropbox(src: string, { pos, size }: Crop, onImageLoaded: () => void): Cropbox {
  // In a window 900 pixels high the box may take 420; at 600 only 120 would be left, so the least
  // height of 200 holds.
  const cropbox = new Cropbox(ImageUtils.getImageBaseURL(src), {
    ratio: isWide({ url: src, ...size }) ? ImageUtils.RATIO_9_16 : 'free',
    standardRatio: ImageUtils.RATIO_9_16,
    allowRatioSwitch: true,
    pos,
    size,
    maxHeight: Math.max(LEAST_HEIGHT, window.innerHeight - ROOM),
    onImageLoaded,
  });
  cropbox.wrapper.prepend(
    DomUtil.createEl('label', 'editor-field-headline', i18n.get('editor.field.upload.crop-image')),
  );
  return cropbox;
}
