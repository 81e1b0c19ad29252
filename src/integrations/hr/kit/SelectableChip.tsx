/*
 * Draws a button that tells its active and disabled state through ARIA and data attributes, while
 * the caller holds that state. Other button attributes are spread after the defaults and so
 * replace them: `ScrollableTabs` gives its chips the role of tabs this way.
 */
import type { ComponentPropsWithRef, ReactNode } from 'react';
import './kit.css';

interface SelectableChipProps extends Omit<ComponentPropsWithRef<'button'>, 'onSelect'> {
  /** Names the chip, also for screen readers. */
  label: string;
  afterLabel?: ReactNode;
  isActive?: boolean;
  /**
   * Presses then do nothing and the chip leaves the tab order, though for the browser the button
   * stays enabled.
   */
  isDisabled?: boolean;
  onSelect: () => void;
}

export function SelectableChip(props: SelectableChipProps) {
  const { label, afterLabel, isActive = false, isDisabled = false, onSelect, ...attributes } = props;
  return (
    <button
      type="button"
      className="ext-selectable-chip"
      aria-label={label}
      aria-current={isActive || undefined}
      // Unlike `disabled` it leaves the focus where it is.
      aria-disabled={isDisabled}
      tabIndex={isDisabled ? -1 : 0}
      data-isactive={isActive}
      data-isdisabled={isDisabled}
      onClick={() => !isDisabled && onSelect()}
      {...attributes}
    >
      <span className="ext-chip-label">{label}</span>
      {afterLabel && <span className="ext-after-label">{afterLabel}</span>}
    </button>
  );
}
