import { AppStorage } from '@/core/storage';
import { decodeBase64Json, fromBase64JsonDataUrl } from '@/core/util/base64-json';
import { parseInert } from '@/core/util/dom';

const SCRIPT = 'data-widget-conf-script-src';
const COPIED_SCRIPTS = 'copied-scripts';

/** A part of the text is being copied, perhaps for an editor in another window. */
export function rememberScripts(text?: string | null): void {
  const scripts = scriptsIn(text);
  if (scripts.length > 0) AppStorage.setItem(COPIED_SCRIPTS, scripts);
}

/**
 * Any page can pass off what people copy from it as a text of an editor. A script in it would run for all who read
 * ours.
 */
export function bringsForeignScripts(html: string): boolean {
  const own = AppStorage.getItem<string[]>(COPIED_SCRIPTS) ?? [];
  return scriptsIn(html).some((address) => !own.includes(address));
}

/** Widgets that load a script may stand in the settings of others. */
function scriptsIn(content: unknown): string[] {
  if (typeof content === 'object') return Object.values(content ?? {}).flatMap(scriptsIn);
  if (typeof content !== 'string' || !content.includes('<')) return [];
  const elements = [...parseInert(content).querySelectorAll('*')];
  return elements.flatMap(({ attributes }) =>
    [...attributes].flatMap(({ name, value }) => (name === SCRIPT ? value : scriptsIn(read(name, value)))),
  );
}

function read(name: string, value: string): unknown {
  try {
    return name === 'data-react-values' ? decodeBase64Json(value) : fromBase64JsonDataUrl(value);
  } catch {
    return value;
  }
}
