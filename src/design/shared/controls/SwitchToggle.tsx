import { type Ref, useEffect, useEffectEvent, useImperativeHandle, useRef, useState } from 'react';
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

/** An on/off switch that keeps its own state. In a row "with-switch" a press on the label does the same. */
export function SwitchToggle(props: SwitchToggleProps) {
  const { label, touchActiveState, updateViaProps, onToggle, ref } = props;
  const element = useRef<HTMLDivElement>(null);
  const [isOn, setOn] = useFollowing(props.status === true, updateViaProps === true);
  const [isDisabled, setDisabled] = useFollowing(props.disabled === true);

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
  const pressRow = useEffectEvent(({ target }: Event) => {
    if (!(target as Element).closest('.switch, a, button, input')) toggle();
  });
  useEffect(() => {
    const row = element.current?.closest('.with-switch');
    const press = (event: Event) => pressRow(event);
    row?.addEventListener('click', press);
    return () => row?.removeEventListener('click', press);
  }, []);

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

/** A state that takes over each change of a value. At once: the second of two quick presses already meets it. */
function useFollowing(value: boolean, follows = true) {
  const [state, setState] = useState(value);
  const [latest, setLatest] = useState(value);
  if (latest !== value) {
    setLatest(value);
    if (follows) setState(value);
  }
  return [state, setState] as const;
}
