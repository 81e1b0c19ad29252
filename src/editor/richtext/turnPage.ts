import type { Editor } from 'hugerte';
import { caretOf, scrollToSelection, viewOf } from '../utilities/scroll';
import { blocksIn, isClosed, isOpen, regionOf } from './regions';

/** The browser takes the frame for one page, which is as high as its text, and would go to the end. */
export function turnPage(editor: Editor, event: KeyboardEvent): boolean {
  const { key, shiftKey, ctrlKey, altKey, metaKey } = event;
  const { selection, iframeElement: frame } = editor;
  const direction = { PageUp: -1, PageDown: 1 }[key];
  const marks = selection.getSel();
  if (!direction || ctrlKey || altKey || metaKey || !frame || !marks) return false;
  const { scroller, upperEdge, lowerEdge, height } = viewOf(frame);
  const { top: start, bottom: end } = frame.getBoundingClientRect();
  // Some lines stay.
  const rest = height / 8;
  const caret = caretOf(selection);
  const reachOf = ({ top, bottom }: DOMRect) => (direction > 0 ? bottom : top);
  // Of a high widget one goes on from what shows.
  const from = within(reachOf(caret), upperEdge - start + rest, lowerEdge - start - rest);
  const aim = from + direction * (height - rest);
  const block = findBlock(editor, aim, shiftKey);
  if (!block) return false;
  const { anchorNode, anchorOffset } = marks;
  let y = within(aim, ...edgesOf(block));
  if (isClosed(block)) selection.select(block);
  else {
    selection.placeCaretAt(caret.left, y);
    y = reachOf(caretOf(selection));
  }
  if (shiftKey && marks.focusNode && anchorNode?.isConnected) {
    marks.setBaseAndExtent(anchorNode, anchorOffset, marks.focusNode, marks.focusOffset);
  }
  // No further than to where the text begins or ends.
  const [most, least] = [Math.max(0, end - lowerEdge), Math.min(0, start - lowerEdge + height)];
  scroller.scrollBy(0, within(y - from, least, most));
  if (!isClosed(block)) scrollToSelection(editor);
  return true;
}

/** In the column or box in which one writes, as long as that goes on. From widget to widget nothing can be selected. */
function findBlock(editor: Editor, y: number, isSelecting: boolean): Element | undefined {
  const region = regionOf(editor.selection.getNode());
  const goesOn = isOpen(region) && within(y, ...edgesOf(region)) === y;
  const blocks = blocksIn(goesOn ? region : editor.getBody()).filter(
    (each) => !isSelecting || !isClosed(each),
  );
  return blocks.find((each) => edgesOf(each)[1] > y) ?? blocks.at(-1);
}

function edgesOf(element: Element): [top: number, bottom: number] {
  const { top, bottom } = element.getBoundingClientRect();
  return [top + 1, bottom - 1];
}

const within = (value: number, least: number, most: number): number => Math.max(least, Math.min(value, most));
