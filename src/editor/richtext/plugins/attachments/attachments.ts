/*
 * Adds the toolbar button for files and returns the same action for other callers. The action
 * looks for a card around the given element or, failing that, the selection. With no card it opens
 * the upload dialog; otherwise it reads the card into values, lets them be edited, and builds a
 * new card from the result. A file in the media strip is read from its stored markup instead of
 * from the element that was found.
 */
import type { Editor } from 'hugerte';
import { parseInert } from '@/core/util/dom';
import { scrollToSelection } from '../../../utilities/scroll';
import { fieldOf } from '../../component';
import type { PluginServices } from '../../pluginServices';
import type { RichTextField } from '../../RichTextField';
import { chosenNode } from '../../writingPlace';
import { addToolbarButton } from '../toolbarButton';
import { openCardDialog, openUploadDialog } from './attachmentDialog';
import { createCard, readCard } from './card';

const ICON = `<svg width="21" height="21" viewBox="0 0 26 26" fill="none" stroke="currentColor" stroke-width="2" stroke-linecap="round" stroke-linejoin="round"><path style="fill:none" d="m22 12.3-9.4 9.2a6 6 0 0 1-8.5-8.5l9.7-9.5a4 4 0 0 1 5.7 5.6l-9.4 9.3a2 2 0 0 1-2.9-2.8l8.6-8.5"/></svg>`;

/** Files in a text: cards that lead to them. */
export function startAttachments(editor: Editor): PluginServices['attachment'] {
  const addAttachment = (target?: Element) => {
    const field = fieldOf(editor);
    if (!field) return;
    scrollToSelection(editor, true);
    const card = (target ?? chosenNode(editor))?.closest('.attachment, .type-attachment');
    if (!card) openUploadDialog(field);
    else if (card.matches('.attachment')) {
      openCardDialog(readCard(card), (next) => {
        field.insertHTML(createCard(next), card);
      });
    } else {
      const stored = storedMedium(field, card);
      if (stored)
        openCardDialog(readCard(stored), (next) => field._replaceMediaBoxThumb(createCard(next), card));
    }
  };
  addToolbarButton(editor, {
    name: 'attachment',
    icon: ICON,
    tooltip: 'editor.field.rich-text.plugin.attachment.add',
    activeIn: '.attachment',
    // Calls without arguments, so nothing the button hands over can be taken for a target.
    press: () => addAttachment(),
  });
  return { addAttachment };
}

/** What the strip shows is less than what it keeps. */
function storedMedium(field: RichTextField, element: Element): Element | null {
  // The attribute is text, so ids are compared as strings: an item with id 7 matches "7". Without
  // a strip, a matching item or stored markup the result is null, and no dialog opens.
  const id = element.getAttribute('data-id');
  const item = field._mediaBox?.items.get().find((each) => String(each.id) === id);
  return item && 'stored' in item ? parseInert(item.stored).firstElementChild : null;
}
