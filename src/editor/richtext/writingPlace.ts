import type { Editor } from 'hugerte';
import { parseInert } from '@/core/util/dom';
import { blocksStand } from '@/pages/blocks/drawings';
import { isCaretAtStart, isClosed, placeCaretBehind, regionOf, startParagraph } from './regions';
import { endTyping, presentLevel, type UndoLevel } from './undo';

// The place where somebody writes. Whatever comes into a text, typed or pasted, from a dialog, an upload or the
// assistant, asks here where it goes, and remembers no place of its own.
//
// What flows in a line goes where the caret is, and what is selected gives way to it (`leaveBlock`, which each command
// that inserts calls). Whole blocks go behind the block in which or on which one stands (`makeRoom`, for files that are
// on their way `putFile`). Widgets, galleries, files and pictures are of one piece: nothing takes their place, and only
// Delete, Backspace and Cut take one away.

interface Place {
  /** On which one stands while the text has no focus. The editor remembers a caret by itself, but no block. */
  block?: Element;
  /** What is selected meanwhile, if one stands on no block. */
  range?: Range;
  /** What has come in last, until somebody presses it or reaches it by keyboard. */
  added?: Element | null;
}

const places = new WeakMap<Editor, Place>();
const placeIn = (editor: Editor): Place => places.get(editor) ?? {};

/** Files that have come in while one writes. */
const files = new WeakSet<Element>();

/** These keys lead to another place. */
const MOVES = /^(?:Arrow|Home|End|Page)/;

export function followPlace(editor: Editor): void {
  const place: Place = {};
  places.set(editor, place);
  const keep = (block?: Element) => {
    place.block = block;
    place.range = block ? undefined : editor.selection.getRng().cloneRange();
  };
  // Also what is composed or dictated, where no key tells of a letter.
  editor.on(
    'keydown keypress beforeinput compositionstart',
    (event) => {
      if (!writes(event, nodeAt(editor)) || !leaveBlock(editor)) return;
      if (event.type === 'beforeinput') insertHere(event as InputEvent);
    },
    true,
  );
  editor.on('keydown', ({ key }) => {
    if (MOVES.test(key)) place.added = undefined;
  });
  // Before the editor forgets what was selected as a whole.
  editor.on('blur', () => {
    const node = editor.selection.getNode();
    keep(isClosed(node) ? node : undefined);
  });
  editor.on('AfterSetSelectionRange', () => keep());
  // In Safari, Tab between the fields of a dialog drops what is selected in the text.
  editor.on('selectionchange', () => {
    const { range } = place;
    if (editor.hasFocus()) place.range = undefined;
    else if (range?.collapsed === false && editor.selection.isCollapsed()) editor.selection.setRng(range);
  });
  // First of all: then the step before is still the present one.
  editor.on(
    'Undo Redo',
    ({ level }) => {
      const former = presentLevel(editor);
      if (former) goWhereChanged(editor, place, blocksOf(former), blocksOf(level));
    },
    true,
  );
  editor.on(
    'mousedown touchstart',
    () => {
      place.block = undefined;
      place.added = undefined;
    },
    true,
  );
}

/**
 * The editor finds a place again by counting elements, also those that widgets have drawn, and may come out elsewhere.
 * Where whole blocks have come or gone, one goes on there. Nobody has pressed what a step brings back.
 */
function goWhereChanged(editor: Editor, place: Place, former: string[], present: string[]): void {
  const length = Math.min(former.length, present.length);
  let start = 0;
  while (start < length && former[start] === present[start]) start++;
  let end = 0;
  while (end < length - start && former.at(-1 - end) === present.at(-1 - end)) end++;
  // Otherwise something has changed within them, and the editor is right.
  if (former.length !== present.length && start + end === length) {
    const blocks = [...editor.getBody().children].filter((block) => !block.matches(OWN));
    const gone = parseInert(former.slice(start, former.length - end).join(''));
    const isLine = !gone.textContent.trim() && !gone.querySelector('img, [contenteditable="false"]');
    const from = present.length > length ? start : Math.max(0, start - 1);
    // An empty line may have stood above the one in which one was.
    const near = blocks.slice(from, isLine ? present.length - end + 1 : from + 1);
    const node = editor.selection.getNode();
    const [block] = near;
    // Places in a paragraph are found again.
    if (wholeBlockAt(block) && !near.some((each) => each.contains(node))) {
      place.block = undefined;
      editor.selection.select(block as Element);
    }
  }
  place.added = wholeBlockAt(editor.selection.getNode());
}

const blocksOf = ({ fragments, content }: UndoLevel): string[] =>
  fragments ?? [...parseInert(content).children].map(({ outerHTML }) => outerHTML);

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

