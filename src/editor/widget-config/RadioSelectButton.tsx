/*
 * Pairs a native radio input that cannot be seen with a circle drawn in CSS. The input holds the
 * state, and sibling selectors carry it over to the circle.
 */
import type { InputHTMLAttributes } from 'react';
import styled from 'styled-components';
import { focusRing } from './frame';

interface RadioSelectButtonProps extends InputHTMLAttributes<HTMLInputElement> {
  label: string;
  value: string;
}

/** One option of those that share a name. */
export function RadioSelectButton({ label, value, title, ...input }: RadioSelectButtonProps) {
  // The remaining attributes come last, so a caller can replace the test id, while title sits on
  // the label and thus covers circle and text.
  return (
    <HiddenInputLabel title={title}>
      <input type="radio" value={value} data-testid={`RadioSelectButton_${value}`} {...input} />
      <CheckWrapper />
      {label}
    </HiddenInputLabel>
  );
}

/** The input takes no room, but keeps the focus and its keys. */
const HiddenInputLabel = styled.label`
  display: inline-flex;
  align-items: center;
  margin: 8px;
  line-height: 1.4;
  vertical-align: top;
  cursor: pointer;

  input {
    position: absolute;
    width: 0;
    height: 0;
    margin: 0;
    opacity: 0;
  }
`;

/**
 * Both state rules use the + selector, so this span has to directly follow the input. The dot
 * exists only while the input is checked.
 */
const CheckWrapper = styled.span`
  display: flex;
  flex: none;
  align-items: center;
  justify-content: center;
  box-sizing: border-box;
  width: 16px;
  height: 16px;
  margin-inline-end: 10px;
  border: 1px solid #d6d6d6;
  border-radius: 50%;
  background: #f0f0f0;

  input:checked + &::before {
    width: 8px;
    height: 8px;
    border-radius: 50%;
    background: #646464;
    content: '';
  }

  input:focus-visible + & {
    ${focusRing}
  }
`;
