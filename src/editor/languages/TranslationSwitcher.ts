/*
 * Manages the languages of a text outside React, as a row of tabs or as a select box, and keeps a
 * set of localized fields in step with it. The constructor sorts out the languages, builds the
 * widget and marks the current one. After that every way to change language ends in _switchLocale,
 * which tells the owner, then the fields, then refreshes the widget. Adding and removing go
 * through a dialog first and touch the lists, the widget and the fields before they switch. The
 * lists of used and remaining languages are the shared state that the widget is drawn from.
 */
import { AuthMgr } from '@/auth/session/AuthMgr';
import { App } from '@/core/app';
import { FlagMgr } from '@/core/flags';
import { i18n } from '@/core/i18n';
import { defaultOnError } from '@/core/ui/forms';
import { pressedElement } from '@/core/ui/lastPress';
import { DomUtil } from '@/core/util/dom';
import { Dialog } from '@/design/legacy/Dialog';
import { openWhileHere } from '@/navigation/openWhileHere';
import type { NewLanguage } from './addLanguageDialog';
import { isBranchLocale, languageOption, markedLabel } from './languageOptions';

/** A field that the switcher leads from language to language by itself. */
interface LocalizedField {
  addLanguage(locale: string): void;
  removeLanguage(locale: string): void;
  switchLanguage(locale: string): void;
  saveTemporaryContent(): void;
  /**
   * Gets a function that brings a language to the front, so a field can show where its content
   * fails.
   */
  validate(showLocale: (locale: string) => void): boolean;
  getName(): string;
  getContent(): Record<string, unknown>;
}

interface TranslationSwitcherOptions {
  /** Tabs, or a select box. */
  mode?: 'tabbar' | 'simple';
  allowCopy?: boolean;
  enabled?: boolean;
  locales?: string[];
  selectedLocale?: string;
  localizedFields?: LocalizedField[];
  onSwitch?: (locale: string, skipSave: boolean) => void;
  /**
   * Without allowCopy only the locale is passed, and the other two arguments stay undefined.
   */
  onAdd?: (locale: string, isCopy?: boolean, sourceLocale?: string) => void;
  onAutoTranslate?: (sourceLocale: string, locale: string) => Promise<void> | void;
  onRemove?: (locale: string) => void;
}

const TEXTS = 'TranslationSwitcher';
/**
 * Ten box-drawing dashes that serve as a line between the languages and the commands in the select
 * box.
 */
const SEPARATOR = '\u2500'.repeat(10);
/**
 * This value and the next share the select box with the locales, so neither may equal a locale
 * code.
 */
const ADD = 'add-locale';
const REMOVE = 'remove-locale';

/** The older choice of the languages of a text. */
export class TranslationSwitcher {
  readonly mode: 'tabbar' | 'simple';
  readonly allowCopy: boolean;
  /**
   * Needs the branch setting, the feature flag and a callback together. Without all three the
   * dialog offers no translation.
   */
  readonly allowAutoTranslate: boolean;
  readonly localizedFields: LocalizedField[];
  readonly widget: HTMLElement;
  enabled: boolean;
  currentLocale: string;
  /** In the order of their codes. */
  inUseLocales: string[];
  remainingLocales: string[];
  readonly #options: TranslationSwitcherOptions;
  /**
   * Exists only in the select box mode, as does the flag. The add button belongs to the tabs.
   */
  #selectBox?: HTMLSelectElement;
  #flag?: HTMLElement;
  #addButton?: HTMLElement;

  constructor(options: TranslationSwitcherOptions = {}) {
    this.#options = options;
    this.mode = options.mode ?? 'simple';
    this.allowCopy = options.allowCopy === true;
    this.allowAutoTranslate =
      AuthMgr.getBranchConfig()?.internalTranslationEnabled === true &&
      FlagMgr.has('CONTENT_TRANSLATION') &&
      typeof options.onAutoTranslate === 'function';
    this.enabled = options.enabled !== false;
    this.localizedFields = options.localizedFields ?? [];
    // Sorted as a copy, so the caller's array keeps its order.
    this.inUseLocales = [...(options.locales ?? [])].sort();
    this.remainingLocales = i18n.getBranchLocales().filter((locale) => !this.inUseLocales.includes(locale));
    // Falls back to the first language in sorted order, and to an empty string when there is none.
    this.currentLocale = options.selectedLocale ?? this.inUseLocales[0] ?? '';
    // Must come after the lists, since both builders read the languages in use. #update then needs
    // the finished widget.
    this.widget = this.isTabbar ? this.#buildTabs() : this.#buildSelectBox();
    this.#update();
  }

