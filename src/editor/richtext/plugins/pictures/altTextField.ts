/*
 * Builds a labelled one-line text input with its help text and returns both the wrapper, which the
 * caller places, and the input, whose value the caller reads when the dialog is applied.
 */
import { i18n } from '@/core/i18n';
import { DomUtil } from '@/core/util/dom';
import { renderAltTextHelp } from '@/media/upload/altTextHelp';

/**
 * The label finds its input by this id, so only one such field should stand in the page at a time.
 */
const ID = 'content-image-alt-text-field';

/** Takes the text for those who do not see a picture. */
export function createAltTextField(altText = '') {
  const altTextContainer = DomUtil.createEl('div', 'content-image-crop-dialog-alt-text-field');
  const label = i18n.get('editor.field.upload.alt-text.label');
  DomUtil.createEl('label', 'editor-field-label', label, { for: ID }, altTextContainer);
  const altTextField = DomUtil.createEl('input', 'editor-field-input', null, {
    type: 'text',
    id: ID,
    'aria-describedby': `${ID}-description`,
  });
  altTextField.value = altText;
  altTextContainer.append(altTextField);
  renderAltTextHelp(altTextContainer);
  return { altTextContainer, altTextField };
}
