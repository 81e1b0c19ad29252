import { load } from '@/core/on-demand';
import { type Registered, tryReach } from '@/core/registry';
import { decodeBase64Json } from '@/core/util/base64-json';
import { parseInert } from '@/core/util/dom';
import { sanitize } from '@/core/util/html';
import { getEditorWidgetPaths, getEditorWidgetSelector } from '@/pages/legacy-widgets/editorTypes';
import type { WidgetValues } from '@/pages/legacy-widgets/options';
import { WidgetManager } from '@/pages/legacy-widgets/WidgetManager';
import type { EditableWidget } from '@/pages/legacy-widgets/widget';
import { markOlderWidgets, unmarkOlderWidgets } from '../../content';

// A widget of the older kind is stored as an empty element with settings. While one writes, it stands in the text as
// an island: as it looks on the page, closed to the keyboard but for the places that hold texts.

export const ISLAND = '[data-react-src]';

/** One of each kind, for all editors of the page. */
const widgets = new Map<string, EditableWidget>();

/** Without the code of a widget it stays in its stored form. */
export async function loadWidgets(): Promise<void> {
  const { legacyWidgets } = await load('legacyWidgets');
  const missing = getEditorWidgetPaths().filter(
    (path) => !widgets.has(path) && Object.hasOwn(legacyWidgets, path),
  );
  await Promise.all(
    missing.map(async (path) => {
      try {
        await legacyWidgets[path]?.();
        const Widget = tryReach(path as keyof Registered) as unknown as new () => EditableWidget;
        widgets.set(path, new Widget());
      } catch (error) {
        reportError(error);
      }
    }),
  );
}

export const widgetOf = (path?: string | null): EditableWidget | undefined => widgets.get(path ?? '');

/** Those that an editor shows otherwise than they are stored. */
export const findStored = (root: Element): Element[] => {
  const selector = getEditorWidgetSelector();
  return [...root.querySelectorAll(selector)].filter((widget) => !widget.parentElement?.closest(selector));
};

/** From the stored form to the look of each widget, as far as an editor can show it. */
export async function renderIslands(html: string): Promise<string> {
  if (!html.includes('data-widget-src')) return html;
  const body = parseInert(html);
  if (findStored(body).length === 0) return html;
  const manager = new WidgetManager('rich-text-editor', true);
  // Each keeps the classes with which it is stored.
  unmarkOlderWidgets(body);
  await manager.render(body);
  markOlderWidgets(body);
  const islands = [...body.querySelectorAll(ISLAND)];
  const isComplete = islands.every((island) => widgetOf(island.getAttribute('data-react-src')));
  const rendered = isComplete ? body.innerHTML : html;
  manager.dispose();
  return rendered;
}

/** From islands back to what is stored. */
export function storeIslands(html: string): string {
  if (!html.includes('data-react-src')) return html;
  const body = parseInert(html);
  // The inner ones first: the others read what they have become.
  for (const island of [...body.querySelectorAll(ISLAND)].reverse()) {
    const values = readValues(island);
    const code = widgetOf(island.getAttribute('data-react-src'))?.getCode(values, island.outerHTML);
    const stored = parseInert(code ?? '').firstElementChild;
    if (!stored) continue;
    if (values.attributes) restoreAttributes(stored, values.attributes);
    island.replaceWith(stored);
  }
  return body.innerHTML;
}

/**
 * Whoever changes the settings of a widget exchanges its island: those of this one are as they were stored. Only its
 * side in the text can have changed in place.
 */
function restoreAttributes(stored: Element, attributes: Record<string, string>): void {
  const isPresent = (name: string) => name === 'data-widget-src' || name === 'style';
  for (const { name } of [...stored.attributes]) if (!isPresent(name)) stored.removeAttribute(name);
  for (const [name, value] of Object.entries(attributes))
    if (!isPresent(name)) stored.setAttribute(name, value);
}

/** Islands may come from any page that somebody has copied, and their content is written as markup. */
export function readValues(island: Element): WidgetValues {
  try {
    const written = island.getAttribute('data-react-values') ?? '';
    const { content, attributes, ...values } = decodeBase64Json<WidgetValues>(written);
    if (content !== undefined) values.content = sanitize(content, 'basic', { allowComments: true });
    if (attributes) {
      const kept = Object.entries(attributes).filter(([name]) => KEPT.test(name));
      values.attributes = Object.fromEntries(kept);
    }
    return values;
  } catch {
    return {};
  }
}

const KEPT = /^(?:data-widget-[\w-]+|class|style)$/;
