import type { Editor } from 'hugerte';
import { findScroller } from '../utilities/scroll';
import { isClosed } from './regions';
import { nodeAt } from './writingPlace';

/** Whoever comes back to a text goes on where they were, and sees what they saw. */
export function keepFocus(editor: Editor): void {
  // By itself the press would give the text the focus only after it has chosen a place.
  editor.on('mousedown', () => editor.getDoc().hasFocus() || editor.focus(), true);
  // The focus alone would go past a block on which one stands.
  const goOn = () => {
    const node = nodeAt(editor);
    editor.focus();
    if (isClosed(node)) editor.selection.select(node);
  };
  // Touching a widget selects it, and would leave the keyboard where it was.
  editor.on('tap', () => {
    if (isClosed(nodeAt(editor)) && !editor.getDoc().hasFocus()) goOn();
  });
  editor.on('init', () => {
    const view = editor.getWin() as Window & typeof globalThis;
    // A dialog that closes gives the focus back to the frame, which by itself takes no letters.
    view.addEventListener('focus', goOn);
    keepScrolled(editor, view.HTMLElement.prototype);
  });
}

/** The text is higher than the window: by itself it would be scrolled to its beginning. */
function keepScrolled(editor: Editor, elements: HTMLElement): void {
  const { focus } = elements;
  elements.focus = function ({ preventScroll = true } = {}) {
    const scroller = findScroller(editor.iframeElement);
    const { scrollTop } = scroller;
    focus.call(this, { preventScroll });
    // Safari scrolls to what is selected all the same.
    if (preventScroll) scroller.scrollTop = scrollTop;
  };
}
