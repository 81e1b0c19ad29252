/*
 * Binds a native select to a field of the surrounding react-hook-form form and draws an arrow of
 * its own over it.
 */
import type { SelectHTMLAttributes } from 'react';
import { useFormContext } from 'react-hook-form';
import styled from 'styled-components';
import { ChevronDownIcon } from '@/design/system';
import { useFieldAttributes } from './fields';
import { BaseInput, FieldComponentWrapper } from './frame';

interface FormSelectFieldProps extends SelectHTMLAttributes<HTMLSelectElement> {
  name: string;
  options: Array<{ value: string; label: string }>;
}

/** The browser's own select. */
export function FormSelectField({ name, options, ...attributes }: FormSelectFieldProps) {
  const { register } = useFormContext();
  // Later spreads win, so an onChange or onBlur from the caller takes the place of the one from
  // register, which reports changes to the form.
  return (
    <FieldComponentWrapper>
      <SelectWrapper>
        <StyledSelect as="select" {...register(name)} {...useFieldAttributes(name)} {...attributes}>
          {options.map(({ value, label }) => (
            <option key={value} value={value}>
              {label}
            </option>
          ))}
        </StyledSelect>
        <ChevronDownIcon />
      </SelectWrapper>
    </FieldComponentWrapper>
  );
}

/**
 * The icon lies on top of the select; without pointer-events: none it would swallow the clicks
 * meant to open the list.
 */
const SelectWrapper = styled.div`
  position: relative;

  svg {
    position: absolute;
    inset-block-start: 16px;
    inset-inline-end: 12px;
    font-size: 16px;
    pointer-events: none;
  }
`;

/**
 * Takes away the browser's arrow and keeps long labels from running under the icon.
 */
const StyledSelect = styled(BaseInput)`
  padding-inline-end: 36px;
  appearance: none;
`;
