/*
 * Wraps the async multi select of react-select so that the chosen entries appear in an element
 * outside the control. `useResultList` renders that element and keeps it in state; once it is
 * mounted, the select's parts are built again around it, and each entry is sent there through a
 * portal. Choices pass through the hook's change callback, which tells the caller and remembers
 * them to decide whether the list is shown. The styles and parts for entity selects build on the
 * same pieces and add a notice at the end of the menu when there are more options.
 */
import { type ReactNode, type TouchEventHandler, useCallback, useMemo, useState } from 'react';
import { createPortal } from 'react-dom';
import {
  type ActionMeta,
  components,
  type GroupBase,
  type MenuListProps,
  type MultiValueProps,
  type MultiValueRemoveProps,
  type OnChangeValue,
  type SelectComponentsConfig,
  type StylesConfig,
  type ValueContainerProps,
} from 'react-select';
import AsyncSelect, { type AsyncProps } from 'react-select/async';
import styled from 'styled-components';
import { type I18nAdapter, useTexts } from '@/core/adapters';
import { IconGlyph } from '../icons/IconGlyph';
import { colors } from '../theme/colors';
import { IconFontButton } from './IconFontButton';
import { selectStyles } from './selectStyles';

/**
 * Merges into the library's own interface, so that MenuList can read the property from
 * `selectProps`. TypeScript demands the same type parameters as in the library's declaration.
 */
declare module 'react-select/base' {
  export interface Props<Option, IsMulti extends boolean, Group extends GroupBase<Option>> {
    renderMoreOptionsAvailableLabel?: (inputValue: string, texts: I18nAdapter) => ReactNode;
  }
}

export interface SelectOption {
  value: string;
  label: string;
  [field: string]: unknown;
}

/**
 * A loader sets the flag on a group; MenuList looks for it there.
 */
export interface OptionGroup<Option> extends GroupBase<Option> {
  moreOptionsAvailable?: boolean;
}

export type SelectParts<Option> = Partial<SelectComponentsConfig<Option, boolean, GroupBase<Option>>> & {
  /** Where the chosen entries stand. */
  ResultList?: typeof ResultList;
};

export type ResultListSelectProps<Option> = Omit<
  AsyncProps<Option, true, GroupBase<Option>>,
  'components'
> & {
  components?: SelectParts<Option>;
  /**
   * Gets null until the list element is mounted, and is called again with the element.
   */
  getComponents?: (resultList: HTMLElement | null) => SelectParts<Option>;
  preselectFirstOption?: boolean;
};

/** A multiple choice that lists the chosen entries above the field, each with a button that removes it. */
export function ResultListSelect<Option>({
  getComponents = getResultListComponents,
  styles,
  ...select
}: ResultListSelectProps<Option>) {
  const {
    onChangeCallback,
    resultListElement,
    components: parts,
  } = useResultList({ ...select, getComponents });
  return (
    <>
      {resultListElement}
      <AsyncSelect
        {...select}
        isMulti
        components={parts as SelectComponentsConfig<Option, true, GroupBase<Option>>}
        styles={{ ...(resultListSelectStyles as StylesConfig<Option, true>), ...styles }}
        onChange={onChangeCallback}
      />
    </>
  );
}

interface ResultListInput<Option> {
  components?: SelectParts<Option>;
  getComponents?: (resultList: HTMLElement | null) => SelectParts<Option>;
  value?: unknown;
  defaultValue?: unknown;
  onChange?: (value: OnChangeValue<Option, true>, change: ActionMeta<Option>) => void;
  preselectFirstOption?: boolean;
}

/** The parts and the element of the result list for a select of one's own. */
export function useResultList<Option>({
  components: ownParts,
  getComponents,
  value,
  defaultValue,
  onChange,
  preselectFirstOption,
}: ResultListInput<Option>) {
  // State instead of a ref object, because the arrival of the element has to cause a render. In
  // the first one it is null and the entries have no place to go yet.
  const [resultList, setResultList] = useState<HTMLElement | null>(null);
  // Lets a select without a controlled `value` show its list as well.
  const [lastValue, setLastValue] = useState(defaultValue);
  const onChangeCallback = useCallback(
    (next: OnChangeValue<Option, true>, change: ActionMeta<Option>) => {
      onChange?.(next, change);
      setLastValue(next);
    },
    [onChange],
  );
  // `getResultListComponents` makes a new MultiValue component on each call, and React would mount
  // all entries afresh if that happened on every render. Callers should therefore pass a stable
  // `getComponents` and `components`. Own parts win over the generated ones, and ResultList is
  // taken out because the library has no such part.
  const { ResultList: List, ...parts } = useMemo<SelectParts<Option>>(
    () => ({ ...getComponents?.(resultList), ...ownParts }),
    [getComponents, resultList, ownParts],
  );
  // Stands after the hooks, whose order must not change between renders. Without `getComponents`
  // there is no list, and the caller's parts are returned as they came.
  if (!getComponents) return { onChangeCallback, components: ownParts };
  // An empty array is truthy, so the list stays mounted after its last entry is removed. With
  // `preselectFirstOption` it is there before a value is known.
  const isShown = List && (preselectFirstOption || value || lastValue);
  return {
    onChangeCallback,
    resultListElement: isShown ? <List ref={setResultList} /> : null,
    components: parts,
  };
}

