/*
 * Keeps clickable lines next to blocks such as tables or widgets wherever no ordinary neighbour
 * offers a place to write. Each change of the content compares the lines that are needed with
 * those that are there, inserts missing ones and removes the rest. A click replaces a line with a
 * real paragraph. The lines are marked as bogus, so the editor leaves them out of the content it
 * serializes.
 */
import type { Editor } from 'hugerte';
import { i18n } from '@/core/i18n';
import { isClosed, regionOf, startParagraph } from '../regions';

const HELPER = 'data-helper-paragraph';
const BOGUS = 'data-mce-bogus';
/** Beside them the caret finds no place. */
const SPECIAL = '.mceNonEditable, [contenteditable=false], [data-widget-src], table, blockquote, hr';
const BOOKMARK = 'span[data-mce-type="bookmark"]';

type Direction = 'previousElementSibling' | 'nextElementSibling';

/** Thin lines beside what one cannot write in. A press makes a paragraph of them. */
export function startHelperLines(editor: Editor): undefined {
  // The lines are no edits of the user, so ignoring them keeps undo steps from arising.
  editor.on('SetContent change Undo Redo', () => editor.undoManager.ignore(() => update(editor)));
  editor.on('click', (event) => {
    const helper = (event.target as Element).closest(`[${HELPER}]`);
    if (!helper) return;
    event.preventDefault();
    event.stopImmediatePropagation();
    // Replacing the line and starting the paragraph form one undo step.
    editor.undoManager.transact(() =>
      startParagraph(editor, (paragraph) => {
        helper.replaceWith(paragraph);
        editor.focus();
      }),
    );
  });
}

/** Lines that are where they belong stay: the caret would jump. */
function update(editor: Editor): void {
  const body = editor.getBody();
  const isSpecial = (element: Element) => element.matches(SPECIAL) && editor.dom.isBlock(element);
  const needed = new Set<Element>();
  for (const element of body.querySelectorAll(SPECIAL)) {
    // The lines match SPECIAL themselves through their class; without this check they would get
    // lines of their own.
    const isOwn = element.hasAttribute(BOGUS) || element.closest(`[${BOGUS}="all"]`);
    if (isOwn || !isSpecial(element) || isClosed(regionOf(element.parentElement))) continue;
    for (const direction of ['previousElementSibling', 'nextElementSibling'] as const) {
      const { neighbour, helper } = lookFrom(element, direction);
      // Between two adjoining tables the first inserts a line after itself. The second, looking
      // back, finds that line and asks for the same one, so they share it. Beside an ordinary
      // paragraph none is needed, and one left there is removed below.
      if (!neighbour || isSpecial(neighbour)) needed.add(helper ?? insertHelper(editor, element, direction));
    }
  }
  for (const helper of body.querySelectorAll(`[${HELPER}]`)) if (!needed.has(helper)) helper.remove();
}

/** What stands next in the text, and the line that is there already. */
function lookFrom(element: Element, direction: Direction): { neighbour: Element | null; helper?: Element } {
  let neighbour = element[direction];
  let helper: Element | undefined;
  // Bogus elements and bookmarks are no neighbours in the text, so the search goes on behind them
  // and remembers the nearest line it passes.
  while (neighbour && (neighbour.hasAttribute(BOGUS) || neighbour.matches(BOOKMARK))) {
    if (neighbour.hasAttribute(HELPER)) helper ??= neighbour;
    neighbour = neighbour[direction];
  }
  return { neighbour, helper };
}

function insertHelper(editor: Editor, element: Element, direction: Direction): Element {
  const line = '<hr class="helper-paragraph-line">';
  const helper = editor.dom.create(
    'div',
    { class: 'mceNonEditable', [BOGUS]: 'all', contenteditable: 'false' },
    `${line}<div class="helper-paragraph-content"><span class="corvantel-icon" aria-hidden="true">+</span><span></span></div>${line}`,
  );
  helper.setAttribute(HELPER, '');
  const text = helper.querySelector('span:last-child');
  if (text) text.textContent = i18n.get('editor.field.rich-text.plugin.helper-paragraphs.add');
  let place = element;
  // The line goes beyond adjoining bookmarks, not between them and the element.
  while (place[direction]?.matches(BOOKMARK)) place = place[direction];
  place[direction === 'previousElementSibling' ? 'before' : 'after'](helper);
  return helper;
}
