import { encodeBase64Json } from '@/core/util/base64-json';
import { parseInert } from '@/core/util/dom';
import { plainText, sanitize } from '@/core/util/html';
import { type CamelCase, toCamelCase } from '../blocks/attributes';
import type { WidgetConfig, WidgetOptions } from './widget';

/** How each option of a widget is read, by its name in the markup. */
export type OptionTable = Record<string, (written: unknown, config: WidgetConfig) => unknown>;

/** The read options: `show-dots` becomes `showDots`. */
export type OptionValues<Table extends OptionTable> = {
  [Name in keyof Table & string as CamelCase<Name> & string]: ReturnType<Table[Name]>;
};

export function readOptions<Table extends OptionTable>(
  table: Table,
  config: WidgetConfig,
): OptionValues<Table> {
  const entries = Object.entries(table).map(([name, read]) => [
    toCamelCase(name),
    read(config[name], config),
  ]);
  return Object.fromEntries(entries) as OptionValues<Table>;
}

/** The usual ways to read an option. */
export const option = {
  /** An id, whatever else somebody wrote beside it. */
  id: (written: unknown): string => String(written ?? '').replace(/[^a-z0-9]/gi, ''),
  text: plainText,
  onlyIfTrue: (written: unknown): boolean => written === 'true',
  unlessFalse: (written: unknown): boolean => written !== 'false',
  asWritten: (written: unknown): string | undefined => (written ? String(written) : undefined),
  number:
    (fallback: number) =>
    (written: unknown): number =>
      Number.parseInt(String(written), 10) || fallback,
  within:
    (least: number, most: number, usual: number) =>
    (written: unknown): number => {
      const number = Number.parseFloat(String(written ?? ''));
      return Number.isNaN(number) ? usual : Math.min(Math.max(number, least), most);
    },
  oneOf:
    <Value extends string>(values: readonly Value[], fallback: Value) =>
    (written: unknown): Value =>
      values.includes(written as Value) ? (written as Value) : fallback,
};

/** What a configuration dialog hands over: the common values below and the widget's own, by their read names. */
export interface WidgetValues {
  widgetTitle?: string;
  onCard?: boolean;
  deviceVisibility?: string;
  /** Ids of groups, parted by commas. */
  groupVisibility?: string;
  /** Stands inside the widget; absent where somebody writes it in the widget itself. */
  content?: string;
  /** Attributes of the former markup. Those that the widget does not know survive. */
  attributes?: Record<string, string>;
  [name: string]: unknown;
}

/** The markup of a widget, which names every value that is set. */
export function writeWidget(
  path: string,
  values: WidgetValues,
  names: readonly string[],
  content = '',
): string {
  const attributes = {
    ...values.attributes,
    'data-widget-src': `internal://${path}`,
    'data-widget-type': shortName(path),
    'data-widget-title': sanitize(values.widgetTitle, 'flat'),
    'data-widget-on-card': values.onCard,
    'data-widget-visible-onlyif-groups': values.groupVisibility,
    'data-widget-conf-device-visibility': values.deviceVisibility,
    // A value that is gone takes the former attribute with it.
    ...pickOptions(values, names, (name) => `data-widget-conf-${name}`),
  };
  const body = parseInert('<div></div>');
  const element = body.firstElementChild as Element;
  for (const [name, value] of Object.entries(attributes)) {
    if (value !== undefined && value !== null && value !== '') element.setAttribute(name, String(value));
  }
  element.innerHTML = content;
  return element.outerHTML;
}

/** What the editor keeps beside every widget, to hand it back to the configuration dialog. */
export const commonValues = ({ title, config }: WidgetOptions): WidgetValues => ({
  widgetTitle: title || undefined,
  onCard: config.onCard,
  deviceVisibility: option.asWritten(config['device-visibility']),
  groupVisibility: config.visibility?.groups?.onlyif ?? undefined,
  attributes: config.attributes,
});

/** By these an editor knows a widget that it shows as it looks. */
export const islandAttributes = (path: string, id: string, values: WidgetValues): Record<string, string> => ({
  'data-react-src': path,
  'data-react-widget-id': id,
  'data-react-values': encodeBase64Json(values),
});

/** The values of some options, under the names that `rename` makes of theirs in the markup. */
export function pickOptions(
  values: object,
  names: readonly string[],
  rename: (name: string) => string = (name) => name,
): Record<string, unknown> {
  const known = values as Record<string, unknown>;
  return Object.fromEntries(names.map((name) => [rename(name), known[toCamelCase(name)]]));
}

export const shortName = (path: string): string => path.slice(path.lastIndexOf('.') + 1);
