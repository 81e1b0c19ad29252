/*
 * Renders one of two selects, decided by `native`: the styled browser select unless it is exactly
 * false, otherwise the react-select control. The same property tells the two kinds of props apart
 * for the type checker.
 */
import type { SelectHTMLAttributes } from 'react';
import Select, { type GroupBase, type Props } from 'react-select';
import styled from 'styled-components';

interface ControlOptions {
  native: false;
  /** Shows the first option while there is no value. */
  preselectFirstOption?: boolean;
}

type NativeSelectProps<Option, IsMulti extends boolean> =
  | ({ native?: true } & SelectHTMLAttributes<HTMLSelectElement>)
  | (ControlOptions & Props<Option, IsMulti, GroupBase<Option>>);

/** The browser's own select in a small frame; with `native` false the client's select control. */
export function NativeSelect<Option, IsMulti extends boolean = false>(
  props: NativeSelectProps<Option, IsMulti>,
) {
  if (props.native === false) {
    // Both names are taken out so that neither is handed on to the library's control.
    const { native, preselectFirstOption, ...select } = props;
    // Fills in only for null or undefined, so a value of 0 or '' stays. `select` is a new object
    // from the rest pattern; the caller's props remain unchanged.
    if (preselectFirstOption) select.value ??= select.options?.[0] as Option;
    return <Select {...select} />;
  }
  const { native, ...attributes } = props;
  return <SelectStyled {...attributes} />;
}

const SelectStyled = styled.select`
  display: inline-block;
  box-sizing: border-box;
  height: 27px;
  padding: 2px 25px 5px 5px;
  border: 1px solid #ddd;
  background-color: #fafafa;
  background-image:
    linear-gradient(45deg, transparent 50%, black 50%), linear-gradient(135deg, black 50%, transparent 50%);
  background-position:
    right 11px bottom 9px,
    right 5px bottom 9px;
  background-repeat: no-repeat;
  background-size: 6px 6px;
  font: inherit;
  appearance: none;
`;