  get isTabbar(): boolean {
    return this.mode === 'tabbar';
  }

  getCurrentLocale(): string {
    return this.currentLocale;
  }

  getCurrentLanguage() {
    return i18n.getLanguage(this.currentLocale);
  }

  getLocales(): string[] {
    return this.inUseLocales;
  }

  /**
   * The class is only the look. What stops the actions is the enabled flag, which _switchLocale,
   * _addLocale and _removeLocale check for themselves.
   */
  disable(): void {
    this.enabled = false;
    this.widget.classList.add('disabled');
  }

  enable(): void {
    this.enabled = true;
    this.widget.classList.remove('disabled');
  }

  saveTemporaryContents(): void {
    for (const field of this.localizedFields) field.saveTemporaryContent();
  }

  validateContents(): boolean {
    // Stops at the first field that fails, so the language shown is the one with that problem and
    // later fields cannot switch away from it. Without fields the result is true.
    return this.localizedFields.every((field) => field.validate((locale) => this._switchLocale(locale)));
  }

  /**
   * Turns the contents round, from languages per field to fields per language: a field "title"
   * with { de_DE: 'A', fr_FR: 'B' } gives { de_DE: { title: 'A' }, fr_FR: { title: 'B' } }. Of two
   * fields with the same name, the later one wins.
   */
  getLocalizedFieldContents(): Record<string, Record<string, unknown>> {
    const contents: Record<string, Record<string, unknown>> = {};
    for (const field of this.localizedFields) {
      for (const [locale, value] of Object.entries(field.getContent())) {
        contents[locale] = { ...contents[locale], [field.getName()]: value };
      }
    }
    return contents;
  }

  /**
   * Does nothing without a locale, which is what a click between the tabs or a removal that leaves
   * no language hands over. It runs in full even for the language that is current already, and
   * _addLocale counts on that.
   */
  _switchLocale(locale?: string | null, skipSave = false): void {
    if (!locale || !this.enabled) return;
    this.currentLocale = locale;
    // The owner is told while the fields still show the previous language, although currentLocale
    // is already the new one.
    this.#options.onSwitch?.(locale, skipSave);
    for (const field of this.localizedFields) field.switchLanguage(locale);
    this.#update();
  }

  async _addLocale(): Promise<void> {
    if (!this.enabled) return;
    // The select box now stands on its "add" entry. Switching to the current language sets it back
    // to that language, so a cancelled dialog leaves nothing wrong on show.
    if (!this.isTabbar) this._switchLocale(this.currentLocale);
    // The code of the dialog is loaded only when it is first wanted. A failed load ends in
    // defaultOnError below.
    const fetchCode = () => import('./addLanguageDialog');
    await openWhileHere(pressedElement(), fetchCode, ({ openAddLanguageDialog }) =>
      openAddLanguageDialog({
        allowAutoTranslate: this.allowAutoTranslate,
        availableLanguages: this.remainingLocales.map(languageOption),
        usedLanguages: this.inUseLocales.map(languageOption),
        onAddLanguage: (request) => this.#add(request),
      }),
    ).catch(defaultOnError);
  }

  _removeLocale(locale = this.currentLocale): void {
    // One language has to remain, so with fewer than two the question is not even asked.
    if (!this.enabled || this.inUseLocales.length < 2) return;
    const text = (name: string, ...values: string[]) => i18n.get(`${TEXTS}.remove.${name}`, values);
    new Dialog({
      type: 'confirm',
      headline: text('headline'),
      content: text('description', languageOption(locale).label),
      okButtonText: text('okay'),
      okButtonClass: 'negative',
      cancelButtonText: text('cancel'),
      nativeUI: false,
      positive: () => this.#remove(locale),
      // The select box still stands on its "remove" entry. Refreshing brings back the current
      // language.
      negative: () => this.#update(),
    });
  }

