/*
 * Supplies react-select with its look: style functions, replaced parts and a one-line option
 * label. Each style function takes the library's base style, spreads it first and lays its own
 * values over it, so the order of the spread decides what wins. The tall variant builds on the
 * normal one in the same way, by calling its functions and overriding the result.
 */
import { components, type DropdownIndicatorProps, type GroupBase, type StylesConfig } from 'react-select';
import type {} from 'react-select/base';
import styled from 'styled-components';
import { stripTags } from '@/core/text/html-text';
import { IconGlyph } from '../icons/IconGlyph';
import { colors } from '../theme/colors';

/**
 * Merges a further prop into the library's own Props, so that callers may pass menuOverflow and
 * the menu style can read it from selectProps. The type parameters must stay the same as in the
 * library's declaration, or the merge fails to compile.
 */
declare module 'react-select/base' {
  export interface Props<Option, IsMulti extends boolean, Group extends GroupBase<Option>> {
    /** The menu may be wider than the control. */
    menuOverflow?: boolean;
  }
}

/** Rows of 40 px in the legacy colours; callers lay their own styles over them. */
export const selectStyles = {
  container: (base) => ({ ...base, fontSize: 14 }),
  // The border colours need !important to win over the library's hover and focus colours. The rule
  // for focus within is more specific than the plain one, so blue wins while the control has the
  // focus.
  control: (base, { isDisabled, selectProps }) => ({
    ...base,
    height: 40,
    padding: '0 11px',
    background: colors.backgroundField,
    borderRadius: 3,
    borderColor: `${colors.borderSolid} !important`,
    boxShadow: 'none',
    outline: 'none',
    cursor: isDisabled ? 'default' : 'pointer',
    // Neither caret nor typed text may show in a control that cannot search.
    ...(!selectProps.isSearchable && { input: { textIndent: '-9999999em' } }),
    '&:focus-within': { borderColor: `${colors.blue} !important` },
  }),
  valueContainer: (base) => ({ ...base, height: '100%', paddingLeft: 0, paddingRight: 0 }),
  // Selection goes before focus: a row that is both gets the tertiary ground, one with focus alone
  // the secondary. The active rule replaces the library's, so an enabled row keeps its ground
  // while it is pressed.
  option: (base, { isSelected, isFocused, isDisabled }) => {
    const focused = isFocused ? colors.backgroundSecondary : colors.backgroundBase;
    const background = isSelected ? colors.backgroundTertiary : focused;
    return {
      ...base,
      display: 'flex',
      alignItems: 'center',
      height: 40,
      background,
      color: colors.black,
      lineHeight: '140%',
      cursor: 'pointer',
      ':active': { background: isDisabled ? undefined : background },
      // High-contrast displays leave out grounds.
      ...(isFocused && {
        '@media (forced-colors: active)': { outline: '2px solid Highlight', outlineOffset: -2 },
      }),
    };
  },
  noOptionsMessage: (base) => ({
    ...base,
    display: 'flex',
    alignItems: 'center',
    justifyContent: 'center',
    height: 40,
  }),
  singleValue: (base) => ({ ...base, maxWidth: '100%', margin: 0, color: colors.black, lineHeight: '140%' }),
  placeholder: (base) => ({
    ...base,
    maxWidth: '100%',
    margin: 0,
    overflow: 'hidden',
    color: colors.textPlaceholder,
    lineHeight: '140%',
    textOverflow: 'ellipsis',
    whiteSpace: 'nowrap',
  }),
  input: (base) => ({ ...base, margin: 0 }),
  // With menuOverflow the control's width is only the minimum: beside a control of 200 px, rows
  // that need 320 px widen the menu to 320, while short rows leave it at 200.
  menu: (base, { selectProps }) => ({
    ...base,
    margin: 0,
    overflow: 'hidden',
    borderRadius: 3,
    boxShadow: '0px 2px 6px rgba(0, 0, 0, 0.08)',
    whiteSpace: 'nowrap',
    ...(selectProps.menuOverflow && { width: 'auto', minWidth: '100%' }),
  }),
  menuList: (base) => ({ ...base, padding: 0 }),
  group: (base) => ({ ...base, paddingBottom: 0 }),
  indicatorsContainer: (base) => ({ ...base, height: '100%', paddingLeft: 8 }),
  loadingIndicator: (base) => ({ ...base, paddingLeft: 0 }),
} satisfies StylesConfig;

/** For the forms that configure widgets. */
export const tallSelectStyles = {
  ...selectStyles,
  // The shared function can be called directly because satisfies keeps its exact type; a
  // StylesConfig annotation would make it optional. The font size after the spread turns 14 into
  // 15.
  container: (base) => ({ ...selectStyles.container(base), width: '100%', height: 48, fontSize: 15 }),
  // The focus rule replaces the shared one as a whole, so it has to repeat !important to beat the
  // plain border colour.
  control: (base, state) => ({
    ...selectStyles.control(base, state),
    height: 48,
    background: state.isDisabled ? 'transparent' : colors.backgroundField,
    '&:focus-within': {
      borderColor: 'var(--config-accent) !important',
      boxShadow: '0 0 0 1px var(--config-accent)',
    },
  }),
  placeholder: (base) => ({ ...selectStyles.placeholder(base), lineHeight: 'normal' }),
} satisfies StylesConfig;

export const selectComponentOverrides = {
  // The library's wrapper stays, with the props it passes, and only the arrow inside is exchanged.
  DropdownIndicator: (props: DropdownIndicatorProps) => (
    <components.DropdownIndicator {...props}>
      <DropdownArrow name="dropdownArrow" />
    </components.DropdownIndicator>
  ),
  IndicatorSeparator: null,
};

/** An option on one line, with its whole text as a tooltip. */
export const renderOptionLabel = ({ label }: { label: string }) => (
  <OptionLabel title={stripTags(label)}>{label}</OptionLabel>
);

/**
 * The ellipsis appears only together with hidden overflow and text that does not wrap.
 */
export const OptionLabel = styled.div`
  overflow: hidden;
  text-overflow: ellipsis;
  white-space: nowrap;
`;

const DropdownArrow = styled(IconGlyph)`
  width: 12px;
  color: ${colors.textTertiary};
  font-size: 9px;
  text-align: center;
`;
