/*
 * Watches the editor's body for added FONT elements whose first child element is a "b", and
 * replaces each with plain text or with a hashtag block between the texts around it. The caret is
 * then set anew, since the node it stood in may be gone.
 */
import type { Editor } from 'hugerte';
import { findHashtag } from '@/pages/blocks/inline/hashtag';

/** Some keyboards put what is typed in a hashtag into formatting of their own, in place of the hashtag. */
export function repairAndroidHashtags(editor: Editor): void {
  editor.on('init', () => {
    const observer = new MutationObserver((changes) => {
      for (const { addedNodes } of changes) for (const node of addedNodes) repair(editor, node);
    });
    // The replacements are reported here as well, but they are not FONT elements, so repair
    // ignores them and no loop arises.
    observer.observe(editor.getBody(), { childList: true, subtree: true });
    editor.on('remove', () => observer.disconnect());
  });
}

function repair(editor: Editor, node: Node): void {
  const wrapper = node as Element;
  const text = node.textContent ?? '';
  if (node.nodeName !== 'FONT' || wrapper.firstElementChild?.localName !== 'b' || !text) return;
  const page = editor.getDoc();
  const found = findHashtag(text);
  if (!found) {
    const plain = page.createTextNode(text);
    wrapper.replaceWith(plain);
    // The minimum keeps the offset valid for a text of one character.
    editor.selection.setCursorLocation(plain, Math.min(2, text.length));
    return;
  }
  const { before, hashtag, after } = found;
  const block = page.createElement('hashtag-block');
  block.setAttribute('label', hashtag.slice(1));
  block.textContent = hashtag;
  wrapper.replaceWith(...(before ? [before] : []), block, ...(after ? [after] : []));
  if (after && block.nextSibling) editor.selection.setCursorLocation(block.nextSibling, 1);
  else if (before && block.previousSibling)
    editor.selection.setCursorLocation(block.previousSibling, before.length);
  else editor.selection.setCursorLocation(block.firstChild as Node, hashtag.length);
}