  /**
   * Answers whether the language was added, which the dialog takes as leave to close. The owner
   * learns of it in one of three ways: an awaited translation, onAdd with the source to copy from,
   * or onAdd with the locale alone.
   */
  async #add({ languageToAdd, copyContent, copySourceLang, autoTranslate }: NewLanguage): Promise<boolean> {
    const { onAdd, onAutoTranslate } = this.#options;
    if (this.allowAutoTranslate && autoTranslate) {
      try {
        await onAutoTranslate?.(copySourceLang, languageToAdd);
      } catch (error) {
        defaultOnError(error);
        // Nothing has been changed at this point, so the lists and the widget still agree, and the
        // dialog stays open for another try.
        return false;
      }
    } else if (this.allowCopy && this.inUseLocales.length > 0) {
      onAdd?.(languageToAdd, copyContent, copySourceLang);
    } else onAdd?.(languageToAdd);
    this.remainingLocales = this.remainingLocales.filter((locale) => locale !== languageToAdd);
    this.inUseLocales = [...this.inUseLocales, languageToAdd].sort();
    if (this.isTabbar) this.#addTab(languageToAdd);
    else this.#fillSelectBox();
    // Each field has to know the language before _switchLocale asks it to show it.
    for (const field of this.localizedFields) field.addLanguage(languageToAdd);
    this._switchLocale(languageToAdd);
    // _switchLocale leaves early if the switcher was disabled during a translation. The widget has
    // a new entry even so and must be refreshed.
    this.#update();
    return true;
  }

  #remove(locale: string): void {
    this.inUseLocales = this.inUseLocales.filter((other) => other !== locale);
    // A language that the branch does not have can be removed but is not offered again. The others
    // join the end of the list, so after removals it need not follow the order of the branch.
    if (isBranchLocale(locale)) this.remainingLocales.push(locale);
    this.#options.onRemove?.(locale);
    for (const field of this.localizedFields) field.removeLanguage(locale);
    if (this.isTabbar) this.#tabOf(locale)?.remove();
    else this.#fillSelectBox();
    // Opens the first remaining language whichever one was removed, with skipSave set: from de_DE,
    // en_US and fr_FR without en_US it leads to de_DE.
    this._switchLocale(this.inUseLocales[0], true);
    this.#update();
  }

  #buildTabs(): HTMLElement {
    const widget = DomUtil.createEl('div', 'translation-switch tabbar', null, {
      role: 'tablist',
      'aria-orientation': 'horizontal',
      'data-snap-ignore': App.isMobile || undefined,
    });
    // Created before the tabs, because #addTab places each tab in front of this button.
    this.#addButton = DomUtil.createEl('button', 'add-language add we-icon', '+', {
      type: 'button',
      'aria-label': i18n.get(`${TEXTS}.add`),
      tabindex: 0,
    });
    widget.append(this.#addButton);
    for (const locale of this.inUseLocales) this.#addTab(locale);
    // One listener serves all tabs, including those added later. The remove button lies inside its
    // tab, so it has to be tested before the plain switch, or removing would just open the
    // language.
    widget.addEventListener('click', ({ target }) => {
      const locale = DomUtil.closest(target, '.tab')?.getAttribute('data-key');
      if (DomUtil.closest(target, '.add-language')) void this._addLocale();
      else if (locale && DomUtil.closest(target, '.remove-language')) this._removeLocale(locale);
      else this._switchLocale(locale);
    });
    return widget;
  }

  #addTab(locale: string): void {
    const { label } = languageOption(locale);
    const country = countryOf(locale);
    // A tab cannot hold a button that one can hear: the caption alone is what it says.
    const tab = DomUtil.createEl('div', 'tab', null, { role: 'presentation', 'data-key': locale });
    // The role sits on the caption and not on the tab around it, so #update sets the aria
    // attributes there, too.
    const role = { role: 'tab', tabindex: 0, 'data-short-key': country };
    const caption = DomUtil.createEl('span', 'label', null, role, tab);
    DomUtil.createEl('span', `lang lang-${country}`, null, null, caption);
    DomUtil.createEl('span', 'title', markedLabel(label, locale), null, caption);
    const removal = {
      type: 'button',
      'aria-label': i18n.get(`${TEXTS}.remove`),
      'data-testid': 'remove-language',
    };
    DomUtil.createEl('button', 'remove-language remove we-icon', 'c', { ...removal, tabindex: 0 }, tab);
    this.#addButton?.before(tab);
  }

  /**
   * Compares the attribute in code instead of building a selector, so a locale needs no escaping.
   */
  #tabOf = (locale: string): Element | undefined =>
    [...this.widget.querySelectorAll('.tab')].find((tab) => tab.getAttribute('data-key') === locale);

  #buildSelectBox(): HTMLElement {
    const widget = DomUtil.createEl('div', 'translation-switch simple input-group select');
    const content = DomUtil.createEl('div', 'content', null, null, widget);
    this.#flag = DomUtil.createEl('span', 'lang', null, null, content);
    const select = DomUtil.createEl(
      'select',
      'language-chooser',
      null,
      { 'data-testid': 'translation-switcher-select', 'aria-label': i18n.get(`${TEXTS}.add.description`) },
      widget,
    ) as HTMLSelectElement;
    // Has to be set before #fillSelectBox, which does nothing visible without it.
    this.#selectBox = select;
    const option = (name: string, value: string, text: string) =>
      DomUtil.createEl('option', name, text, { value }, select) as HTMLOptionElement;
    option('separator', 'separator', SEPARATOR).disabled = true;
    option('add', ADD, i18n.get(`${TEXTS}.add`));
    option('remove', REMOVE, i18n.get(`${TEXTS}.remove`));
    this.#fillSelectBox();
    // Two of the entries are commands and not languages. Their handlers set the box back to a
    // language through #update.
    select.addEventListener('change', () => {
      if (select.value === ADD) void this._addLocale();
      else if (select.value === REMOVE) this._removeLocale();
      else this._switchLocale(select.value);
    });
    return widget;
  }

  #fillSelectBox(): void {
    const select = this.#selectBox;
    // Removes only the languages. Separator and commands stay, and the new options go in front of
    // them. The selection is lost on the way, so a call of #update has to follow.
    for (const option of select?.querySelectorAll('.locale') ?? []) option.remove();
    const options = this.inUseLocales.map((locale) => {
      const { label, name } = languageOption(locale);
      // Name and label are joined with a dash, unless they are the same, in which case the text
      // stands once.
      const text = markedLabel(name === label ? name : `${name} - ${label}`, locale);
      return DomUtil.createEl('option', 'locale', text, { value: locale });
    });
    select?.prepend(...options);
  }

  /** Shows which language is current, and what can be done with so many of them. */
  #update(): void {
    const { currentLocale, inUseLocales, widget } = this;
    const tabs = [...widget.querySelectorAll('.tab')];
    tabs.forEach((tab, index) => {
      const isActive = tab.getAttribute('data-key') === currentLocale;
      tab.classList.toggle('active', isActive);
      const caption = tab.querySelector('.label');
      caption?.setAttribute('aria-setsize', String(tabs.length));
      // Positions count from 1 in the order of the page, so they are written anew for all tabs
      // after each change.
      caption?.setAttribute('aria-posinset', String(index + 1));
      caption?.setAttribute('aria-selected', String(isActive));
    });
    const isLast = inUseLocales.length === 1;
    if (this.isTabbar) {
      widget.classList.toggle('last-language', isLast);
      // Set from three languages on.
      widget.classList.toggle('collapsed-tabs', inUseLocales.length > 2);
      return;
    }
    if (this.#flag) this.#flag.className = `lang lang-${countryOf(currentLocale)}`;
    if (!this.#selectBox) return;
    // Also undoes a command entry that the user has just picked.
    this.#selectBox.value = currentLocale;
    const removal = this.#selectBox.querySelector<HTMLOptionElement>('.remove');
    // Keeps the removal entry from being chosen for the only language, in line with the check in
    // _removeLocale.
    if (removal) removal.disabled = isLast;
  }
}

/** Of the flag. */
function countryOf(locale: string): string {
  // Takes the first two letters after the underscore: de_AT gives "at", en_US gives "us" and then
  // "en". A locale without a region, such as "de", gives an empty string.
  const country = (locale.split('_')[1] ?? '').slice(0, 2).toLowerCase();
  return ['us', 'gb'].includes(country) ? 'en' : country;
}
