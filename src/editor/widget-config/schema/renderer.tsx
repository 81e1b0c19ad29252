/*
 * Supplies the form library with the look of the client: widgets for single values, templates for
 * rows and lists, and an adapter for pickers that know nothing of the library. It also prepares
 * the data around the form. toDeclaredTypes turns stored attribute texts into typed values with
 * defaults before they are shown, and translateErrors replaces the validator's messages where a
 * translation exists. Widgets and FieldTemplate meet in messageId, which ties an input to its
 * first error.
 */
import {
  createSchemaUtils,
  type FieldTemplateProps,
  getUiOptions,
  type RJSFSchema,
  type WidgetProps,
} from '@rjsf/utils';
import type { ComponentType } from 'react';
import type { StylesConfig } from 'react-select';
import { i18n } from '@/core/i18n';
import { selectStyles } from '@/design/shared/controls/selectStyles';
import { ValueSelect } from '@/design/shared/controls/ValueSelect';
import { ConfigInputOption } from '../ConfigInputOption';
import { ToggleSwitch } from '../fields';
import { BaseInput, ErrorText, FieldComponentWrapper } from '../frame';
import { ListItemTemplate, ListTemplate } from './lists';
import { readAsDeclared, validator } from './validator';

/**
 * TextWidget refers to this id and FieldTemplate assigns it, so both must build it here. A field
 * 'root_count' has its message at 'root_count-message'.
 */
export const messageId = (fieldId: string) => `${fieldId}-message`;

/**
 * An unset value is shown as an empty text, which keeps the input controlled by React from the
 * first render on.
 */
const TextWidget = ({ id, value, disabled, readonly, placeholder, onChange, rawErrors }: WidgetProps) => (
  <FieldComponentWrapper>
    <BaseInput
      id={id}
      value={value ?? ''}
      disabled={disabled || readonly}
      placeholder={placeholder}
      aria-invalid={Boolean(rawErrors?.length) || undefined}
      aria-describedby={rawErrors?.length ? messageId(id) : undefined}
      // What is required is not there when it is empty.
      onChange={({ target }) => onChange(target.value || undefined)}
    />
  </FieldComponentWrapper>
);

/**
 * Only a real true switches it on. The text 'true' would show as off, so stored values have to
 * pass through toDeclaredTypes first.
 */
const CheckboxWidget = ({ id, value, disabled, readonly, label, onChange }: WidgetProps) => (
  <FieldComponentWrapper>
    <ToggleSwitch
      id={id}
      aria-label={label}
      disabled={disabled || readonly}
      checked={value === true}
      onChange={({ target }) => onChange(target.checked)}
    />
  </FieldComponentWrapper>
);

const SELECT_STYLES = {
  ...selectStyles,
  // Calls the shared style first and then overrides its width, so that the select fills its row.
  container: (base) => ({ ...selectStyles.container(base), width: '100%' }),
} satisfies StylesConfig;

const SelectWidget = ({ id, value, disabled, options, label, onChange }: WidgetProps) => (
  <FieldComponentWrapper>
    <ValueSelect<unknown>
      inputId={id}
      aria-label={label}
      isDisabled={disabled}
      options={options.enumOptions ?? []}
      value={value ?? null}
      onChange={onChange}
      styles={SELECT_STYLES as unknown as StylesConfig<{ value: unknown; label: React.ReactNode }, false>}
    />
  </FieldComponentWrapper>
);

/**
 * The library looks widgets up by these names, so they take the place of its own; a widget not
 * listed here, such as 'textarea', is not replaced by this object.
 */
export const widgets = { TextWidget, CheckboxWidget, SelectWidget };

/** Makes a field of the client one of the renderer. A value in which `read` finds nothing is none. */
export const widgetOf =
  (
    Field: ComponentType<{ value?: string; onChange: (value?: string) => void }>,
    read = (value?: string): unknown => value,
  ) =>
  ({ value, onChange }: WidgetProps) => (
    <Field value={value} onChange={(next) => onChange(read(next) ? next : undefined)} />
  );

/**
 * An object gets no row of its own, because its fields bring theirs. Of several errors only the
 * first carries the id, as an id may occur just once in a page.
 */
function FieldTemplate(props: FieldTemplateProps) {
  const { id, label, schema, uiSchema, hidden, disabled, rawHelp, rawErrors = [], children } = props;
  if (hidden) return null;
  if (schema.type === 'object') return children;
  const options = getUiOptions(uiSchema);
  // The operator ?? passes over undefined but keeps false, so a label: false from the uiSchema
  // holds and the final true applies only where neither option is set.
  const hasLabel = options.label ?? options.displayLabel ?? true;
  return (
    <ConfigInputOption
      label={hasLabel ? label : undefined}
      fieldId={id}
      wrapContent={schema.type === 'array'}
      disabled={disabled}
      hint={rawHelp ? { content: rawHelp, ariaLabel: rawHelp } : undefined}
    >
      {children}
      {rawErrors.map((message, index) => (
        <ErrorText key={message} id={index === 0 ? messageId(id) : undefined} role="alert">
          {message}
        </ErrorText>
      ))}
    </ConfigInputOption>
  );
}

export const templates = {
  FieldTemplate,
  ArrayFieldTemplate: ListTemplate,
  ArrayFieldItemTemplate: ListItemTemplate,
};

/** Says it in the language of the person, where there is a text for it. */
export function translateErrors<Fault extends { name?: string; message?: string }>(errors: Fault[]): Fault[] {
  return errors.map((error) => {
    const key = `widgets.config.jsonschma.errors.${error.name}`;
    // A missing text is recognised by getting the key itself back. For the name 'minimum' the key
    // ends in '.minimum'; if that very key returns, the error keeps the validator's message.
    const message = i18n.get(key);
    return message === key ? error : { ...error, message };
  });
}

/** Reads stored texts as the schema declares them, and adds what goes without saying. Fails for a schema that nobody can read. */
export function toDeclaredTypes(
  schema: RJSFSchema,
  stored: Record<string, unknown>,
): Record<string, unknown> {
  const utils = createSchemaUtils(validator, schema);
  const read = (declared: RJSFSchema, values: object) => readAsDeclared(declared, values) as object;
  // Which further settings there are can depend on the first ones.
  const first = read(schema, stored);
  // Resolves references and conditions against the values read so far. With isOn stored as 'true',
  // the first reading yields true, the condition matches, and 'hours' joins the schema; only the
  // second reading can then turn '1.5' into 1.5.
  const whole = utils.retrieveSchema(schema, first);
  const values = read(whole, first);
  // Only a schema that cannot be read stops here. Faults in the values are ignored, so a count of
  // 'many' passes on and the form can show it.
  const { validationError } = validator.rawValidation(whole, values);
  if (validationError) throw validationError;
  // Defaults fill what is absent: a missing code becomes 'a', while a stored '007' stays.
  return utils.getDefaultFormState(schema, values) as Record<string, unknown>;
}
