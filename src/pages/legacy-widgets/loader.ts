import { Deferred, type DeferredResult } from '@/core/deferred';
import type { FeatureFlag } from '@/core/feature-flags';
import { FlagMgr } from '@/core/flags';
import { isMissingCode, load } from '@/core/on-demand';
import { register } from '@/core/registry';
import type { LegacyWidget, LegacyWidgetClass, WidgetOptions } from './widget';

const FOLDER = 'corvantel/content/widgets/';
/** Nothing of these loads unless the company has asked for it. */
const FLAGGED: Record<string, FeatureFlag> = {
  'corvantel.content.widgets.ExternalScript': 'EXTERNAL_SCRIPT_WIDGET',
  'corvantel.content.widgets.ShortVideos': 'SHORTS_WIDGET',
};
const DEFAULT_VERSION = '1.0.0';

/** Makes the widget of a path such as "corvantel.content.widgets.Button", whose code comes when it is needed. */
async function create(path: string, options?: WidgetOptions): Promise<[HTMLElement, LegacyWidget]> {
  if (path.includes('/') && !path.includes(FOLDER)) {
    throw new Error(`The code loader has no widget ${path}`);
  }
  const name = nameIn(path);
  const flag = Object.hasOwn(FLAGGED, name) && FLAGGED[name];
  if (flag && !FlagMgr.has(flag)) throw new Error(`Unsupported widget type: ${name}`);
  await fetchWidgetCode(path);
  const Widget = findClass(name);
  checkVersion(options?.version, Widget.version);
  const widget = construct(Widget, options);
  return [await widget.getWidget(), widget];
}

/** After it the class of the widget stands under its name. */
export async function fetchWidgetCode(path: string): Promise<void> {
  const name = nameIn(path);
  try {
    const { legacyWidgets } = await load('legacyWidgets');
    // Anybody may have written the path: other classes on the window, such as dialogs, are not to be made.
    if (!Object.hasOwn(legacyWidgets, name)) throw new Error(`Unable to resolve ${name}.`);
    await legacyWidgets[name]?.();
  } catch (error) {
    throw isMissingCode(error) ? new MissingWidget(path) : error;
  }
}

/** The code of a widget did not come over a bad line. */
export class MissingWidget extends Error {
  constructor(readonly path: string) {
    super(`The code of ${path} is missing.`);
  }
}

const nameIn = (path: string): string => path.replace(FOLDER, '').replace(/\.js$/, '');

function findClass(name: string): LegacyWidgetClass {
  let found: unknown = window;
  for (const segment of name.split('.')) found = (found as Record<string, unknown> | undefined)?.[segment];
  if (typeof found !== 'function') throw new Error(`Unable to resolve ${name}.`);
  return found as unknown as LegacyWidgetClass;
}

function checkVersion(written?: string | null, own?: string): void {
  const [wanted, got] = [written, own].map((version) => (version || DEFAULT_VERSION).trim()) as [
    string,
    string,
  ];
  if (wanted.split('.')[0] === got.split('.')[0]) return;
  throw new Error(`Major version mismatch. Wanted "${wanted}", got "${got}"`);
}

function construct(Widget: LegacyWidgetClass, options?: WidgetOptions): LegacyWidget {
  try {
    return new Widget(options?.config ?? {});
  } catch (error) {
    throw new Error(`Failed to instantiate target: ${error}`);
  }
}

export interface WidgetLoader {
  load(path: string, options?: WidgetOptions): DeferredResult<[HTMLElement, LegacyWidget]>;
}

const internalLoader: WidgetLoader = {
  load(path, options) {
    const result = new Deferred<[HTMLElement, LegacyWidget]>();
    // Nothing is returned: the promise would take over the failure, which nobody there looks at.
    create(path, options).then(
      (made) => void result.resolve(...made),
      (error) => void result.reject(error),
    );
    return result;
  },
};

register('corvantel.content.loader.internal', internalLoader);
