import type { Editor } from 'hugerte';
import { DomUtil } from '@/core/util/dom';
import type { DialogContext } from '@/pages/legacy-widgets/widget';
import { awaitForm } from '../../../utilities/awaitForm';
import { fieldOf } from '../../component';
import { isOpen } from '../../regions';
import { ISLAND, readValues, renderIslands, widgetOf } from './islands';

const ID = 'data-react-widget-id';

const findIsland = (editor: Editor, id: string | null): HTMLElement | null =>
  id ? editor.getBody().querySelector<HTMLElement>(`div[${ID}="${CSS.escape(id)}"]`) : null;

/** What the buttons over a widget do. A drawing takes a moment: the widget is looked up again afterwards. */
const actions: Record<string, (editor: Editor, island: HTMLElement) => void> = {
  edit: (editor, island) => void editWidget(editor, island),
  'toggle-card': (editor, island) => {
    const values = readValues(island);
    const code = codeOf(island, { ...values, onCard: !values.onCard });
    if (code) void replaceIsland(editor, island, code);
  },
  delete: (editor, island) => {
    fieldOf(editor)?.confirmSelectionDeleteDialog(island, () => {
      const isInColumn = island.parentElement?.matches('.ui-commons__section__column');
      if (isInColumn) island.replaceWith(editor.dom.create('p', {}, '<br data-mce-bogus="1">'));
      else editor.dom.remove(island);
    });
  },
};

export function listenToIslands(editor: Editor): void {
  editor.on('click', (event) => {
    const button = (event.target as Element).closest('[data-operation-type]');
    const island = findIsland(editor, button?.getAttribute('data-target-widget-id') ?? null);
    if (!button || !island) return;
    event.preventDefault();
    // The editor would take the focus out of the question that opens, and scroll to its own end.
    event.stopImmediatePropagation();
    actions[button.getAttribute('data-operation-type') ?? '']?.(editor, island);
  });
  editor.on('dblclick', (event) => {
    const island = (event.target as Element).closest<HTMLElement>('[contenteditable]:not(body)');
    // In a column one marks a word.
    if (!island?.matches(ISLAND) || isOpen(island)) return;
    event.preventDefault();
    event.stopPropagation();
    void editWidget(editor, island);
  });
}

/** Widgets whose form is on its way: a second press opens no second one. */
const awaited = new Set<string | null>();

/** Opens the form of a widget. */
export async function editWidget(
  editor: Editor,
  island: HTMLElement,
  context?: DialogContext,
): Promise<void> {
  const id = island.getAttribute(ID);
  if (awaited.has(id)) return;
  awaited.add(id);
  await awaitForm(openForm(editor, island, context));
  awaited.delete(id);
}

/** What is the same afterwards stays as it is. */
async function openForm(editor: Editor, island: HTMLElement, context: DialogContext = {}): Promise<void> {
  const widget = widgetOf(island.getAttribute('data-react-src'));
  const id = island.getAttribute(ID);
  const widgetWrapperHTML = editor.serializer.serialize(island, { no_events: true });
  const values = readValues(island);
  await widget?.renderDialog?.(
    (code) => {
      const present = findIsland(editor, id);
      const isChanged = !DomUtil.isHTMLEqual(code, widget.getCode(values, widgetWrapperHTML));
      if (present && isChanged) void replaceIsland(editor, present, code);
    },
    () => {
      const present = findIsland(editor, id);
      if (present) editor.selection.select(present);
    },
    values,
    {
      widgetWrapperHTML,
      isEdit: true,
      contentMetadata: fieldOf(editor)?.options.contentMetadata,
      ...context,
    },
  );
}

/** One step, which can be taken back. */
export async function replaceIsland(editor: Editor, island: Element, code: string): Promise<void> {
  const html = await renderIslands(code);
  if (island.isConnected) fieldOf(editor)?.insertHTML(html, island);
}

export async function insertWidget(editor: Editor, code: string): Promise<void> {
  const html = await renderIslands(code);
  fieldOf(editor)?.insertHTML(html);
}

const codeOf = (island: HTMLElement, values: ReturnType<typeof readValues>): string | undefined =>
  widgetOf(island.getAttribute('data-react-src'))?.getCode(values, island.outerHTML);
