import hugerte, { type Editor, type RawEditorOptions } from 'hugerte';
// Each part registers itself with the one before it.
import 'hugerte/models/dom';
import 'hugerte/themes/silver';
import 'hugerte/icons/default';
import 'hugerte/plugins/autoresize';
import 'hugerte/plugins/directionality';
import 'hugerte/plugins/help';
import 'hugerte/plugins/lists';
import 'hugerte/plugins/table';
import 'hugerte/plugins/visualblocks';
import 'hugerte/skins/ui/oxide/skin.css';
import './component.css';
import { AuthMgr } from '@/auth/session/AuthMgr';
import { App } from '@/core/app';
import { NavigationMgr } from '@/navigation/NavigationMgr';
import { ContentMode } from './ContentMode';
import { componentTexts, loadKeyboardHelp } from './componentTexts';
import { filterContent } from './filters';
import type { EditorPlugin } from './plugins';
import type { RichTextField } from './RichTextField';

const fields = new WeakMap<Editor, RichTextField>();

/** The field around an editor. Nothing once the field is gone: an editor reads its content once more then. */
export const fieldOf = (editor: Editor): RichTextField | undefined => fields.get(editor);

/** Starts an editor in place of a text area. */
export async function createEditor(
  area: HTMLTextAreaElement,
  field: RichTextField,
  plugins: EditorPlugin[],
  settings: RawEditorOptions,
): Promise<Editor> {
  const [language] = await Promise.all([loadKeyboardHelp(), ...plugins.map(registerPlugin)]);
  hugerte.addI18n(language, componentTexts());
  const options = { ...settings, language, urlconverter_callback: toAbsolute };
  const editor = new hugerte.Editor(area.id, options, hugerte);
  fields.set(editor, field);
  editor.on('PreInit', () => {
    filterContent(editor);
    offerOwnTable(editor);
    dropForeignHeadings(editor);
  });
  editor.on('init', () => closeMenusByBack(editor));
  editor.on('remove', () => fields.delete(editor));
  return editor;
}

/** New addresses are stored with their host. A placeholder may have one of its own, which readers get. */
function toAbsolute(this: Editor, address: string): string {
  if (fieldOf(this)?.givenAddresses.has(address)) return address;
  if (address === '' || /^(?:\{\{|[a-z][a-z\d+.-]*:)/i.test(address)) return address;
  // A native app brings the client along: its own host leads nobody anywhere.
  const host = App.isNative ? new hugerte.util.URI(AuthMgr.getWebURL()) : this.documentBaseURI;
  return host.toAbsolute(address);
}

/** The first registration holds for all later editors of the page. */
async function registerPlugin({ id, load }: EditorPlugin): Promise<void> {
  if (hugerte.PluginManager.get(id)) return;
  const start = await load();
  hugerte.PluginManager.add(id, (editor) => start(editor) ?? {});
}

/** The button opens the grid at once; what can be done with a table shows beside it. */
function offerOwnTable(editor: Editor): void {
  editor.ui.registry.addMenuButton('table', {
    icon: 'table',
    tooltip: 'Table',
    fetch: (open) =>
      open([
        {
          type: 'fancymenuitem',
          fancytype: 'inserttable',
          onAction: ({ numRows, numColumns }) =>
            editor.execCommand('mceInsertTable', false, { rows: numRows, columns: numColumns }),
        },
      ]),
  });
}

/** The component tells of its open menus, such as the colours, by their buttons alone. */
function closeMenusByBack(editor: Editor): void {
  const toolbar = editor.getContainer();
  const menu = { close: () => editor.dispatch('DismissPopups', { relatedTarget: editor }) };
  const observer = new MutationObserver(() => {
    if (toolbar.querySelector('[aria-expanded="true"]')) NavigationMgr.addLayer(menu);
    else NavigationMgr.removeLayer(menu);
  });
  observer.observe(toolbar, { attributeFilter: ['aria-expanded'], subtree: true });
  editor.on('remove', () => {
    observer.disconnect();
    NavigationMgr.removeLayer(menu);
  });
}

/** Keys for what our texts do not have: it would be gone with the next reading. Comments have no headings at all. */
function dropForeignHeadings(editor: Editor): void {
  const isComment = fieldOf(editor)?.options.contentMode === ContentMode.Comment;
  for (const digit of [...(isComment ? [1, 2, 3] : []), 4, 5, 6, 8, 9]) {
    editor.shortcuts.remove(`access+${digit}`);
  }
}
