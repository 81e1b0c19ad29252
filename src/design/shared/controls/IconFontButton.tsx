import type { ButtonHTMLAttributes, Ref } from 'react';
import styled from 'styled-components';
import { IconGlyph } from '../icons/IconGlyph';

interface IconFontButtonProps extends ButtonHTMLAttributes<HTMLButtonElement> {
  char: string;
  label?: string;
  ref?: Ref<HTMLButtonElement>;
}

/** One glyph as a button, without any ground. */
export function IconFontButton({ char, label, ...attributes }: IconFontButtonProps) {
  return (
    <IconButtonContainer aria-label={label} {...attributes}>
      <IconGlyph char={char} />
    </IconButtonContainer>
  );
}

/** Also the base of other bare buttons, such as the header's back button. */
export const IconButtonStyled = styled.button`
  width: 40px;
  height: 40px;
  margin: 0;
  padding: 0;
  border: 0;
  background: none;
  color: inherit;
  cursor: pointer;

  /* A finger leaves what it has pressed hovered. */
  @media (hover: hover) {
    &:hover {
      opacity: 0.6;
    }
  }
`;

const IconButtonContainer = styled(IconButtonStyled)`
  font-size: 22px;
  line-height: 1;
`;
