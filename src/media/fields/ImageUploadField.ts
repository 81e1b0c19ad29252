/*
 * Shows one picture at a time in an upload widget and keeps a value for each locale beside it.
 * What the editor uploads, cuts or removes changes the widget first; `saveValue` then brings it
 * into `contents`, which the checks for required and changed values read. Until `render` has run
 * there is no widget, and reading without a locale gives undefined. Each upload blocks the field
 * when it begins and unblocks it when it ends, and the form is told both times.
 */
import { App } from '@/core/app';
import { i18n } from '@/core/i18n';
import { highlight } from '@/core/ui/forms';
import { DomUtil } from '@/core/util/dom';
import {
  type LocalizedValues,
  MultilingualFieldBase,
  type MultilingualFieldOptions,
} from '@/editor/posts/MultilingualFieldBase';
import { type FileUploadOptions, FileUploadWidget } from '../legacy/FileUploadWidget';
import {
  IMAGE_VARIANT_SIZES,
  type ImageValue,
  type ImageVariantName,
  mediaValuesEqual,
  scaledOriginalOf,
  wideVariantsOf,
} from '../values';
import { isWide, openCropDialog } from './cropDialog';
import type { AltTextField, EditorForm } from './editorForm';

interface ImageUploadFieldOptions
  extends MultilingualFieldOptions<ImageValue>,
    Pick<
      FileUploadOptions,
      'useMediaAPI' | 'resultProperty' | 'uploadType' | 'previewType' | 'showPreview' | 'autoUpdatePreview'
    > {
  slug?: string;
  headline?: string;
  tooltip?: string;
  placeholder?: string;
  allowedFileTypes?: string;
  /**
   * Gives a button for the crop dialog, or on mobile a link that switches between filled and
   * whole.
   */
  allowCropping?: boolean;
  altTextField?: AltTextField;
  parentForm?: EditorForm;
  /** An upload has begun or ended. Absent: the form is told. */
  onBlockStateChange?: () => void;
}

const VARIANTS = ['original', 'crop', ...Object.keys(IMAGE_VARIANT_SIZES)] as ImageVariantName[];

/** A picture for each locale, in a field of its own. */
export class ImageUploadField extends MultilingualFieldBase<ImageValue, ImageUploadFieldOptions> {
  container?: HTMLElement;
  #widget?: FileUploadWidget;
  /**
   * Exists only on mobile and with `allowCropping`; elsewhere the state is kept without a label.
   */
  #toggle?: HTMLElement;
  /** The picture fills 16:9; otherwise it shows whole, with bars beside it. */
  #isFilled = false;

  get slug(): string | undefined {
    return this.options.slug;
  }

