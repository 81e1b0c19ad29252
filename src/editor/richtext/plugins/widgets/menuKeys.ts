import type { Editor } from 'hugerte';
import { elementOf, regionOf } from '../../regions';
import { wholeBlockAt } from '../../writingPlace';

const MENU = '.content-block-context-menu, #context-menu-root';

/** Tab leads from what is selected as a whole to the buttons over it, and Escape back. */
export function leadToMenus(editor: Editor): void {
  editor.on(
    'keydown',
    (event) => {
      const menu = elementOf(event.target as Node)?.closest(MENU);
      const isTaken =
        event.key === 'Escape' && menu
          ? selectOwner(editor, menu)
          : event.key === 'Tab' && !event.shiftKey && !menu && focusMenu(editor);
      if (!isTaken) return;
      event.preventDefault();
      event.stopImmediatePropagation();
    },
    true,
  );
}

/** A picture has its menu beside it, a widget in it, where others may have their own. */
function focusMenu(editor: Editor): boolean {
  const block = wholeBlockAt(editor.selection.getNode());
  const menus = [...editor.getBody().querySelectorAll(MENU)];
  const menu = menus.find((each) => ownerOf(each) === block);
  const button = menu?.querySelector('button');
  // Of a high widget only the end may be in view.
  button?.focus({ preventScroll: false });
  return button !== undefined && button !== null;
}

const ownerOf = (menu: Element): Element | null =>
  menu.parentElement?.closest('p')?.querySelector(':scope > img, :scope > a > img') ??
  regionOf(menu.parentElement);

function selectOwner(editor: Editor, menu: Element): boolean {
  const owner = ownerOf(menu);
  editor.focus();
  if (owner) editor.selection.select(owner);
  return true;
}
