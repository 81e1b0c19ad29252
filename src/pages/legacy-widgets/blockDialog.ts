import { parseInert } from '@/core/util/dom';
import { decodeHTML, sanitize } from '@/core/util/html';
import { configureBlock } from '@/editor/widget-config/blocks/configureBlock';
import { infoboxContent } from '../blocks/markup/infobox';
import type { BlockWidgetKind } from './blockWidgets';
import { toCamelCase, type WidgetValues } from './options';
import type { OpenDialog } from './WidgetBase';

/** The form of a block serves the older widget that wraps it. */
export const createBlockDialog =
  (kind: BlockWidgetKind): OpenDialog =>
  ({ values, context, onSubmit, onClosed }) =>
    configureBlock({
      block: toBlock(kind, values),
      spaceId: context?.contentMetadata?.spaceId,
      onSubmit: (block) => onSubmit({ ...values, ...toValues(kind, block, values), isFromDialog: true }),
      onClosed,
    });

const COMMON = {
  widgetTitle: 'widget-title',
  deviceVisibility: 'device-visibility',
  groupVisibility: 'group-visibility-onlyif',
};

/** The widget's values by the attributes of its block. */
const namesOf = ({ written, renamed = {} }: BlockWidgetKind): Array<[value: string, attribute: string]> => [
  ...Object.entries(COMMON),
  ...written.map((option): [string, string] => [toCamelCase(option), renamed[option] ?? option]),
];

function toBlock(kind: BlockWidgetKind, values?: WidgetValues | null): Element {
  const block = parseInert('').ownerDocument.createElement(kind.block);
  if (!values) return block;
  for (const [name, attribute] of namesOf(kind)) {
    const value = values[name];
    if (value !== undefined && value !== '') block.setAttribute(attribute, String(value));
  }
  block.setAttribute(COMMON.widgetTitle, decodeHTML(values.widgetTitle));
  block.innerHTML = values.content ?? '';
  if (kind.block === 'infobox-block') describeInfobox(block);
  return block;
}

function toValues(kind: BlockWidgetKind, block: Element, former?: WidgetValues | null): WidgetValues {
  const values = namesOf(kind).map(([name, attribute]) => [name, block.getAttribute(attribute) ?? undefined]);
  const content = kind.block === 'infobox-block' ? writeInfobox(block, former?.content) : block.innerHTML;
  return { ...Object.fromEntries(values), content };
}

// The form of the info box keeps its texts in attributes, the older widget as a heading and paragraphs.

/** One line for each paragraph. */
function describeInfobox(block: Element): void {
  const { title = '' } = infoboxContent.read(block);
  const lines = [...block.querySelectorAll('p')].map(({ innerHTML }) => decodeHTML(innerHTML));
  block.setAttribute('title', title);
  block.setAttribute('text', lines.join('\n'));
}

/** Texts that nobody has changed stay as they were written. */
function writeInfobox(block: Element, former = ''): string {
  const before = parseInert(former);
  describeInfobox(before);
  const [title = '', text = ''] = ['title', 'text'].map((name) => block.getAttribute(name) ?? '');
  if (title === before.title && text === before.getAttribute('text')) return former;
  const lines = text.split(/\r?\n/).filter((line) => line.trim());
  const paragraphs = lines.map((line) => `<p>${sanitize(line)}</p>`);
  return infoboxContent.write({ title, text: paragraphs.join('\n') });
}
