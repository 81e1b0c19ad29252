/*
 * Draws a widget's settings from its JSON schema with rjsf, putting the design system's inputs in
 * place of the library's. The caller holds the values: they come in as `properties`, and a change
 * goes out through `onChange` with the form's whole data. The templates place labels, descriptions
 * and errors around the inputs, and the wrapper moves the focus into the form once it is mounted.
 */
import Form, { getDefaultRegistry } from '@rjsf/core';
import type { FieldTemplateProps, WidgetProps } from '@rjsf/utils';
import { FocusMgr } from '@/core/focus';
import { Checkbox, SingleSelect, TextInput } from '@/design/system';
import { ListItemTemplate, ListTemplate } from '@/editor/widget-config/schema/lists';
import { validator } from '@/editor/widget-config/schema/validator';
import { designerText } from '../../texts';
import type { WidgetDefinition, WidgetProperties } from './definitions';

interface WidgetFormProps {
  widget: WidgetDefinition;
  properties: WidgetProperties | undefined;
  onChange: (properties: WidgetProperties) => void;
}

/** The settings of a widget, as its schema describes them. */
export const WidgetForm = ({ widget, properties, onChange }: WidgetFormProps) => (
  <div ref={takeFocus}>
    <Form
      // What is around the designer may be a form as well.
      tagName="div"
      className="designer-widget-form"
      schema={widget.configurationSchema}
      uiSchema={widget.uiSchema}
      formData={properties}
      validator={validator}
      templates={TEMPLATES}
      widgets={{ TextWidget, CheckboxWidget, SelectWidget }}
      onChange={({ formData }) => onChange(formData)}
    />
  </div>
);

/** The dialog opened before its form was there, and had only its buttons to focus. */
const takeFocus = (form: HTMLElement | null) => {
  // React passes null when the element goes away. The function lives outside the component so that
  // it stays the same ref between renders; a new one each time would be called again and pull the
  // focus to the first field while someone types.
  if (form) FocusMgr.focusFirstDescendant(form);
};

function WidgetFieldTemplate(props: FieldTemplateProps) {
  const { id, label, schema, required, hidden, rawDescription, rawHelp, errors, children } = props;
  // rjsf turns the label off for objects, plain checkboxes and ordinary lists. Lists get it back
  // here; a checkbox shows its own.
  const displayLabel = props.displayLabel || schema.type === 'array';
  // `SelectWidget` refers to the label's id, `${id}-label`, as its accessible name, so both have
  // to change together.
  return (
    <div className="designer-widget-form__field" hidden={hidden}>
      {displayLabel && (
        <label id={`${id}-label`} htmlFor={id}>
          {label}
          {required && (
            <span aria-hidden="true"> {designerText('extensions.widget.form.required-label')}</span>
          )}
        </label>
      )}
      {children}
      {displayLabel && rawDescription && <small>{rawDescription}</small>}
      {displayLabel && rawHelp && <small>{rawHelp}</small>}
      {errors}
    </div>
  );
}

/**
 * Saving is up to the dialog's footer, so the submit button draws nothing. Being defined once,
 * these components keep their identity; React would mount new ones afresh on each render.
 */
const TEMPLATES = {
  FieldTemplate: WidgetFieldTemplate,
  ArrayFieldTemplate: ListTemplate,
  ArrayFieldItemTemplate: ListItemTemplate,
  ButtonTemplates: { SubmitButton: () => null },
};

/**
 * The label is empty because the field template draws it. An undefined value becomes '' so that
 * the input stays controlled. For number fields rjsf itself turns the text into a number.
 */
const TextWidget = ({ id, value, readonly, disabled, required, onChange }: WidgetProps) => (
  <TextInput
    id={id}
    width="100%"
    label=""
    readOnly={readonly}
    disabled={disabled}
    required={required}
    value={value ?? ''}
    onChange={({ target }) => onChange(target.value)}
  />
);

/**
 * Anything but true counts as unchecked: a click turns undefined or false into true, and true into
 * false.
 */
const CheckboxWidget = ({ id, label, value, readonly, disabled, onChange }: WidgetProps) => (
  <Checkbox
    id={id}
    label={label}
    readOnly={readonly}
    disabled={disabled}
    checked={value === true}
    // Browsers let a read-only box be changed.
    onChange={() => readonly || onChange(value !== true)}
  />
);

/**
 * The library's own select, used for multiple choice because `SingleSelect` takes one value.
 */
const { SelectWidget: SeveralChoices } = getDefaultRegistry().widgets;

function SelectWidget(props: WidgetProps) {
  const { id, value, disabled, readonly, multiple, options, onChange } = props;
  if (multiple && SeveralChoices) return <SeveralChoices {...props} />;
  // Enum values need not be strings, so the position is the id: ['a', 'b'] gets 0 and 1, and
  // choosing the second reports 'b', not 1.
  const choices = (options.enumOptions ?? []).map((option, index) => ({ ...option, id: index }));
  return (
    <SingleSelect
      ariaLabelledBy={`${id}-label`}
      disabled={disabled || readonly}
      options={choices}
      value={choices.find((choice) => choice.value === value)}
      optionLabel={({ label }) => label}
      onChange={(choice) => onChange(choice.value)}
    />
  );
}
