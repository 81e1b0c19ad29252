import { type Ref, useEffect, useImperativeHandle, useRef, useState } from 'react';
import { App } from '@/core/app';
import { FocusMgr } from '@/core/focus';
import { cx } from '@/design/system/classes';
import './switch.css';

/** What older views ask of a switch they have drawn. */
export interface SwitchHandle {
  /** Without a status it takes the other one. `silent` tells nobody. */
  toggle(status?: boolean, silent?: boolean): void;
  disable(flag?: boolean): void;
  getStatus(): boolean;
  getWidget(): HTMLElement | null;
}

interface SwitchToggleProps {
  /** What the switch is for, to those who do not see it. */
  label: string;
  status?: boolean;
  disabled?: boolean;
  touchActiveState?: boolean;
  /** The switch follows later changes of `status`; otherwise that is only its first state. */
  updateViaProps?: boolean;
  onToggle?(status: boolean): void;
  ref?: Ref<SwitchHandle>;
}

/** An on/off switch that keeps its own state. */
export function SwitchToggle(props: SwitchToggleProps) {
  const { label, touchActiveState, updateViaProps, onToggle, ref } = props;
  const element = useRef<HTMLDivElement>(null);
  const [isOn, setOn] = useState(props.status === true);
  const [isDisabled, setDisabled] = useState(props.disabled === true);

  useEffect(() => {
    if (updateViaProps) setOn(props.status === true);
  }, [updateViaProps, props.status]);
  useEffect(() => setDisabled(props.disabled === true), [props.disabled]);

  const toggle = (status = !isOn, silent = false) => {
    if (isDisabled) return;
    setOn(status);
    if (!silent) onToggle?.(status);
  };
  useImperativeHandle(ref, () => ({
    toggle,
    disable: (flag = true) => setDisabled(flag),
    getStatus: () => isOn,
    getWidget: () => element.current,
  }));

  return (
    <div
      ref={element}
      className={cx(
        'switch',
        isOn ? 'on' : 'off',
        isDisabled && 'disabled',
        touchActiveState && App.isTouchDevice && 'clickable',
      )}
      role="switch"
      aria-label={label}
      aria-checked={isOn}
      aria-readonly={isDisabled}
      tabIndex={0}
      onClick={() => toggle()}
      onKeyDown={(event) => {
        if (!FocusMgr.isTriggerEvent(event)) return;
        event.preventDefault();
        toggle();
      }}
    >
      <div className="handle" />
    </div>
  );
}
