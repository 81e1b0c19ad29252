import type { Editor } from 'hugerte';

/** Makes a hashtag of the sign, and of the word behind it, that stand before the caret. */
export function insertHashtag(editor: Editor, range: Range, word = ''): HTMLElement {
  const text = `#${word}`;
  const typed = range.cloneRange();
  typed.setStart(range.endContainer, Math.max(0, range.endOffset - text.length));
  typed.deleteContents();
  const hashtag = editor.getDoc().createElement('hashtag-block');
  if (word) hashtag.setAttribute('label', word);
  hashtag.textContent = text;
  typed.insertNode(hashtag);
  editor.selection.setCursorLocation(hashtag.firstChild as Node, text.length);
  return hashtag;
}

/** Whoever has chosen a hashtag goes on with the next word. */
export function moveCaretAfter(editor: Editor, hashtag: HTMLElement): void {
  const place = hashtag.parentElement?.hasAttribute('data-mce-bogus') ? hashtag.parentElement : hashtag;
  const next = place.nextSibling;
  if (next?.nodeType === Node.TEXT_NODE && /^[ \u00a0]/.test(next.nodeValue ?? '')) {
    editor.selection.setCursorLocation(next, 1);
    return;
  }
  const blank = editor.getDoc().createTextNode('\u00a0');
  place.after(blank);
  editor.selection.setCursorLocation(blank, 1);
}
