/*
 * Shows stored markup in a CodeMirror editor within a dialog and hands it back as one line on
 * confirmation. The text is broken into lines and indented first, and that state is kept as the
 * measure of change. The caller hears back only if the document then differs from it. The view is
 * destroyed when the dialog hides.
 */
import { defaultKeymap, history, historyKeymap } from '@codemirror/commands';
import { html } from '@codemirror/lang-html';
import { defaultHighlightStyle, indentRange, indentUnit, syntaxHighlighting } from '@codemirror/language';
import { highlightSelectionMatches, openSearchPanel, search, searchKeymap } from '@codemirror/search';
import { EditorState } from '@codemirror/state';
import {
  drawSelection,
  EditorView,
  highlightActiveLine,
  highlightTrailingWhitespace,
  keymap,
  lineNumbers,
} from '@codemirror/view';
import { i18n } from '@/core/i18n';
import { DomUtil } from '@/core/util/dom';
import { Dialog } from '@/design/legacy/Dialog';
import { toLines, toOneLine } from './lines';
import '../dialogs.css';

const TEXTS = 'editor.field.rich-text.plugin.source';

/** Shows a text as its markup, which can be changed. */
export function openSourceDialog(text: string, onDone: (text: string) => void): void {
  const content = DomUtil.createEl('div', 'source-code');
  const view = new EditorView({ parent: content, state: createState(toLines(text)) });
  // Indents the whole document by the unit set in createState. The blanks follow line breaks, so
  // toOneLine can take them out with these.
  view.dispatch({ changes: indentRange(view.state, 0, view.state.doc.length) });
  // Must be read after the indentation, or the indentation itself would count as an edit.
  const shown = view.state.doc;
  const find = DomUtil.createEl('button', 'neutral light', i18n.get(`${TEXTS}.search`), { type: 'button' });
  find.addEventListener('click', () => openSearchPanel(view));
  // The view has already put itself into the content as its parent, so the button is prepended to
  // stand above it.
  content.prepend(find);
  new Dialog({
    type: 'confirm',
    cssClass: 'source-dialog',
    headline: i18n.get(`${TEXTS}.title`),
    content,
    cancelButtonText: i18n.get('cancel'),
    okButtonText: i18n.get('dialog.ok'),
    nativeUI: false,
    // A press beside it, or Escape in the search, must not lose what was written.
    submitByButton: true,
    positive() {
      // Documents are compared by their text: a word typed and deleted again leaves them equal,
      // and onDone is not called.
      if (!view.state.doc.eq(shown)) onDone(toOneLine(view.state.doc.toString()));
    },
    onHide: () => view.destroy(),
  });
  view.focus();
}

/**
 * Of key bindings for the same key, those earlier in the keymap are tried first, so the default
 * ones go before history and search.
 */
const createState = (doc: string): EditorState =>
  EditorState.create({
    doc,
    extensions: [
      html({ autoCloseTags: false }),
      lineNumbers(),
      history(),
      drawSelection(),
      highlightActiveLine(),
      highlightTrailingWhitespace(),
      highlightSelectionMatches(),
      syntaxHighlighting(defaultHighlightStyle),
      search({ top: true }),
      indentUnit.of('  '),
      EditorState.tabSize.of(2),
      EditorView.lineWrapping,
      EditorView.contentAttributes.of({ 'aria-label': i18n.get(`${TEXTS}.title`) }),
      keymap.of([...defaultKeymap, ...historyKeymap, ...searchKeymap]),
      EditorState.phrases.of(phrases()),
    ],
  });

/** The words of the search, as its own texts name them. */
const phrases = () => ({
  Find: i18n.get(`${TEXTS}.search`),
  next: i18n.get(`${TEXTS}.next`),
  previous: i18n.get(`${TEXTS}.previous`),
  Replace: i18n.get(`${TEXTS}.replace`),
  replace: i18n.get(`${TEXTS}.replace`),
  'replace all': i18n.get(`${TEXTS}.replace-all`),
  all: i18n.get(`${TEXTS}.all`),
  'match case': i18n.get(`${TEXTS}.match-case`),
  'by word': i18n.get(`${TEXTS}.by-word`),
  regexp: i18n.get(`${TEXTS}.regexp`),
  close: i18n.get(`${TEXTS}.close`),
});
