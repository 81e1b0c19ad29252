/*
 * Two sets of listeners on one editor divide its drops. Outside comments, the first follows files
 * from dragover to drop and hands one to the field for upload at the pointer. The second refuses a
 * widget that would land in another, leads a block widget out of the words it is dropped on, and
 * moves text dragged within the editor by itself. Their flags live in closures, so each editor has
 * its own, and a drag must end by resetting them.
 */
import type { Editor } from 'hugerte';
import { App } from '@/core/app';
import { ContentMode } from './ContentMode';
import { moveSelection } from './moveSelection';
import type { RichTextField } from './RichTextField';
import { isClosed, regionOf, startParagraph, TITLE } from './regions';
import { putBeside } from './writingPlace';

const TARGET = 'droptarget';

/** Files that are dropped on the text are uploaded; a widget never lands in another one. */
export function handleDrops(field: RichTextField, editor: Editor): void {
  if (field.options.contentMode !== ContentMode.Comment) takeFiles(field, editor);
  let isOwn = false;
  // Set only while a drag that began in this editor lasts, so selected text here is not moved when
  // something from outside is dropped.
  editor.on('dragstart dragend', ({ type }) => {
    isOwn = type === 'dragstart';
  });
  editor.on('drop', (event) => {
    const dropsOnItself =
      event.target === editor.selection.getNode() && (event.target as Element).matches('img');
    const widget = draggedWidget(editor);
    const landsInWidget = widget && isInWidget(editor, event);
    if ((App.browser === 'chrome' && dropsOnItself) || landsInWidget) {
      event.preventDefault();
      // Listeners added later, and the editor's own handling, get nothing of a refused drop.
      event.stopImmediatePropagation();
    } else if (widget && editor.dom.isBlock(widget)) leaveWords(editor);
    else if (!widget && isOwn && !editor.selection.isCollapsed()) {
      event.preventDefault();
      moveSelection(editor, event);
      // The browser tells only the text that was dragged, which may be gone.
      editor.dispatch('dragend');
    }
  });
  if (App.browser === 'safari') keepRoomForImages(editor);
}

function takeFiles(field: RichTextField, editor: Editor): void {
  let isDraggingFiles = false;
  let entered: EventTarget | null = null;
  const end = () => {
    isDraggingFiles = false;
    editor.getBody()?.classList.remove(TARGET);
  };
  editor.on('init', () => {
    const page = editor.getDoc();
    // The browser reports entering the new element before leaving the old one. Going from
    // paragraph A to B sets entered to B, so the leave of A is ignored; only a leave of B itself
    // means that the files are gone from the page.
    page.addEventListener('dragenter', ({ target }) => {
      entered = target;
    });
    page.addEventListener('dragleave', ({ target }) => {
      if (target === entered) end();
    });
  });
  editor.on('dragover', (event) => {
    if (!holdsFiles(event.dataTransfer)) return;
    isDraggingFiles = true;
    // Without this the browser would not allow the drop here.
    event.preventDefault();
    editor.getBody().classList.add(TARGET);
  });
  field._inputGroup?.addEventListener('dragleave', () => {
    if (isDraggingFiles) end();
  });
  editor.on('drop', (event) => {
    if (!isDraggingFiles) return;
    event.preventDefault();
    // Of three files only the first is taken. With none, the drop ends without an upload.
    const [file] = holdsFiles(event.dataTransfer) ? (event.dataTransfer?.files ?? []) : [];
    end();
    if (!file) return;
    editor.focus();
    editor.selection.placeCaretAt(event.clientX, event.clientY);
    editor.nodeChanged();
    field.uploadFileWithPlaceholder(field.convertFileHandles([file])[0], 'drop');
  });
}

/** Not pictures and texts that are dragged from a page. */
function holdsFiles(data: DataTransfer | null): boolean {
  // Until the drop a browser shows the types but not the files, so dragover can only go by these.
  const types = data?.types ?? [];
  return types.includes('Files') && !types.includes('text/plain') && !types.includes('text/html');
}

/** The editor drags a copy of it along. */
function draggedWidget(editor: Editor): Element | null {
  const copy = editor.getBody().querySelector('.mce-drag-container > *');
  return copy?.getAttribute('contenteditable') === 'true' ? null : copy;
}

function isInWidget(editor: Editor, { clientX, clientY }: DragEvent): boolean {
  const region = regionOf(editor.getDoc().elementFromPoint(clientX, clientY));
  return (isClosed(region) && !region.hasAttribute('data-mce-bogus')) || Boolean(region?.matches(TITLE));
}

/** Dropped on a heading or a list, a widget would part it: it comes beside it. */
function leaveWords(editor: Editor): void {
  const { dom, selection } = editor;
  const node = selection.getNode();
  const block = node.closest('p, h1, h2, h3, h4, h5, h6, li');
  // In an empty block, a caret paragraph or a table cell there are no words to part, or the widget
  // may stay within.
  if (!block || block.hasAttribute('data-mce-caret') || dom.isEmpty(block) || node.closest('td, th')) return;
  startParagraph(editor, (place) => putBeside(editor, place, block));
}

/** Without something behind the paragraph, that browser takes the paragraph along with its picture. */
function keepRoomForImages(editor: Editor): void {
  let room: HTMLElement | undefined;
  editor.on('mousedown', ({ target }) => {
    const image = target as Element;
    const block = image.matches('img') ? image.closest('p, [contenteditable]') : null;
    if (!block || block.getAttribute('contenteditable') === 'false') return;
    editor.undoManager.ignore(() => {
      // One element serves the whole editor: after() moves it from its last place, so there are
      // never two.
      room ??= editor.dom.create(
        'p',
        {
          class: 'mceNonEditable image-dragging-hack',
          'data-mce-bogus': 'all',
          unselectable: 'true',
          style: 'display: none',
        },
        'IE11/Safari bogus',
      );
      // A picture outside a paragraph may have the body as its block, so the room goes behind the
      // picture itself.
      (block.matches('p') ? block : image).after(room);
    });
  });
}
