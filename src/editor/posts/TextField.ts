import { isInterfaceRtl } from '@/core/i18n';
import { highlight } from '@/core/ui/forms';
import { DomUtil } from '@/core/util/dom';
import { cx } from '@/design/system/classes';
import { MultilingualFieldBase, type MultilingualFieldOptions } from './MultilingualFieldBase';
import { keepOwnHistory, showText } from './ownHistory';

export interface PlainFieldOptions extends MultilingualFieldOptions<string> {
  slug?: string;
  headline?: string;
  placeholder?: string;
  tooltip?: string;
  /** Shown by the form when the field has to be filled in. */
  requiredError?: string;
}

interface TextFieldOptions extends PlainFieldOptions {
  maxlength?: number;
  /** Stands before what is typed. */
  prefix?: string;
}

/** One line of text for each locale. */
export class TextField extends MultilingualFieldBase<string, TextFieldOptions> {
  _inputGroup?: HTMLElement;
  _input?: HTMLInputElement;

  get slug(): string | undefined {
    return this.options.slug;
  }
  get container(): HTMLElement | undefined {
    return this._inputGroup;
  }
  get input(): HTMLInputElement | undefined {
    return this._input;
  }

  render(parent: HTMLElement): void {
    const { slug, placeholder = '', required = false, maxlength = 0, prefix } = this.options;
    // Of a field that is drawn later, or once more.
    const shown = this.getValue();
    const group = createFieldGroup(this, parent);
    this._inputGroup = group;
    const input = DomUtil.createEl('input', 'editor-field-input', null, {
      placeholder,
      tabindex: 0,
      id: controlIdOf(slug),
      dir: 'auto',
      ...(maxlength > 0 && { maxlength }),
    }) as HTMLInputElement;
    input.required = required;
    this._input = input;
    if (prefix) {
      group.classList.add('with-prefix');
      const wrap = DomUtil.createEl('div', 'input-wrap', null, null, group);
      DomUtil.createEl('div', 'prefix', prefix, null, wrap);
      DomUtil.createEl('div', 'prefixed-input', null, null, wrap).append(input);
    } else group.append(input);
    input.value = shown ?? '';
    keepOwnHistory(input);
  }

  highlight(): void {
    if (this._inputGroup) highlight(this._inputGroup);
  }

  setValue(value?: string | null): void {
    if (this._input) showText(this._input, value ?? '');
  }

  getValue(locale?: string): string | null | undefined {
    if (locale) return this.contents[locale];
    if (this._input) return this._input.value;
    return this._currentLocale ? this.contents[this._currentLocale] : '';
  }
}

export const controlIdOf = (slug = ''): string => `editorField-${slug}`;

/** The frame of a field, with its headline. */
export function createFieldGroup(
  field: MultilingualFieldBase<string, PlainFieldOptions>,
  parent: HTMLElement,
): HTMLElement {
  const { slug, headline, tooltip } = field.options;
  const name = slug && `editor-field-${slug}`;
  const classes = cx('input-group editor-field', name, isInterfaceRtl() && 'interface-direction-rtl');
  const group = DomUtil.createEl('div', classes, null, null, parent);
  if (headline) field.createHeadlineElement(headline, group, tooltip, controlIdOf(slug));
  return group;
}
