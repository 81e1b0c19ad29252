/*
 * Adds the crop dialog to the field that holds a picture: it opens on the present value, and what
 * is applied comes back through `setValue`, which tells the follower.
 */
import type { ImageValue } from '../values';
import { openCropDialog } from './cropDialog';
import type { AltTextField } from './editorForm';
import { PrimaryValueField, type PrimaryValueFieldOptions } from './PrimaryValueField';

interface PrimaryImageFieldOptions extends PrimaryValueFieldOptions<ImageValue> {
  altTextField?: AltTextField;
}

/** The picture of a post. */
export class PrimaryImageField extends PrimaryValueField<ImageValue, PrimaryImageFieldOptions> {
  onCrop(): void {
    openCropDialog(this.value, (value) => this.setValue(value), this.options.altTextField);
  }
}
