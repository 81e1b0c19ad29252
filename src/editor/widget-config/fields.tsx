/*
 * Binds inputs by name to the surrounding react-hook-form context, so the field components have to
 * be rendered inside a form provider. Whether a field shows as faulty is decided in one place, and
 * both the aria attributes and the visible message follow that decision. Input and message find
 * each other through an id made from the field's name. The styled parts below give the switch, the
 * inline text and the number with its unit their looks.
 */
import type { ComponentProps, InputHTMLAttributes, ReactNode } from 'react';
import { type FieldError, get, useFormContext, useFormState } from 'react-hook-form';
import styled from 'styled-components';
import { colors } from '@/design/shared/theme';
import { EditIcon } from '@/design/system';
import { useOptionFieldId } from './ConfigInputOption';
import { accent, BaseInput, ErrorText, FieldComponentWrapper, focusRing } from './frame';

interface FieldProps extends InputHTMLAttributes<HTMLInputElement> {
  name: string;
}

/** Names a field after its row, unless it has a name of its own, and ties it to its message. */
export function useFieldAttributes(name: string, ariaLabel?: string) {
  // A field with its own label does not take the row's id, which leaves that id to another field
  // in the same row.
  const fieldId = useOptionFieldId();
  const hasError = Boolean(useFieldError(name));
  return {
    ...(ariaLabel ? { 'aria-label': ariaLabel } : { id: fieldId }),
    'aria-invalid': hasError || undefined,
    // Not every screen reader knows of error messages.
    'aria-describedby': hasError ? messageId(name) : undefined,
  };
}

/** Each change of a list checks all of its entries: what nobody has filled in yet is no fault so far. */
function useFieldError(name: string): string | undefined {
  const { errors, touchedFields, isSubmitted } = useFormState({ name });
  // Looks names up as paths, so "items.0.title" finds the entry inside a list. An untouched entry
  // with an error yields undefined until it is touched or the form is submitted.
  const isSeen = isSubmitted || get(touchedFields, name);
  return isSeen ? (get(errors, name) as FieldError | undefined)?.message : undefined;
}

/** The same for selects, which have their field inside and describe it themselves. */
export function useSelectAttributes(name: string) {
  const hasError = Boolean(useFieldError(name));
  return {
    inputId: useOptionFieldId(),
    'aria-invalid': hasError || undefined,
    'aria-errormessage': hasError ? messageId(name) : undefined,
  };
}

export function FormErrorMessage({ name }: { name: string }) {
  // Uses the same check as the attributes, so the message is there when an input of that name
  // points to it. An error without a text counts as none in both places.
  const message = useFieldError(name);
  return message ? (
    <ErrorText id={messageId(name)} role="alert">
      {message}
    </ErrorText>
  ) : null;
}

/**
 * Holds nothing but the name ("height" gives "height-message"), so two fields of one name on a
 * page would share an id.
 */
const messageId = (name: string) => `${name}-message`;

/** A text, or with the type "number" a number. */
export function TextInputField({ name, 'aria-label': ariaLabel, ...attributes }: FieldProps) {
  // The caller's attributes are spread last and win. An onChange or onBlur among them would
  // replace the one from register and cut the field off from the form.
  const { register } = useFormContext();
  return (
    <FieldComponentWrapper>
      <BaseInput
        {...register(name, { valueAsNumber: attributes.type === 'number' })}
        {...useFieldAttributes(name, ariaLabel)}
        {...attributes}
      />
      <FormErrorMessage name={name} />
    </FieldComponentWrapper>
  );
}

/** A text that shows itself as a field when the pointer or the focus comes. */
export function InlineTextField({ name, ...attributes }: FieldProps) {
  // The label doubles as the tooltip, unless the caller passes a title, which is spread later.
  return (
    <InlineWrapper>
      <TextInputField name={name} title={attributes['aria-label']} {...attributes} />
      <EditIcon />
    </InlineWrapper>
  );
}

/** A number with what it counts. What was emptied is no number. */
export function UnitInputField({ name, unitName, ...attributes }: FieldProps & { unitName: string }) {
  const { register } = useFormContext();
  return (
    <FieldComponentWrapper>
      <UserInputWrapper>
        <InputWithoutArrows
          type="number"
          {...register(name, { valueAsNumber: true })}
          {...useFieldAttributes(name)}
          {...attributes}
        />
        <UnitName>{unitName}</UnitName>
      </UserInputWrapper>
      <FormErrorMessage name={name} />
    </FieldComponentWrapper>
  );
}

