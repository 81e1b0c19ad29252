/*
 * Shows the text of the current locale in an input and reads it back from there. Before the input
 * is drawn, the stored contents stand in for it, so values can be set and saved earlier.
 */
import { DomUtil } from '@/core/util/dom';
import { keepOwnHistory, showText } from './ownHistory';
import { PlainField, type PlainFieldOptions } from './PlainField';

interface TextFieldOptions extends PlainFieldOptions {
  maxlength?: number;
  /** Stands before what is typed. */
  prefix?: string;
}

/** One line of text for each locale. */
export class TextField extends PlainField<TextFieldOptions> {
  _input?: HTMLInputElement;

  get slug(): string | undefined {
    return this.options.slug;
  }
  get input(): HTMLInputElement | undefined {
    return this._input;
  }

  setValue(value?: string | null): void {
    // Without an input nothing is lost: the text is in the contents already, and createControl()
    // fetches it from there.
    if (this._input) showText(this._input, value ?? '');
  }

  getValue(locale?: string): string | null | undefined {
    if (locale) return this.contents[locale];
    if (this._input) return this._input.value;
    return this._currentLocale ? this.contents[this._currentLocale] : '';
  }

  protected createControl(attributes: Record<string, unknown>, group: HTMLElement): HTMLInputElement {
    const { maxlength, prefix } = this.options;
    const input = DomUtil.createEl('input', 'editor-field-input', null, {
      ...attributes,
      maxlength: maxlength || undefined,
    });
    // Of a field that is drawn later, or once more.
    input.value = this.getValue() ?? '';
    // Assigned only after getValue() was read above. The other way round, getValue() would answer
    // with the new, empty input instead of the stored text.
    this._input = input;
    keepOwnHistory(input);
    // The prefix is an element beside the input, so getValue() returns the text without it.
    if (prefix) {
      group.classList.add('with-prefix');
      const wrap = DomUtil.createEl('div', 'input-wrap', null, null, group);
      DomUtil.createEl('div', 'prefix', prefix, null, wrap);
      DomUtil.createEl('div', 'prefixed-input', null, null, wrap).append(input);
    } else group.append(input);
    return input;
  }
}
