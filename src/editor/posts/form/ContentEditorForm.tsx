/*
 * Builds the fields of a content type, lays them out, and keeps them in step while languages are
 * added, removed, translated or switched. Each field holds its own values by locale; the form
 * holds the list of languages, the shown one and, in options.contents, the stored state that a
 * save is compared with. getUpdatedContents gathers what the fields report as changed and adds a
 * null for each stored language that is gone. After a save or a reload, applyChanges or
 * refreshContents has to renew that stored state. Work that outlasts a call checks whether the
 * form has been disposed of.
 */
import { AuthMgr } from '@/auth/session/AuthMgr';
import { FlagMgr } from '@/core/flags';
import { i18n, isInterfaceRtl } from '@/core/i18n';
import { copy } from '@/core/util/common';
import { DomUtil } from '@/core/util/dom';
import { hideGrowl, showGrowl } from '@/design/legacy/Growl';
import { showProgress } from '@/design/legacy/showProgress';
import { cx } from '@/design/system/classes';
import type { TitleAssistant } from '../../assistant/TitleAssistant';
import { FormLanguages } from '../../languages/FormLanguages';
import { languageOption } from '../../languages/languageOptions';
import { ContentMode } from '../../richtext/ContentMode';
import { RichTextField } from '../../richtext/RichTextField';
import { type FormContents, getContentsBySlug } from '../../utilities/contents';
import { TextareaField } from '../TextareaField';
import { TextField } from '../TextField';
import { createFields, type EditorField, valuesOf } from './createFields';
import { deriveChanges, deriveFields } from './derivedFields';
import { FIELDS, type FieldStructure } from './fields';
import type { ContentEditorFormOptions } from './options';
import { translationsApi } from './TranslationsApi';

/** What has changed in each locale. Null: the value, or the whole locale, is gone. */
export type ChangedContents = Record<string, Record<string, unknown> | null>;

/** The fields of a post, a page or another text, in all its languages. */
export class ContentEditorForm {
  /**
   * Its contents are the stored state, not the edited one. Missing or empty contents are filled in
   * on the caller's own object, while later updates put a copy in their place.
   */
  readonly options: ContentEditorFormOptions;
  readonly contentType: ContentMode;
  readonly form: HTMLElement;
  /**
   * In the order of creation, which is also the order in which required fields are checked. Empty
   * after dispose.
   */
  _fields: EditorField[] = [];
  _locale: string;
  /** The languages of the content, in their order. */
  _locales: string[];
  /**
   * Missing when disableMultiLang is set and after dispose, hence the optional calls.
   */
  #languages?: FormLanguages;
  #assistant?: TitleAssistant;
  /**
   * Translations under way. Several can run at once, so a plain flag would be cleared by the first
   * one that ends.
   */
  #translationCount = 0;
  #progress?: HTMLElement;
  #isDisposed = false;

  constructor(options: ContentEditorFormOptions) {
    this.options = options;
    const isKnown = options.contentType && options.contentType in FIELDS;
    // An unknown or missing type is treated as a plain rich text.
    this.contentType = isKnown ? (options.contentType as ContentMode) : ContentMode.RichText;
    options.contents ??= {};
    this._locale = i18n.getPreferredContentLocale(options.contents);
    // The form needs one language to show. With nothing stored, {} becomes for instance { en_US:
    // {} }, which getUpdatedContents still counts as not stored.
    if (Object.keys(options.contents).length === 0) options.contents[this._locale] = {};
    this._locales = Object.keys(options.contents);
    const classes = `form editor type-${this.contentType}`;
    this.form = DomUtil.createEl('div', classes, null, { role: 'form' }, options.parent);
    if (!options.disableMultiLang) this.#languages = new FormLanguages(this);
    this._fields = createFields({
      contentType: this.contentType,
      contents: options.contents,
      options,
      form: this,
      // The assistant arrives later through a dynamic import, so early changes may find none.
      onTextChange: () => this.#assistant?.draw(),
    });
    // A type without a layout of its own gets its fields one below the other, in the order of
    // creation.
    const layout = FIELDS[this.contentType]?.layout?.() ?? this._fields.map(({ slug = '' }) => slug);
    this._renderFormFields(layout);
    // Comes after rendering and skips saving, since nobody can have typed anything yet.
    this.switchLanguage(this._locale, true);
    if (hasTitleAssistant(this.contentType)) void this.#addAssistant();
  }

  getForm(): HTMLElement {
    return this.form;
  }

  getField(slug: string): EditorField | undefined {
    return this._fields.find((field) => field.slug === slug);
  }

  getLocale(): string {
    return this._locale;
  }

  getLocales(): string[] {
    return this._locales;
  }

