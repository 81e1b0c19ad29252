/*
 * Puts styles into the document in which one writes, not into the page around it. Both functions
 * wait for the editor's init event before they touch that document.
 */
import type { Editor } from 'hugerte';
import { injectIconFontStyles } from '@/design/shared/theme/iconFont';
import { kivTypographyStyles } from '@/design/shared/theme/typography';
import { kivWidgetsCss } from '@/pages/blocks/reskinWidgets';

/** The icons, in the frame in which one writes. */
export function startIconFont(editor: Editor): undefined {
  editor.on('init', () => injectIconFontStyles(editor.getDoc()));
}

const RESKIN_SHEETS = {
  'kiv-typography': kivTypographyStyles,
  'kiv-global-widgets': kivWidgetsCss,
  'kiv-richtext': 'body.mce-content-body { font-size: 16px; line-height: 1.6; }',
};

/** The renewed look, where it is on. */
export function startReskinStyles(editor: Editor): undefined {
  editor.on('init', () => {
    const page = editor.getDoc();
    for (const [id, styles] of Object.entries(RESKIN_SHEETS)) {
      // An element with the same id is used again, so a repeated run replaces its text. Appending
      // moves it to the end of the head, behind earlier sheets.
      const element = page.getElementById(id) ?? page.createElement('style');
      element.id = id;
      element.textContent = styles;
      page.head.append(element);
    }
  });
}
