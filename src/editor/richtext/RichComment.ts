import type { Editor } from 'hugerte';
import type { HypermediaLink } from '@/api/links';
import { ContentMode } from './ContentMode';
import { RichTextField } from './RichTextField';
import { isClosed, regionOf } from './regions';

export interface RichCommentOptions {
  /** What screen readers call it. */
  label: string;
  /** What the area holds, as markup. */
  getMarkup: () => string;
  onInput: () => void;
  /** Whether a word is being put together from several keys. */
  isComposing: () => boolean;
  /** Finds the colleagues that can be mentioned. */
  accessor?: HypermediaLink;
}

const LOCALE = 'en_US';
/** In milliseconds: busy devices take their time. */
const KEY_LIFETIME = 3000;

/**
 * Takes the place of a plain area once it is ready. Until then one writes in the area, and goes on there where the
 * editor cannot come.
 */
export class RichComment {
  readonly #area: HTMLTextAreaElement;
  readonly #place: HTMLElement;
  readonly #options: RichCommentOptions;
  readonly #field: RichTextField;
  #editor?: Editor;

  constructor(area: HTMLTextAreaElement, place: HTMLElement, options: RichCommentOptions) {
    this.#area = area;
    this.#place = place;
    this.#options = options;
    // It needs its width to find its height.
    place.style.cssText = 'position: absolute; inset-inline: 0; visibility: hidden';
    this.#field = new RichTextField({
      contentMode: ContentMode.Comment,
      accessor: options.accessor,
      placeholder: area.placeholder,
      minHeight: area.offsetHeight,
      autoresizeBottomMargin: 0,
      autoFocus: false,
      onUpdate: () => setTimeout(() => this.#takeOver()),
    });
    this.#field.render(place);
    this.#field.switchLanguage(LOCALE, true);
  }

  /** Nothing as long as one writes in the area. */
  get value(): string | undefined {
    return this.#editor && (this.#field.getValue() ?? '');
  }

  focus(): void {
    this.#editor?.focus();
  }

  /** The comment is another one by now, and nobody has written yet. */
  renew(): void {
    const editor = this.#editor;
    if (!editor) return;
    this.#field.setValue(this.#options.getMarkup());
    if (editor.hasFocus()) goToEnd(editor);
  }

  setReadonly(isReadonly: boolean): void {
    if (this.#editor) this.#field.setReadonly(isReadonly);
  }

  dispose(): void {
    this.#field.dispose();
  }

  #takeOver(): void {
    const editor = this.#field._editor;
    if (!editor || this.#editor) return;
    const area = this.#area;
    // That word comes first.
    if (this.#options.isComposing()) {
      area.addEventListener('compositionend', () => setTimeout(() => this.#takeOver()), { once: true });
      return;
    }
    const { label, getMarkup, onInput } = this.#options;
    const hadFocus = document.activeElement === area;
    const linesBefore = area.value.slice(0, area.selectionStart).split('\n');
    this.#field.setValue(getMarkup());
    this.#editor = editor;
    area.hidden = true;
    this.#place.style.cssText = '';
    const body = editor.getBody();
    body.style.opacity = '';
    body.setAttribute('aria-label', label);
    editor.iframeElement?.setAttribute('title', label);
    editor.on('input change Undo Redo', onInput);
    if (area.readOnly) this.#field.setReadonly(true);
    if (!hadFocus) return;
    editor.focus();
    takeLateKeys(editor);
    const before = linesBefore.at(-1) ?? '';
    goToLine(editor, linesBefore.length - 1, before.length);
    typeNameAgain(editor, before);
  }
}

/** Safari still hands to the page what was pressed while the editor took over. */
function takeLateKeys(editor: Editor): void {
  const take = (event: KeyboardEvent) => {
    const isText = event.key.length === 1 && !event.ctrlKey && !event.metaKey;
    if (!isText || document.activeElement !== editor.iframeElement) return;
    event.preventDefault();
    editor.getDoc().execCommand('insertText', false, event.key);
  };
  document.addEventListener('keydown', take, { signal: AbortSignal.timeout(KEY_LIFETIME) });
}

function goToEnd(editor: Editor): void {
  editor.selection.select(editor.getBody(), true);
  editor.selection.collapse();
}

/** In the paragraph of a line, behind some of its letters. */
function goToLine(editor: Editor, line: number, column: number): void {
  const paragraph = editor.getBody().children[line];
  if (!paragraph) {
    goToEnd(editor);
    return;
  }
  const texts = editor.getDoc().createTreeWalker(paragraph, NodeFilter.SHOW_TEXT);
  let last: Text | null = null;
  let rest = column;
  for (let text = texts.nextNode() as Text | null; text; text = texts.nextNode() as Text | null) {
    // Nobody can write in the name of a colleague: one goes on behind it.
    const isOpen = !isClosed(regionOf(text));
    if (isOpen && rest <= text.length) {
      editor.selection.setCursorLocation(text, Math.max(rest, 0));
      return;
    }
    last = isOpen ? text : null;
    rest -= text.length;
  }
  if (!last && rest <= 0) {
    editor.selection.setCursorLocation(paragraph, paragraph.textContent ? paragraph.childNodes.length : 0);
    return;
  }
  // Markup has no blank at the end of a line, but somebody has just typed one.
  if (!last) {
    last = editor.getDoc().createTextNode('');
    paragraph.append(last);
  }
  last.appendData('\u00a0'.repeat(rest));
  editor.selection.setCursorLocation(last, last.length);
}

/** Whoever has begun to name a colleague meanwhile gets the list that opens with the sign. */
function typeNameAgain(editor: Editor, before: string): void {
  const typed = /(?<=^|\s)@\p{L}*$/u.exec(before)?.[0];
  const caret = editor.selection.getRng();
  const { startContainer: text, startOffset: end } = caret;
  if (!typed || text.textContent?.slice(0, end).endsWith(typed) !== true) return;
  caret.setStart(text, end - typed.length);
  editor.selection.setRng(caret);
  for (const part of ['@', typed.slice(1)]) {
    if (part) editor.getDoc().execCommand('insertText', false, part);
  }
}
