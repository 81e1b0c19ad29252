/*
 * Turns small tables of settings into the configuration dialogs of widgets. At module load
 * schemaForm takes one row and gives back a component; when that component renders, describe
 * translates the row's text keys and splits each setting into a JSON schema part, which says what
 * is valid, and a UI schema part, which says how it looks. Both go to ConfigurationDialog together
 * with the caller's props. Fields of the client are wrapped by widgetOf, which also turns
 * unreadable values into missing ones.
 */
import type { RJSFSchema, UiSchema, WidgetProps } from '@rjsf/utils';
import { useMemo } from 'react';
import { useTexts } from '@/core/adapters';
import { parseTasksDataSource } from '@/integrations/tasks/tasksDataSource';
import { parseShortsSource } from '@/pages/blocks/markup/shortsSource';
import { ColorPicker } from '../ColorPicker';
import { MenuFolderPicker } from '../MenuFolderPicker';
import { PolicyMappingsEditor } from '../policy-mappings/PolicyMappingsEditor';
import { ShortsSourcePicker } from '../ShortsSourcePicker';
import { TasksSourcePicker } from '../TasksSourcePicker';
import type { WidgetConfigProps } from '../WidgetForm';
import { ConfigurationDialog, type SchemaValues } from './ConfigurationDialog';
import { InfoboxTypeField } from './InfoboxTypeField';
import { widgetOf } from './renderer';

/**
 * One setting as the tables write it. Its texts are keys rather than wording, because the tables
 * are built at module load, before a component can ask useTexts for anything.
 */
interface Property {
  type: 'string' | 'boolean';
  /** The key of its name. */
  title?: string;
  /**
   * An empty text and false count as defaults too; only undefined means that there is none.
   */
  default?: string | boolean;
  /** The key of a hint. */
  help?: string;
  /** The key of what an empty field says. */
  placeholder?: string;
  /** A field of its own, or one of the renderer. */
  widget?: string | ((props: WidgetProps) => React.ReactNode);
  /**
   * The type allows true or nothing, so a setting that may stay empty just leaves it out.
   */
  isRequired?: true;
}

interface SchemaFormRow {
  name: string;
  /** The key of what its common title is called, where it has another one of its own. */
  widgetTitle?: string;
  /** Its settings by attribute. */
  properties?: Record<string, Property>;
}

const TEXTS = 'widgets.config';

/** A widget whose form follows from its settings. */
const schemaForm =
  ({ name, widgetTitle, properties = {} }: SchemaFormRow) =>
  (props: WidgetConfigProps<SchemaValues>) => {
    const texts = useTexts();
    // The properties belong to the row and never change for a given form, so the schemas are
    // worked out again only when texts.get becomes another function. The translated titles depend
    // on it.
    const { schema, uiSchema } = useMemo(() => describe(properties, texts.get), [texts.get]);
    // Without a widgetTitle this is undefined, and spreading undefined below adds nothing. The
    // form's own uiSchema is spread after it, so a row that declares 'widget-title' itself would
    // win.
    const common = widgetTitle && { 'widget-title': { 'ui:title': texts.get(widgetTitle) } };
    return (
      <ConfigurationDialog
        {...props}
        label={texts.get(`${TEXTS}.${name}.heading`)}
        name={name}
        schema={schema}
        uiSchema={{ ...common, ...uiSchema }}
      />
    );
  };

/**
 * Builds both schemas in one pass, under the same names. For example 'show-icons' gives { type:
 * 'boolean', title, default: true } in the schema and only 'ui:options' in the uiSchema, as it has
 * no help, placeholder or widget.
 */
function describe(properties: Record<string, Property>, say: (key: string) => string) {
  const schema: RJSFSchema = { type: 'object', properties: {}, required: [] };
  const uiSchema: UiSchema = {};
  for (const [name, property] of Object.entries(properties)) {
    const { type, title, default: preset, help, placeholder, widget, isRequired } = property;
    // The conditional spreads leave a key out altogether instead of setting it to undefined. The
    // preset is compared with undefined, since a plain truth test would lose the defaults '' and
    // false.
    (schema.properties as object as Record<string, object>)[name] = {
      type,
      ...(title && { title: say(title) }),
      ...(preset !== undefined && { default: preset }),
    };
    if (isRequired) schema.required?.push(name);
    // A setting without a title gets label: false, which makes FieldTemplate leave the label away;
    // 'policy-mappings' is such a case.
    uiSchema[name] = {
      ...(help && { 'ui:help': say(help) }),
      ...(placeholder && { 'ui:placeholder': say(placeholder) }),
      ...(widget && { 'ui:widget': widget }),
      'ui:options': { label: title !== undefined, rows: 4 },
    };
  }
  return { schema, uiSchema };
}

