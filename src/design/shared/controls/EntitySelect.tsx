import { type ReactNode, useState } from 'react';
import type { ActionMeta, FormatOptionLabelMeta, GroupBase, OnChangeValue, StylesConfig } from 'react-select';
import AsyncSelect, { type AsyncProps } from 'react-select/async';
import { useTexts } from '@/core/adapters';
import { stripTags } from '@/core/text/html-text';
import { escapeRegExp } from '@/core/util/common';
import {
  entitySelectComponents,
  entitySelectStyles,
  IconWrapper,
  OptionContent,
  type OptionGroup,
  ResultListSelect,
  type ResultListSelectProps,
  type SelectOption,
  type SelectParts,
} from './ResultListSelect';
import { OptionLabel } from './selectStyles';
import { selectTexts } from './selectTexts';

interface EntityGroup<Option extends SelectOption = SelectOption> {
  id?: string;
  label: string;
  loadOptions: (
    inputValue: string,
    selection: Option[] | null,
  ) => Promise<{ options: Option[]; moreOptionsAvailable: boolean }>;
}

type Meta<Option> = FormatOptionLabelMeta<Option>;
type Value<Option> = OnChangeValue<Option, boolean>;

interface EntitySelectProps<Option extends SelectOption>
  extends Omit<
    AsyncProps<Option, boolean, GroupBase<Option>>,
    'loadOptions' | 'isMulti' | 'components' | 'onChange' | 'formatOptionLabel'
  > {
  groups: EntityGroup<Option>[];
  renderOptionIcon?: (option: Option, meta: Meta<Option>) => ReactNode;
  /** Marks the typed words in the options. */
  highlightInputValue?: boolean;
  isSingleSelect?: boolean;
  onChange?: (value: Value<Option>, meta: ActionMeta<Option>) => void;
  components?: object;
}

/** Chooses records that several sources find at once, one group of options for each source. */
export function EntitySelect<Option extends SelectOption = SelectOption>({
  groups,
  renderOptionIcon,
  highlightInputValue = false,
  isSingleSelect = false,
  onChange,
  components,
  styles,
  ...select
}: EntitySelectProps<Option>) {
  const [selection, setSelection] = useState(() => toList<Option>(select.value ?? select.defaultValue));

  const loadOptions = (inputValue: string): Promise<OptionGroup<Option>[]> =>
    Promise.all(
      groups.map(async (group) => ({
        label: group.label,
        ...(await group.loadOptions(inputValue, selection)),
      })),
    );

  const formatOptionLabel = (option: Option, meta: Meta<Option>) => {
    const isHighlighted = highlightInputValue && meta.context === 'menu' && typeof option.label === 'string';
    return (
      <OptionContent title={stripTags(option.label)}>
        {renderOptionIcon && <IconWrapper>{renderOptionIcon(option, meta)}</IconWrapper>}
        <OptionLabel>{isHighlighted ? highlight(option.label, meta.inputValue) : option.label}</OptionLabel>
      </OptionContent>
    );
  };

  // New sources start afresh, without the options that the old ones found.
  const key = groups.flatMap(({ id }) => id ?? []).join('-');
  const properties = {
    ...selectTexts(useTexts()),
    ...select,
    isSearchable: true,
    loadOptions,
    formatOptionLabel,
    onChange: (value: Value<Option>, meta: ActionMeta<Option>) => {
      setSelection(toList(value));
      onChange?.(value, meta);
    },
    styles: { ...entitySelectStyles, ...styles } as StylesConfig<Option, boolean>,
  };
  const parts = { ...entitySelectComponents, ...components } as SelectParts<Option>;
  if (!isSingleSelect) {
    // The list takes the same properties, with several values in place of one.
    const list = properties as unknown as ResultListSelectProps<Option>;
    return <ResultListSelect key={key} {...list} components={parts} />;
  }
  const { ResultList, ...control } = parts;
  return <AsyncSelect key={key} {...properties} isMulti={false} components={control} />;
}

function toList<Option>(value: unknown): Option[] | null {
  if (!value) return null;
  return Array.isArray(value) ? value : [value as Option];
}

function highlight(label: string, inputValue: string): ReactNode {
  const words = inputValue.split(' ').filter(Boolean).map(escapeRegExp);
  if (words.length === 0) return label;
  const parts = label.split(new RegExp(`(${words.join('|')})`, 'gi'));
  // biome-ignore lint/suspicious/noArrayIndexKey: the parts of one text keep their places
  return parts.map((part, index) => (index % 2 === 1 ? <strong key={index}>{part}</strong> : part));
}
