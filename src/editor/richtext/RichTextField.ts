import type { Editor } from 'hugerte';
import { customAlphabet } from 'nanoid';
import { App } from '@/core/app';
import { i18n, isContentRtl, isInterfaceRtl } from '@/core/i18n';
import { isMissingCode, load } from '@/core/on-demand';
import { highlight } from '@/core/ui/forms';
import { DomUtil } from '@/core/util/dom';
import { sanitizationRulesStore, sanitize } from '@/core/util/html';
import { Dialog } from '@/design/legacy/Dialog';
import { type FileHandle, WebFileHandle } from '@/native/files';
import type { BlockWindow } from '@/pages/blocks/definitions';
import { blocksStand } from '@/pages/blocks/drawings';
import { learnBlocks } from '@/pages/blocks/editing';
import { defineEditableHashtag } from '@/pages/blocks/inline/editableHashtag';
import { ContentBlockRegistry } from '@/pages/blocks/registry';
import { type LocalizedValues, MultilingualFieldBase } from '../posts/MultilingualFieldBase';
import { addressesIn, toEditingForm, toStoredForm } from './content';
import { showEditorNotice } from './editorNotice';
import { listenToEditor } from './events';
import { dressEditor } from './frame';
import { insertInto } from './insertion';
import { MediaBox } from './media-box/MediaBox';
import type { FieldOwner, RichTextFieldOptions } from './options';
import { pluginsFor } from './plugins';
import { settingsOf } from './settings';
import { readHistory, startHistory, type UndoHistory } from './undo';
import { type UploadOptions, type UploadSource, Uploads } from './uploads';
import './richText.css';

const DELETION = 'editor.field.rich-text.widget.delete';
const DEFAULT_HEIGHT = 400;
const FOCUS_DELAY = 500;

const randomId = customAlphabet('0123456789abcdefghijklmnopqrstuvwxyz', 12);

/** A text with formatting, pictures and widgets, in each language of a form. */
export class RichTextField extends MultilingualFieldBase<string, RichTextFieldOptions> {
  readonly slug: string;
  readonly form?: FieldOwner;
  readonly showPageBackgroundInitial?: boolean;
  showPageBackgroundCurrent?: boolean;
  _dirtyFlag: Record<string, boolean> = {};
  _editor: Editor | null = null;
  _initDone = false;
  /** The text that was last given to the editor, or waits for it. */
  _lastSetValue = '';
  _inputGroup: HTMLElement | null = null;
  _mediaBox: MediaBox | null = null;
  /** These stay as they are written: nobody has touched them. */
  givenAddresses = new Set<string | null>();
  /** The text that the editor shows, as it is stored. */
  #given = '';
  /** The same as the editor writes it down while nobody has changed it. */
  #untouched?: string | null;
  /** The languages that were shown before the present one. */
  readonly #left = new Map<string, { text: string; history: UndoHistory }>();
  /** In the place of the editor until that is there. */
  #notice?: ReturnType<typeof showEditorNotice>;
  readonly #uploads = new Uploads(this);
  readonly #timers = new Set<ReturnType<typeof setTimeout>>();
  #isDisposed = false;

  constructor(options: RichTextFieldOptions = {}) {
    super({
      ...options,
      autoFocus: options.autoFocus !== false,
      minHeight: options.minHeight || DEFAULT_HEIGHT,
    });
    this.slug = options.slug ?? 'unnamed-richtext-field';
    this.form = options.parentForm;
    this.showPageBackgroundInitial =
      options.showPageBackground ?? options.installationConfig?.showPageBackground;
    // Until the editor is ready.
    this._blockers = 1;
  }

