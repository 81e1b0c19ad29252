import type { Editor } from 'hugerte';
import { nanoid } from 'nanoid';
import { i18n } from '@/core/i18n';
import { parseInert } from '@/core/util/dom';
import { dropPlatformActions } from '@/core/util/platformActions';
import { Dialog } from '@/design/legacy/Dialog';
import { markBlocks } from '@/pages/blocks/editing';
import { ContentMode } from './ContentMode';
import { removeTemporaryImages } from './content';
import { cleanPasted, losesPictures } from './paste/cleanPasted';
import { toPlainParagraphs } from './paste/plainParagraphs';
import { bringsForeignScripts, rememberScripts } from './paste/scripts';
import type { RichTextField } from './RichTextField';
import { replaceByCaret } from './regions';
import { isToolbarVisible } from './toolbar';

/** Makes what is pasted fit for our texts, before the editor inserts it. */
export function handlePaste(field: RichTextField, editor: Editor): void {
  editor.on('copy cut dragstart', () => rememberScripts(field.getValue()), true);
  editor.on('PastePreProcess', (event) => {
    // What comes from an editor is as it should be, and may hold widgets.
    const isOurs = event.internal && !bringsForeignScripts(event.content);
    const clean = loadingNoActions(isOurs ? withFreshWidgets(event.content) : cleanPasted(event.content));
    const isComment = field.options.contentMode === ContentMode.Comment;
    if (!isOurs && isToolbarVisible(field.options) && losesPictures(event.content)) tellOfPictures();
    event.content = isComment ? toPlainParagraphs(clean) : clean;
    if (isOurs) {
      // Left to itself, the editor would clean it once more, and take lists and records from the settings of widgets.
      event.preventDefault();
      insertOwn(editor, event.content);
    }
  });
}

/** As in stored texts: pictures and frames load as soon as they are pasted. */
function loadingNoActions(html: string): string {
  const body = parseInert(html);
  for (const element of body.querySelectorAll('*')) {
    for (const { name, value } of [...element.attributes]) {
      const attribute = { attrName: name, attrValue: value, keepAttr: true };
      dropPlatformActions(element, attribute);
      if (!attribute.keepAttr) element.removeAttribute(name);
      else if (attribute.attrValue !== value) element.setAttribute(name, attribute.attrValue);
    }
  }
  return body.innerHTML;
}

function tellOfPictures(): void {
  new Dialog({
    type: 'alert',
    headline: i18n.get('editor.field.rich-text.plugin.image.missing-title'),
    content: i18n.get('editor.field.rich-text.plugin.image.missing-content'),
    okButtonText: i18n.get('dialog.ok'),
  });
}

/** Holds the place behind a widget, in which the editor would otherwise look for a place to write on. */
const END = 'data-pasted-end';
const TEXTS = 'p:not(.mceNonEditable), h1, h2, h3, ul, ol, blockquote, table, hr';

function insertOwn(editor: Editor, html: string): void {
  const last = parseInert(html).lastElementChild;
  const isWidget = last && !last.nextSibling && editor.dom.isBlock(last) && !last.matches(TEXTS);
  editor.undoManager.transact(() => {
    editor.insertContent(isWidget ? `${html}<p ${END}="">-</p>` : html, { merge: true, paste: true });
    const end = editor.getBody().querySelector(`[${END}]`);
    if (end) replaceByCaret(editor, end);
  });
}

/** A copy never shares its id with the widget that it was copied from. */
export function withFreshWidgets(html: string): string {
  const body = parseInert(html);
  removeTemporaryImages(body);
  markBlocks(body);
  const ids = new Map<string, string>();
  for (const widget of body.querySelectorAll('[data-react-widget-id]')) {
    const id = widget.getAttribute('data-react-widget-id') ?? '';
    ids.set(id, ids.get(id) ?? nanoid());
    widget.setAttribute('data-react-widget-id', ids.get(id) ?? '');
  }
  // The buttons of a widget name it. One whose widget has stayed behind keeps the name.
  for (const button of body.querySelectorAll('[data-target-widget-id]')) {
    const id = ids.get(button.getAttribute('data-target-widget-id') ?? '');
    if (id) button.setAttribute('data-target-widget-id', id);
  }
  if (ids.size > 0) {
    for (const column of body.querySelectorAll('[data-react-column-id]')) {
      column.setAttribute('data-react-column-id', nanoid());
    }
  }
  return body.innerHTML;
}
