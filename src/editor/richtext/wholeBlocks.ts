import type { Editor } from 'hugerte';
import { isClosed, regionOf, startParagraph } from './regions';
import { endTyping } from './undo';

// Widgets, galleries, files and pictures are of one piece. Whatever comes in while one is selected goes behind it, so
// that several things stand in the order in which they were added. Only Delete, Backspace and Cut take one away.

/** What has come while the caret stayed where it was, such as a file on its way: the next thing goes behind it. */
const lastAdded = new WeakMap<Editor, Element>();

export function keepWholeBlocks(editor: Editor): void {
  // Also what is composed or dictated, where no key tells of a letter.
  editor.on(
    'keydown keypress beforeinput compositionstart',
    (event) => {
      const node = editor.selection.getNode();
      if (!writes(event, node)) return;
      const block = wholeBlockAt(node);
      if (!block) return;
      goBehind(editor, block);
      if (event.type === 'beforeinput') insertHere(event as InputEvent);
    },
    true,
  );
  // Whoever does something in the text goes on there.
  editor.on('keydown mousedown touchstart drop', () => void lastAdded.delete(editor), true);
}

/** The browser itself would leave the caret where it was to insert the words, and the next ones would go there. */
function insertHere(event: InputEvent): void {
  const { inputType, data, cancelable, target } = event;
  if (inputType !== 'insertText' || !data || !cancelable) return;
  event.preventDefault();
  (target as Node).ownerDocument?.execCommand('insertText', false, data);
}

function writes(event: Event, node: Element): boolean {
  // Neither in the buttons and fields of a widget, nor keys that the client itself plays.
  if (!(event.target as HTMLElement).isContentEditable) return false;
  if (event.type === 'beforeinput') {
    const { inputType } = event as InputEvent;
    return inputType.startsWith('insert') && inputType !== 'insertFromDrop';
  }
  if (event.type === 'compositionstart') return true;
  const { type, key, ctrlKey, altKey, metaKey } = event as KeyboardEvent;
  // Beside a widget that key makes room.
  if (type === 'keydown') return key === 'Enter' && node.localName === 'img';
  // On some keyboards a character takes Control and Alt together.
  return key.length === 1 && !metaKey && (!ctrlKey || altKey);
}

/** The outermost one in whose place one can write, or a picture. */
export function wholeBlockAt(node?: Element | null): Element | null {
  let block = regionOf(node);
  if (!isClosed(block) || !block.isConnected)
    return node?.localName === 'img' && node.isConnected ? node : null;
  for (let outer = regionOf(block.parentElement); isClosed(outer); outer = regionOf(outer.parentElement)) {
    block = outer;
  }
  return block;
}

/** What the next thing goes behind, if that is of one piece. */
export const findBlockBefore = (editor: Editor, node: Element | null): Element | null => {
  const added = lastAdded.get(editor);
  return added?.isConnected ? added : wholeBlockAt(node);
};

export const noteAdded = (editor: Editor, element: Element): unknown => lastAdded.set(editor, element);

/** Something else has come in its place. */
export function passOnAdded(editor: Editor, former: Element, next: Element): void {
  if (lastAdded.get(editor) === former) lastAdded.set(editor, next);
}

/** Puts the caret behind a block: into a paragraph of its own, or into that of a picture. */
export function goBehind(editor: Editor, block: Element): void {
  const { dom, selection } = editor;
  lastAdded.delete(editor);
  endTyping(editor);
  if (dom.isBlock(block)) {
    startBehind(editor, block);
    return;
  }
  const link = block.closest('a');
  const part = link?.childNodes.length === 1 ? link : block;
  selection.setCursorLocation(part.parentNode as Node, dom.nodeIndex(part) + 1);
}

/** A caret that only stands between two blocks would go on into what follows. */
export const startBehind = (editor: Editor, block: Element): void =>
  startParagraph(editor, (paragraph) => block.after(paragraph));