  render(parent: HTMLElement): void {
    const { slug, headline, tooltip, allowCropping, useMediaAPI, previewType } = this.options;
    const name = slug ? `editor-field-${slug}` : '';
    const container = DomUtil.createEl('div', `editor-field ${name}`.trim(), null, null, parent);
    this.container = container;
    if (headline) this.createHeadlineElement(headline, container, tooltip);
    this.#widget = new FileUploadWidget({
      className: 'editor-field-upload',
      id: `editor-field-${slug}`,
      parent: container,
      accepts: this.options.allowedFileTypes,
      resultProperty: this.options.resultProperty ?? (useMediaAPI ? 'resourceInfo' : 'wide'),
      uploadType: this.options.uploadType ?? (useMediaAPI ? 'raw' : 'simple'),
      useMediaAPI,
      previewType: previewType === 'img' ? 'img' : 'figure',
      showPreview: this.options.showPreview,
      autoUpdatePreview: this.options.autoUpdatePreview,
      placeholderText: this.options.placeholder,
      returnFullResult: true,
      tabindex: 0,
      customElements: allowCropping && !App.isMobile ? [this.#createCropButton()] : [],
      // These two must stay a pair: a block without its end would leave the field blocked until
      // `dispose`.
      onBeforeUpload: () => this.#setBlocked(true),
      onAfterUpload: () => this.#setBlocked(false),
      onUploadDone: (answer) => this.#take(answer as ImageValue),
      onRemoveFile: () => this.#remove(),
    });
    if (allowCropping && App.isMobile) this.#toggle = this.#createToggle(container);
  }

  /**
   * With a locale this is the value kept for it; without one it is what the widget holds now,
   * saved or not.
   */
  getValue(locale?: string): ImageValue | null | undefined {
    return locale ? this.contents[locale] : (this.#widget?.getValue() as ImageValue | null | undefined);
  }

  /**
   * Reaches only the widget. Whoever wants the value in `contents` at once calls `saveValue`
   * afterwards, as `#toggleFilled` does.
   */
  setValue(value?: ImageValue | null): void {
    this.#widget?.setValue(value ?? null);
    // A cut without an address does not count, so the wide rendition decides then.
    const shown = value?.crop?.url ? value.crop : value?.wide;
    this.#showFilled(Boolean(shown && isWide(shown)));
  }

  onCrop(): void {
    openCropDialog(this.getValue(), (value) => this.setValue(value), this.options.altTextField);
  }

  override checkRequired(skipSave = false): boolean | string {
    if (!this.options.required) return true;
    if (!skipSave) this.saveValue();
    const locales = Object.keys(this.contents);
    // The first locale without a value is the answer, so { de: picture, en: null } gives 'en'.
    // With no locales at all the answer is false, not true.
    return locales.find((locale) => !this.contents[locale]) ?? locales.length > 0;
  }

  highlight(): void {
    if (this.#widget) highlight(this.#widget.elements.container);
  }

  override switchLanguage(locale: string, skipSave = false): void {
    if (locale === this._currentLocale) return;
    super.switchLanguage(locale, skipSave);
    this.#widget?.cancelCalls();
  }

  override getUpdatedContents(skipSave = false): LocalizedValues<ImageValue> {
    if (!skipSave) this.saveValue();
    const changed = [...this.getAllLocales()].filter((locale) => this.hasContentChanged(locale));
    // A removed picture goes out as null, so that the receiver can tell it from a locale that did
    // not change.
    return Object.fromEntries(changed.map((locale) => [locale, this.contents[locale] ?? null]));
  }

  override hasContentChanged(locale: string): boolean {
    const value = this.contents[locale];
    const saved = this._oldContents[locale];
    // With one side empty, only the presence counts: null against undefined is no change, a
    // picture against null is one.
    if (!value || !saved) return Boolean(value) !== Boolean(saved);
    const variants = VARIANTS.filter((name) => value[name] || saved[name]);
    // The answer of the newer upload service has no renditions with names.
    if (variants.length === 0) return !mediaValuesEqual(value, saved);
    // A rendition that only one side has counts as changed too, since its address is compared with
    // undefined.
    return variants.some((name) =>
      (['url', 'width', 'height'] as const).some((field) => value[name]?.[field] !== saved[name]?.[field]),
    );
  }

  dispose(): void {
    this._blockers = 0;
    this.#widget?.dispose();
  }

  #setBlocked(isBlocked: boolean): void {
    const { onBlockStateChange, parentForm } = this.options;
    // The count changes before anybody is told, so a listener that asks `isBlocked` hears the new
    // state.
    if (isBlocked) this.block();
    else this.unblock();
    if (onBlockStateChange) onBlockStateChange();
    else parentForm?.onBlockStateChange?.();
  }

  #take(answer: ImageValue): void {
    // A new upload starts uncut, and this has to be settled before the value is saved.
    answer.crop = null;
    this.saveValue();
    this.#showFilled(true);
  }

  #remove(): void {
    const locale = this._currentLocale;
    if (!locale) throw new Error('Called method but _currentLocale was not set!');
    // A picture that was saved before leaves null behind, which `getUpdatedContents` reports. One
    // that never was leaves no trace.
    if (this._oldContents[locale]) this.contents[locale] = null;
    else delete this.contents[locale];
  }

  #createCropButton(): HTMLElement {
    const text = i18n.get('editor.field.upload.crop');
    const button = DomUtil.createEl('button', 'light action-crop', text, { type: 'button' });
    button.addEventListener('click', () => this.onCrop());
    return button;
  }

  #createToggle(container: HTMLElement): HTMLElement {
    const attributes = { role: 'button', tabindex: 0 };
    const toggle = DomUtil.createEl('a', 'crop-toggle clickable', null, attributes, container);
    toggle.addEventListener('click', () => this.#toggleFilled());
    return toggle;
  }

  #showFilled(isFilled: boolean): void {
    this.#isFilled = isFilled;
    if (!this.#toggle) return;
    this.#toggle.textContent = i18n.get(`editor.field.upload.crop.switch-ratio.${isFilled ? 'on' : 'off'}`);
  }

  #toggleFilled(): void {
    const value = this.getValue();
    // Both forms are made from the original, so without it there is nothing to switch.
    if (!value?.original) return;
    const isFilled = !this.#isFilled;
    const { original, original_scaled } = value;
    // Filling drops the cut and makes 'fill' renditions; showing whole takes the original as the
    // cut and makes 'pad' ones. An earlier cut is lost either way. The flag and the label are not
    // set here, because `setValue` derives them from the new value.
    this.setValue({
      original: { ...original },
      original_scaled: original_scaled?.url ? { ...original_scaled } : scaledOriginalOf(original),
      crop: isFilled ? null : { ...original },
      ...wideVariantsOf(original.url, isFilled ? 'fill' : 'pad'),
    });
    this.saveValue();
  }
}