export function CheckboxField({ name, 'aria-label': ariaLabel, ...attributes }: FieldProps) {
  // Without a value attribute, react-hook-form keeps a single checkbox as true or false.
  const { register } = useFormContext();
  return (
    <FieldComponentWrapper>
      <ToggleSwitch {...register(name)} {...useFieldAttributes(name, ariaLabel)} {...attributes} />
    </FieldComponentWrapper>
  );
}

export function RadioField({ name, ...option }: FieldProps & { label: ReactNode }) {
  // Rendered once for each option with the same name; the form then holds the value of the checked
  // one.
  const { register } = useFormContext();
  return <RadioSelectButton {...register(name)} {...option} />;
}

/** One option of those that share a name. */
export const RadioSelectButton = ({ label, ...input }: ComponentProps<'input'> & { label: ReactNode }) => (
  <RadioLabel>
    <input type="radio" data-testid={`RadioSelectButton_${input.value}`} {...input} />
    {label}
  </RadioLabel>
);

/**
 * Remains a real checkbox without its native look, so keyboard, labels and registration keep
 * working, while the role announces it as a switch. Inside the borders 44px are left: the 20px
 * knob rests at 1px, and at 23px when checked, which leaves 1px at the other end. The logical
 * insets turn the movement round in right-to-left text.
 */
export const ToggleSwitch = styled.input.attrs({
  type: 'checkbox',
  role: 'switch',
  className: 'ui-commons__toggle-switch__bar',
})`
  position: relative;
  flex: none;
  width: 46px;
  height: 22px;
  margin: 0;
  border: 1px solid ${colors.backgroundLevel4};
  border-radius: 3px;
  background: ${colors.backgroundBase};
  appearance: none;
  cursor: pointer;

  &::before {
    position: absolute;
    inset-block: 1px;
    inset-inline-start: 1px;
    width: 20px;
    border-radius: 2px;
    background: ${colors.backgroundLevel4};
    content: '';
    transition: inset-inline-start 150ms;
  }

  &:checked::before {
    inset-inline-start: 23px;
    background: ${accent};
  }

  &:focus-visible {
    ${focusRing}
  }

  &:disabled {
    opacity: 0.5;
    cursor: default;
  }

  @media (prefers-reduced-motion: reduce) {
    &::before {
      transition: none;
    }
  }
`;

/**
 * The icon lies over the input and lets the pointer through, so a click on it still reaches the
 * field. A 14px icon set 7px down sits in the middle of the 28px height, and the wider padding on
 * hover keeps the text clear of it. With the focus inside or a disabled field the hover look stays
 * away.
 */
const InlineWrapper = styled.div`
  position: relative;
  color: inherit;

  ${FieldComponentWrapper} {
    min-height: 0;
  }

  ${BaseInput} {
    height: 28px;
    padding: 0 6px;
    border-color: transparent;
    background: none;
    color: inherit;
    text-overflow: ellipsis;
  }

  svg {
    position: absolute;
    inset-block-start: 7px;
    inset-inline-end: 6px;
    color: ${colors.textTertiary};
    font-size: 14px;
    opacity: 0;
    pointer-events: none;
  }

  &:hover:not(:focus-within, :has(:disabled)) {
    svg {
      opacity: 1;
    }

    ${BaseInput} {
      padding-inline-end: 24px;
      border-color: ${colors.borderSolid};
    }
  }
`;

const UserInputWrapper = styled.div`
  display: flex;
`;

/**
 * Drops its border and rounding at the end, where the unit adjoins and draws the dividing line.
 * Hiding the arrows takes both ways, as the pseudo-elements exist only in WebKit-based browsers.
 */
const InputWithoutArrows = styled(BaseInput)`
  flex: 1;
  min-width: 0;
  border-inline-end: 0;
  border-start-end-radius: 0;
  border-end-end-radius: 0;
  appearance: textfield;

  &::-webkit-inner-spin-button,
  &::-webkit-outer-spin-button {
    margin: 0;
    appearance: none;
  }
`;

const UnitName = styled.span`
  display: flex;
  align-items: center;
  padding-inline: 16px;
  border: 1px solid ${colors.borderSolid};
  border-start-end-radius: 3px;
  border-end-end-radius: 3px;
  background: ${colors.backgroundSecondary};
  color: ${colors.textSecondary};
  font-size: 12px;
`;

/**
 * Wraps the input, so a click on the text chooses the option without needing an id.
 */
const RadioLabel = styled.label`
  display: flex;
  align-items: center;
  gap: 10px;
  padding-block: 8px;
  cursor: pointer;

  input {
    flex: none;
    width: 16px;
    height: 16px;
    margin: 0;
    accent-color: ${accent};
  }
`;