/** In which, or on which, somebody stands, also while a dialog has the focus. */
export function nodeAt(editor: Editor): Element {
  const { block } = placeIn(editor);
  return block?.isConnected ? block : editor.selection.getNode();
}

/** What a button of the toolbar edits. It adds another one to what has only just come in. */
export const chosenNode = (editor: Editor): Element | null => (addedAt(editor) ? null : nodeAt(editor));

/** Puts the caret behind what has only just come in. */
export function leaveAdded(editor: Editor): void {
  const added = addedAt(editor);
  if (added) placeCaretBehind(editor, added);
}

/** What has only just come in, if one still stands there. */
function addedAt(editor: Editor): Element | null {
  const { added } = placeIn(editor);
  return added && wholeBlockAt(nodeAt(editor)) === added ? added : null;
}

/** The widget, gallery or file in which a node lies, as a whole, or a picture. */
export function wholeBlockAt(node?: Element | null): Element | null {
  let block = regionOf(node);
  if (!isClosed(block) || !block.isConnected)
    return node?.localName === 'img' && node.isConnected ? node : null;
  for (let outer = regionOf(block.parentElement); isClosed(outer); outer = regionOf(outer.parentElement)) {
    block = outer;
  }
  return block;
}

/** Puts the caret where the next words go. Answers whether it stood on a block, and is behind it now. */
export function leaveBlock(editor: Editor): boolean {
  const block = wholeBlockAt(nodeAt(editor));
  if (!block) return false;
  endTyping(editor);
  if (editor.dom.isBlock(block)) startParagraph(editor, (paragraph) => block.after(paragraph));
  else {
    const link = block.closest('a');
    placeCaretBehind(editor, link?.childNodes.length === 1 ? link : block);
  }
  return true;
}

/** Puts the caret where the next block goes. */
export function makeRoom(editor: Editor): void {
  const node = nodeAt(editor);
  const paragraph = wholeBlockAt(node) ? null : node.closest('p, h1, h2, h3, td, th');
  if (paragraph && isBlank(editor, paragraph)) editor.selection.select(paragraph, true);
  else startParagraph(editor, (room) => putBeside(editor, room, endOf(editor)));
}

const isBlank = ({ dom }: Editor, block: Element): boolean =>
  dom.isEmpty(block) || /^(?:&nbsp;| )$/.test(block.innerHTML);

/** Of several paragraphs that are selected, the last one. */
const endOf = (editor: Editor): Element => placeIn(editor).block ?? editor.selection.getEnd();

/** Keeps a place for a file, where the next block goes. One writes on where one is. */
export function putFile(editor: Editor, element: Element): void {
  putBeside(editor, element, endOf(editor));
  files.add(element);
}

/** The file stands in that place now: the next one goes behind it. */
export const passOnPlace = (element: Element): unknown => files.add(element);

/** What holds blocks. */
const HOLDER = 'body, td, th, [contenteditable="true"]';
const OWN = '[data-mce-bogus="all"]';

/** Puts something beside the block in which a node stands, which stays as it is. */
export function putBeside(editor: Editor, element: Element, node: Element): void {
  const body = editor.getBody();
  let block = body.contains(node) && node !== body ? node : body.lastElementChild;
  if (block?.matches('td, th')) {
    block[isBlank(editor, block) ? 'prepend' : 'append'](element);
    return;
  }
  while (block?.parentElement && !block.parentElement.matches(HOLDER)) block = block.parentElement;
  if (!block) body.append(element);
  // An empty paragraph stays behind what comes new. A widget that only looks empty does not.
  else if (!wholeBlockAt(block) && (editor.dom.isEmpty(block) || isCaretAtStart(editor, block)))
    block.before(element);
  else {
    // Those that were chosen one after the other stand in that order.
    for (let next = block.nextElementSibling; next; next = next.nextElementSibling) {
      if (files.has(next)) block = next;
      else if (!next.matches(OWN)) break;
    }
    block.after(element);
  }
}

/** What was inserted is selected as a whole. Whoever adds a box for text, or columns, goes on in there. */
export async function goOnIn(editor: Editor, isNew: boolean): Promise<void> {
  const block = wholeBlockAt(editor.selection.getNode());
  if (isNew) placeIn(editor).added = block;
  if (!block) return;
  editor.selection.select(block);
  await blocksStand(block);
  if (editor.removed || nodeAt(editor) !== block) return;
  const room = block.querySelector<HTMLElement>('[contenteditable="true"]');
  if (!room || !editor.dom.isEmpty(room)) return;
  editor.selection.setCursorLocation(room, 0);
  if (editor.getDoc().hasFocus()) room.focus();
}
