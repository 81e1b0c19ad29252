import type { InputHTMLAttributes, ReactNode } from 'react';
import { type FieldError, get, useFormContext, useFormState } from 'react-hook-form';
import styled from 'styled-components';
import { colors } from '@/design/shared/theme';
import { useOptionFieldId } from './ConfigInputOption';
import { accent, BaseInput, ErrorText, FieldComponentWrapper, focusRing } from './frame';

interface FieldProps extends InputHTMLAttributes<HTMLInputElement> {
  name: string;
}

/** Names a field after its row, unless it has a name of its own, and ties it to its message. */
export function useFieldAttributes(name: string, ariaLabel?: string) {
  const fieldId = useOptionFieldId();
  const { errors } = useFormState({ name });
  const hasError = Boolean(get(errors, name));
  return {
    ...(ariaLabel ? { 'aria-label': ariaLabel } : { id: fieldId }),
    'aria-invalid': hasError || undefined,
    'aria-errormessage': hasError ? messageId(name) : undefined,
  };
}

export function FormErrorMessage({ name }: { name: string }) {
  const { errors } = useFormState({ name });
  const message = (get(errors, name) as FieldError | undefined)?.message;
  return message ? (
    <ErrorText id={messageId(name)} role="alert">
      {message}
    </ErrorText>
  ) : null;
}

const messageId = (name: string) => `${name}-message`;

/** A text, or with the type "number" a number. */
export function TextInputField({ name, 'aria-label': ariaLabel, ...attributes }: FieldProps) {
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

export function CheckboxField({ name, 'aria-label': ariaLabel, ...attributes }: FieldProps) {
  const { register } = useFormContext();
  return (
    <FieldComponentWrapper>
      <ToggleSwitch {...register(name)} {...useFieldAttributes(name, ariaLabel)} {...attributes} />
    </FieldComponentWrapper>
  );
}

/** One option of those that share a name. */
export function RadioField({ name, label, ...attributes }: FieldProps & { label: ReactNode }) {
  const { register } = useFormContext();
  return (
    <RadioLabel>
      <input type="radio" {...register(name)} {...attributes} />
      {label}
    </RadioLabel>
  );
}

export const ToggleSwitch = styled.input.attrs({ type: 'checkbox', role: 'switch' })`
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
