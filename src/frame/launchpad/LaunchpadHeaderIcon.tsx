import type { SyntheticEvent } from 'react';
import styled from 'styled-components';
import { useTexts } from '@/core/adapters';
import { IconGlyph } from '@/design/shared/icons/IconGlyph';
import { getHeaderTextColor } from '@/design/shared/theme';
import { headerSign } from '../header/headerSign';
import { launchpadConstants } from './apps';

const { MENU_ITEM_ID, ROUTE } = launchpadConstants;

interface LaunchpadHeaderIconProps {
  isOpen: boolean;
  onToggle: () => void;
}

/** Opens and closes the launchpad; as a link it also leads to the launchpad's page in a new window. */
export function LaunchpadHeaderIcon({ isOpen, onToggle }: LaunchpadHeaderIconProps) {
  const texts = useTexts();
  const toggle = (event: SyntheticEvent) => {
    event.preventDefault();
    event.stopPropagation();
    onToggle();
  };
  return (
    <StyledLaunchpadIcon
      href={ROUTE}
      role="button"
      tabIndex={0}
      aria-label={texts.get('launchpad.title')}
      aria-expanded={isOpen}
      data-menu-item-id={MENU_ITEM_ID}
      data-page-id={MENU_ITEM_ID}
      onClick={toggle}
      // The header keeps the other key events away from its dropdowns.
      onKeyPress={(event) => event.key === ' ' && toggle(event)}
    >
      <IconGlyph name="launchpad" />
    </StyledLaunchpadIcon>
  );
}

const StyledLaunchpadIcon = styled.a`
  ${headerSign}
  color: var(--kx-text-header-appintranet, ${getHeaderTextColor});

  .app-header:not(.kiv-app-header) &[aria-expanded='true']::after {
    position: absolute;
    bottom: -5px;
    border: 7px solid transparent;
    border-top: 0;
    border-bottom-color: #fff;
    content: '';
  }
`;
