/*
 * Puts a toolbar button in the editor that opens the field's value as markup. The dialog's code is
 * loaded on demand, and what comes back passes both sanitizing steps before it is stored.
 */
import type { Editor } from 'hugerte';
import { DomUtil } from '@/core/util/dom';
import { sanitize } from '@/core/util/html';
import { sanitizeWidgetTitleAttributes } from '@/core/util/script-html';
import { fieldOf } from '../../component';
import { addToolbarButton } from '../toolbarButton';

/** A text as its markup. */
export function startSource(editor: Editor): undefined {
  addToolbarButton(editor, {
    name: 'code',
    icon: 'sourcecode',
    tooltip: 'editor.field.rich-text.plugin.source.button',
    press: async () => {
      const text = fieldOf(editor)?.getValue() ?? '';
      const { openSourceDialog } = await import('./sourceDialog');
      openSourceDialog(text, (written) => {
        const next = sanitize(sanitizeWidgetTitleAttributes(written), 'basic', { allowComments: true });
        // Compared with the value read at the press: equal markup is not set again.
        if (!DomUtil.isHTMLEqual(next, text)) fieldOf(editor)?.setValue(next, true);
      });
    },
  });
}
