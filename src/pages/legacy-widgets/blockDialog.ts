/*
 * Puts the form of a block to work for a widget: the widget's values are written onto a detached
 * block, the form edits it, and the submitted block is read back into values. Both directions use
 * the same pairs of names, so a new option has to be in `written` to reach the form, while the
 * content travels separately as inner HTML.
 */
import { parseInert } from '@/core/util/dom';
import { decodeHTML } from '@/core/util/html';
import { configureBlock } from '@/editor/widget-config/blocks/configureBlock';
import { toCamelCase } from '../blocks/attributes';
import type { BlockWidgetKind } from './blockWidgets';
import type { WidgetValues } from './options';
import type { OpenDialog } from './WidgetBase';

/** The form of a block serves the older widget that wraps it. */
export const createBlockDialog =
  (kind: BlockWidgetKind): OpenDialog =>
  ({ values, context, onSubmit, onClosed }) => {
    const block = toBlock(kind, values);
    return configureBlock({
      block,
      spaceId: context?.contentMetadata?.spaceId,
      onSubmit(next) {
        // Equality covers attributes and content. The former values then go back as the same
        // object, without gaining the `isFromDialog` mark that `getCode` looks at.
        const isSame = values && next.isEqualNode(block);
        onSubmit(isSame ? values : { ...values, ...toValues(kind, next), isFromDialog: true });
      },
      onClosed,
    });
  };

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
  return block;
}

function toValues(kind: BlockWidgetKind, block: Element): WidgetValues {
  // A missing attribute stays as a key holding `undefined`, so that spreading over the former
  // values clears the option.
  const values = namesOf(kind).map(([name, attribute]) => [name, block.getAttribute(attribute) ?? undefined]);
  return { ...Object.fromEntries(values), content: block.innerHTML };
}
