/*
 * Draws what text fields have in common: a group with an optional headline, into which the
 * subclass puts its own control. The values for each locale stay with the base class, and the
 * group exists only after render().
 */
import { isInterfaceRtl } from '@/core/i18n';
import { highlight } from '@/core/ui/forms';
import { DomUtil } from '@/core/util/dom';
import { cx } from '@/design/system/classes';
import { MultilingualFieldBase, type MultilingualFieldOptions } from './MultilingualFieldBase';

export interface PlainFieldOptions extends MultilingualFieldOptions<string> {
  slug?: string;
  headline?: string;
  placeholder?: string;
  tooltip?: string;
  /** Shown by the form when the field has to be filled in. */
  requiredError?: string;
}

/** A text without formatting for each locale, below its headline. */
export abstract class PlainField<Options extends PlainFieldOptions> extends MultilingualFieldBase<
  string,
  Options
> {
  abstract readonly slug?: string;
  _inputGroup?: HTMLElement;

  /** In which one writes. */
  protected abstract createControl(
    attributes: Record<string, unknown>,
    group: HTMLElement,
  ): { required: boolean };

  get container(): HTMLElement | undefined {
    return this._inputGroup;
  }

  render(parent: HTMLElement): void {
    const { headline, tooltip, placeholder = '', required = false } = this.options;
    const { slug = '' } = this;
    // The slug "title" gives the id "editorField-title" and the class "editor-field-title".
    // Without a slug the class is left out, while the id is just "editorField-".
    const id = `editorField-${slug}`;
    const name = slug && `editor-field-${slug}`;
    const classes = cx('input-group editor-field', name, isInterfaceRtl() && 'interface-direction-rtl');
    const group = DomUtil.createEl('div', classes, null, null, parent);
    this._inputGroup = group;
    // The headline gets the id of the control, which makes it a label, so a click on it focuses
    // the control.
    if (headline) this.createHeadlineElement(headline, group, tooltip, id);
    this.createControl({ placeholder, tabindex: 0, id, dir: 'auto' }, group).required = required;
  }

  highlight(): void {
    // Before render() there is no group, and the call does nothing.
    if (this._inputGroup) highlight(this._inputGroup);
  }
}
