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
  options: ChoiceOption<Value>[];
  value: Value;
  onChange: (value: Value) => void;
}

/** Buttons side by side, one of which holds. */
export function SegmentedChoice<Value extends string>(props: SegmentedChoiceProps<Value>) {
  const { label, options, value, onChange } = props;
  const labelId = useId();
  return (
    <fieldset className="designer-choice" aria-labelledby={labelId}>
      <h3 id={labelId}>{label}</h3>
      <div className="designer-choice__options">
        {options.map((option) => {
          const button = (
            <button
              key={option.value}
              type="button"
              data-testid={`choice-${option.value}`}
              aria-label={option.label}
              aria-pressed={option.value === value}
              onClick={() => onChange(option.value)}
            >
              {option.content}
            </button>
          );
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
