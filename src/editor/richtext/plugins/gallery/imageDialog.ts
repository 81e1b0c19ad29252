/*
 * Edits one picture of a gallery in a dialog: its title, its alt text if wanted, and its crop if
 * that is wanted and the address can be transformed. Confirming passes a new picture object to
 * onChange and leaves the given one unchanged, so the caller has to put it in place. A second,
 * smaller dialog asks before a picture is removed.
 */
import { i18n } from '@/core/i18n';
import { ImageUtils } from '@/core/images';
import { DomUtil } from '@/core/util/dom';
import { confirmByEnter } from '@/design/legacy/confirmByEnter';
import { Dialog } from '@/design/legacy/Dialog';
import { beginIn, type PicturePart } from '@/media/fields/cropDialog';
import { Cropbox } from '@/media/legacy/Cropbox';
import { createAltTextField } from '../pictures/altTextField';
import { readCrop } from '../pictures/crop';
import type { GalleryImage } from './galleryMarkup';

const TEXTS = 'editor.field.rich-text.plugin.image-gallery';
/**
 * A window 900 high leaves 900 - 560 = 340 for the picture. One 700 high would leave 140, so 160
 * is taken.
 */
const LEAST_HEIGHT = 160;
/** What the rest of the dialog takes. */
const ROOM = 560;

interface ImageDialogOptions {
  withAltText: boolean;
  withCrop: boolean;
  onChange: (image: GalleryImage) => void;
  /** With what somebody begins. */
  part?: PicturePart;
}

/** What is said about one picture of a gallery, and which part of it shows. */
export function openImageDialog(
  image: GalleryImage,
  { withAltText, withCrop, onChange, part }: ImageDialogOptions,
): void {
  const content = DomUtil.createEl('div');
  const canCrop = withCrop && ImageUtils.imgIsTransformable(image.src);
  // The callback uses the dialog that is declared further down, so it may run only after that has
  // been built.
  const cropbox = canCrop ? createCropbox(image, () => dialog.recalcPos()) : undefined;
  if (cropbox) content.append(cropbox.wrapper);
  const title = addTitleField(content, image.title);
  const altText = withAltText ? createAltTextField(image.alt) : undefined;
  if (altText) content.append(altText.altTextContainer);
  confirmByEnter(content, () => dialog.okButton);
  const dialog: Dialog = new Dialog({
    type: 'confirm',
    cssClass: 'crop',
    headline: i18n.get(`${TEXTS}.edit-title`),
    content,
    cancelButtonText: i18n.get(`${TEXTS}.cancel`),
    okButtonText: i18n.get(`${TEXTS}.ok`),
    nativeUI: false,
    preventFocus: true,
    // The values are compared untrimmed, so an added space already counts as a change. A missing
    // alt text field counts as unchanged.
    isFilledIn: () =>
      cropbox?.hasSelectionChanged() === true ||
      title.value !== image.title ||
      (altText?.altTextField.value ?? image.alt) !== image.alt,
    positive() {
      // Without a new selection the address and size stay as they were, instead of being rewritten
      // from the crop box.
      const crop = cropbox?.hasSelectionChanged() ? cropbox.getCropData() : undefined;
      // The old picture is spread first so that the crop, title and alt text override it, while
      // the label is carried over. Without an alt text field the old alt text is kept.
      onChange({
        ...image,
        ...(crop && { src: crop.src, ...crop.size }),
        title: title.value.trim(),
        alt: altText ? altText.altTextField.value.trim() : image.alt,
      });
    },
  });
  // If the alt text is asked for but has no field, beginIn gets undefined; the title does not step
  // in.
  beginIn(part === 'altText' ? altText?.altTextField : title);
}

export function confirmRemoval(onConfirm: () => void): void {
  new Dialog({
    type: 'confirm',
    headline: i18n.get(`${TEXTS}.remove-image`),
    content: i18n.get(`${TEXTS}.remove-image.warning`),
    cancelButtonText: i18n.get(`${TEXTS}.cancel`),
    okButtonText: i18n.get(`${TEXTS}.remove`),
    okButtonClass: 'negative',
    positive: onConfirm,
  });
}

/**
 * The box is given the base address, while the earlier crop is read from the full one. A picture
 * of 400 by 300 has the standard ratio 300 / 400 = 0.75; with an unknown side no ratio is given,
 * which avoids dividing by 0.
 */
function createCropbox({ src, width, height }: GalleryImage, onImageLoaded: () => void): Cropbox {
  const cropbox = new Cropbox(ImageUtils.getImageBaseURL(src), {
    ratio: 'free',
    standardRatio: width && height ? height / width : undefined,
    onImageLoaded,
    maxHeight: Math.max(LEAST_HEIGHT, window.innerHeight - ROOM),
    ...readCrop(src, width && height ? { width, height } : undefined),
  });
  cropbox.wrapper.prepend(
    DomUtil.createEl('label', 'editor-field-headline', i18n.get(`${TEXTS}.crop-image`)),
  );
  return cropbox;
}

function addTitleField(parent: HTMLElement, value: string): HTMLInputElement {
  // The id ties the label to the input, so two of these fields must not be in the page at once.
  const id = 'content-image-title-field';
  const group = DomUtil.createEl(
    'div',
    'content-image-crop-dialog-title-field switchless',
    null,
    null,
    parent,
  );
  DomUtil.createEl('label', 'editor-field-label', i18n.get(`${TEXTS}.edit-title.label`), { for: id }, group);
  const input = DomUtil.createEl('input', 'editor-field-input', null, { type: 'text', id }, group);
  input.value = value;
  DomUtil.createEl('p', null, i18n.get(`${TEXTS}.edit-title.description`), null, group);
  return input;
}
