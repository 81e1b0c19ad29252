import type { MouseEvent, ReactNode } from 'react';
import styled from 'styled-components';
import { useTexts } from '@/core/adapters';

interface SubmenuToggleButtonProps {
  /** Of the folder. */
  title: string;
  isOpen?: boolean;
  onToggle: (event: MouseEvent) => void;
  children: ReactNode;
}

/** Opens the dropdown of a folder for the keyboard and for assistive technology. The mouse opens it by hovering. */
export function SubmenuToggleButton({ title, isOpen = false, onToggle, children }: SubmenuToggleButtonProps) {
  const texts = useTexts();
  const toggle = (event: MouseEvent) => {
    event.preventDefault();
    event.stopPropagation();
    // Clicks that no pointer made count none.
    if (event.detail === 0) onToggle(event);
  };
  return (
    <ToggleButton
      type="button"
      aria-label={texts.get('show.menu.button.aria-label', title)}
      aria-expanded={isOpen}
      onClick={toggle}
    >
      {children}
    </ToggleButton>
  );
}

const ToggleButton = styled.button`
  display: flex;
  flex: none;
  align-items: center;
  align-self: center;
  justify-content: center;
  width: 24px;
  height: 24px;
  margin-inline: -8px 4px;
  padding: 0;
  border: 0;
  border-radius: 4px;
  background: none;
  color: inherit;
  font-size: 8px;
  cursor: pointer;

  &:focus-visible {
    outline: 2px solid currentcolor;
    outline-offset: -1px;
  }

  /* A finger that misses it would follow the link. */
  @media (pointer: coarse) {
    position: relative;

    &::before {
      position: absolute;
      inset: -8px -4px;
      content: '';
    }
  }
`;
