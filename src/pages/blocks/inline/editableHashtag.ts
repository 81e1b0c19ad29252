/*
 * Defines the custom element that keeps a hashtag in an editor in step with what is typed into it.
 * Connecting it checks the stored label against the text, then starts a MutationObserver; its
 * reports run #normalize, which updates the label, splits off surrounding text or dissolves the
 * element into plain text. When that moves text, the caret is read beforehand and put back
 * afterwards. settleHashtags handles pending changes at once instead of waiting for the observer.
 */
import type { BlockWindow } from '../definitions';
import { NON_EDITABLE } from '../editing';
import { editorOf, undoTransact } from '../surroundings';
import { cleanHashtag, findHashtag, isValidHashtag, withSign } from './hashtag';

const NAME = 'hashtag-block';
const MARKS = [NAME, 'connected'];
const CHANGES = { characterData: true, childList: true, subtree: true };

/** In an editor a hashtag is text that one goes on writing. Whatever becomes of it, no letter is lost. */
export function defineEditableHashtag(win: BlockWindow): void {
  // A name can be defined once per window, and a second define throws. The class extends the
  // HTMLElement of that same window because a frame's registry cannot construct elements that
  // derive from another's.
  if (win.customElements.get(NAME)) return;
  class EditableHashtag extends win.HTMLElement {
    static observedAttributes = ['class'];
    readonly #observer = new win.MutationObserver(() => this.#normalize());

    connectedCallback(): void {
      if (this.closest('.mce-offscreen-selection')) return;
      const label = cleanHashtag(this.getAttribute('label') ?? '');
      const text = this.#text;
      // Somebody has just typed the sign.
      const isBegun = !label && text === '#';
      if (!isBegun && !isValidHashtag(label)) {
        undoTransact(this, () => this.replaceWith(withSign(this.getAttribute('label') ?? '')));
        return;
      }
      const isHashtag = isValidHashtag(text, true);
      // A key, or what came in between, has parted it: this is the half without the sign.
      if (!isBegun && !isHashtag && this.classList.contains('connected')) {
        // Both halves of a parted #wind carry its label, so nd would be filled up to #wind again
        // below. This has to be told before #mark, which gives fresh blocks the connected class
        // too.
        this.replaceWith(...this.childNodes);
        return;
      }
      this.#mark();
      if (!isHashtag) this.#write(`#${label}`);
      if (label) this.#setLabel(this.#text);
      // Observing starts last, so the writes above are not reported as typing.
      this.#observer.observe(this, CHANGES);
    }

    disconnectedCallback(): void {
      this.#observer.disconnect();
    }

    attributeChangedCallback(): void {
      // #mark changes the class itself and so calls this again; the check ends that once both
      // marks are there.
      if (this.isConnected && MARKS.some((mark) => !this.classList.contains(mark))) this.#mark();
    }

    settle(): void {
      // takeRecords empties the queue, so the observer does not report the same changes again.
      if (this.#observer.takeRecords().length > 0) this.#normalize();
    }

    #mark(): void {
      this.classList.add(...MARKS);
      this.classList.remove(NON_EDITABLE, 'mceEditable');
      this.removeAttribute('contenteditable');
    }

    get #text(): string {
      return (this.textContent ?? '').replaceAll('\uFEFF', '');
    }

    #write(text: string): void {
      if (this.textContent !== text) this.textContent = text;
    }

    /** Comes before the next letter: the caret is where it belongs by then. */
    #normalize(): void {
      if (!this.isConnected) return;
      this.#releaseBreaks();
      const text = this.#text;
      // A lone sign may stay only while no label was set: deleting #w down to # keeps the label w,
      // and the sign becomes text.
      if (text === '#' && !this.getAttribute('label')) return;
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
        const offset = caretIn(this);
        this.replaceWith(plain);
        if (offset !== null) placeCaret(plain, offset);
      }
    }

    /** A line break ends a hashtag: it leaves with all that follows, or alone where nothing stands before it. */
    #releaseBreaks(): void {
      const isBreak = ({ nodeName }: Node) => nodeName === 'BR';
      for (let nodes = [...this.childNodes]; nodes.some(isBreak); nodes = [...this.childNodes]) {
        const position = nodes.findIndex(isBreak);
        const isFirst = !nodes
          .slice(0, position)
          .some(({ nodeValue }) => nodeValue?.replaceAll('\uFEFF', ''));
        // With #a, a break and b, the break and b move behind the hashtag; a leading break moves
        // to the front alone, and the loop looks for the next one.
        const leaving = isFirst ? nodes.slice(0, position + 1) : nodes.slice(position);
        const caret = editorOf(this)?.selection.getRng();
        const [place, offset] = [caret?.startContainer, caret?.startOffset ?? 0];
        if (isFirst) this.before(...leaving);
        else this.after(...leaving);
        if (place === this) placeCaretBehind(nodes[offset - 1] ?? this);
        else if (place && leaving.includes(place as ChildNode)) placeCaret(place, offset);
      }
    }

    /** What stands around the hashtag leaves it, and the caret with it. */
    #split({ before, hashtag, after }: { before: string; hashtag: string; after: string }): void {
      const caret = caretIn(this);
      const [first, last] = [before, after].map((text) => this.ownerDocument.createTextNode(text));
      if (before && first) this.before(first);
      if (after && last) this.after(last);
      this.#write(hashtag);
      this.#setLabel(hashtag);
      if (caret === null) return;
      // For "say #wind-park" before has 4 letters and end is 9: caret 12 lands at 3 in "-park",
      // caret 9 stays at the end of the hashtag, caret 4 goes to the end of "say ".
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

/** At once, as a part of the step that has changed them. */
export function settleHashtags(root: Element): void {
  for (const hashtag of root.querySelectorAll<HTMLElement & { settle?(): void }>(NAME)) hashtag.settle?.();
}

/** How many letters of an element stand before the caret. */
function caretIn(element: HTMLElement): number | null {
  // Signs without width are not counted, so the number fits what #text returns. Null means that
  // the caret is elsewhere and must not be moved.
  const caret = element.ownerDocument.getSelection();
  if (!caret?.focusNode || !element.contains(caret.focusNode)) return null;
  const before = element.ownerDocument.createRange();
  before.setStart(element, 0);
  before.setEnd(caret.focusNode, caret.focusOffset);
  return before.toString().replaceAll('\uFEFF', '').length;
}

function placeCaret(node: Node, offset: number): void {
  if (node.parentElement) editorOf(node.parentElement)?.selection.setCursorLocation(node, offset);
}

function placeCaretBehind(node: Node): void {
  const { parentNode } = node;
  if (parentNode) placeCaret(parentNode, [...parentNode.childNodes].indexOf(node as ChildNode) + 1);
}
