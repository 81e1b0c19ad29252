import { MultilingualFieldBase, type MultilingualFieldOptions } from '@/editor/posts/MultilingualFieldBase';
import { mediaValuesEqual } from '../values';

interface PrimaryValueFieldOptions<Value> extends MultilingualFieldOptions<Value> {
  slug: string;
}

/** Holds the picture or the film of a post; the primary media field shows it and follows its changes. */
export class PrimaryValueField<Value> extends MultilingualFieldBase<Value, PrimaryValueFieldOptions<Value>> {
  value: Value | null = null;
  #subscriber?: (value: Value | null) => void;

  get slug(): string {
    return this.options.slug;
  }

  render(): void {}

  getValue(locale?: string): Value | null | undefined {
    return locale ? this.contents[locale] : this.value;
  }

  setValue(value?: Value | null): void {
    this.value = value ?? null;
    this.#subscriber?.(this.value);
  }

  /** For work that began in a locale which may no longer be the one in view. */
  storeValue(value: Value | null, locale: string): void {
    this.contents[locale] = value;
    if (locale === this._currentLocale) this.setValue(value);
  }

  /** The one follower; a second takes the place of the first. */
  subscribeOnChange(subscriber: (value: Value | null) => void): void {
    this.#subscriber = subscriber;
  }

  unsubscribeOnChange(): void {
    this.#subscriber = undefined;
  }

  override hasContentChanged(locale: string): boolean {
    return !mediaValuesEqual(this.contents[locale], this._oldContents[locale]);
  }
}
