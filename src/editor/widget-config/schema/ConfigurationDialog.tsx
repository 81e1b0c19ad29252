/*
 * Draws a settings form from a JSON schema with rjsf, inside the form that widgets share. The
 * stored attributes are first brought to the types that the schema declares; if that throws, the
 * failure is told and the dialog closes without having drawn anything. Otherwise the outer form
 * holds the attributes under one key, from which rjsf is fed and to which it writes each change.
 * The outer form also has rjsf validate its part, and completes the attributes when it submits.
 */
import Form from '@rjsf/core';
import type { RegistryWidgetsType, RJSFSchema, RJSFValidationError, UiSchema } from '@rjsf/utils';
import { useEffect, useRef, useState } from 'react';
import styled from 'styled-components';
import { useTexts } from '@/core/adapters';
import { colors } from '@/design/shared/theme';
import { tellFailure } from '@/interactions/tellFailure';
import { ConfigSection } from '../ConfigForm';
import { accent, ErrorText } from '../frame';
import { type CommonConfig, useWidgetForm, type WidgetConfigProps, WidgetForm } from '../WidgetForm';
import { messageId, templates, toDeclaredTypes, translateErrors, widgets } from './renderer';
import { validator } from './validator';

/** What every widget has, and its own settings by attribute. */
export interface SchemaValues extends CommonConfig {
  attributes: Record<string, unknown>;
}

interface ConfigurationDialogProps extends WidgetConfigProps<SchemaValues> {
  /** The heading. */
  label: string;
  name?: string;
  /** The widget's own settings. */
  schema?: RJSFSchema;
  /**
   * Its order may be partial: ['b'] becomes ['b', '*'], because rjsf refuses an order that misses
   * a property and has no wildcard.
   */
  uiSchema?: UiSchema;
  /**
   * Merged over the shared widgets, so an entry of the same name replaces the shared one.
   */
  widgets?: RegistryWidgetsType;
}

/** The form of a widget whose settings are described by a schema. */
export function ConfigurationDialog({ schema = {}, ...props }: ConfigurationDialogProps) {
  const { onCancel, initialValues } = props;
  // Prepared once per mount, so that a parent's render with new props does not overwrite what is
  // being typed.
  const [start] = useState(() => prepare(schema, initialValues?.attributes));
  // Held in a ref so that the effect depends on start alone; a new onCancel function on a later
  // render does not tell the failure again.
  const close = useRef(onCancel);
  useEffect(() => {
    if (!start.error) return;
    // A form without fields would have no way out.
    tellFailure(start.error);
    close.current();
  }, [start]);
  return start.values ? <SchemaForm {...props} schema={schema} ownValues={start.values} /> : null;
}

/**
 * Turns a throw into a value, because an error thrown while rendering would take down the tree
 * around the dialog instead of closing it.
 */
function prepare(schema: RJSFSchema, stored: Record<string, unknown> = {}) {
  try {
    return { values: toDeclaredTypes(schema, stored) };
  } catch (error) {
    return { error };
  }
}

interface SchemaFormProps extends ConfigurationDialogProps {
  schema: RJSFSchema;
  ownValues: Record<string, unknown>;
}

function SchemaForm({ schema, ownValues, ...props }: SchemaFormProps) {
  const texts = useTexts();
  // The attributes come after the spread, so the prepared ones replace those stored.
  const form = useWidgetForm<SchemaValues>({ ...props.initialValues, attributes: ownValues });
  const values = form.watch('attributes');
  // Errors of the last check for which the document has no message element. For the property
  // ".size.width" the element is looked up by the message id of "root_size_width".
  const [hiddenFaults, setHiddenFaults] = useState<RJSFValidationError[]>([]);
  // Stays null when the schema declares no properties, since no rjsf form is drawn then;
  // validation counts as passed in that case.
  const own = useRef<Form>(null);
  // Top-level names only. With a and b declared, withAll turns { a: 1 } into { a: 1, b: '' }, and
  // null becomes an empty text too. Attributes that the schema does not declare are kept.
  const names = Object.keys(schema.properties ?? {});
  /** What was emptied takes the stored value with it. */
  const withAll = (attributes: Record<string, unknown>) =>
    Object.fromEntries([...names, ...Object.keys(attributes)].map((name) => [name, attributes[name] ?? '']));
  return (
    <WidgetForm
      {...props}
      title={props.label}
      form={form}
      validate={() => own.current?.validateForm() ?? true}
      onSubmit={(next, former, isFilledIn) =>
        props.onSubmit(
          { ...next, attributes: withAll(next.attributes) },
          { ...former, attributes: withAll(ownValues) },
          isFilledIn,
        )
      }
    >
      {names.length > 0 && (
        <ConfigSection title={texts.get('editor.toolbar.advance.title')}>
          <Fields>
            <Form
              ref={own}
              // The form around it is sent.
              tagName="div"
              schema={schema}
              uiSchema={withWholeOrder(props.uiSchema)}
              validator={validator}
              widgets={{ ...widgets, ...props.widgets }}
              templates={templates}
              formData={values}
              onChange={({ formData }) => {
                // These errors belong to the former values, so they go with the first change and
                // return only if the next check finds them again.
                setHiddenFaults([]);
                form.setValue('attributes', formData);
              }}
              transformErrors={translateErrors}
              showErrorList={false}
              onError={(errors) => setHiddenFaults(errors.filter(isHidden))}
            >
              <div>
                {hiddenFaults.map((error) => (
                  <ErrorText key={error.stack} role="alert">
                    {[error.property?.slice(1), error.message].filter(Boolean).join(': ')}
                  </ErrorText>
                ))}
              </div>
            </Form>
          </Fields>
        </ConfigSection>
      )}
    </WidgetForm>
  );
}

/** No field says it: the one that is wrong does not show, or the record as a whole is wrong. */
const isHidden = ({ property = '' }: RJSFValidationError): boolean =>
  !document.getElementById(messageId(`root${property.replaceAll('.', '_')}`));

/** What the order leaves out comes last. */
const withWholeOrder = (uiSchema: UiSchema = {}): UiSchema => ({
  ...uiSchema,
  'ui:order': [...new Set([...(uiSchema['ui:order'] ?? []), '*'])],
});

/** The widgets of tenants may also have fields that only the renderer knows. */
const Fields = styled.div`
  fieldset {
    min-width: 0;
    margin: 0;
    padding: 0;
    border: 0;
  }

  textarea,
  .form-control {
    box-sizing: border-box;
    width: 100%;
    min-height: 48px;
    padding: 12px;
    border: 1px solid ${colors.borderSolid};
    border-radius: 3px;
    background: ${colors.backgroundField};
    color: inherit;
    font: inherit;
  }

  textarea {
    max-height: 500px;
    resize: vertical;
  }

  textarea:focus,
  .form-control:focus {
    border-color: ${accent};
    outline: 1px solid ${accent};
  }
`;