export const InfoboxWidgetConfig = schemaForm({
  name: 'infobox',
  widgetTitle: `${TEXTS}.infobox.widget-title`,
  properties: {
    type: {
      type: 'string',
      default: 'info',
      title: `${TEXTS}.infobox.type.label`,
      widget: widgetOf(InfoboxTypeField),
    },
    title: {
      type: 'string',
      title: `${TEXTS}.infobox.title.label`,
      placeholder: `${TEXTS}.infobox.title.placeholder`,
    },
    text: {
      type: 'string',
      title: `${TEXTS}.infobox.text.label`,
      placeholder: `${TEXTS}.infobox.text.placeholder`,
      widget: 'textarea',
    },
  },
});

/**
 * The name is used for the text key alone, so the caller has to repeat it as the attribute under
 * which the switch is stored.
 */
const navigationSwitch = (name: string): Property => ({
  type: 'boolean',
  default: true,
  title: `${TEXTS}.navigation.${name}.label`,
});

export const NavigationConfig = schemaForm({
  name: 'navigation',
  properties: {
    'root-id': {
      type: 'string',
      default: '',
      title: `${TEXTS}.navigation.folder-id.label`,
      help: `${TEXTS}.navigation.folder-id.hint`,
      widget: widgetOf(MenuFolderPicker),
    },
    'highlight-current-page': navigationSwitch('highlight-current-page'),
    'show-icons': navigationSwitch('show-icons'),
    'expandable-folders': navigationSwitch('expandable-folders'),
  },
});

/**
 * The widget is written inline, but it is created once with the table. A function made anew at
 * each render would be a new component type to React, which would mount the picker again.
 */
export const StaticContentBlockConfig = schemaForm({
  name: 'static-content',
  properties: {
    'background-color': {
      type: 'string',
      default: '',
      title: `${TEXTS}.static-content.color`,
      help: `${TEXTS}.static-content.color.aria-label`,
      widget: ({ id, value, onChange }) => <ColorPicker id={id} value={value} onChange={onChange} />,
    },
  },
});

/**
 * A choice that parseTasksDataSource finds nothing in becomes undefined through widgetOf. As the
 * setting is required, validation then reports it as missing.
 */
export const UserTasksWidgetConfig = schemaForm({
  name: 'user-tasks',
  properties: {
    'tasks-data-source': {
      type: 'string',
      title: `${TEXTS}.user-tasks.source-linked-account`,
      widget: widgetOf(TasksSourcePicker, parseTasksDataSource),
      isRequired: true,
    },
  },
});

export const ShortsVideoWidgetConfig = schemaForm({
  name: 'shorts-video',
  properties: {
    'shorts-source': {
      type: 'string',
      title: `${TEXTS}.shorts-video.source.label`,
      widget: widgetOf(ShortsSourcePicker, (stored) => {
        // Either id is enough. A text that cannot be parsed leaves both undefined, so the choice
        // counts as none.
        const { channelId, newspageId } = parseShortsSource(stored) ?? {};
        return channelId || newspageId;
      }),
      isRequired: true,
    },
  },
});

export const UserAbsenceWidgetConfig = schemaForm({
  name: 'user-absence',
  properties: {
    'render-time-off-balance': {
      type: 'boolean',
      default: true,
      title: `${TEXTS}.user-absence.time-off-balance`,
    },
    'render-time-off': { type: 'boolean', default: true, title: `${TEXTS}.user-absence.time-off` },
    'policy-mappings': { type: 'string', widget: widgetOf(PolicyMappingsEditor) },
  },
});

/**
 * Without properties the form has an empty schema of its own, and the dialog gets nothing but the
 * name, the heading and the caller's props.
 */
export const ServiceNowWidgetConfig = schemaForm({ name: 'service-now' });
export const UserPayslipsWidgetConfig = schemaForm({ name: 'user-payslips' });
