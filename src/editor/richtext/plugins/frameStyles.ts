import type { Editor } from 'hugerte';
import { injectIconFontStyles } from '@/design/shared/theme/iconFont';
import { kivTypographyStyles } from '@/design/shared/theme/typography';
import { kivWidgetsCss } from '@/pages/blocks/reskinWidgets';
import { olderWidgetStyles } from '@/pages/legacy-widgets/frameStyles';
import pluginStyles from './frame.css?inline';

/** The icons and the parts of widgets, in the frame in which one writes. */
export function startFrameStyles(editor: Editor): undefined {
  editor.on('init', () => {
    injectIconFontStyles(editor.getDoc());
    writeStyles(editor, 'editor-plugins', `${olderWidgetStyles}\n${pluginStyles}`);
  });
}

const RESKIN_SHEETS = {
  'kiv-typography': kivTypographyStyles,
  'kiv-global-widgets': kivWidgetsCss,
  'kiv-richtext': 'body.mce-content-body { font-size: 16px; line-height: 1.6; }',
};

/** The renewed look, where it is on. */
export function startReskinStyles(editor: Editor): undefined {
  editor.on('init', () => {
    for (const [id, styles] of Object.entries(RESKIN_SHEETS)) writeStyles(editor, id, styles);
  });
}

function writeStyles(editor: Editor, id: string, styles: string): void {
  const page = editor.getDoc();
  const element = page.getElementById(id) ?? page.createElement('style');
  element.id = id;
  element.textContent = styles;
  page.head.append(element);
}
