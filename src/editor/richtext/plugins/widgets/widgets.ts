/*
 * Draws the stored widgets in an editor's text and turns them back into stored markup when the
 * whole text is read. `loadWidgetsPlugin` hands over `startWidgets` only once the widgets are
 * loaded, and that sets up the listeners for one editor. New content for the whole text, undo and
 * redo each run `drawStored`, which replaces the widgets one by one and then lets the present undo
 * step absorb the change.
 */
import type { Editor } from 'hugerte';
import { blocksStand, noteDrawing } from '@/pages/blocks/drawings';
import type { PluginServices } from '../../pluginServices';
import { absorbIntoUndoLevel } from '../../undo';
import { alignWidgets } from './alignment';
import { allowDrawings } from './allowDrawings';
import { addWidgetButtons } from './buttons';
import { keepParagraphs } from './columns';
import { listenToIslands } from './islandActions';
import { findStored, loadWidgets, renderIslands, storeIslands, widgetOf } from './islands';
import { leadToMenus } from './menuKeys';

/** Widgets of the older kind, as they look on the page. */
export async function loadWidgetsPlugin() {
  await loadWidgets();
  return startWidgets;
}

function startWidgets(editor: Editor): PluginServices['reactwidgets'] {
  editor.on('SetContent', ({ selection }) => {
    if (!selection) void drawStored(editor);
  });
  editor.on('Undo Redo', () => void drawStored(editor));
  // A read of the selection, or in a format other than HTML, keeps the drawn markup.
  editor.on('GetContent', (event) => {
    if (event.format === 'html' && !event.selection) event.content = storeIslands(event.content as string);
  });
  allowDrawings(editor);
  alignWidgets(editor);
  keepParagraphs(editor);
  listenToIslands(editor);
  leadToMenus(editor);
  addWidgetButtons(editor);
  return {
    renderWidgetCode: async (path, values) => {
      const code = widgetOf(path)?.getCode(values);
      return code && renderIslands(code);
    },
  };
}

/** Exchanges each widget where it stands: meanwhile somebody may write. */
async function drawStored(editor: Editor): Promise<void> {
  const exchanges = findStored(editor.getBody()).map(async (widget) => {
    // Without the marks of the editor, which the widget would keep.
    const stored = editor.serializer.serialize(widget, { no_events: true });
    const html = await renderIslands(stored);
    // Drawing takes time: by now the editor may be removed or the widget deleted, and then the
    // result is dropped.
    const island = editor.removed ? null : parseIsland(editor, html);
    if (!island || !widget.isConnected) return;
    // Asked before the exchange, because afterwards the old widget is out of the text and cannot
    // be the selected node.
    const isSelected = editor.selection.getNode() === widget;
    widget.replaceWith(island);
    if (isSelected) editor.selection.select(island);
  });
  if (exchanges.length === 0) return;
  const exchanged = Promise.all(exchanges);
  noteDrawing(editor.getBody(), exchanged);
  await exchanged;
  // Some are blocks, which draw themselves.
  if (!editor.removed) await blocksStand(editor.getBody());
  if (!editor.removed) absorbIntoUndoLevel(editor);
}

function parseIsland(editor: Editor, html: string): Element | null {
  const template = editor.getDoc().createElement('template');
  template.innerHTML = html;
  // Only the first element counts. If it lacks `data-react-src` the result is null, and the stored
  // widget stays where it is.
  const island = template.content.firstElementChild;
  if (!island?.matches('[data-react-src]')) return null;
  // The island enters the DOM directly, not through the editor's parser, so the attribute that
  // `isClosed` reads is set here by hand.
  for (const part of template.content.querySelectorAll('.mceNonEditable')) {
    part.setAttribute('contenteditable', 'false');
  }
  return island;
}