  render(parent: HTMLElement): void {
    const { headline, tooltip, hideMediaBox, mediaBox, placeholder = '' } = this.options;
    const classes = ['editor-field', `editor-field-${this.slug}`];
    if (hideMediaBox) classes.push('hidden-media-box');
    if (isInterfaceRtl()) classes.push('interface-direction-rtl');
    const group = DomUtil.createEl('div', classes.join(' '), null, null, parent);
    this._inputGroup = group;
    const applicationId = `app-mce_${randomId()}`;
    if (headline) this.createHeadlineElement(headline, group, tooltip, applicationId);
    const area = DomUtil.createEl('textarea', `editor-field-textarea editor-${this.slug}`, null, {
      placeholder,
      tabindex: 0,
      id: `mce_${randomId()}`,
    }) as HTMLTextAreaElement;
    group.append(area);
    if (mediaBox) this._mediaBox = new MediaBox(this, group);
    void this.#start(area, applicationId);
  }

  /** The stored text of a locale, or without one the text as it would be stored now. */
  getValue(locale?: string): string | null | undefined {
    if (locale) return this.contents[locale];
    const editor = this._editor;
    if (!editor || !this._initDone) return '';
    return toStoredForm(editor.getContent() + (this._mediaBox?.getStoredForm() ?? ''));
  }

