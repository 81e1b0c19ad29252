/*
 * Edits a form field that holds an array of group objects. The value and change handler of the
 * field go into useResultList, which returns the list of chosen groups, a change handler and the
 * components for PagedSelect, so the list and the search field work on the same value.
 */
import { useController } from 'react-hook-form';
import type { CSSObjectWithLabel, GroupBase, SelectComponentsConfig, StylesConfig } from 'react-select';
import { useTexts } from '@/core/adapters';
import { type OptionLoader, PagedSelect } from '@/design/shared/controls/PagedSelect';
import {
  entitySelectComponents,
  entitySelectStyles,
  getResultListComponents,
  IconWrapper,
  OptionContent,
  resultListSelectStyles,
  useResultList,
} from '@/design/shared/controls/ResultListSelect';
import { OptionLabel, tallSelectStyles } from '@/design/shared/controls/selectStyles';
import { IconGlyph } from '@/design/shared/icons/IconGlyph';
import type { VisibleGroup } from '@/editor/audience/visibilityConfigUtils';
import { FieldComponentWrapper } from './frame';

/**
 * The second type argument is what one page of results passes on to the request for the next, here
 * an object with an optional cursor.
 */
export type LoadGroups = OptionLoader<VisibleGroup, { cursor?: string }>;

interface GroupSelectFieldProps {
  name: string;
  loadOptions: LoadGroups;
}

const TEXTS = 'widgets.config.common.group-visibility';
/**
 * Stands outside the component so that useResultList receives the same object on each render.
 */
const PARTS = { ResultList: entitySelectComponents.ResultList };

/** Lists the chosen groups above the field in which further ones are searched. */
export function GroupSelectField({ name, loadOptions }: GroupSelectFieldProps) {
  const texts = useTexts();
  const { field } = useController({ name });
  const { onChangeCallback, resultListElement, components } = useResultList<VisibleGroup>({
    getComponents: getResultListComponents,
    components: PARTS,
    value: field.value,
    onChange: field.onChange,
  });
  const placeholder = texts.get(`${TEXTS}.placeholder`);
  // Groups are told apart by id, which react-select has to be told because it looks for a property
  // called value by default. Backspace and the clear button are switched off, so that a key press
  // in the empty search field does not drop a group.
  return (
    <FieldComponentWrapper>
      {resultListElement}
      <PagedSelect
        isMulti
        loadOptions={loadOptions}
        value={field.value}
        onChange={onChangeCallback}
        onBlur={field.onBlur}
        getOptionValue={({ id }) => id}
        formatOptionLabel={({ label }) => (
          <OptionContent title={label}>
            <IconWrapper>
              <IconGlyph name="group" />
            </IconWrapper>
            <OptionLabel>{label}</OptionLabel>
          </OptionContent>
        )}
        backspaceRemovesValue={false}
        isClearable={false}
        placeholder={placeholder}
        aria-label={placeholder}
        loadingMessage={() => texts.get(`${TEXTS}.loading`)}
        noOptionsMessage={() => texts.get(`${TEXTS}.no-options`)}
        components={components as SelectComponentsConfig<VisibleGroup, true, GroupBase<VisibleGroup>>}
        styles={STYLES}
      />
    </FieldComponentWrapper>
  );
}

/**
 * Where these sets style the same part, the later spread wins.
 */
const STYLES = {
  ...tallSelectStyles,
  ...resultListSelectStyles,
  ...entitySelectStyles,
  // This function replaces the one from the spreads as a whole. It calls the function of
  // resultListSelectStyles first to keep its rules, then overrides padding and font size.
  multiValueLabel: (base: CSSObjectWithLabel) => ({
    ...resultListSelectStyles.multiValueLabel(base),
    padding: 0,
    fontSize: 'inherit',
  }),
} as unknown as StylesConfig<VisibleGroup, true>;
