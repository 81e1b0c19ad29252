import type { RJSFSchema, UiSchema } from '@rjsf/utils';
import {
  fromDeviceVisibilityAttribute,
  fromGroupVisibilityAttribute,
  joinIds,
  toDeviceVisibilityAttribute,
} from '@/editor/audience/visibilityConfigUtils';
import { updateAttribute } from '@/pages/blocks/attributes';
import type { BlockDefinition, BlockName } from '@/pages/blocks/definitions';
import { definitions } from '@/pages/blocks/elements';
import { parseIDs } from '@/pages/blocks/widgetRules';
import { openConfigDialog } from '../configDialog';
import type { SchemaValues } from '../schema/ConfigurationDialog';
import type { CommonConfig, WidgetConfigProps } from '../WidgetForm';
import { type BlockRow, blockRows, type StoredValues, schemaRow } from './rows';

const GROUPS = 'group-visibility-onlyif';

interface BlockDialog {
  /** In its stored form, outside any document that would draw it. */
  block: Element;
  /** The space of the edited content. */
  spaceId?: string;
  /** Gets a changed copy. What the form leaves as it was stays as it was written. */
  onSubmit: (block: Element) => void;
  onClosed?: () => void;
}

/** Shows the form of a block; answers what takes it away at once. */
export async function configureBlock(dialog: BlockDialog): Promise<() => void> {
  const { block, spaceId, onSubmit, onClosed } = dialog;
  const row = rowOf(block.localName);
  if (!row) throw new Error(`The block "${block.localName}" has no form.`);
  const [Form, initialValues] = await Promise.all([
    row.loadForm(),
    isNew(block) ? undefined : readBlock(block, row),
  ]);
  return openConfigDialog({
    spaceId,
    onClosed,
    form: (choice, close) => (
      <Form
        {...choice}
        initialValues={initialValues}
        onCancel={close}
        onSubmit={(values, former, isFilledIn) => {
          close();
          const before = toStored(row, former);
          const next = toStored(row, values);
          // Groups that are gone drop out, unless the person may not choose who sees the widget.
          if (choice.isAdmin) before.attributes[GROUPS] = parseIDs(block.getAttribute(GROUPS) ?? '').join();
          else delete next.attributes[GROUPS];
          onSubmit(applyChanges(block, before, next, isFilledIn));
        }}
      />
    ),
  });
}

function rowOf(name: string): BlockRow | undefined {
  const own = Object.hasOwn(blockRows, name) ? blockRows[name as BlockName] : undefined;
  const definition = definitions.get(name);
  return own ?? (definition?.factory && tenantRow(definition));
}

/** The widget of a tenant, whose script describes its settings. */
const tenantRow = ({ name, attributes, label = name, configurationSchema, uiSchema }: BlockDefinition) =>
  schemaRow(attributes, async () => {
    const { ConfigurationDialog } = await import('../schema/ConfigurationDialog');
    return (props: WidgetConfigProps<SchemaValues>) => (
      <ConfigurationDialog
        {...props}
        label={label}
        schema={configurationSchema as RJSFSchema | undefined}
        uiSchema={uiSchema as UiSchema | undefined}
      />
    );
  });

/** Its form begins with what goes without saying, and all of it is written. */
const isNew = (block: Element): boolean => block.attributes.length === 0 && !block.hasChildNodes();

async function readBlock(block: Element, row: BlockRow): Promise<Partial<CommonConfig>> {
  const [groups, own] = await Promise.all([
    fromGroupVisibilityAttribute(block.getAttribute(GROUPS)),
    row.read(block),
  ]);
  const devices = fromDeviceVisibilityAttribute(block.getAttribute('device-visibility'));
  return { widgetTitle: block.getAttribute('widget-title') ?? '', ...devices, ...groups, ...own };
}

function toStored(row: BlockRow, values: CommonConfig): StoredValues {
  const { attributes, content } = row.write(values);
  const common = {
    'widget-title': values.widgetTitle,
    'device-visibility': toDeviceVisibilityAttribute(values),
    [GROUPS]: joinIds(values.groupVisibility),
  };
  return { attributes: { ...common, ...attributes }, content };
}

/** What the form shows of itself, such as a preset, counts as soon as somebody has changed something in it. */
function applyChanges(
  block: Element,
  former: StoredValues,
  next: StoredValues,
  isFilledIn: boolean,
): Element {
  const changed = block.cloneNode(true) as Element;
  for (const [name, value = ''] of Object.entries(next.attributes)) {
    const isChanged = value !== (former.attributes[name] ?? '');
    if (isNew(block) || isChanged || (isFilledIn && value)) updateAttribute(changed, name, value);
  }
  if (next.content !== undefined && (isNew(block) || next.content !== former.content)) {
    changed.innerHTML = next.content;
  }
  return changed;
}