  /**
   * Adds the language to each field and then to the list. With isCopy the fields take over the
   * values of sourceLocale. A locale already in the list keeps its place and is not entered twice.
   * The language control is not redrawn here; addLanguages does that once for the whole batch.
   */
  addLanguage(locale: string, isCopy = false, sourceLocale = '', skipSave = false): void {
    for (const field of this._fields) {
      field.addLanguage(locale, isCopy, sourceLocale, skipSave);
      // Such a field only looks for changes where somebody has written.
      if (field instanceof RichTextField) field._dirtyFlag[locale] = true;
    }
    if (!this._locales.includes(locale)) this._locales.push(locale);
  }

  addLanguages(locales: string[], isCopy = false, sourceLocale = '', skipSave = false): void {
    for (const locale of locales) this.addLanguage(locale, isCopy, sourceLocale, skipSave);
    this.#languages?.draw();
  }

  /**
   * Leaves options.contents alone: a locale that is stored there but no longer listed here is how
   * getUpdatedContents recognises a removed language. The shown locale is not changed here either.
   */
  removeLanguage(locale: string, skipSave = false): void {
    for (const field of this._fields) field.removeLanguage(locale, skipSave);
    this._locales = this._locales.filter((other) => other !== locale);
  }

  removeLanguages(locales: string[]): void {
    for (const locale of locales) this.removeLanguage(locale, true);
    this.#languages?.draw();
  }

  /**
   * The fields go first, because the language control and the assistant are drawn from the form's
   * new locale. Without skipSave the fields may first keep what has been typed in the language
   * they leave.
   */
  switchLanguage(locale: string, skipSave = false): void {
    for (const field of this._fields) field.switchLanguage(locale, skipSave);
    this._locale = locale;
    this.#languages?.draw();
    this.#assistant?.draw();
  }

