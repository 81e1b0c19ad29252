import { autogrow, highlight } from '@/core/ui/forms';
import { DomUtil } from '@/core/util/dom';
import { plainText } from '@/core/util/html';
import { MultilingualFieldBase } from './MultilingualFieldBase';
import { keepOwnHistory, showText } from './ownHistory';
import { controlIdOf, createFieldGroup, type PlainFieldOptions } from './TextField';

interface TextareaFieldOptions extends PlainFieldOptions {
  /** The text is one paragraph. */
  preventEnter?: boolean;
}

const GROWING_DELAY = 50;

/** A plain text of several lines for each locale. */
export class TextareaField extends MultilingualFieldBase<string, TextareaFieldOptions> {
  readonly slug = this.options.slug ?? 'unnamed-textarea-field';
  _inputGroup?: HTMLElement;
  _textarea?: HTMLTextAreaElement;

  get container(): HTMLElement | undefined {
    return this._inputGroup;
  }

  render(parent: HTMLElement): void {
    const { placeholder = '', required = false, preventEnter } = this.options;
    this._inputGroup = createFieldGroup(this, parent);
    const area = DomUtil.createEl(
      'textarea',
      'editor-field-textarea',
      null,
      { placeholder, tabindex: 0, id: controlIdOf(this.slug), dir: 'auto' },
      this._inputGroup,
    ) as HTMLTextAreaElement;
    area.required = required;
    keepOwnHistory(area);
    area.addEventListener('input', autogrow);
    setTimeout(() => autogrow({ target: area }), GROWING_DELAY);
    if (preventEnter) {
      area.addEventListener('keydown', (event) => {
        // Enter also confirms a word that is put together from several keys.
        if (event.key === 'Enter' && !event.isComposing) event.preventDefault();
      });
    }
    this._textarea = area;
  }

  highlight(): void {
    if (this._inputGroup) highlight(this._inputGroup);
  }

  setValue(value?: string | null): void {
    if (!this._textarea) return;
    showText(this._textarea, plainText(value));
    autogrow({ target: this._textarea });
  }

  getValue(locale?: string): string | null | undefined {
    if (locale) return this.contents[locale];
    return this._textarea?.value ?? '';
  }
}
