import type { BlockWindow } from '../definitions';
import { NON_EDITABLE } from '../editing';
import { editorOf, undoTransact } from '../surroundings';
import { cleanHashtag, findHashtag, isValidHashtag } from './hashtag';

const NAME = 'hashtag-block';
const MARKS = [NAME, 'connected'];
const CHANGES = { characterData: true, childList: true, subtree: true };

/** In an editor a hashtag is text that one goes on writing. Whatever becomes of it, no letter is lost. */
export function defineEditableHashtag(win: BlockWindow): void {
  if (win.customElements.get(NAME)) return;
  class EditableHashtag extends win.HTMLElement {
    static observedAttributes = ['class'];
    readonly #observer = new win.MutationObserver(() => this.#normalize());

    connectedCallback(): void {
      if (this.closest('.mce-offscreen-selection')) return;
      const label = this.getAttribute('label') ?? '';
      // Somebody has just typed the sign.
      const isBegun = !label && this.textContent === '#';
      if (!isBegun && !isValidHashtag(label)) {
        undoTransact(this, () => this.replaceWith(label && `#${label}`));
        return;
      }
      this.#mark();
      if (!isValidHashtag(this.textContent ?? '', true)) this.#write(`#${label}`);
      this.#observer.observe(this, CHANGES);
    }

    disconnectedCallback(): void {
      this.#observer.disconnect();
    }

    attributeChangedCallback(): void {
      if (this.isConnected && MARKS.some((mark) => !this.classList.contains(mark))) this.#mark();
    }

    #mark(): void {
      this.classList.add(...MARKS);
      this.classList.remove(NON_EDITABLE, 'mceEditable');
      this.removeAttribute('contenteditable');
    }

    #write(text: string): void {
      if (this.textContent !== text) this.textContent = text;
    }

    /** Comes before the next letter: the caret is where it belongs by then. */
    #normalize(): void {
      const text = (this.textContent ?? '').replaceAll('\uFEFF', '');
      if (!this.isConnected || (text === '#' && !this.getAttribute('label'))) return;
      if (text === '') {
        this.remove();
        return;
      }
      if (isValidHashtag(text, true)) {
        this.#setLabel(text);
        return;
      }
      const found = findHashtag(text);
      if (found) this.#split(found);
      else {
        const plain = this.ownerDocument.createTextNode(text);
        const offset = caretIn(this) ?? text.length;
        this.replaceWith(plain);
        placeCaret(plain, offset);
      }
    }

    /** What stands around the hashtag leaves it, and the caret with it. */
    #split({ before, hashtag, after }: { before: string; hashtag: string; after: string }): void {
      const caret = caretIn(this) ?? 0;
      const [first, last] = [before, after].map((text) => this.ownerDocument.createTextNode(text));
      if (before && first) this.before(first);
      if (after && last) this.after(last);
      this.#write(hashtag);
      this.#setLabel(hashtag);
      const end = before.length + hashtag.length;
      if (first && caret <= before.length && before) placeCaret(first, caret);
      else if (last && caret > end) placeCaret(last, caret - end);
      else if (this.firstChild) placeCaret(this.firstChild, caret - before.length);
    }

    #setLabel(hashtag: string): void {
      const label = cleanHashtag(hashtag);
      if (this.getAttribute('label') !== label) this.setAttribute('label', label);
    }
  }
  win.customElements.define(NAME, EditableHashtag);
}

/** How many letters of an element stand before the caret. */
function caretIn(element: HTMLElement): number | null {
  const caret = element.ownerDocument.getSelection();
  if (!caret?.focusNode || !element.contains(caret.focusNode)) return null;
  const before = element.ownerDocument.createRange();
  before.setStart(element, 0);
  before.setEnd(caret.focusNode, caret.focusOffset);
  return before.toString().replaceAll('\uFEFF', '').length;
}

function placeCaret(node: Node, offset: number): void {
  const element = node.parentElement;
  if (element) editorOf(element)?.selection.setCursorLocation(node, offset);
}