  /** With `registerAsChange` it is a step of whoever edits, and can be undone. */
  setValue(html?: string | null, registerAsChange = false): void {
    const text = html ?? '';
    if (!registerAsChange) this.#given = text;
    const editor = this._editor;
    if (!editor || !this._initDone) {
      this._lastSetValue = text;
      return;
    }
    if (!registerAsChange) this.#uploads.endWithText();
    const locale = this._currentLocale ?? '';
    editor.getDoc().documentElement.lang = locale.replaceAll('_', '-');
    // An Arabic text also runs its own way while somebody writes it in an English interface.
    if (locale) editor.getBody().dir = isContentRtl({ [locale]: text }) ? 'rtl' : 'ltr';
    // Not before: until the widgets are known, cleaning takes them away.
    const clean = sanitize(text, 'basic', { allowComments: true });
    if (!registerAsChange) this.givenAddresses = addressesIn(clean);
    const shown = toEditingForm(this._mediaBox?.takeFrom(clean) ?? clean);
    if (registerAsChange) {
      const exchange = () => void editor.setContent(shown);
      editor.undoManager.transact(() => this.#uploads.keepPlaces(exchange));
    } else {
      editor.setContent(shown);
      const left = this.#left.get(locale);
      // Meanwhile a translation may have come in its place.
      startHistory(editor, left?.text === text ? left.history : undefined);
      editor.setDirty(false);
      this._lastSetValue = shown;
      this.#untouched = this.getValue();
    }
    this.options.onUpdate?.();
  }

  /** What was done in a language can still be undone after a look at another one. */
  override switchLanguage(locale: string, skipSave = false): void {
    const { _editor: editor, _currentLocale: former } = this;
    if (!locale || locale === former) return;
    if (!skipSave && former) this.saveValue();
    if (editor && this._initDone && former) {
      this.#left.set(former, { text: this.contents[former] ?? '', history: readHistory(editor) });
    }
    super.switchLanguage(locale, true);
  }

  /** A text that nobody has touched, or whose changes are undone, stays as it is stored, to the letter. */
  override saveValue(locale = this._currentLocale): string | null | undefined {
    const isTouched = this._initDone && (this.isDirty() || this._dirtyFlag[locale ?? '']);
    if (!locale || (isTouched && this.getValue() !== this.#untouched)) return super.saveValue(locale);
    if (this._initDone) this.contents[locale] = this.#given;
    return this.contents[locale];
  }

  override hasContentChanged = (locale = this._currentLocale ?? ''): boolean => {
    if (!this._dirtyFlag[locale]) return false;
    const { showPageBackgroundCurrent: background, showPageBackgroundInitial: initial } = this;
    if (background !== undefined && background !== initial) return true;
    return !DomUtil.isHTMLEqual(this.contents[locale] ?? '', this._oldContents[locale] ?? '');
  };

  isDirty(): boolean {
    return this._editor?.isDirty() ?? false;
  }

  override applyChanges(): void {
    const saved = this.contents[this._currentLocale ?? ''] ?? '';
    // Whoever goes on writing while the text is being saved has changed it again.
    if (saved !== this.#given) this.#untouched = saved;
    const isAhead = this.isDirty() && this.getValue() !== this.#untouched;
    super.applyChanges();
    this._dirtyFlag = {};
    this.#given = saved;
    this._editor?.setDirty(false);
    if (isAhead) this._editor?.setDirty(true);
  }

  override refreshContents(contents: LocalizedValues<string>): void {
    super.refreshContents(contents);
    this._dirtyFlag = {};
  }

  /** The text of the present language is no longer the stored one. */
  noteEdit(): void {
    this._dirtyFlag[this._currentLocale ?? ''] = true;
  }

  /** For every change that does not come from typing. */
  _registerChange(): void {
    this._editor?.setDirty(true);
    this.noteEdit();
    const value = this._currentLocale ? this.saveValue() : this.getValue();
    this.options.onValueChange?.(value ?? '');
  }

  onShowPageBackgroundChange(value: boolean): void {
    this.showPageBackgroundCurrent = value;
    this.options.onAdditionalDataChanged?.({ showPageBackground: value });
    this._registerChange();
  }

  onBlockStateChange(): void {
    this.form?.onBlockStateChange();
  }

  override block(): void {
    super.block();
    this.onBlockStateChange();
  }

  override unblock(): void {
    super.unblock();
    this.onBlockStateChange();
  }

  setReadonly(isReadonly = false): void {
    this._editor?.mode.set(isReadonly ? 'readonly' : 'design');
  }

  highlight(): void {
    const body = this._editor?.getBody();
    if (body) highlight(body);
  }

  /** Where somebody writes. What has been `edited` gives way. */
  insertHTML(
    content: string | Element | null | undefined,
    edited: Element | null = null,
    toMediaBox = false,
    placeholder?: string,
  ): void {
    const editor = this._editor;
    if (!editor || !content) return;
    if (toMediaBox && this._mediaBox) this._mediaBox.place(content, edited, placeholder);
    else insertInto(editor, content, edited);
  }

  _queryContentElement(selector: string): Element | null {
    return this._editor?.getDoc()?.querySelector(selector) ?? null;
  }

  _replaceContentElement(next?: Element | null, former?: Element | null): Element | null {
    const editor = this._editor;
    if (!editor || !next || !former) return null;
    editor.undoManager.transact(() => former.replaceWith(next));
    return former;
  }

  _replaceMediaBoxThumb(element: Element, item: Element): void {
    this._mediaBox?.place(element, item);
  }

  _removePlaceholder = (selector: string): void => this.#uploads.removePlaceholder(selector);

  _replacePlaceholder = (element: Element, selector: string): void =>
    this.#uploads.replacePlaceholder(element, selector);

  uploadFile = (file: FileHandle, options?: UploadOptions): Promise<void> =>
    this.#uploads.uploadFile(file, options);

  uploadFileWithPlaceholder = (file: FileHandle | null | undefined, source: UploadSource): void =>
    this.#uploads.uploadFileWithPlaceholder(file, source);

  convertFileHandles(files: Iterable<File>): FileHandle[] {
    return [...files].map((file) => new WebFileHandle(new Blob([file], { type: file.type }), file.name));
  }

  confirmSelectionDeleteDialog(element: Element, remove?: () => void): void {
    new Dialog({
      type: 'confirm',
      headline: i18n.get(`${DELETION}.title`),
      content: i18n.get(`${DELETION}.warning`),
      cancelButtonText: i18n.get(`${DELETION}.cancel`),
      okButtonText: i18n.get(`${DELETION}.ok`),
      okButtonClass: 'negative',
      positive: () => this.#delete(element, remove ?? (() => this._editor?.dom.remove(element))),
    });
  }

  /** One writes on where it stood. */
  #delete(element: Element, remove: () => void): void {
    const editor = this._editor;
    const place = element.parentNode;
    if (!editor || !place) return;
    editor.undoManager.transact(() => {
      const position = editor.dom.nodeIndex(element);
      remove();
      const next = place.childNodes[position];
      if (next?.nodeName === 'P') editor.selection.setCursorLocation(next, 0);
      else editor.selection.setCursorLocation(place, position);
    });
  }

  dispose(): void {
    this.#isDisposed = true;
    this.#notice?.end();
    for (const timer of this.#timers) clearTimeout(timer);
    this.#uploads.dispose();
    const editor = this._editor;
    this._editor = null;
    this._initDone = false;
    // A last level to undo would need a selection, and Firefox has none when the page has gone.
    if (editor?.initialized) editor.undoManager.ignore(() => editor.remove());
    else editor?.remove();
    this._mediaBox?.dispose();
    this._mediaBox = null;
    this._inputGroup?.remove();
    this._inputGroup = null;
    this.contents = {};
    this._oldContents = {};
    this._dirtyFlag = {};
    this._blockers = 0;
  }

  /** The code comes with the first field. Without it, or without the list of widgets, nobody can write. */
  async #start(area: HTMLTextAreaElement, applicationId: string): Promise<void> {
    const notice = showEditorNotice(area, this.options.minHeight ?? DEFAULT_HEIGHT);
    this.#notice = notice;
    try {
      const plugins = pluginsFor(this.options);
      const [{ createEditor }] = await Promise.all([
        load('richTextEditor'),
        ContentBlockRegistry.prepareEditing(Object.values(this.contents)),
        // On a slow line each thing that waits for another one counts.
        ...plugins.map((plugin) => plugin.load()),
      ]);
      if (this.#isDisposed) return;
      const editor = await createEditor(area, this, plugins, {
        ...settingsOf(this.options, plugins),
        // What floats over the text has to move with it where a dialog scrolls.
        ui_mode: area.closest('.dialog.editor-dialog') ? 'split' : 'combined',
        setup: (started: Editor) => this.#listen(started, applicationId),
      });
      await nextFrame();
      if (!this.#isDisposed) editor.render();
    } catch (error) {
      if (!isMissingCode(error)) reportError(error);
      if (!this.#isDisposed) notice.fail(() => void this.#start(area, applicationId));
    }
  }

  #listen(editor: Editor, applicationId: string): void {
    this._editor = editor;
    editor.on('init', () => this.#begin(editor, applicationId));
    this.#uploads.watch(editor);
    listenToEditor(this, editor);
  }

  #begin(editor: Editor, applicationId: string): void {
    const { preview } = this.options;
    dressEditor(editor, this._inputGroup, applicationId);
    const win = editor.getWin() as BlockWindow;
    defineEditableHashtag(win);
    ContentBlockRegistry.defineBlocks(win);
    editor.on('remove', () => ContentBlockRegistry.leaveWindow(win));
    const learn = () => learnBlocks(editor);
    learn();
    editor.on('remove', sanitizationRulesStore.subscribe(learn));
    void ContentBlockRegistry.loadScripts();
    this._initDone = true;
    this.setValue(this._lastSetValue);
    void blocksStand(editor.getBody()).then(() => this.#show(editor));
    if (preview) {
      this.setReadonly(true);
      const header = editor.getContainer().querySelector<HTMLElement>('.tox-editor-header');
      if (header && !(App.isIOS && App.isMobile)) header.hidden = true;
    }
  }

  /** Who wrote into a widget before that is drawn would write into nothing. */
  #show(editor: Editor): void {
    if (this.#isDisposed) return;
    this.#notice?.end();
    this._blockers = 0;
    this.onBlockStateChange();
    const takesFocus = this.options.autoFocus && !App.isMobile && App.browser !== 'edge';
    if (takesFocus) this.#later(FOCUS_DELAY, () => editor.focus());
  }

  /** Nothing of it happens after the field is gone. */
  #later(delay: number, action: () => void): void {
    const timer = setTimeout(() => {
      this.#timers.delete(timer);
      action();
    }, delay);
    this.#timers.add(timer);
  }
}

const nextFrame = (): Promise<number> => new Promise((resolve) => requestAnimationFrame(resolve));
