import type { ComponentProps } from 'react';
import styled from 'styled-components';
import { IconGlyph } from '@/design/shared/icons/IconGlyph';

/** Longer titles may be cut. */
const LONG_TITLE = 42;

interface OptionRowProps {
  title: string;
  checked: boolean;
  onChange: () => void;
}

/** One value to choose. The press of a key on the box arrives as a click, which the whole row takes. */
export function OptionRow({ title, checked, onChange }: OptionRowProps) {
  return (
    <ListItem onClick={onChange}>
      <MultiSelectionIndicator
        isSelected={checked}
        role="checkbox"
        aria-checked={checked}
        aria-roledescription="checkbox"
        aria-label={title}
        tabIndex={0}
      >
        {checked && <Check char="o" />}
      </MultiSelectionIndicator>
      <Label title={title.length > LONG_TITLE ? title : ''}>{title}</Label>
    </ListItem>
  );
}

const ListItem = styled.label`
  display: flex;
  align-items: center;
  height: 35px;
  font-size: 15px;
  cursor: pointer;

  .mouse &:hover {
    text-decoration: underline;
  }
`;

const Label = styled.span`
  flex: 1;
  min-width: 0;
  margin-inline-start: 8px;
  overflow: hidden;
  text-overflow: ellipsis;
  white-space: nowrap;
`;

const Check = styled(IconGlyph)`
  color: ${({ theme }) => theme.textColor};
`;

/** No native control: the label around it would press it a second time. */
function MultiSelectionIndicator({ isSelected, ...attributes }: IndicatorProps) {
  return <Box $isSelected={isSelected} {...attributes} />;
}

interface IndicatorProps extends ComponentProps<'span'> {
  isSelected: boolean;
}

const Box = styled.span<{ $isSelected: boolean }>`
  display: grid;
  flex: none;
  place-content: center;
  box-sizing: border-box;
  width: 19px;
  height: 19px;
  border: 1px solid ${({ $isSelected, theme }) => ($isSelected ? theme.bgColorDarkened1 : 'var(--app-line-strong)')};
  border-radius: 3px;
  background: ${({ $isSelected, theme }) => ($isSelected ? theme.bgColorDarkened1 : 'none')};
  font-size: 11px;
  line-height: 1;

  & > * {
    visibility: ${({ $isSelected }) => ($isSelected ? 'visible' : 'hidden')};
  }

  &:focus-visible {
    outline: 2px solid var(--app-ring);
    outline-offset: 2px;
  }
`;