export function getResultListComponents<Option>(resultList: HTMLElement | null): SelectParts<Option> {
  return {
    ResultList,
    MultiValueRemove,
    ValueContainer,
    // biome-ignore lint/correctness/noComponentHookFactories: called once for each mounted list
    MultiValue: (props: MultiValueProps<Option, boolean>) =>
      resultList && createPortal(<components.MultiValue {...props} />, resultList),
  } as SelectParts<Option>;
}

/**
 * Passes the library's handlers on to a real button, whose label contains the entry's own label,
 * so that several remove buttons can be told apart.
 */
function MultiValueRemove({ innerProps, data, selectProps }: MultiValueRemoveProps) {
  const texts = useTexts();
  const { onClick, onTouchEnd, onMouseDown } = innerProps as {
    onClick?: () => void;
    onTouchEnd?: TouchEventHandler;
    onMouseDown?: () => void;
  };
  return (
    <RemoveButton
      type="button"
      char="cancel"
      label={texts.get('selects.result-list-select.remove-item.label', selectProps.getOptionLabel(data))}
      onClick={onClick}
      onTouchEnd={onTouchEnd}
      onMouseDown={onMouseDown}
    />
  );
}

/** The entries stand elsewhere, so an empty input keeps its placeholder. */
function ValueContainer({ children, ...props }: ValueContainerProps) {
  const { hasValue, selectProps } = props;
  // Without a value the control already puts its own placeholder among the children; a second one
  // here would show it twice.
  const showsPlaceholder = hasValue && !selectProps.inputValue;
  return (
    <components.ValueContainer {...props}>
      {showsPlaceholder && (
        <components.Placeholder {...props} isFocused={false} isDisabled={props.isDisabled} innerProps={{}}>
          {selectProps.placeholder}
        </components.Placeholder>
      )}
      {children}
    </components.ValueContainer>
  );
}

function MenuList({ children, ...props }: MenuListProps) {
  const texts = useTexts();
  const { inputValue, renderMoreOptionsAvailableLabel = moreOptionsText } = props.selectProps;
  // One flagged group is enough for the single notice below the options. Entries without the flag
  // count as having no more.
  const hasMore = props.options.some((entry) => (entry as OptionGroup<unknown>).moreOptionsAvailable);
  return (
    <components.MenuList {...props}>
      {children}
      {hasMore && (
        <HasMoreWrapper>
          <IconWrapper>
            <IconGlyph name="more" />
          </IconWrapper>
          <HasMoreLabel>{renderMoreOptionsAvailableLabel(inputValue, texts)}</HasMoreLabel>
        </HasMoreWrapper>
      )}
    </components.MenuList>
  );
}

/**
 * The default wording, which depends on whether something has been typed;
 * `renderMoreOptionsAvailableLabel` replaces it.
 */
function moreOptionsText(inputValue: string, texts: I18nAdapter): string {
  return texts.get(inputValue ? 'autocomplete.has-more.search' : 'autocomplete.has-more');
}

/**
 * An entry ignores the pointer; RemoveButton turns `pointer-events` on again for itself, so only
 * the button can be pressed.
 */
export const resultListSelectStyles = {
  multiValue: (base) => ({
    ...base,
    display: 'flex',
    alignItems: 'center',
    background: 'transparent',
    pointerEvents: 'none',
  }),
  multiValueLabel: (base) => ({ ...base, flexGrow: 1, overflow: 'hidden' }),
} satisfies StylesConfig;

/**
 * Styles given to ResultListSelect replace its defaults function by function. `multiValue`
 * therefore calls the former one to keep its layout and adds only the padding.
 */
export const entitySelectStyles = {
  multiValue: (base) => ({ ...resultListSelectStyles.multiValue(base), padding: '8px 0' }),
  groupHeading: (base) => ({ ...base, paddingLeft: 8, paddingRight: 8 }),
  option: (base, state) => ({ ...selectStyles.option(base, state), padding: 8 }),
} satisfies StylesConfig;

/**
 * Has no styles of its own but must be defined before EntityResultList, which extends it as the
 * module loads.
 */
export const ResultList = styled.div``;

const EntityResultList = styled(ResultList)`
  padding-left: 8px;
  font-size: 14px;
`;

export const entitySelectComponents = { ResultList: EntityResultList, MenuList };

const RemoveButton = styled(IconFontButton)`
  width: 16px;
  min-width: 16px;
  height: 16px;
  min-height: 16px;
  margin: 0 12px 0 8px;
  color: ${colors.textTertiary};
  font-size: 11px;
  line-height: 16px;
  pointer-events: auto;
`;

export const OptionContent = styled.div`
  position: relative;
  display: flex;
  align-items: center;
  overflow: hidden;
  line-height: 24px;
  text-align: start;
`;

export const IconWrapper = styled.div`
  display: flex;
  align-items: center;
  justify-content: center;
  min-width: 24px;
  height: 24px;
  margin-inline-end: 8px;
`;

const HasMoreWrapper = styled.div`
  display: flex;
  align-items: center;
  box-sizing: border-box;
  min-height: 40px;
  padding: 8px;
  color: ${colors.textTertiary};
  font-size: 12px;
`;

/**
 * Long text may wrap; the wrapper has only a minimum height and grows with it.
 */
const HasMoreLabel = styled.div`
  line-height: 20px;
  white-space: normal;
`;
