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
