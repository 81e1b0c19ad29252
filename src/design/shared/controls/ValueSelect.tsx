import Select, { type GroupBase, type Props } from 'react-select';

interface ValueOption<Value> {
  value: Value;
  label: React.ReactNode;
}

type SelectProps<Value> = Props<ValueOption<Value>, false, GroupBase<ValueOption<Value>>>;

interface ValueSelectProps<Value> extends Omit<SelectProps<Value>, 'value' | 'defaultValue' | 'onChange'> {
  options: ValueOption<Value>[];
  value?: Value | null;
  defaultValue?: Value | null;
  /** Gets nothing when the choice was cleared. */
  onChange?: (value?: Value) => void;
}

/** A select that speaks of values where the control speaks of options. */
export function ValueSelect<Value>({ value, defaultValue, onChange, ...select }: ValueSelectProps<Value>) {
  const optionOf = (wanted?: Value | null) =>
    select.options.find((option) => option.value === wanted) ?? null;
  return (
    <Select
      {...select}
      // Without a value the control keeps the choice itself.
      {...(value !== undefined && { value: optionOf(value) })}
      defaultValue={optionOf(defaultValue)}
      onChange={(option) => onChange?.(option?.value)}
    />
  );
}
