/*
 * Shows a titled group of buttons and marks the one whose option equals `value`. It keeps no
 * state: a press only calls `onChange`, and the mark moves when the owner passes the new value.
 */
import { type ReactNode, useId } from 'react';
import { DesignerTooltip } from '../frames/tools';
import './blocks.css';

interface ChoiceOption<Value extends string> {
  value: Value;
  content: ReactNode;
  /** For options that show an icon only. */
  label?: string;
}

interface SegmentedChoiceProps<Value extends string> {
  label: string;
  description?: string;
  options: ChoiceOption<Value>[];
  /**
   * With `undefined`, or a value not among the options, no button is marked.
   */
  value: Value | undefined;
  /**
   * Called on a press of the marked button too, with the same value, so a press cannot clear the
   * choice.
   */
  onChange: (value: Value) => void;
  /** What the test ids of the buttons begin with. */
  testId?: string;
}

/** Buttons side by side, one of which holds. */
export function SegmentedChoice<Value extends string>(props: SegmentedChoiceProps<Value>) {
  const { label, description, options, value, onChange, testId = 'choice' } = props;
  const labelId = useId();
  return (
    <fieldset className="designer-choice" aria-labelledby={labelId}>
      <h3 id={labelId}>{label}</h3>
      {description && <small>{description}</small>}
      <div className="designer-choice__options">
        {options.map((option) => {
          const button = (
            <button
              key={option.value}
              type="button"
              data-testid={`${testId}-${option.value}`}
              aria-label={option.label}
              aria-pressed={option.value === value}
              onClick={() => onChange(option.value)}
            >
              {option.content}
            </button>
          );
          // React needs the key on the outermost element of the list: the button when it stands
          // alone, the tooltip when it wraps the button.
          if (!option.label) return button;
          return (
            <DesignerTooltip key={option.value} text={option.label}>
              {button}
            </DesignerTooltip>
          );
        })}
      </div>
    </fieldset>
  );
}
