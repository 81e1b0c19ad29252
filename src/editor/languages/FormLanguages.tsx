/*
 * Connects a form with the controls for its languages and passes their wishes back to it. The form
 * owns the locales and the selected one; this class keeps only the control it has drawn. Call draw
 * again after a change of state, and renew before it when the older control must learn of other
 * languages.
 */
import { FlagMgr } from '@/core/flags';
import { i18n } from '@/core/i18n';
import { renderInto, safeUnmount } from '@/core/react/render';
import { type ContentMode, isNewsPost } from '../richtext/ContentMode';
import { MultiLanguageChooser } from './MultiLanguageChooser';
import { TranslationSwitcher } from './TranslationSwitcher';
import './languages.css';

/** What the choice of languages needs of its form. */
interface LanguageForm {
  readonly form: HTMLElement;
  readonly contentType: ContentMode;
  _locale: string;
  _locales: string[];
  isBlocked(): boolean;
  addLanguage(locale: string, isCopy?: boolean, sourceLocale?: string): void;
  addLanguages(locales: string[], isCopy?: boolean, sourceLocale?: string): void;
  removeLanguage(locale: string): void;
  removeLanguages(locales: string[]): void;
  switchLanguage(locale: string, skipSave?: boolean): void;
  addAutoTranslation(sourceLocale: string, locale: string): Promise<void>;
  addAutoTranslations(sourceLocale: string, locales: string[]): Promise<void>;
}

/** Shows the languages of a form above its fields, in the newer or the older way. */
export class FormLanguages {
  readonly #form: LanguageForm;
  readonly #isNewer: boolean;
  #chooser?: HTMLElement;
  #switcher?: TranslationSwitcher;

  constructor(form: LanguageForm) {
    this.#form = form;
    // Decided once for the life of the object, so chooser and switcher never stand side by side.
    // The newer way needs both a news post and the flag.
    this.#isNewer = isNewsPost({ contentMode: form.contentType }) && FlagMgr.has('MULTI_LANGUAGE_CHOOSER');
  }

  draw(): void {
    const form = this.#form;
    // What is drawn follows the form to its last language.
    if (!this.#chooser && !this.#switcher && !this.#isNeeded()) return;
    form.form.classList.add('with-translation-switcher');
    if (!this.#isNewer) {
      // Made at the first draw and kept until renew. Later draws only enable or disable it.
      this.#switcher ??= this.#createSwitcher();
      if (form.isBlocked()) this.#switcher.disable();
      else this.#switcher.enable();
      return;
    }
    const [first] = form._locales;
    // The selected language may have just been removed. The form then goes to its first one
    // without saving, and this call draws nothing.
    if (first && !form._locales.includes(form._locale)) {
      form.switchLanguage(first, true);
      return;
    }
    // The element is made once, and later draws render into it again with fresh values.
    if (!this.#chooser) {
      this.#chooser = document.createElement('div');
      this.#chooser.className = 'news-multi-language-chooser';
      form.form.prepend(this.#chooser);
    }
    void renderInto(
      this.#chooser,
      <MultiLanguageChooser
        selectedLocale={form._locale}
        contentLocales={[...form._locales]}
        disabled={form.isBlocked()}
        onAdd={(...values) => form.addLanguages(...values)}
        onAutoTranslate={(...values) => void form.addAutoTranslations(...values)}
        onRemove={(locales) => form.removeLanguages(locales)}
        onSwitch={(...values) => form.switchLanguage(...values)}
      />,
    );
  }

  /** Leads to a language, also while nobody else may. */
  show(locale: string): void {
    this.#switcher?._switchLocale(locale);
    // The switcher may already have moved the form through onSwitch, so the form is asked first.
    // Without a switcher this line does the work.
    if (this.#form._locale !== locale) this.#form.switchLanguage(locale);
  }

  /** The form has other languages than before. */
  renew(): void {
    // The switcher got its locales when it was made, so it is thrown away and the next draw makes
    // another. The chooser needs no such step.
    this.#switcher?.widget.remove();
    this.#switcher = undefined;
  }

  dispose(): void {
    safeUnmount(this.#chooser);
    this.#chooser = undefined;
    this.renew();
  }

  /** There is something to choose, now or later. */
  #isNeeded(): boolean {
    // With "en" as the only branch language, a form in "en" needs no choice, but one in "de" does,
    // as does one in both.
    const [only, ...others] = i18n.getBranchLocales();
    const { _locales: locales } = this.#form;
    return others.length > 0 || locales.length > 1 || locales[0] !== only;
  }

  #createSwitcher(): TranslationSwitcher {
    const form = this.#form;
    const switcher = new TranslationSwitcher({
      locales: form._locales,
      selectedLocale: form._locale,
      allowCopy: true,
      mode: 'tabbar',
      onAdd: (...values) => form.addLanguage(...values),
      onSwitch: (...values) => form.switchLanguage(...values),
      onRemove: (locale) => form.removeLanguage(locale),
      // The switcher gets the promise back, while the chooser's handler drops it.
      onAutoTranslate: (...values) => form.addAutoTranslation(...values),
    });
    form.form.prepend(switcher.widget);
    return switcher;
  }
}
