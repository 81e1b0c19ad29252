/*
 * Shows the text of the current locale in a textarea that grows with its content. Drawing leaves
 * the area empty: the text arrives with the first setValue() after render(), so the switch to a
 * language has to come after drawing.
 */
import { isComposing } from '@/core/ui/composing';
import { autogrow } from '@/core/ui/forms';
import { DomUtil } from '@/core/util/dom';
import { plainText } from '@/core/util/html';
import { keepOwnHistory, showText } from './ownHistory';
import { PlainField, type PlainFieldOptions } from './PlainField';

interface TextareaFieldOptions extends PlainFieldOptions {
  /** The text is one paragraph. */
  preventEnter?: boolean;
}

/**
 * Milliseconds after drawing until the height is first fitted.
 */
const GROWING_DELAY = 50;

/** A plain text of several lines for each locale. */
export class TextareaField extends PlainField<TextareaFieldOptions> {
  /**
   * Reads the options in an initializer, which works because the base constructor has set them by
   * then.
   */
  readonly slug = this.options.slug ?? 'unnamed-textarea-field';
  _textarea?: HTMLTextAreaElement;

  setValue(value?: string | null): void {
    if (!this._textarea) return;
    showText(this._textarea, plainText(value));
    // Fitted here as well as on input, since another language may bring a longer or shorter text.
    autogrow({ target: this._textarea });
  }

  getValue(locale?: string): string | null | undefined {
    if (locale) return this.contents[locale];
    return this._textarea?.value ?? '';
  }

  protected createControl(attributes: Record<string, unknown>, group: HTMLElement): HTMLTextAreaElement {
    const area = DomUtil.createEl('textarea', 'editor-field-textarea', null, attributes, group);
    keepOwnHistory(area);
    area.addEventListener('input', autogrow);
    setTimeout(() => autogrow({ target: area }), GROWING_DELAY);
    if (this.options.preventEnter) {
      area.addEventListener('keydown', (event) => {
        // Enter also confirms a word that is put together from several keys.
        if (event.key === 'Enter' && !isComposing(event)) event.preventDefault();
      });
    }
    this._textarea = area;
    return area;
  }
}