  /** Adds a language with the words of a machine; what that leaves out comes from the source. */
  async addAutoTranslation(sourceLocale: string, targetLocale: string): Promise<void> {
    // What is being written there counts, too.
    if (sourceLocale === this._locale) for (const field of this._fields) field.saveValue();
    const values = this._fields.map((field) => [field.slug, field.getValue(sourceLocale)] as const);
    // Pictures, films and empty values are not sent. As the reply has nothing for them, they are
    // copied from the source below.
    const contents = Object.fromEntries(values.filter(([, value]) => typeof value === 'string'));
    // Stands before the try, so that the finally block takes back exactly what was counted.
    this.#countTranslation(1);
    try {
      const reply = await translationsApi.getContentTranslations(sourceLocale, targetLocale, contents);
      // The form may have been closed during the request; its lists are empty then and must stay
      // so.
      if (this.#isDisposed) return;
      // The language is added empty first, then filled field by field.
      this.addLanguage(targetLocale, false, sourceLocale);
      const translated = { [targetLocale]: reply.contents };
      for (const field of this._fields) {
        const isRich = field instanceof RichTextField;
        const value = getContentsBySlug(field.slug ?? '', translated, isRich)[targetLocale];
        // An empty translation counts as left out, too. If the reply holds just { title: 'Vent' },
        // the title is set and the teaser becomes a copy of the source's.
        if (value) field.setContentsForLocale(targetLocale, value);
        else field.addLanguage(targetLocale, true, sourceLocale, true);
      }
    } finally {
      this.#countTranslation(-1);
    }
  }

  /** What has arrived stays, also when another language fails. Whoever writes meanwhile goes on in their language. */
  async addAutoTranslations(sourceLocale: string, targetLocales: string[]): Promise<void> {
    // Taken before the requests start and compared at the end, to tell whether somebody has
    // written or uploaded meanwhile.
    const before = this.#whatIsShown;
    const notice = showProgress(`${TRANSLATION}.progress`, namesOf(targetLocales));
    this.#progress = notice;
    // The requests run side by side, and a rejected one does not discard the others. With
    // Promise.all the first failure would end the wait while other languages are still arriving.
    const results = await Promise.allSettled(
      targetLocales.map((locale) => this.addAutoTranslation(sourceLocale, locale)),
    );
    hideGrowl(notice);
    if (this.#isDisposed) return;
    // The results keep the order of targetLocales, whichever reply came first, so the index finds
    // the language.
    const failed = targetLocales.filter((_locale, index) => results[index]?.status === 'rejected');
    if (failed.length > 0) showGrowl(i18n.get(`${TRANSLATION}.failed`, [namesOf(failed)]), { type: 'error' });
    // With fr_FR arrived and pl_PL failed, this finds fr_FR. Without a match the shown language
    // stays.
    const last = targetLocales.findLast((locale) => this._locales.includes(locale));
    if (last && this.#whatIsShown === before) this.switchLanguage(last);
  }

  block(): void {
    for (const field of this._fields) field.block();
  }

  unblock(): void {
    for (const field of this._fields) field.unblock();
  }

  /** Uploads and translations are still on their way, or a text editor is. */
  isBlocked(): boolean {
    return this.#translationCount > 0 || this._fields.some((field) => field.isBlocked());
  }

  /** Of these only what would be lost. */
  isAtWork(): boolean {
    // A text editor that has not started blocks the form as well, but holds nothing written yet.
    const isStarting = (field: EditorField) => field instanceof RichTextField && !field._initDone;
    return (
      this.#translationCount > 0 || this._fields.some((field) => field.isBlocked() && !isStarting(field))
    );
  }

  /**
   * Passes on the state of the whole form, so one finished upload does not report it as free while
   * another is running.
   */
  onBlockStateChange(): void {
    this.#languages?.draw();
    this.options.onBlockStateChange?.(this.isBlocked());
  }

  /** Leads to the first field that lacks something, in the language that lacks it. */
  checkRequiredFields(): boolean {
    for (const field of this._fields) {
      // The answer is true when nothing is missing, or else the locale that lacks the value. An
      // empty answer names no language and means the shown one.
      const answer = field.options.required ? field.checkRequired() : true;
      if (answer === true) continue;
      this.#languages?.show(answer || this._locale);
      field.highlight?.();
      showGrowl(field.options.requiredError ?? missingText(field));
      // The form can be used again by then.
      setTimeout(() => this.#focus(field));
      return false;
    }
    return true;
  }

  /**
   * Gathers the present values by locale and then by slug, changed or not. Derived values are
   * spread last and so win over a value of the same name that is already there.
   */
  getContents(): Record<string, Record<string, unknown>> {
    const contents: Record<string, Record<string, unknown>> = {};
    for (const field of this.#storedFields) {
      const { slug = '' } = field;
      for (const [locale, value] of Object.entries(field.getContents())) {
        const derived = deriveFields(this.contentType, slug, value);
        contents[locale] = { ...contents[locale], [slug]: value, ...derived };
      }
    }
    return contents;
  }

  /**
   * The result holds changes only. If English has a title and a teaser and just the title becomes
   * "Sun", it is { en_US: { title: 'Sun' } }. An empty object means there is nothing to save.
   */
  getUpdatedContents(): ChangedContents {
    const stored = this.options.contents ?? {};
    // A locale with an empty object does not count as stored. The nulls of a new post are
    // therefore sent, and removing such a locale sends nothing.
    const isStored = (locale: string) => Object.keys(stored[locale] ?? {}).length > 0;
    const changed: ChangedContents = {};
    for (const field of this.#storedFields) {
      const { slug = '' } = field;
      for (const [locale, value] of Object.entries(field.getUpdatedContents())) {
        // A field may still report a language that has been removed. That is told below by one
        // null for the whole locale, not by values.
        if (!this._locales.includes(locale)) continue;
        // What was empty from the start may have been filled by a colleague since.
        if (value === null && !field._oldContents[locale] && isStored(locale)) continue;
        const derived = deriveChanges(this.contentType, slug, value);
        changed[locale] = { ...changed[locale], [slug]: value, ...derived };
      }
    }
    const removed = Object.keys(stored).filter(
      (locale) => !this._locales.includes(locale) && isStored(locale),
    );
    // Set after the loop, so that the null replaces whatever stood there for the locale.
    for (const locale of removed) changed[locale] = null;
    return changed;
  }

  /** Shows what is stored by now, in the languages that it has by now. */
  refreshContents(contents?: FormContents): void {
    if (!contents) return;
    this.options.contents = copy(contents);
    for (const field of this.#storedFields) field.refreshContents(this.#valuesOf(field, contents));
    // The fields have their new values by now; the language control is renewed after the list,
    // since it draws from it.
    this._locales = Object.keys(contents);
    this.#languages?.renew();
    const isLeft = this._locales.includes(this._locale);
    // A colleague may have removed the shown language; then the preferred one of the new contents
    // is shown. Saving is skipped so that the old text in the inputs does not replace the
    // refreshed values.
    this.switchLanguage(isLeft ? this._locale : i18n.getPreferredContentLocale(contents), true);
  }

  /** The present values are the stored ones. */
  applyChanges(contents?: FormContents): void {
    if (!contents) return;
    // Has to follow a save. With the old contents kept, a language just deleted would still count
    // as stored and be reported as removed again.
    this.options.contents = copy(contents);
    for (const field of this._fields) field.applyChanges();
  }

  hasChanged(skipSave = false): boolean {
    return this._fields.some((field) => field.hasChanged(skipSave));
  }

  canHandleAltText(): boolean {
    return this.contentType === ContentMode.ArticlePost || this.contentType === ContentMode.PicturePost;
  }

  dispose(): void {
    // Comes first: translations still running see it when they return, and neither add a language
    // nor change the count.
    this.#isDisposed = true;
    if (this.#progress) hideGrowl(this.#progress);
    for (const field of this._fields) field.dispose?.();
    this.#translationCount = 0;
    // Told directly, because whoever listens would otherwise wait for uploads or translations that
    // this form no longer reports.
    this.options.onBlockStateChange?.(false);
    this.#languages?.dispose();
    this.#languages = undefined;
    this.#assistant?.dispose();
    this.#assistant = undefined;
    this.form.remove();
    this._fields = [];
    this._locales = [];
  }

  /**
   * A nested list becomes a row. From ['title', ['image', 'teaser']] come a wrapper for the title
   * and a row with the item count 2 that holds two wrappers.
   */
  _renderFormFields(structure: FieldStructure, parent = this.form): void {
    for (const entry of structure) {
      if (Array.isArray(entry)) {
        const classes = cx('editor-field-row', isInterfaceRtl() && 'interface-direction-rtl');
        const row = DomUtil.createEl('div', classes, null, { 'data-item-count': entry.length }, parent);
        this._renderFormFields(entry, row);
        continue;
      }
      const field = this.getField(entry);
      // A layout may name fields that a flag has left out, or that have no control of their own.
      // They get no wrapper.
      if (!field?.render) continue;
      const wrapper = { 'data-item-slug': entry };
      field.render(DomUtil.createEl('div', 'editor-field-wrapper', null, wrapper, parent));
    }
  }

  /** With the files that are on their way. */
  get #whatIsShown(): string {
    // A text to compare, so that two moments can be told apart by value. The blocked state is part
    // of it because an upload that has just begun has no value yet.
    return JSON.stringify(this._fields.map((field) => [field.getValue(), field.isBlocked()]));
  }

  /** The control for the main picture only shows the values of others. */
  get #storedFields(): EditorField[] {
    return this._fields.filter(({ slug }) => slug !== 'primaryMedia');
  }

  #valuesOf(field: EditorField, contents: FormContents) {
    return valuesOf(field.slug ?? '', contents, this.contentType, field instanceof RichTextField);
  }

  async #addAssistant(): Promise<void> {
    const { TitleAssistant } = await import('../../assistant/TitleAssistant');
    const title = this.getField('title');
    const teaser = this.getField('teaser');
    // The assistant needs both fields. After dispose the list of fields is empty, so an import
    // that ends late stops here, too.
    if (!(title instanceof TextField) || !(teaser instanceof TextareaField)) return;
    const { postId, draftId } = this.options.contentMetadata ?? {};
    this.#assistant = new TitleAssistant(
      {
        contentId: postId ?? draftId,
        // Functions, not values: the shown language changes while the assistant lives on.
        getLocale: () => this._locale,
        getContentField: () => this.getField('content') as RichTextField | undefined,
      },
      title,
      teaser,
    );
    this.#assistant.draw();
  }

  #countTranslation(step: number): void {
    // dispose has set the count to zero; the finally of a late translation would take it to -1.
    if (this.#isDisposed) return;
    this.#translationCount += step;
    this.onBlockStateChange();
  }

  #focus(field: EditorField): void {
    // A rich text puts the focus through its own editor, which may not be there yet. Other fields
    // are found by their wrapper.
    if (field instanceof RichTextField) field._editor?.focus();
    else {
      const wrapper = this.form.querySelector<HTMLElement>(`[data-item-slug="${field.slug}"]`);
      wrapper?.scrollIntoView({ block: 'nearest' });
      wrapper?.querySelector<HTMLElement>('.editor-field-input, .editor-field-textarea')?.focus();
    }
  }
}

/**
 * Read when methods run, not while the class is defined, so it can stand below it.
 */
const TRANSLATION = 'editor.translation';

const namesOf = (locales: string[]): string =>
  locales.map((locale) => languageOption(locale).label).join(', ');

/** For fields without a sentence of their own. */
const missingText = ({ options }: EditorField): string =>
  i18n.get('editor.field.missing', [options.headline ?? i18n.get('editor.rich-text.content')]);

/** A machine helps with titles in the administration alone. */
const hasTitleAssistant = (contentType: ContentMode): boolean =>
  contentType === ContentMode.ArticlePost &&
  AuthMgr.isAdminPanel() &&
  FlagMgr.hasOne(['AI_ASSISTANT', 'QUILLMATE_EDITOR']);
