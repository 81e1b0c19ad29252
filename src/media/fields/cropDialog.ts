import { i18n } from '@/core/i18n';
import { ImageUtils } from '@/core/images';
import { getImageTransformationData } from '@/core/ui/content-images';
import { DomUtil } from '@/core/util/dom';
import { confirmByEnter } from '@/design/legacy/confirmByEnter';
import { Dialog } from '@/design/legacy/Dialog';
import { Cropbox, type CropData } from '../legacy/Cropbox';
import { renderAltTextHelp } from '../upload/altTextHelp';
import { type ImageValue, type ImageVariant, scaledOriginalOf, wideVariantsOf } from '../values';
import type { AltTextField } from './editorForm';
import './fields.css';

const LEAST_HEIGHT = 240;
/** What the rest of the dialog takes: its buttons shall be in view. */
const ROOM = 400;
const ROOM_WITH_ALT_TEXT = 500;

/**
 * Cuts a picture, and describes it. The value itself stays as it is: where the cut has changed, `onApply` gets a new
 * one.
 */
export function openCropDialog(
  value: ImageValue | null | undefined,
  onApply: (value: ImageValue) => void,
  altTextField?: AltTextField,
  part?: PicturePart,
): void {
  const { original } = value ?? {};
  if (!value || !original?.url) return;
  const cropbox = new Cropbox(original.url, {
    ...selectionOf(value.crop?.url ? value.crop : original),
    standardRatio: ImageUtils.RATIO_9_16,
    allowRatioSwitch: true,
    maxHeight: Math.max(LEAST_HEIGHT, window.innerHeight - (altTextField ? ROOM_WITH_ALT_TEXT : ROOM)),
    onImageLoaded: () => dialog.recalcPos(),
  });
  const { wrapper } = cropbox;
  wrapper.prepend(
    DomUtil.createEl('label', 'editor-field-headline', i18n.get('editor.field.upload.crop-image')),
  );
  if (altTextField) addAltText(wrapper, altTextField);
  confirmByEnter(wrapper, () => dialog.okButton);

  const dialog = new Dialog(
    {
      type: 'confirm',
      cssClass: 'crop',
      headline: headlineFor(part),
      preventFocus: part === 'altText',
      content: wrapper,
      okButtonText: i18n.get('editor.action.apply'),
      cancelButtonText: i18n.get('editor.action.cancel'),
      autoHide: false,
      nativeUI: false,
      isFilledIn: () =>
        cropbox.hasSelectionChanged() ||
        (altTextField?.getValue() ?? '') !== (altTextField?.getValue(altTextField._currentLocale) ?? ''),
    },
    () => {
      altTextField?.saveValue();
      const crop = cropbox.hasSelectionChanged() && cropbox.getCropData();
      onApply(crop ? cropped(value, original, crop) : value);
      dialog.hide();
    },
    () => {
      // What was typed and not applied would be saved with the post.
      altTextField?.setValue(altTextField.getValue(altTextField._currentLocale));
      dialog.hide();
    },
  );
  if (part === 'altText') beginIn(altTextField?.container?.querySelector('input'));
}

/** Who types at once changes what is there. */
export function beginIn(input?: HTMLInputElement | null): void {
  input?.focus();
  input?.select();
}

/** With which part of its dialog somebody begins: each has a button of its own. */
export type PicturePart = 'altText';

export const headlineFor = (part?: PicturePart): string =>
  i18n.get(part ? 'editor.field.upload.alt-text.label' : 'editor.field.upload.crop');

/** Pictures in 16:9 keep that ratio while they are cut. */
export function isWide({ width = 0, height = 0 }: ImageVariant): boolean {
  return (height / width).toFixed(2) === ImageUtils.RATIO_9_16.toFixed(2);
}

/** What is cut out now, or the whole picture. */
function selectionOf(shown: ImageVariant) {
  const { x, y, w, h } = getImageTransformationData(shown.url) ?? {};
  return {
    ratio: isWide(shown) ? ImageUtils.RATIO_9_16 : ('free' as const),
    pos: { x: Number(x ?? 0), y: Number(y ?? 0) },
    // The crop box knows where the picture ends.
    size: {
      width: Number(w) || shown.width || Number.POSITIVE_INFINITY,
      height: Number(h) || shown.height || Number.POSITIVE_INFINITY,
    },
  };
}

function addAltText(wrapper: HTMLElement, field: AltTextField): void {
  field.render(DomUtil.createEl('div', 'primary-media-alt-text-field', null, null, wrapper));
  if (field.container) renderAltTextHelp(field.container);
}

/** The renditions are made of the cut picture: in their addresses the cut stands before the padding. */
function cropped(value: ImageValue, original: ImageVariant, { src, size }: CropData): ImageValue {
  return {
    ...value,
    original_scaled: value.original_scaled?.url ? value.original_scaled : scaledOriginalOf(original),
    crop: { url: src, ...size },
    ...wideVariantsOf(src, 'pad'),
  };
}
