import { copy } from '@/core/util/common';
import { DomUtil } from '@/core/util/dom';

/** A value for each content locale, such as "de_DE". Null: the locale is there, its value is not. */
export type LocalizedValues<Value> = Record<string, Value | null | undefined>;

export interface MultilingualFieldOptions<Value> {
  contents?: LocalizedValues<Value>;
  required?: boolean;
}

/**
 * The base of the older editor fields: one value for each content locale, beside the values as they were last saved.
 * Where an operation takes `skipSave`, the shown value is otherwise stored first.
 */
export abstract class MultilingualFieldBase<
  Value,
  Options extends MultilingualFieldOptions<Value> = MultilingualFieldOptions<Value>,
> {
  contents: LocalizedValues<Value>;
  _oldContents: LocalizedValues<Value>;
  /** The locale whose value the field shows; absent until the first switch. */
  _currentLocale?: string;
  /** Operations that are under way and forbid saving. */
  _blockers = 0;

  constructor(readonly options: Options) {
    this.contents = options.contents ?? {};
    this._oldContents = copy(this.contents);
  }

  /** The stored value of a locale, or without one the value as shown. Undefined means that there is nothing to store. */
  abstract getValue(locale?: string): Value | null | undefined;

  abstract setValue(value?: Value | null): void;

  /** In place of the comparison of texts. */
  hasContentChanged?(locale: string): boolean;

  saveValue(locale = this._currentLocale): Value | null | undefined {
    if (!locale) throw new Error('Called saveValue without locale set!');
    const value = this.getValue();
    if (value === undefined) delete this.contents[locale];
    else this.contents[locale] = value;
    return value;
  }

  /** The field's own record, not a copy. */
  getContents(skipSave = false): LocalizedValues<Value> {
    if (!skipSave) this.saveValue();
    return this.contents;
  }

  /** What is new or different since the last save; null for what was removed or emptied. */
  getUpdatedContents(skipSave = false): LocalizedValues<Value> {
    if (!skipSave) this.saveValue();
    const updated: LocalizedValues<Value> = {};
    for (const locale of this.getAllLocales()) {
      const value = this.contents[locale];
      const saved = this._oldContents[locale];
      const isEmptied = !value && locale in this._oldContents;
      const isNew = Boolean(value) && (saved === null || saved === undefined);
      const hasChanged = this.hasContentChanged?.(locale) ?? (Boolean(value) && value !== saved);
      if (isNew || isEmptied || hasChanged) updated[locale] = value || null;
    }
    return updated;
  }

  addLanguage(locale: string, isCopy = false, sourceLocale = '', skipSave = false): void {
    if (!skipSave) this.saveValue();
    if (!locale) return;
    const source = isCopy && this.contents[sourceLocale];
    this.contents[locale] = source ? copy(source) : (this.contents[locale] ?? null);
  }

  switchLanguage(locale: string, skipSave = false): void {
    if (!locale || locale === this._currentLocale) return;
    if (!skipSave) this.saveValue();
    this._currentLocale = locale;
    this.setValue(this.contents[locale]);
  }

  removeLanguage(locale: string, skipSave = false): void {
    if (!locale) return;
    if (!skipSave) this.saveValue();
    if (this._oldContents[locale]) this.contents[locale] = null;
    else delete this.contents[locale];
  }

  block(): void {
    this._blockers += 1;
  }

  unblock(): void {
    this._blockers = Math.max(0, this._blockers - 1);
  }

  isBlocked(): boolean {
    return this._blockers > 0;
  }

  /** True, or the first locale whose text is blank, or false where there is no locale at all. */
  checkRequired(skipSave = false): boolean | string {
    if (!this.options.required) return true;
    if (!skipSave) this.saveValue();
    const isBlank = (value: unknown) => typeof value === 'string' && value.trim() === '';
    const locales = Object.keys(this.contents);
    return locales.find((locale) => isBlank(this.contents[locale])) ?? locales.length > 0;
  }

  refreshContents(contents: LocalizedValues<Value>): void {
    this.contents = copy(contents);
    this.applyChanges();
    if (this._currentLocale) this.setValue(this.contents[this._currentLocale]);
  }

  setContentsForLocale(locale: string, value: Value): void {
    if (locale && value) this.contents[locale] = value;
  }

  /** The present values count as saved. */
  applyChanges(): void {
    this._oldContents = copy(this.contents);
  }

  getAllLocales(): Set<string> {
    return new Set([...Object.keys(this.contents), ...Object.keys(this._oldContents)]);
  }

  hasChanged(skipSave = false): boolean {
    if (!skipSave) this.saveValue();
    return [...this.getAllLocales()].some((locale) => {
      const value = this.contents[locale];
      const saved = this._oldContents[locale];
      if (Boolean(value) !== Boolean(saved)) return true;
      return this.hasContentChanged?.(locale) ?? isOtherText(value, saved);
    });
  }

  createHeadlineElement(text: string, group: HTMLElement, tooltip?: string, controlId?: string): HTMLElement {
    group.classList.add('with-headline');
    const headline = DomUtil.createEl(
      controlId ? 'label' : 'div',
      'editor-field-headline',
      text,
      { for: controlId },
      group,
    );
    if (this.options.required) DomUtil.createEl('span', null, '*', { 'aria-hidden': true }, headline);
    if (tooltip) {
      headline.classList.add('with-tooltip');
      const help = DomUtil.createEl('span', 'help tooltip-parent', null, null, headline);
      DomUtil.createEl('span', 'we-icon', '?', { 'aria-hidden': true }, help);
      DomUtil.createEl('p', 'tooltip', tooltip, null, help);
    }
    return headline;
  }
}

/** Only fields of texts leave the comparison to the base. An added language counts, even while it is empty. */
function isOtherText(value: unknown, saved: unknown): boolean {
  if (value === null && saved === undefined) return true;
  return Boolean(value) && !DomUtil.isHTMLEqual(value as string, saved as string);
}
