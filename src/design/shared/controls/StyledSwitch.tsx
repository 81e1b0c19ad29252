import type { HTMLAttributes, Ref } from 'react';
import styled from 'styled-components';
import { cx } from '@/design/system/classes';
import { colors } from '../theme/colors';

interface StyledSwitchProps extends HTMLAttributes<HTMLSpanElement> {
  status: boolean;
  disabled?: boolean;
  ref?: Ref<HTMLSpanElement>;
}

/** Shows a state; the caller's handlers for presses and keys change it. */
export function StyledSwitch({ status, disabled, className, tabIndex, ...attributes }: StyledSwitchProps) {
  const classes = cx(className, disabled && 'disabled');
  return (
    <SwitchTrack
      role="switch"
      aria-checked={status}
      aria-readonly={disabled === true || undefined}
      tabIndex={tabIndex || 0}
      className={classes}
      {...attributes}
    >
      <StyledHandle $isOn={status} />
    </SwitchTrack>
  );
}

const SwitchTrack = styled.span`
  position: relative;
  display: inline-block;
  box-sizing: border-box;
  width: 40px;
  min-width: 40px;
  height: 15px;
  border: 1px solid #ccc;
  border-radius: 3px;
  background: ${colors.backgroundPrimary};
  line-height: 15px;
  vertical-align: middle;
  cursor: pointer;
  -webkit-user-select: none;
  user-select: none;

  &.disabled {
    opacity: 0.5;
    cursor: default;
  }
`;

const StyledHandle = styled.span<{ $isOn: boolean }>`
  position: absolute;
  top: 0;
  left: ${({ $isOn }) => ($isOn ? '50%' : '0')};
  width: 50%;
  height: 100%;
  border-radius: 3px;
  background: ${({ $isOn, theme }) =>
    $isOn ? theme.bgColorDarkened2 || colors.blue : colors.backgroundLevel4};
  transition: all 0.3s ease;

  .interface-direction-rtl & {
    right: ${({ $isOn }) => ($isOn ? '50%' : '0')};
    left: auto;
  }

  @media (forced-colors: active) {
    background: CanvasText;
  }

  @media (prefers-reduced-motion: reduce) {
    transition: none;
  }
`;
